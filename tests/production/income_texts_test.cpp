#include "engine/ui/text.h"
#include "production/crews/worker.h"
#include "production/hangar_stage.h"
#include "production/view/income_texts.h"

#include <doctest/doctest.h>

using namespace production;

TEST_CASE("Who earns at the same time on a floor shares a text; the next one begins anew")
{
    HangarStage stage(2);
    stage.Open(2, 30);
    stage.Begin();
    auto& texts = stage.mission.Owner().Add<IncomeTexts>();
    texts.Setup(stage.mission);
    const auto look = [&] { stage.Run(1 / 60.0, 60, true); };
    const auto shown = [&] {
        std::vector<std::string> all;
        for (const auto& board : texts.Owner().Children()) {
            if (const auto* text = board->IsActive() ? board->Find<engine::ui::Text>() : nullptr) {
                all.push_back(text->text);
            }
        }
        return all;
    };
    const auto earn = [&](std::size_t floor, std::size_t worker, double amount) {
        stage.mission.engineers[floor]->Workers()[worker]->ShowIncome(foundation::Number(amount), 1);
        look();
    };
    look();
    earn(0, 0, 5);
    earn(1, 0, 100);
    earn(0, 1, 7);
    CHECK(shown() == std::vector<std::string>{"12", "100"});
    stage.Run(0.6, 60, true);
    earn(0, 0, 3);
    CHECK(shown() == std::vector<std::string>{"3", "100"});
    stage.Run(0.6, 60, true);
    earn(1, 0, 0.5); // what the first crews leave over
    CHECK(shown() == std::vector<std::string>{"3", "0.5"});
}

#include "production/view/income_texts.h"

#include "economy/game_context.h"
#include "engine/animation/easing.h"
#include "engine/scene/world.h"
#include "engine/ui/picture.h"
#include "engine/ui/templates.h"
#include "foundation/text/format_text.h"
#include "production/crews/work_areas.h"
#include "production/crews/worker.h"
#include "production/mission/mission.h"

namespace production {

using engine::Object;

namespace {

constexpr float RiseSeconds = 0.75f;
constexpr float Rise = 1.1f;
constexpr float AboveWorker = 1.9f;
constexpr float Aside = 0.5f; // of the floor's button
constexpr float Depth = -2;   // before the edges of the floors
// After a longer pause nobody has seen what was earned.
constexpr double LongestGap = 0.5;

} // namespace

void IncomeTexts::OnPresent()
{
    const double now = engine::World::Current().Time().Time();
    const bool sawLastFrames = now - lastPresent < LongestGap;
    lastPresent = now;
    for (const auto& floor : mission->engineers) {
        for (const engine::Ref<Worker>& worker : floor->Workers()) {
            const int count = worker->LastIncome().count;
            if (std::exchange(seen[worker.Get()], count) < count && sawLastFrames) {
                const Worker::Income& income = worker->LastIncome();
                const glm::vec3 head = worker->Owner().WorldPosition() + glm::vec3(0, AboveWorker, 0);
                Show(income.amount, head, income.visibleMultiplier);
            }
        }
    }
    for (Rising& rising : boards) {
        if (!rising.board || !rising.board->IsActiveSelf()) {
            continue;
        }
        const float share = static_cast<float>(now - rising.since) / RiseSeconds;
        glm::vec3 place = rising.board->Position();
        place.y = rising.start + Rise * engine::ease::OutCubic(std::min(share, 1.0f));
        rising.board->SetPosition(place);
        rising.board->SetScale(std::min(1.0f, 0.4f + share * 5));
        rising.board->SetActive(share < 1.25f);
    }
}

void IncomeTexts::Show(const foundation::Number& amount, const glm::vec3& place, float multiplier)
{
    Rising& rising = NextBoard();
    std::string text = amount.ToNiceString(true, "0.00");
    if (multiplier > 1) {
        text += foundation::FormatText("\n({0}x)", multiplier);
    }
    rising.text->SetText(text);
    rising.since = engine::World::Current().Time().Time();
    rising.start = place.y;
    rising.board->SetPosition({place.x + Aside, rising.start, Depth});
    rising.board->SetActive(true);
}

IncomeTexts::Rising& IncomeTexts::NextBoard()
{
    Rising& rising = boards[next];
    next = (next + 1) % boards.size();
    if (!rising.board) {
        Object& board = engine::ui::Templates::Make("hangar/income", &Owner(), false);
        rising.board = board;
        rising.text = board.Find<engine::ui::Text>();
        if (const economy::SeasonLook* season = economy::Context().seasonLook();
            season && economy::Context().hangarOnScreen()->IsSeasonal()) {
            board.Find<engine::ui::Picture>()->SetSource("seasons/" + season->name + "_coin");
        }
    }
    return rising;
}

} // namespace production

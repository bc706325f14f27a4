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
constexpr glm::vec3 BesideLevel{0.75f, 1.5f, 0};
constexpr float Depth = -2; // before the edges of the floors
// Two who finish so soon after each other share a board, which nobody could read twice in that time.
constexpr double ShareSeconds = 0.5;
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
                ShowFor(*floor, income.amount, income.visibleMultiplier);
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

void IncomeTexts::ShowFor(const BaseWorkArea& floor, const foundation::Number& amount, float multiplier)
{
    const auto same = std::ranges::find(boards, &floor, &Rising::floor);
    Rising& rising = same == boards.end() ? NextBoard() : *same;
    const bool joins = same != boards.end() && rising.board->IsActiveSelf() &&
                       engine::World::Current().Time().Time() - rising.since < ShareSeconds;
    if (joins) {
        SetText(rising, rising.amount + amount, multiplier);
        return;
    }
    rising.floor = &floor;
    Raise(rising, amount, floor.Owner().WorldPosition() + BesideLevel, multiplier);
}

void IncomeTexts::Show(const foundation::Number& amount, const glm::vec3& place, float multiplier)
{
    Raise(NextBoard(), amount, place, multiplier);
}

void IncomeTexts::SetText(Rising& rising, const foundation::Number& amount, float multiplier)
{
    rising.amount = amount;
    std::string text = amount.ToNiceString(false, "0.00");
    if (multiplier > 1) {
        text += foundation::FormatText("\n({0}x)", multiplier);
    }
    rising.text->SetText(text);
}

void IncomeTexts::Raise(Rising& rising, const foundation::Number& amount, const glm::vec3& place,
                        float multiplier)
{
    SetText(rising, amount, multiplier);
    rising.since = engine::World::Current().Time().Time();
    rising.start = place.y;
    rising.board->SetPosition({place.x, rising.start, Depth});
    rising.board->SetActive(true);
}

IncomeTexts::Rising& IncomeTexts::NextBoard()
{
    Rising& rising = boards[next];
    next = (next + 1) % boards.size();
    rising.floor = nullptr;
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

#include "screens/end_game/end_game_reward_sequence_ui.h"

#include "economy/items/item_ids.h"
#include "economy/player/rewards.h"
#include "engine/scene/object.h"
#include "engine/ui/motion.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/item_picture.h"

namespace ui {

REGISTER_COMPONENT(EndGameRewardSequenceUI);

namespace {

std::string_view ChestOf(int launch)
{
    return economy::Rewards::GetLaunchReward(launch, false);
}

// The greater the chest, the more it stands out.
std::string_view StyleOf(std::string_view chest)
{
    return chest == economy::ItemIds::LaunchRocketLootBox00   ? "stepSmall"
           : chest == economy::ItemIds::LaunchRocketLootBox02 ? "stepGreat"
                                                              : "stepLarge";
}

} // namespace

int EndGameRewardSequenceUI::WindowStart(int rocketsLaunched)
{
    return rocketsLaunched - rocketsLaunched % Length;
}

void EndGameRewardSequenceUI::Setup(int rocketsLaunched, bool next)
{
    launched = rocketsLaunched;
    hasNext = next;
    start = WindowStart(launched);
    while (Owner().Children().size() < Length) {
        engine::ui::Templates::Make("widgets/RewardStep", &Owner());
    }
    for (int i = 0; i < Length; ++i) {
        const engine::Object& step = *Owner().Children()[static_cast<std::size_t>(i)];
        step.Child("StepPicture")->Get<engine::ui::Picture>()->SetSource(ItemPicture(ChestOf(start + i + 1)));
        const int position = start + i;
        Show(i, position < launched               ? Step::Completed
                : position == launched && hasNext ? Step::Current
                                                  : Step::Next);
    }
}

void EndGameRewardSequenceUI::Show(int position, Step step)
{
    engine::Object& box = *Owner().Children()[static_cast<std::size_t>(position)];
    engine::ui::ApplyStyle(box, step == Step::Current ? "stepNow" : StyleOf(ChestOf(start + position + 1)));
    box.Child("Tick")->SetActive(step == Step::Completed);
    box.Child("StepPicture")->rect->SetAlpha(step == Step::Completed ? 0.5f : 1);
}

engine::Routine EndGameRewardSequenceUI::Animate()
{
    const int position = launched - start;
    const auto change = [this](int at, Step to) -> engine::Routine {
        Show(at, to);
        PlaySound(Sound::LootBoxStart);
        co_await engine::ui::Pop(Owner().Children()[static_cast<std::size_t>(at)]->rect);
    };
    if (!hasNext) {
        co_await change(position, Step::Current);
        co_return;
    }
    co_await change(position, Step::Completed);
    if (position + 1 < Length) {
        co_await change(position + 1, Step::Current);
        co_return;
    }
    // The window is done: the next five come in.
    PlaySound(Sound::Woosh);
    co_await engine::ui::Fade(Owner().rect, 0, 0.2);
    Setup(launched + 1, false);
    PlaySound(Sound::Woosh);
    co_await engine::ui::Fade(Owner().rect, 1, 0.2);
    co_await change(0, Step::Current);
}

} // namespace ui

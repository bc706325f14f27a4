/*
 * Plays the show of an opened chest as a chain of routines. Play starts Reveal, which brings out
 * one card after another, waits for a tap after each, then lays all of them out and raises OnEnd
 * after a final tap. Land and GrowOutOf run beside it, whereas ShowOverview is awaited, so the
 * final tap counts only once the overview is complete.
 */
#include "screens/loot_box/loot_box_opening.h"

#include "engine/animation/easing.h"
#include "engine/render/animator.h"
#include "engine/render/camera.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "screens/loot_box/loot_box_manager.h"
#include "screens/loot_box/reward_card.h"
#include "ui/audio/sound_effects_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace ui {

REGISTER_COMPONENT(LootBoxOpening);

void LootBoxOpening::Bind(engine::ui::Parts& parts)
{
    parts.Bind("TouchArea", touchArea);
    parts.Bind("Cards", cards);
    parts.Bind("Overview", overview);
    parts.Bind("Counter", counter);
    parts.Bind("Remaining", remaining);
    parts.Bind("Continue", tapToContinue);
}

void LootBoxOpening::OnCreate()
{
    subscriptions += touchArea->OnClick.Subscribe([this] { ++taps; });
}

// Notes the count at the time of the call, so taps made during an animation don't skip the next
// card: called at 3, it is over once the count is 4.
engine::Until LootBoxOpening::NextTap() const
{
    return {[this, before = taps] { return taps != before; }};
}

void LootBoxOpening::Play(engine::Animator& box, const economy::OpenedItems& rewards)
{
    Start(Reveal(box, rewards));
}

// Takes its arguments by value, because it runs on long after the caller's rewards may be gone.
engine::Routine LootBoxOpening::Reveal(engine::Ref<engine::Animator> box, economy::OpenedItems rewards)
{
    PlaySound(Sound::LootBoxStart);
    LootBoxManager::OnSceneStart()();
    Start(Land(box->Owner()));
    // Done before the counting, so that "1/3" counts just the rewards that get a card.
    std::erase_if(rewards, [](const auto& reward) { return !RewardCard::CanShow(reward.itemId); });
    std::size_t shown = 0;
    for (const economy::OpenedItem& reward : rewards) {
        remaining->SetText(fmt::format("{}/{}", ++shown, rewards.size()));
        if (box) {
            box->PlayFrom(shown == 1 ? "Open" : "Reopen", 0);
        }
        // The first card waits for the lid, and Land is over by then too (0.56 seconds); later
        // ones find the chest open.
        co_await engine::Seconds{shown == 1 ? 1.5 : 0.05};
        if (!cards->Children().empty()) {
            cards->Children().front()->Destroy();
        }
        RewardCard& card = RewardCard::Make(reward, *cards, false);
        counter->SetActive(true);
        PlaySound(Sound::LootBoxOpen);
        Start(GrowOutOf(box, card.Owner().rect));
        card.AnimateProgress();
        co_await engine::Seconds{0.05};
        tapToContinue->SetActive(true);
        co_await NextTap();
        tapToContinue->SetActive(false);
    }
    cards->SetActive(false);
    counter->SetActive(false);
    // The single cards came in the order of the contents; only the overview is sorted.
    RewardCard::Sort(rewards);
    co_await ShowOverview(rewards);
    LootBoxManager::OnPrizeOverview()();
    tapToContinue->SetActive(true);
    co_await NextTap();
    OnEnd();
}

engine::Routine LootBoxOpening::Land(engine::Ref<engine::Object> box)
{
    constexpr float height = 3;
    const glm::vec3 ground = box->Position();
    // Starts 3 above the ground and speeds up: halfway through the time it is still 2.25 above.
    co_await engine::During{0.26, [&](float share) {
                                if (box) {
                                    const float fallen = engine::ease::InQuad(share);
                                    box->SetPosition(ground + glm::vec3(0, height * (1 - fallen), 0));
                                }
                            }};
    // Hits the ground at 0.8 of its height and 1.1 of its width. OutBack shoots past 1, so it
    // stretches a little before it settles.
    co_await engine::During{0.3, [&](float share) {
                                if (box) {
                                    const float squashed = 0.2f * (1 - engine::ease::OutBack(share));
                                    box->SetScale({1 + squashed / 2, 1 - squashed, 1 + squashed / 2});
                                }
                            }};
}

engine::Routine LootBoxOpening::GrowOutOf(engine::Ref<engine::Animator> box,
                                          engine::Ref<engine::ui::Rect> card)
{
    constexpr glm::vec3 mouth{0, 1.3f, 0};
    const engine::Camera* camera = engine::Camera::Main();
    // How far the chest's mouth lies from the card's place on the canvas, measured once. The card
    // starts there at a fifth of its size; without box or camera it grows where it is.
    const float way =
        box && camera
            ? engine::ui::FromPicture(camera->ToPicture(box->Owner().WorldPosition() + mouth).at).y -
                  card->CanvasPosition().y
            : 0;
    co_await engine::During{0.35, [=](float share) {
                                if (card) {
                                    const float grown = engine::ease::OutBack(share);
                                    card->SetScale(std::lerp(0.2f, 1.0f, grown));
                                    card->SetLift(way * (1 - grown));
                                }
                            }};
}

// The reference holds because Reveal awaits this routine and keeps the rewards in its own frame.
engine::Routine LootBoxOpening::ShowOverview(const economy::OpenedItems& rewards)
{
    std::vector<engine::Ref<RewardCard>> all;
    for (const economy::OpenedItem& reward : rewards) {
        all.emplace_back(RewardCard::Make(reward, *overview, true));
    }
    // Two by two they fill the screen; more than four have to be smaller.
    engine::ui::Rect& room = *overview->rect;
    // All cards have to exist by now, or the wished height would be too small. A wish of 1000 in a
    // room of 800 gives 0.8; the room is never enlarged.
    room.SetScale(std::min(1.0f, room.Size().y / room.WishedHeight(room.Size().x)));
    // They have their places already but appear 0.1 seconds apart, so until its turn a card stays
    // invisible.
    for (const engine::Ref<RewardCard>& card : all) {
        card->Owner().rect->SetAlpha(0);
    }
    for (const engine::Ref<RewardCard>& card : all) {
        card->Owner().rect->SetAlpha(1);
        Start(engine::ui::Appear(card->Owner().rect));
        co_await engine::Seconds{0.1};
    }
    co_await engine::Seconds{0.5};
}

} // namespace ui

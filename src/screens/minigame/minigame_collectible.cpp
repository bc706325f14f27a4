#include "screens/minigame/minigame_collectible.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "engine/animation/easing.h"
#include "engine/scene/world.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/text.h"
#include "foundation/object/rect_extensions.h"
#include "foundation/random/random_provider.h"
#include "production/mission/mission_end.h"
#include "screens/minigame/burst.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/feedback/ui_fake_particles.h"

#include <algorithm>
#include <cmath>

namespace ui {

namespace ease = engine::ease;

REGISTER_COMPONENT(MinigameCollectible);

namespace {

constexpr double SecondsToLeave = 1;
constexpr float HurrySeconds = 1;
constexpr float Haste = 26; // of the ring of taps: two thirds of the way in a twenty-fifth of a second
const engine::Colour Gold = engine::Colour::Hex(0xFFC93C);

} // namespace

void MinigameCollectible::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Body", body);
    parts.Bind("TimeRing", timeRing);
    parts.Bind("TapRing", tapRing);
    parts.Bind("Prize", prize);
    parts.Bind("TapHint", tapHint);
    parts.Bind("Amount", amount);
}

void MinigameCollectible::Setup(int itsReward)
{
    reward = itsReward;
    targetTaps = foundation::RandomProvider::Instance().Range(MinimumTaps, MaximumTaps + 1);
    tapHint->SetActive(core::GameSession::Current()->Model().totalRocketsLaunched == 0);
    engine::ui::Rect& own = *Owner().rect;
    own.SetPosition(foundation::GetRandomAnchoredPosition(*own.Parent(), own.Size() / 2.0f));
    amount->Find<engine::ui::Text>()->SetText("+" + std::to_string(reward));
    born = engine::Now();
    bouncing = Start(engine::ui::Appear(body));
    Start(Live());
}

engine::Routine MinigameCollectible::Live()
{
    co_await engine::Seconds{LifeTimeSeconds};
    End(false);
}

void MinigameCollectible::OnPresent()
{
    if (expired) {
        return;
    }
    const float left = LifeTimeSeconds - static_cast<float>(engine::Now() - born);
    timeRing->look.sweep = std::clamp(left / LifeTimeSeconds, 0.0f, 1.0f);
    timeRing->look.face.top =
        left > HurrySeconds ? engine::Colour::Hex(0xFFFFFF) : engine::Colour::Hex(0xFF4D5E);
    timeRing->Refresh();
    // The ring catches up with the taps, so that it runs rather than jumps.
    const float missing = static_cast<float>(currentTaps) - shownTaps;
    shownTaps +=
        missing * (1 - std::exp(-Haste * static_cast<float>(engine::World::Current().Time().Delta())));
    tapRing->look.sweep = shownTaps / static_cast<float>(targetTaps);
    tapRing->Refresh();
    const float hurry = std::max(0.0f, HurrySeconds - left);
    body->SetAngle(hurry * 5 * std::sin(left * 40));
}

void MinigameCollectible::ClickCollectible()
{
    if (expired) {
        return;
    }
    PlaySound(Sound::MinigameButton);
    ++currentTaps;
    tapHint->SetActive(false);
    bouncing.Stop();
    if (currentTaps >= targetTaps) {
        End(true);
    } else {
        bouncing = Start(ShowTap());
        Throw(*this, body->CanvasPosition(),
              {.tint = Gold, .count = 6, .size = 56, .start = 130, .distance = 130, .seconds = 0.4});
    }
}

engine::Routine MinigameCollectible::ShowTap()
{
    const float tilt = currentTaps % 2 == 0 ? 14.0f : -14.0f;
    co_await engine::During{0.16, [this, tilt](float share) {
                                body->SetScale(0.86f + 0.14f * ease::OutBack(share));
                                prize->Area().SetAngle(tilt * (1 - share));
                            }};
}

void MinigameCollectible::End(bool completed)
{
    if (expired) {
        return;
    }
    expired = true;
    if (completed) {
        PlaySound(Sound::MinigameCollect);
        PlaySound(Sound::MinigameAffirmativeRadio);
        production::PayInFlight(reward, PositionOf(*body));
    } else {
        PlaySound(Sound::MinigameWrong);
        PlaySound(Sound::MinigameNegativeRadio);
    }
    Start(Leave(completed));
    OnCollectibleExpired(completed);
}

engine::Routine MinigameCollectible::Leave(bool completed)
{
    if (completed) {
        const glm::vec2 centre = body->CanvasPosition();
        Throw(*this, centre, {.picture = "cash", .count = 9, .size = 110, .distance = 360, .seconds = 0.8});
        Throw(*this, centre, {.tint = Gold, .count = 14, .size = 84, .distance = 460, .seconds = 0.7});
        amount->SetActive(true);
        tapRing->look.sweep = 1;
        tapRing->Refresh();
    } else {
        engine::ui::ApplyStyle(tapRing->Owner(), "greyFace");
        body->SetGrey(true);
    }
    co_await engine::During{SecondsToLeave, [this, completed](float share) {
                                const float quick = std::min(share * 4, 1.0f);
                                if (completed) {
                                    body->SetScale(1 + 0.5f * ease::OutCubic(quick));
                                    body->SetAlpha(1 - quick);
                                    amount->rect->SetLift(150 * ease::OutCubic(share));
                                    amount->rect->SetScale(ease::OutBack(quick));
                                    amount->rect->SetAlpha(std::min(1.0f, 4 * (1 - share)));
                                } else {
                                    body->SetLift(-260 * share * share);
                                    body->SetAngle(-30 * share);
                                    body->SetAlpha(1 - share);
                                }
                            }};
    Owner().Destroy();
}

} // namespace ui

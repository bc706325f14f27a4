#include "boosts/actors/actor_visits.h"

#include "core/by_type.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "engine/scene/world.h"
#include "production/launch/is_launching.h"
#include "production/mission/mission.h"
#include "services/ads/ad_manager.h"

#include <algorithm>
#include <utility>

namespace boosts {

namespace RemoteSettings = economy::RemoteSettings;

namespace {
/// Whatever the remote values say, and after the player has come back to look.
constexpr double LeastPause = 5;
} // namespace

// Nobody looks at the tower from the launch on until the next mission stands there.
bool ActorVisits::IsWelcome() const
{
    return core::Find<production::Mission>() && !production::IsLaunching();
}

void ActorVisits::OnUpdate()
{
    const double frame = engine::World::Current().Time().Delta();
    if (!isOut) {
        const services::AdManager& ads = core::Get<services::AdManager>();
        if (ads.IsShowing()) {
            return;
        }
        left -= frame;
        if (left < LeastPause && !isAwaited()) {
            left = LeastPause;
        }
        if (left <= 0 &&
            (!RemoteSettings::Ads::WaitForAd.Value() || ads.IsReady(services::AdType::Rewarded))) {
            Arrive();
        }
        return;
    }
    if (!visitor) {
        End(false); // gone with his scene
    } else if (visitor->interaction.IsHeld()) {
        isMet = true;
    } else if (isMet) {
        End(true);
    } else if ((left -= frame) <= 0 || !IsWelcome()) {
        End(false);
    }
}

void ActorVisits::BringNow()
{
    if (isOut) {
        End(false);
    }
    Arrive();
}

void ActorVisits::Arrive()
{
    visitor = IsWelcome() ? Send() : nullptr;
    if (!visitor) {
        BeginPauseAfter(false);
        return;
    }
    isOut = true;
    isMet = false;
    left = VisitSeconds();
    OnArrive(*visitor);
}

void ActorVisits::End(bool wasMet)
{
    isOut = false;
    const bool claimed = visitor && visitor->claimed;
    if (visitor) {
        visitor->Leave(wasMet);
    }
    BeginPauseAfter(claimed);
    OnDepart();
    if (wasMet && !claimed) {
        OnRefuse();
    }
}

void ActorVisits::BeginPauseAfter(bool claimed)
{
    left = PauseSeconds(claimed);
    if (economy::Player::Current().inventory.HasItem(economy::ItemIds::NoAds)) {
        left *= RemoteSettings::Offers::NoAdsOffer::CooldownMultiplier.Value();
    }
    left = std::max(left, LeastPause);
}

} // namespace boosts

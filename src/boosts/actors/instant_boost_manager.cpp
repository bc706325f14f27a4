#include "boosts/actors/instant_boost_manager.h"

#include "boosts/actors/space_dog.h"
#include "boosts/income_boost_manager.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/items/item_ids.h"
#include "economy/remote_settings.h"
#include "production/research/research_center.h"
#include "services/ads/ad_manager.h"

#include <algorithm>
#include <utility>

namespace boosts {

namespace Remote = economy::RemoteSettings::InstantBoost;

namespace {

IncomeBoostManager& Boosts()
{
    return core::Get<IncomeBoostManager>();
}

} // namespace

void InstantBoostManager::OnCreate()
{
    model = &core::GameSession::Current()->Model().instantBoost;
    const core::IncomeBoostActivation* running = ActiveBoost();
    BeginPause(Remote::StartDelay.Value() + (running ? std::max(0.0, TimeLeft(*running).TotalSeconds()) : 0));
    // Nobody loses time of the boost to an ad.
    services::AdManager& ads = core::Get<services::AdManager>();
    subscriptions += ads.OnAdStart.Subscribe([this] {
        const core::IncomeBoostActivation* boost = ActiveBoost();
        leftBeforeAd = boost ? TimeLeft(*boost).TotalSeconds() : 0;
    });
    subscriptions += ads.OnAdFinish.Subscribe([this] {
        if (leftBeforeAd > 0) {
            GiveBackTime();
        }
    });
}

void InstantBoostManager::GiveBackTime()
{
    constexpr double longestAd = 60; // who leaves the game in the middle of one gets nothing for that
    const double before = std::exchange(leftBeforeAd, 0);
    if (core::IncomeBoostActivation* boost = ActiveBoost()) {
        const double lost = before - TimeLeft(*boost).TotalSeconds();
        Boosts().IncreaseBoostDuration(*boost, std::clamp(lost, 0.0, longestAd));
    } else {
        StartBoost(std::min(before, longestAd));
    }
}

core::IncomeBoostActivation* InstantBoostManager::ActiveBoost() const
{
    const auto& active = Boosts().ActiveIncomeBoosts();
    const auto found = std::ranges::find_if(
        active, [](const auto& boost) { return boost->id == economy::ItemIds::SpaceDogBoost; });
    return found == active.end() ? nullptr : found->get();
}

double InstantBoostManager::Duration() const
{
    return Remote::RewardDuration.Value() + production::GlobalBonus(core::ResearchId::DogTricks);
}

float InstantBoostManager::Multiplier() const
{
    return Remote::RewardMultiplier.Value() + production::GlobalBonus(core::ResearchId::DogTreats);
}

void InstantBoostManager::ApplyBoost()
{
    ++model->totalInteractionCount;
    if (core::IncomeBoostActivation* boost = ActiveBoost()) {
        Boosts().IncreaseBoostDuration(*boost, Duration() - TimeLeft(*boost).TotalSeconds());
    } else {
        StartBoost(Duration());
    }
}

void InstantBoostManager::StartBoost(double seconds)
{
    Boosts().ActivateGlobalBoost({.id = std::string(economy::ItemIds::SpaceDogBoost),
                                  .type = core::IncomeBoostType::Global,
                                  .duration = static_cast<float>(seconds),
                                  .multiplier = Multiplier(),
                                  .color = economy::IncomeBoostColor::SpaceDog});
}

bool InstantBoostManager::IsWelcome() const
{
    return core::Tutorial().IsStepComplete(core::TutorialStepId::UseBattery) && ActorVisits::IsWelcome();
}

Actor* InstantBoostManager::Send()
{
    return &SpaceDog::Make(VisitSeconds());
}

double InstantBoostManager::VisitSeconds() const
{
    return Remote::InteractionDuration.Value();
}

double InstantBoostManager::PauseSeconds(bool claimed) const
{
    return claimed ? Remote::AdWatchedCooldown.Value() + Remote::RewardDuration.Value()
                   : Remote::Cooldown.Value();
}

} // namespace boosts

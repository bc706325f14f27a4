#include "tutorial/step.h"
#include "tutorial/steps/first_fire.h"
#include "tutorial/steps/first_flight.h"
#include "tutorial/steps/first_worlds.h"
#include "tutorial/steps/hints.h"
#include "tutorial/steps/meet_friends.h"
#include "tutorial/steps/new_pages.h"
#include "tutorial/steps/training.h"

namespace tutorial {

using Id = core::TutorialStepId;

std::span<const Step> MainSteps()
{
    static constexpr Step steps[] = {
        {Id::GreetPlayerGalaxy, 0, GreetPlayer},
        {Id::EnterFirstSpaceCenter, 0, EnterFirstHangar},
        {Id::HireDeliverer, 0, HireDeliverer},
        {Id::HireElevator, 0, HireElevator},
        {Id::HireEngineer, 0, HireEngineer},
        {Id::RocketBuildGoal, 0, ShowBuildGoal},
        {Id::UpgradePlatform, 0, UpgradePlatform},
        {Id::BuyPayload, 0, BuyPayload},
        {Id::LaunchFirstRocket, 0, LaunchFirstRocket},
        {Id::FirstPlanetProgress, 1, ShowProgress},
        {Id::NewPlatformTutorialStep, 1, OpenNextFloor},
        {Id::NewLeaderUnlocked, 2, MeetLeader, MarvelAtChest},
        {Id::OneMoreLaunch, 2, PromiseMore},
        {Id::UseBattery, 3, UseBattery, MarvelAtBattery},
        {Id::NewPlanetUnlock, 3, OpenSecondHangar, MarvelAtPrizes},
    };
    return steps;
}

std::span<const Step> DynamicSteps()
{
    static constexpr Step steps[] = {
        {Id::EnableElevatorDelivererButtons, 0, ShowButtonsOneByOne},
        {Id::HelpWithCoreLoop, 0, HelpWithCoreLoop},
        {Id::HelpWithBottleneck, 1, HelpWithBottleneck},
        {Id::HelpLaunch, 1, HelpWithLaunch},
        {Id::HelpWithPayload, 1, HelpWithPayload},
        {Id::HelpWithElevatorBottleneck, 2, HelpWithElevator},
        {Id::HelpWithDelivererBottleneck, 2, HelpWithDeliverer},
        {Id::ResearchCenter, 2, ShowResearch},
        {Id::NewResearches, 2, TellOfNewResearch},
        {Id::MissionCenter, 4, ShowMissions},
        {Id::GearOfFortune, 5, ShowWheel},
        {Id::ResourceMission, 4, ClaimSupplies},
        {Id::UpgradeLeader, 4, TeachLeader},
        {Id::FacebookInvite, 4, MeetFriends},
        {Id::FirstAdCurrency, 0, ShowFirstGems},
        {Id::SecondAdCurrency, 0, ShowMoreGems},
        {Id::FirstDynamicEvent, 6, FightFirstFire},
        {Id::BatteriesUnused, 5, RemindOfBatteries},
    };
    return steps;
}

} // namespace tutorial

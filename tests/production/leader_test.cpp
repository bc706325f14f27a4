#include "core/tutorial_progress.h"
#include "economy/game_fixture.h"
#include "expected_errors.h"
#include "production/hangar_stage.h"
#include "production/leaders/leader_manager.h"
#include "production/leaders/leader_trivia.h"
#include "production/leaders/skill_effects.h"

#include <doctest/doctest.h>

using namespace production;
using doctest::Approx;
using economy::WorkerBoostEffect;
using foundation::Number;

namespace {

std::shared_ptr<SuperWorker> Leader(const char* id, int level = 1, int cards = 0)
{
    auto item = std::make_shared<core::ItemInstance>();
    item->itemId = id;
    SuperWorkerItemReference record(item);
    record.SetLevel(level);
    record.SetCurrentCardAmount(cards);
    return std::make_shared<SuperWorker>(record);
}

// Engineers at work under a leader of their own.
struct Led : HangarStage {
    explicit Led(std::shared_ptr<SuperWorker> sent, int floorCount = 1)
        : HangarStage(floorCount), leader(std::move(sent))
    {
        world.Time().Simulate(engine::DateTime(2026, 1, 1, engine::DateTimeKind::Utc));
        Open(floorCount, 60);
        info.SetSuperWorker(leader, leader->Id());
        Begin();
    }
    const BaseWorkArea& Floor() const { return *mission.engineers[0]; }

    std::shared_ptr<SuperWorker> leader;
};

} // namespace

TEST_CASE("A boost works for its time, then the leader rests")
{
    Led stage(Leader("super_worker_01"));
    SuperWorkerBoostManager& boost = stage.leader->BoostManager();
    const float duration = stage.leader->Balance().abilityDuration;
    const float cooldown = stage.leader->Balance().abilityCooldown;
    REQUIRE(stage.leader->MainActiveSkill() == WorkerBoostEffect::MultiplyOutput);
    const float usual = stage.Floor().Factors().production;

    boost.TriggerBoost();
    CHECK(boost.BoostActive());
    CHECK(stage.Floor().Factors().production ==
          Approx(usual * *stage.leader->CurrentBonus(WorkerBoostEffect::MultiplyOutput)));
    boost.TriggerBoost(); // not while it runs
    stage.Run(duration - 1);
    CHECK(stage.Floor().WorkAreaBoost().IsAnyActive());
    stage.Run(2);
    CHECK_FALSE(stage.Floor().WorkAreaBoost().IsAnyActive());
    CHECK(stage.Floor().Factors().production == usual);
    boost.TriggerBoost();
    CHECK_FALSE(boost.BoostActive());
    stage.Run(cooldown);
    boost.TriggerBoost();
    CHECK(boost.BoostActive());
    boost.ResetCooldown(); // ends his rest, not what he does
    stage.Run(duration + 1);
    CHECK_FALSE(stage.Floor().WorkAreaBoost().IsAnyActive());
    boost.TriggerBoost();
    CHECK(boost.BoostActive());

    // Whoever takes over brings his own boost, or none.
    stage.info.SetSuperWorker(SuperWorker::DefaultWorker(), SuperWorker::DefaultId);
    CHECK_FALSE(stage.Floor().WorkAreaBoost().IsAnyActive());
    stage.info.SetSuperWorker(stage.leader, stage.leader->Id());
    CHECK(stage.Floor().WorkAreaBoost().IsAnyActive());
}

TEST_CASE("A launch holds up a boost once, however often his hangar is entered afterwards")
{
    Led stage(Leader("super_worker_01"));
    SuperWorkerBoostManager& boost = stage.leader->BoostManager();
    boost.TriggerBoost();
    stage.Run(5);
    boost.Rest();
    stage.Run(20);
    boost.OnStartInSpaceCenter();
    const engine::DateTime end = boost.BoostEndTime();
    CHECK((end - engine::UtcNow()).TotalSeconds() == Approx(stage.leader->Balance().abilityDuration - 5));
    stage.Run(5);
    boost.OnStartInSpaceCenter();
    CHECK(boost.BoostEndTime() == end);
}

TEST_CASE("What a leader learns while his boost runs helps his crews at once")
{
    GameFixture game;
    Led stage(Leader("super_worker_01"));
    stage.leader->BoostManager().TriggerBoost();
    const float before = stage.Floor().Factors().production;
    const float bonus = *stage.leader->CurrentBonus(WorkerBoostEffect::MultiplyOutput);
    game.owner.skillCurrencyWallet.Earn(1000, economy::CurrencyEarnSource::Other);
    REQUIRE(stage.leader->UpgradeSkill(WorkerBoostEffect::MultiplyOutput));
    const float learnt = *stage.leader->CurrentBonus(WorkerBoostEffect::MultiplyOutput);
    REQUIRE(learnt > bonus);
    CHECK(stage.Floor().Factors().production == Approx(before / bonus * learnt));
}

TEST_CASE("A boosted hour earns what the balance predicts")
{
    // Full hands, everything at double speed, and a shower of coins.
    for (const char* id : {"super_worker_01", "super_worker_02", "super_worker_03"}) {
        for (const int floors : {1, 14}) {
            CAPTURE(id);
            CAPTURE(floors);
            Led stage(Leader(id), floors);
            const double usual = stage.Income() * 3600;
            stage.leader->BoostManager().SetRemainingDuration(4000);
            const double predicted = stage.Income() * 3600;
            CHECK(predicted > usual * 1.2);
            stage.Run(3600);
            CHECK(stage.money.current.ToDouble() == Approx(predicted).epsilon(0.05));
        }
    }
}

TEST_CASE("A coin shower pays every worker at once and then every five seconds")
{
    Led stage(Leader("super_worker_03"));
    REQUIRE(stage.leader->MainActiveSkill() == WorkerBoostEffect::SoftCurrencyGeneration);
    stage.mission.engineers[0]->autoWork = false;
    stage.leader->BoostManager().SetRemainingDuration(12);
    const double once = stage.money.current.ToDouble();
    CHECK(once > 0);
    // Neither a new hire nor a change of skills lets it rain more often.
    stage.mission.engineers[0]->UpgradeFloor(0);
    stage.leader->OnSkillUpgrade(WorkerBoostEffect::SoftCurrencyGeneration);
    stage.Run(4);
    CHECK(stage.money.current.ToDouble() == Approx(once));
    stage.Run(20);
    CHECK(stage.money.current.ToDouble() == Approx(3 * once));
}

TEST_CASE("Coins rain on people whom an incident holds up, and are counted there")
{
    Led stage(Leader("super_worker_03"), 2);
    stage.leader->BoostManager().SetRemainingDuration(600);
    for (int floor = 0; floor < 2; ++floor) {
        stage.info.Floors()[floor]->incidents = 1;
        stage.mission.engineers[floor]->autoWork = false;
        stage.mission.engineers[floor]->StopWork();
    }
    const Number promised =
        PredictIncome(stage.info, *stage.mission.balance, stage.globalModifiers.Modifiers(),
                      stage.leader->BoostFactors(), Outlook::NextMinute);
    const double before = stage.money.current.ToDouble();
    stage.Run(500);
    CHECK((stage.money.current.ToDouble() - before) / 500 == Approx(promised.ToDouble()).epsilon(0.02));
}

TEST_CASE("A clock that was set back keeps neither boost nor rest for days")
{
    Led stage(Leader("super_worker_01"));
    stage.leader->BoostManager().TriggerBoost();
    stage.world.Time().Simulate(engine::DateTime(2025, 1, 1, engine::DateTimeKind::Utc));
    SUBCASE("when his hangar is entered")
    {
        stage.leader->BoostManager().OnStartInSpaceCenter();
    }
    SUBCASE("while the player looks on") {}
    stage.Run(stage.leader->Balance().abilityDuration + stage.leader->Balance().abilityCooldown + 3);
    CHECK_FALSE(stage.leader->BoostManager().BoostActive());
    CHECK(stage.leader->BoostManager().BoostAvailable());
}

TEST_CASE("An odd saved level doesn't keep the game from starting, and the stand-in never changes")
{
    const ExpectedErrors errors{"super_worker_01 can't have the level 99"};
    CHECK(Leader("super_worker_01", 99)->Balance().level ==
          Leader("super_worker_01", 99)->Balance().MaxLevel());
    CHECK_THROWS(SuperWorker::DefaultWorker()->SetIsNew(false));
}

TEST_CASE("A skill that isn't learnt yet does nothing, though the save names it")
{
    engine::World world;
    auto item = std::make_shared<core::ItemInstance>();
    item->itemId = "super_worker_01";
    SuperWorkerItemReference record(item);
    record.SetLevel(1);
    record.SetActiveSkills({{{WorkerBoostEffect::SoftCurrencyGeneration, 0}}});
    SuperWorker leader(record);
    leader.BoostManager().TriggerBoost();
    REQUIRE(leader.BoostManager().BoostActive());
    CHECK(leader.BoostFactors().coinShower == 0);
}

TEST_CASE("A leader's next level takes its cards and its price, and isn't given without either")
{
    GameFixture game;
    const economy::SuperWorkerBalance& now = *economy::Leaders().GetBalance("super_worker_01", 2);
    const auto leader = Leader("super_worker_01", 2, now.cardUpgradeCost + 1);
    CHECK_FALSE(leader->Upgrade());
    game.owner.hardCurrencyWallet.Earn(2 * now.currencyUpgradeCost, economy::CurrencyEarnSource::Other);
    CHECK(leader->Upgrade());
    CHECK(leader->Level() == 3);
    CHECK(leader->CurrentCardAmount() == 1);
    CHECK(game.owner.hardCurrencyWallet.Current() == now.currencyUpgradeCost);
    CHECK_FALSE(leader->Upgrade());
}

TEST_CASE("Only the cards beyond the highest level are paid for")
{
    constexpr int each = SuperWorkerManager::HardCurrencyPerExceedingCard;
    CHECK(SuperWorkerManager::GetExceedingCardReward(10, 13, 5) == 3 * each);
    CHECK(SuperWorkerManager::GetExceedingCardReward(10, 20, 5) == 5 * each);
    CHECK(SuperWorkerManager::GetExceedingCardReward(10, 8, 5) == 0);
}

TEST_CASE("Skills read as players think of them")
{
    CHECK(ToSuffixedValueString(WorkerBoostEffect::SoftCurrencyGeneration, 0.5f) == "50%");
    CHECK(ToSuffixedValueString(WorkerBoostEffect::MixedSpeeds, 0.8f) == "1.25x");
    CHECK(ToVisualValue(WorkerBoostEffect::MixedSpeeds, 0) == 0);
    CHECK(ToSuffixedValueString(WorkerBoostEffect::TripTime, 0.5f).empty());
    CHECK_FALSE(Contains(WorkerBoostEffect::SuperDrops, WorkerBoostEffect::None));
}

TEST_CASE("An idle leader tells a story to whoever taps his bubble, and never during the tutorial")
{
    using enum LeaderTrivia::Speech;
    engine::World world;
    auto& trivia = engine::Object::Create("Leader").Add<LeaderTrivia>();
    const auto wait = [&](double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.5) {
            world.Step(0.5);
        }
        return trivia.CurrentSpeech();
    };
    struct GuidedStart : core::TutorialProgress {
        bool isRunning = true;
        bool InProgress(core::TutorialSequenceId) const override { return isRunning; }
    } guide;
    GameFixture game;
    game.Put<core::TutorialProgress>(&guide);
    CHECK(wait(100) == None);
    guide.isRunning = false;
    CHECK(wait(1) == Short);
    trivia.Tap();
    CHECK(trivia.CurrentSpeech() == Long);
    const std::string story = trivia.Text();
    CHECK_FALSE(story.empty());
    trivia.Tap(); // a quick second tap
    CHECK(trivia.CurrentSpeech() == Long);
    CHECK(wait(16) == None);
    CHECK(wait(41) == Short);
    CHECK(trivia.Text() != story);
    CHECK(wait(31) == None);
    CHECK(wait(41) == Short);
    trivia.SetEnabled(false); // he is called away
    CHECK(trivia.CurrentSpeech() == None);
}

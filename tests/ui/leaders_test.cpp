#include "boosts/production_rate.h"
#include "core/game_info.h"
#include "engine/render/camera.h"
#include "engine/ui/inspect.h"
#include "production/leaders/collection_center.h"
#include "screens/leaders/collection_center_ui.h"
#include "screens/leaders/leader_detail_ui.h"
#include "screens/leaders/leader_level_up.h"
#include "screens/leaders/leader_numbers.h"
#include "ui/command_table/shop.h"
#include "ui/popups/no_money_ui.h"
#include "ui/screen_player.h"

#include <doctest/doctest.h>

using core::HangarId;
using doctest::Approx;
using production::SuperWorkerView;

namespace {

struct Playing : ScreenPlayer {
    Playing() { Do({"advance 1", "option OpenAllFloors", "option UnlockAllHangars"}); }
    void OpenLeaders() { Do({"tap Footer/Leaders/Tab"}); }
    /// From the grid, with everything that is shown for it.
    void Unlock(const char* leader)
    {
        Do({std::string("tap ") + leader, "advance 0.5", "tap SelectedCard/Unlock", "advance 8",
            "tap LeaderLevelUp/TouchArea"});
    }
    static ui::PersistentUI& Hud() { return *ui::PersistentUI::Current(); }
    static double Income(HangarId hangar)
    {
        return boosts::GetProductionPerSecond(*core::GameSession::Current()->Hangar(hangar)).ToDouble();
    }
    static const SuperWorkerView& Leader(const char* id)
    {
        return *core::Get<production::CollectionCenter>().GetSuperWorkerInfo(id);
    }
    /// More in each load, and more loads.
    static double Production(const char* leader)
    {
        const auto& balance = Leader(leader).CurrentBalance();
        return (1 + ui::LeaderPassives[0].Of(balance)) / (1 - ui::LeaderPassives[2].Of(balance));
    }
};

constexpr const char* Vega = "super_worker_01";
constexpr const char* Dash = "super_worker_02";

} // namespace

TEST_CASE_FIXTURE(Playing,
                  "Leaders are won, sent to work and swapped, and each hangar earns what was promised")
{
    const double bay = Income(HangarId::FirstHangar);
    Do({"option AddItem super_worker_01 12", "option AddItem super_worker_02 24", "option HardCurrency 100",
        "advance 0.5", "tap ReadySign/ReadyToJoin", "advance 0.5", "tap SelectedCard/Unlock", "advance 8",
        "tap LeaderLevelUp/TouchArea", "advance 0.5", "tap SelectedCard/Assign"});
    CHECK(Leader(Vega).CurrentHangar() == HangarId::FirstHangar);
    CHECK(Income(HangarId::FirstHangar) == Approx(bay * Production(Vega)).epsilon(0.002));

    // The page looks at another hangar, and the game follows once it is closed.
    Do({"tap HangarSelection/Next"});
    Unlock(Dash);
    Do({"tap SelectedCard/Assign", "tap Footer/Leaders/Return", "advance 1", "option OpenAllFloors",
        "advance 0.5"});
    CHECK(core::HangarSession::Current()->Info().HangarId() == HangarId::SecondHangar);
    const double moon = Income(HangarId::SecondHangar) / Production(Dash);

    Do({"tap LeaderBoost/Boost"});
    CHECK(Leader(Dash).ActiveWorker()->BoostManager().BoostActive());
    CHECK_FALSE(CanTap("LeaderBoost/Boost"));
    const auto& dash = Leader(Dash).CurrentBalance();
    game.Command(fmt::format("advance {}", dash.abilityDuration + dash.abilityCooldown - 5));
    CHECK_FALSE(CanTap("LeaderBoost/Boost"));
    Do({"advance 10"});
    CHECK(CanTap("LeaderBoost/Boost"));

    OpenLeaders();
    Do({"tap super_worker_02", "advance 0.5", "tap SelectedCard/Upgrade", "advance 0.5",
        "tap LeaderPage/LevelUp", "advance 8", "tap LeaderLevelUp/TouchArea"});
    CHECK(Leader(Dash).Level() == 2);
    // The next level has its price, though cards are missing for it.
    CHECK(Sees("LeaderPage/LevelUp/Price"));
    CHECK_FALSE(CanTap("LeaderPage/LevelUp"));
    Do({"drag 800 1650 300 1650 0.3", "back"}); // on his page, which has no hangars to choose from
    CHECK(core::Get<production::CollectionCenter>().SelectedHangar() == HangarId::SecondHangar);
    CHECK(Income(HangarId::SecondHangar) == Approx(moon * Production(Dash)).epsilon(0.002));

    Do({"tap super_worker_01", "advance 0.5", "tap SelectedCard/Assign", "advance 0.5",
        "tap ConfirmationPopup/Confirm"});
    CHECK(Income(HangarId::SecondHangar) == Approx(moon * Production(Vega)).epsilon(0.002));
    CHECK(Income(HangarId::FirstHangar) == Approx(bay * Production(Dash)).epsilon(0.002));

    Do({"tap SelectedCard/PutBack"});
    CHECK_FALSE(Sees("SelectedCard"));
    Do({"tap super_worker_01", "advance 0.5", "tap 20 700"}); // beside all cards
    CHECK_FALSE(Sees("SelectedCard"));
    Do({"tap super_worker_02", "tap HangarSelection/Next", "advance 0.5", "tap SelectedCard/Assign",
        "advance 0.1", "tap SelectedCard/Unassign"}); // the second tap of somebody impatient
    CHECK(Leader(Dash).CurrentHangar() == core::Get<production::CollectionCenter>().SelectedHangar());
    Do({"tap Active/AboutHim"});
    CHECK(Sees("LeaderPage"));
    // Whoever taps twice is still asked, though the answer comes up beneath his finger.
    Do({"option SkillCurrency 100", "tap 928 954", "advance 0.1", "tap 928 954"});
    CHECK(Sees("CurrencyConfirmationUI"));
}

TEST_CASE_FIXTURE(Playing,
                  "Every way out of the leaders' screens gives back the hangar, the HUD and the back key")
{
    const engine::Camera* hangar = engine::Camera::Main();
    Do({"option AddItem super_worker_01 30"});
    const auto isBack = [&] {
        return Sees("TechGoal") && Sees("Footer/Leaders/Tab") && !Sees("Skill") &&
               engine::Camera::Main() == hangar && hangar->mask != 0 &&
               !engine::World::Current().Scene("Leaders")->IsActive();
    };
    OpenLeaders();
    CHECK_FALSE(isBack());
    Do({"back"});
    CHECK(isBack());

    OpenLeaders();
    Unlock(Vega);
    Do({"tap SelectedCard/Upgrade", "advance 0.5", "tap Footer/Leaders/Return"});
    CHECK(isBack()); // from a leader's own page straight to the hangar

    OpenLeaders();
    Do({"tap super_worker_01", "advance 0.5", "tap SelectedCard/Upgrade"});
    ui::Shop::Open(); // as by a price that he can't pay
    Do({"advance 0.5"});
    CHECK(ui::Shop::Current()->IsOpen());
    CHECK_FALSE(Sees("LeaderPage"));
    Do({"tap Footer/Shop/Return"});
    CHECK(isBack());

    Do({"tap Footer/Map/Tab"});
    OpenLeaders();
    CHECK(Sees("LeadersPage"));
    CHECK(Sees("Footer/Map/Tab"));
    core::Get<production::CollectionCenter>().Close();
    Do({"advance 0.5"});
    CHECK(isBack());
}

TEST_CASE_FIXTURE(Playing, "A newcomer reads how long his leader's first skill will last")
{
    Do({"option TotalRocketsLaunched 2", "option TutorialStep 11", "advance 3", "tap Talk/Anywhere"});
    OpenLeaders();
    Do({"tap super_worker_01", "advance 0.5", "tap SelectedCard/Unlock", "advance 8"});
    CHECK(Read("LeaderLevelUp/Duration").find("15s") != std::string::npos);
}

TEST_CASE("A bonus that isn't there yet has no sign")
{
    for (const ui::LeaderPassive& passive : ui::LeaderPassives) {
        CHECK(passive.format(0.001f) == "0%");
        CHECK(passive.format(0.25f).substr(1) == "25%");
    }
}

TEST_CASE_FIXTURE(Playing, "A price that can't be paid leads to where its currency comes from")
{
    Do({"option AddItem super_worker_01 30"});
    OpenLeaders();
    Unlock(Vega);
    Do({"tap SelectedCard/Upgrade"});
    const ui::NoMoneyUI& noMoney = *Hud().Find<ui::NoMoneyUI>();
    for (const char* button : {"tap LeaderPage/LevelUp", "tap LeaderPage/Train"}) {
        Do({button});
        CHECK(noMoney.IsOpen());
        Do({"back"});
    }
    CHECK(Leader(Vega).Level() == 1);
    CHECK_FALSE(ui::LeaderLevelUp::IsOpen());

    // Meanwhile another leader is won: the page stays with the one whom it shows.
    Do({"option AddItem super_worker_02 8"});
    CHECK(Hud().Find<ui::SuperWorkerDetailUI>()->WorkerInfo()->Id() == Vega);
}

TEST_CASE_FIXTURE(Playing, "Who leads the player by the hand keeps the cards as they are")
{
    Do({"option AddItem super_worker_01 8"});
    OpenLeaders();
    auto& cards = Hud().Find<ui::CollectionCenterUI>()->CardCollection();
    Do({"tap super_worker_01"});
    {
        const engine::Lock lock = cards.selectionLocks.Hold();
        Do({"tap super_worker_02", "tap Beside"});
        CHECK(cards.Selected().Leader()->Id() == Vega);
    }
    Do({"tap super_worker_02"});
    CHECK(cards.Selected().Leader()->Id() == Dash);
    Do({"tap Beside"});
    CHECK(cards.Selected().Leader() == nullptr);
}

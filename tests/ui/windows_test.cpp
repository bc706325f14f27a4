#include "boosts/gifts/gift_manager.h"
#include "core/save/game_session_model.h"
#include "engine/render/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/inspect.h"
#include "screens/roulette/boost_roulette_ui.h"
#include "ui/command_table/shop.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/popups/no_money_ui.h"
#include "ui/popups/popup_manager.h"
#include "ui/screen_player.h"

#include <doctest/doctest.h>
#include <fmt/format.h>

namespace {

/// Somebody who has launched some rockets, with a crew at work.
struct Windows : ScreenPlayer {
    Windows()
    {
        core::GameSession::Current()->Model().totalRocketsLaunched = 3;
        Do({"advance 1", "tap Locked", "advance 1", "tap Locked", "advance 1", "tap Locked", "advance 1"});
    }
};

} // namespace

TEST_CASE_FIXTURE(Windows, "A swipe beside a crew's panel leads to the next crew, a tap closes it")
{
    Do({"tap Unlocked"});
    const std::string first = Read("UpgradePanel/Name");
    Do({"drag 900 1400 300 1400 0.2"});
    REQUIRE(Sees("UpgradePanel"));
    CHECK(Read("UpgradePanel/Name") != first);

    // While it leaves, nobody is chosen any more.
    game.Command("tap 540 1400");
    game.Command("drag 900 1400 300 1400 0.05");
    Do({"advance 0.5"});
    CHECK_FALSE(Sees("UpgradePanel"));
    CHECK_FALSE(ui::CloseableUIManager::Current()->AnyCloseableOpen());
}

TEST_CASE_FIXTURE(Windows, "Who comes by beside a crew's panel can be tapped, and the panel stays")
{
    Do({"tap Unlocked"});
    core::Get<boosts::GiftManager>().BringNow();
    const auto place = [] {
        const glm::vec3 crate = engine::ui::FindActive("PrizeCrane").WorldPosition() - glm::vec3(0, 1.2f, 0);
        return engine::ui::FromPicture(engine::Camera::Main()->ToPicture(crate).at);
    };
    for (int i = 0; i < 40 && place().x > 800; ++i) {
        game.Command("advance 0.3");
    }
    Do({fmt::format("tap {} {}", place().x, place().y)});
    CHECK(Sees("gift"));
    CHECK(Sees("UpgradePanel"));
}

TEST_CASE_FIXTURE(Windows, "A tap on the batteries beside a crew's panel closes it, and opens nothing")
{
    Do({"tap Unlocked"});
    const glm::vec3 batteries = engine::ui::FindActive("boost_panel").WorldPosition();
    const glm::vec2 at = engine::ui::FromPicture(engine::Camera::Main()->ToPicture(batteries).at);
    Do({fmt::format("tap {} {}", at.x, at.y)});
    CHECK_FALSE(ui::CloseableUIManager::Current()->AnyCloseableOpen());
}

TEST_CASE_FIXTURE(Windows, "Missing Space Cash leads to the shop only those who know it")
{
    const auto leadsToShop = [this] {
        Do({"tap PayloadUI/Skip", "advance 1", "tap NoMoneyUI/Confirm"});
        return ui::Shop::Current()->IsOpen();
    };
    core::GameSession::Current()->Model().totalRocketsLaunched = 2;
    core::Get<tutorial::TutorialManager>().SkipTo(core::TutorialStepId::OneMoreLaunch);
    Do({"advance 1"});
    REQUIRE_FALSE(ui::Shop::IsLocked());
    CHECK_FALSE(leadsToShop());
    core::Get<tutorial::TutorialManager>().Skip();
    CHECK(leadsToShop());
}

TEST_CASE_FIXTURE(Windows, "The welcome waits until the player has answered what he left open")
{
    Do({"tap PayloadUI/Skip", "away 3600", "advance 2"});
    CHECK(Sees("NoMoneyUI"));
    CHECK_FALSE(Sees("idle_reward"));
    Do({"back"});
    CHECK_FALSE(Sees("NoMoneyUI"));
    REQUIRE(Sees("idle_reward"));
    Do({"back"}); // it waits for an answer
    REQUIRE(Sees("idle_reward"));
    Do({"tap idle_reward/Collect"});
    CHECK_FALSE(Sees("idle_reward"));
    CHECK_FALSE(Sees("Overlay"));
}

TEST_CASE_FIXTURE(Windows,
                  "The welcome makes room for the shop and its piggy bank, and comes back after them")
{
    Do({"tap Unlocked", "away 3600", "advance 2"});
    REQUIRE(Sees("idle_reward"));
    REQUIRE(Sees("UpgradePanel"));
    ui::Shop::Open(ui::Shop::Section::PiggyBank);
    Do({"advance 1"});
    CHECK_FALSE(Sees("idle_reward"));
    CHECK_FALSE(Sees("UpgradePanel"));
    Do({"tap PiggyBank/PiggyBankOffer/Open"});
    CHECK(Sees("PiggyBankUI"));
    CHECK_FALSE(Sees("idle_reward"));
    Do({"tap Footer/Shop/Return"});
    CHECK(Sees("idle_reward"));
}

TEST_CASE_FIXTURE(Windows, "An alert waits for its button, and one that is destroyed leaves nothing behind")
{
    int answers = 0;
    const auto alert = [&] {
        ui::PopupManager::DisplayAlert(
            "Title", "Body", [&] { ++answers; }, "Fine", 26);
        Do({"advance 1"});
    };
    alert();
    Do({"tap 540 200", "back"});
    ui::CloseableUIManager::Current()->CloseAll();
    Do({"advance 1"});
    CHECK(answers == 0);
    Do({"tap PopupManager/Confirm"});
    CHECK(answers == 1);
    CHECK_FALSE(Sees("PopupManager/Confirm"));

    alert();
    engine::ui::FindActive("PopupManager").Children().back()->Destroy();
    Do({"advance 1"});
    CHECK_FALSE(Sees("Overlay"));
    CHECK_FALSE(ui::CloseableUIManager::Current()->AnyCloseableOpen());
}

TEST_CASE_FIXTURE(Windows, "An answer may ask the next question")
{
    const auto ask = [](const char* title, const ui::PopupManager::Action& next) {
        ui::PopupManager::DisplayConfirmation(title, "Body", {"Yes", next}, {"No", next}, 26);
    };
    ask("First", [&] { ask("Second", {}); });
    Do({"advance 1"});
    SUBCASE("yes")
    {
        Do({"tap PopupManager/Confirm"});
    }
    SUBCASE("no")
    {
        Do({"tap PopupManager/Cancel"});
    }
    Do({"advance 1"});
    REQUIRE(Sees("PopupManager/Title"));
    CHECK(Read("PopupManager/Title") == "Second");
    Do({"tap PopupManager/Cancel", "advance 1"});
    CHECK_FALSE(Sees("PopupManager/Title"));
    CHECK_FALSE(Sees("Overlay"));
}

TEST_CASE_FIXTURE(Windows, "A popup that was closing when the HUD was hidden doesn't come back with it")
{
    auto& popup = *ui::PersistentUI::Current()->Find<ui::NoMoneyUI>();
    popup.Show(core::CurrencyType::Soft);
    Do({"advance 1"});
    popup.Close();
    game.Command("advance 0.02");
    engine::Lock hidden = ui::PersistentUI::Current()->Hide();
    Do({"advance 1"});
    hidden.End();
    Do({"advance 1"});
    CHECK_FALSE(Sees("NoMoneyUI"));
    CHECK_FALSE(Sees("Overlay"));
}

TEST_CASE_FIXTURE(Windows, "The wheel goes on when the HUD was hidden in the middle of a spin")
{
    ui::PersistentUI::Current()->Find<ui::BoostRouletteUI>()->Open();
    Do({"advance 1", "tap roulette/Spin", "advance 2", "tap roulette/Stop"});
    SUBCASE("while it brakes") {}
    SUBCASE("while its prize is in the air")
    {
        for (int tenths = 0; tenths < 100 && !Sees("roulette/WonPrize"); ++tenths) {
            Do({"advance 0.1"});
        }
        REQUIRE(Sees("roulette/WonPrize"));
    }
    engine::Lock hidden = ui::PersistentUI::Current()->Hide();
    Do({"advance 1"});
    hidden.End();
    Do({"advance 1"});
    CHECK(Sees("roulette/Won"));
    CHECK_FALSE(Sees("roulette/WonPrize"));
    Do({"tap roulette/Spin"});
}

TEST_CASE_FIXTURE(Windows, "The wheel's badge promises a free spin only while there is one")
{
    const auto promises = [this] {
        for (int seconds = 0; seconds < 20 && !Sees("Roulette/Label"); ++seconds) {
            Do({});
        }
        return Sees("Roulette/Label");
    };
    CHECK(promises());
    ui::PersistentUI::Current()->Find<ui::BoostRouletteUI>()->Open();
    Do({"advance 1", "tap roulette/Spin", "advance 2", "tap roulette/Stop", "advance 12"});
    CHECK_FALSE(promises());
}

TEST_CASE_FIXTURE(Windows, "A finger that scrolls over the batteries' sign doesn't open it")
{
    glm::vec2 at{0};
    engine::ui::FindTouchable("boost_panel", at);
    game.Command(fmt::format("drag {} {} {} {} 0.1", at.x, at.y, at.x, at.y - 30));
    game.Command("advance 1");
    CHECK_FALSE(ui::CloseableUIManager::Current()->AnyCloseableOpen());
    Do({"tap boost_panel"});
    CHECK(ui::CloseableUIManager::Current()->AnyCloseableOpen());
}

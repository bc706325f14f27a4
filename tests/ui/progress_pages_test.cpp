#include "core/game_info.h"
#include "core/save/hangar_models.h"
#include "core/save/persistence.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/button.h"
#include "engine/ui/inspect.h"
#include "game/open_hangars.h"
#include "production/mission/hangar.h"
#include "production/research/research_center.h"
#include "progression/missions/daily_mission_manager.h"
#include "screens/missions/mission_toast.h"
#include "ui/screen_player.h"

#include <doctest/doctest.h>

using economy::Player;
using progression::DailyMissionManager;

namespace {

// Plays through the screens, as a player does.
struct Pages : ScreenPlayer {
    Pages()
    {
        game.Command("advance 1");
        OpenAllHangars();
    }
    void Tap(const std::string& what)
    {
        game.Command("tap " + what);
        game.Command("advance 0.6");
    }
    // What was given fills the screen until he has seen it.
    void SeePrize()
    {
        game.Command("advance 2");
        Tap("AnimationContainer/CloseButton");
    }
    static int Cash() { return Player::Current().hardCurrencyWallet.Current(); }
};

} // namespace

TEST_CASE_FIXTURE(Pages, "Coins buy research at once, Space Cash only after a question")
{
    production::ResearchSet& local = *production::Hangar::Current().researches;
    production::ResearchSet& global = core::Get<production::ResearchCenter>().Global();
    Player::Current().softCurrencyWallet.EarnSilent(foundation::Number(1, 20),
                                                    economy::CurrencyEarnSource::Other);
    Tap("Footer/Research/Tab");
    Tap("Local/Teamwork/Buy");
    CHECK(local.BonusOf(core::ResearchId::Teamwork) > 0);
    const auto& teamwork =
        *std::ranges::find(local.Researches(), core::ResearchId::Teamwork, &production::Research::Id);
    CHECK(engine::ui::TextOn(engine::ui::FindActive("Local/Teamwork/Bonus")) == teamwork.BonusText());

    Player::Current().hardCurrencyWallet.Earn(1000, economy::CurrencyEarnSource::Other);
    Tap("Global/CrunchHours/Buy");
    CHECK(global.BonusOf(core::ResearchId::CrunchHours) == 0);
    Tap("DetailedConfirmationPopup/Confirm");
    CHECK(global.BonusOf(core::ResearchId::CrunchHours) > 0);
}

TEST_CASE_FIXTURE(Pages, "A tap on a mission's card claims what is done and swaps what isn't")
{
    Tap("Footer/Missions/Tab");
    DailyMissionManager& missions = core::Get<DailyMissionManager>();
    REQUIRE(missions.Missions().size() == 3);
    const auto swapped = missions.Missions()[0];
    Tap("Mission1/Card");
    CHECK(Sees("DetailedConfirmationPopup/Note")); // the first one is free
    Tap("DetailedConfirmationPopup/Confirm");
    CHECK(missions.Missions()[0] != swapped);

    const auto done = missions.Missions()[0];
    done->progress = done->objective;
    done->rewardIds.clear();
    done->hardCurrencyReward = 12;
    missions.Fill();
    const int before = Cash();
    CHECK(Sees("DailyTab/Badge"));
    Tap("Mission1/Card");
    CHECK(Cash() == before + 12);
    CHECK(missions.Completed() == 1);
    SeePrize();
    CHECK(Sees("Mission3/Timer"));

    const std::string goal = std::to_string(DailyMissionManager::MissionsPerChest());
    CHECK(Read("ChestText") == "1 / " + goal);
    Player::Current().inventory.Add(economy::ItemIds::SuperMissionLootBox);
    missions.Fill();
    CHECK(Read("ChestText") == goal + " / " + goal);
}

TEST_CASE_FIXTURE(Pages, "What rockets bring home is claimed on the other side")
{
    const economy::IntWallet& points = Player::Current().skillCurrencyWallet;
    Tap("Footer/Missions/Tab");
    Tap("SuppliesTab");
    Tap("Cards/Water");
    CHECK(points.Current() == 0);
    Player::Current()
        .artifactResourcesWallets.GetWallet(core::ArtifactResource::Water)
        .Earn(75, economy::CurrencyEarnSource::Other);
    Tap("Cards/Water");
    SeePrize();
    Tap("Cards/Water");
    CHECK(points.Current() == 10);
}

TEST_CASE_FIXTURE(Pages, "The missions open on the side that has something for the player")
{
    core::Get<DailyMissionManager>().Visit();
    Player::Current()
        .artifactResourcesWallets.GetWallet(core::ArtifactResource::Water)
        .Earn(75, economy::CurrencyEarnSource::Other);
    Tap("Footer/Missions/Tab");
    CHECK(Sees("Cards/Water"));
}

TEST_CASE_FIXTURE(Pages, "Today's reward is taken once, and the next one waits for midnight")
{
    Tap("Footer/Shop/Tab");
    Tap("ShopUI/DailyRewardsTab");
    const int before = Cash();
    Tap("Day1");
    SeePrize();
    Tap("Day1");
    Tap("Day2");
    CHECK(Cash() == before + 10);
    game.Command("away 86400");
    game.Command("advance 3");
    game.Command("tap Day2");
    CHECK(Cash() == before + 20);
}

TEST_CASE_FIXTURE(Pages, "News hide no button of a tall tower")
{
    for (const char* option : {"SkipMissions 11", "OpenAllFloors", "UnlockAllHangars"}) {
        game.Command(std::string("option ") + option);
        game.Command("advance 0.1");
        game.World().Present();
    }
    const auto buttons = [] {
        std::vector<engine::ui::ObjectInfo> all = engine::ui::List();
        std::erase_if(all, [](const auto& each) {
            return !each.touchable || !each.object->template Get<engine::ui::Button>();
        });
        return all;
    };
    int seen = 0;
    for (int i = 0; i < 60; ++i) {
        game.Command("advance 0.25");
        game.World().Present();
        const engine::Object& news = *engine::ui::FindAll("MissionToast").at(0);
        if (news.rect->Alpha() == 1) {
            ++seen;
            for (const engine::ui::ObjectInfo& button : buttons()) {
                CAPTURE(button.object->Name());
                CHECK(button.place.Shared(news.rect->CanvasBounds()).IsEmpty());
            }
        }
    }
    CHECK(seen > 10);
}

TEST_CASE_FIXTURE(Pages, "News make way for the payload that rides in below them")
{
    for (const char* option : {"OpenAllFloors", "CatchInLaunch 50"}) {
        game.Command(std::string("option ") + option);
    }
    int seen = 0;
    int hidden = 0;
    for (int i = 0; i < 30; ++i) {
        game.Command("advance 0.1");
        game.World().Present();
        const engine::Object& news = *engine::ui::FindAll("MissionToast").at(0);
        const engine::Object& payload = *engine::ui::FindAll("PayloadUI/Buy").at(0);
        if (news.rect->Alpha() == 1) {
            ++seen;
            hidden += payload.rect->CanvasBounds().Shared(news.rect->CanvasBounds()).IsEmpty() ? 0 : 1;
        }
    }
    CHECK(seen > 10);
    CHECK(hidden < 5);
}

TEST_CASE("The player hears of a mission at each quarter of its goal")
{
    using ui::MissionToast;
    CHECK(MissionToast::IsNews(2, 3, 10));
    CHECK_FALSE(MissionToast::IsNews(3, 5, 10));
    CHECK(MissionToast::IsNews(5, 6, 10));
    CHECK(MissionToast::IsNews(9, 10, 10));
    CHECK(MissionToast::IsNews(0, 1, 1));
}

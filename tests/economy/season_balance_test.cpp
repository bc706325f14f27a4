#include "economy/balance/balance_of.h"
#include "economy/game_context.h"
#include "economy/tables/database_assets.h"

#include <doctest/doctest.h>

#include <map>

using namespace economy;
using core::HangarId;
using foundation::Number;

TEST_CASE("a season brings its own tables, and takes them along when it goes")
{
    std::map<std::string, std::string, std::less<>> tables{
        {"SeasonGameBaseValues", "P1000H0,3,hangar,0,1,season\nP1000H1,4,hangar,2,1,season"},
        {"P1000H0SeasonGameCommonBalance", "0,0\n1,50\n2,80"},
        {"P1000H1SeasonGameCommonBalance", "0,0"},
        {"SeasonEngineerCommonBalance", "0,1,4,3,1,1.1,1.1,1,0"},
        {"SeasonDelivererCommonBalance", "0,1,4,1.1,1.1,1,0"},
        {"SeasonElevatorCommonBalance", "0,1,4,2,1.1,1.1,0"}};
    for (const char* area :
         {"SeasonEngineerBaseValues", "SeasonDelivererBaseValues", "SeasonElevatorBaseValues"}) {
        tables[area] = "P1000H0,10,20,2,2";
    }
    const DatabaseAssetCollection assets([&](std::string_view path) -> std::optional<std::string> {
        const auto name = path.substr(8, path.size() - 12); // balance/….csv
        const auto found = tables.find(name);
        return found == tables.end() ? std::nullopt : std::optional("names\nmeanings\n" + found->second);
    });
    Context().seasonAssets = [&] { return &assets; };

    const HangarId hangar(1000, 0);
    const auto& season = SeasonBalance();
    CHECK(&BalanceOf(hangar) == &season);
    CHECK(season.SeasonLocalizationTag() == "season");
    CHECK(season.GetPayloadCost(hangar) == Number(80));
    CHECK(season.GetGameBalance(hangar, 1).floorCost == Number(50));
    CHECK(season.GetGameBalance(hangar, 0).startingFloorCount == 3);
    CHECK(season.GetEngineerBalance(hangar, 3, 5000).workerLevel == 500);
    CHECK_THROWS_AS(season.GetPayloadCost({0, 0}), BalanceDatabaseException);

    tables["P1000H0SeasonGameCommonBalance"] = "0,0\n1,7";
    DropSeason();
    CHECK(SeasonBalance().GetPayloadCost(hangar) == Number(7));
    CHECK(season.GetPayloadCost(hangar) == Number(80)); // a mission may still be played by it
    DropSeason();
    Context() = GameContext();
    CHECK_THROWS(SeasonBalance());
}

#include "screens/friends/ranking.h"

#include "core/by_type.h"
#include "economy/balance/balance_database.h"
#include "foundation/text/localization.h"
#include "progression/map/places.h"
#include "progression/seasons/season_manager.h"
#include "ui/looks/item_picture.h"

#include <algorithm>

namespace ui {

using foundation::Translate;

namespace {

progression::SeasonStanding OwnStanding()
{
    return core::Get<progression::SeasonManager>().Standing();
}

} // namespace

Ranking Ranking::Rockets()
{
    return {.title = Translate("Main/leaderboard_friends_title"),
            .picture = "rocket",
            .alone = "Main/friends_alone",
            .missingOne = "Main/friends_pass_rocket",
            .missingMany = "Main/friends_pass_rockets",
            .score = [](const services::PlayerProgress& progress) { return progress.rocketsLaunched; }};
}

Ranking Ranking::Season()
{
    const progression::SeasonStanding own = OwnStanding();
    return {.title = Translate(own.nameTerm.empty() ? "Main/liveops_season_leaderboard" : own.nameTerm),
            .picture = SeasonPicture("icon", "station"),
            .place = Translate("Main/liveops_season_station_generic"),
            .alone = "Main/friends_season_alone",
            .missingOne = "Main/friends_pass_level",
            .missingMany = "Main/friends_pass_levels",
            .score = [season = own.seasonId](const services::PlayerProgress& progress) {
                return progress.seasonStats.seasonId == season ? progress.seasonStats.workstationLevels : 0;
            }};
}

bool Ranking::HasSeason()
{
    return !OwnStanding().seasonId.empty();
}

std::vector<Ranking::Place> Ranking::Order(const services::People& people) const
{
    std::vector<Place> order;
    for (const services::Person& person : people.Friends()) {
        order.push_back({person, score(person.progress)});
    }
    const services::Person me = people.Me();
    order.push_back({me, score(me.progress)});
    std::ranges::stable_sort(order, std::ranges::greater{}, &Place::score);
    return order;
}

std::string PlaceOf(const services::Person& person)
{
    const economy::HangarBalance* place = progression::Places().GetHangarBalance(person.progress.hangarMax);
    return place ? place->LocalizedHangarName() : "???";
}

bool IsKnown(core::HangarId place)
{
    return progression::Places().GetHangarBalance(place) != nullptr;
}

} // namespace ui

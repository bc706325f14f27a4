#include "screens/season/season_card.h"

#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "economy/openings.h"
#include "engine/scene/now.h"
#include "engine/ui/anchors.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/camera/camera_drag.h"
#include "progression/seasons/season_manager.h"
#include "screens/season/season_ui.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/galaxy/season_planet.h"
#include "screens/universe_map/universe_map.h"
#include "screens/universe_map/universe_ui.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/launches_to_go.h"
#include "ui/popups/popup_manager.h"

namespace ui {

REGISTER_COMPONENT(SeasonCard);

using foundation::Translate;
using progression::HangarState;

void SeasonCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Waiting", waiting);
    parts.Bind("Launches", launches);
    parts.Bind("Closed", closed);
    parts.Bind("OpensIn", opensIn);
    parts.Bind("Open", open);
    parts.Bind("Name", name);
    parts.Bind("Icon", icon);
    parts.Bind("Floors", bar);
    parts.Bind("Progress", progress);
    parts.Bind("EndsIn", endsIn);
}

void SeasonCard::PlaceOn(UniverseMap& map)
{
    engine::Object& station = engine::Object::Create("Season", &map.Galaxy().SeasonPlace(), false);
    auto& planet = station.Add<SeasonPlanet>();
    engine::ui::Templates::Make("ui/season/card", &map.Screen().Cards(), false)
        .Get<SeasonCard>()
        ->Setup(map, planet);
}

void SeasonCard::Setup(UniverseMap& map, SeasonPlanet& itsPlanet)
{
    planet = itsPlanet;
    auto& anchor = *Owner().Get<engine::ui::WorldSpaceAnchor>();
    anchor.camera = map.Drag().Owner().Get<engine::Camera>();
    anchor.SetPivot(&planet->CardPivot());
    const auto show = [this] {
        Owner().SetActive(planet->IsInView() && planet->Owner().IsActiveSelf());
        if (IsRunning()) {
            Evaluate();
        }
    };
    planet->OnView.Always([show](bool) { show(); });
    planet->OnStateChange.Always(show);
    planet->OnClick.Always([this, &map] {
        if (!map.Screen().IsCinematicActive()) {
            HandleClick();
        }
    });
    open->OnClick.Always([this] { HandleClick(); });
    closed->OnClick.Always([this] { HandleClick(); });
}

void SeasonCard::OnEnable()
{
    if (planet) {
        Owner().Get<engine::ui::WorldSpaceAnchor>()->FollowPivot();
        Evaluate();
    }
}

void SeasonCard::Evaluate()
{
    const auto& seasons = core::Get<progression::SeasonManager>();
    const int missing = economy::RocketsUntil(economy::Opening::Seasons);
    waiting->SetActive(!seasons.IsOpen() && missing > 0);
    closed->Owner().SetActive(!seasons.IsOpen() && missing <= 0);
    open->Owner().SetActive(seasons.IsOpen());
    launches->SetText(LaunchesToGo(missing));
    opensIn->Owner().SetActive(engine::UtcNow() < seasons.OpensAt());
    opensIn->SetEnd(seasons.OpensAt());
    if (!seasons.IsOpen()) {
        return;
    }
    const core::CurrentSeasonEventModel& season = seasons.Season();
    const int steps = progression::SeasonManager::Steps(season.currentHangar);
    const int done = seasons.StepsDone(season.currentHangar);
    name->SetText(season.isComplete ? Translate("Main/liveops_season_completed_generic")
                                    : economy::SeasonBalance().SeasonName());
    icon->SetSource(SeasonPicture("icon", "station"));
    bar->SetValue(static_cast<float>(done) / static_cast<float>(steps), true);
    progress->SetText(foundation::FormatText(Translate("Main/liveops_floor_count"), done, steps));
    const bool isNextKnown = season.isComplete && engine::UtcNow() < season.nextSeasonStartTimeUtc;
    endsIn->sentence = isNextKnown ? "Main/liveops_next_season_timer" : "Main/liveops_season_timer_end";
    endsIn->SetEnd(isNextKnown ? season.nextSeasonStartTimeUtc : season.endTimeUtc);
}

void SeasonCard::HandleClick()
{
    const auto& seasons = core::Get<progression::SeasonManager>();
    if (seasons.IsOpen()) {
        SeasonUI::Show();
    } else if (seasons.Season().IsSeasonRunningServer() && closed->Owner().IsActiveSelf()) {
        PopupManager::DisplayDialog(Translate("Main/generic_attention"),
                                    Translate(seasons.Season().IsSeasonRunningLocal()
                                                  ? "Main/liveops_season_download_error"
                                                  : "Main/liveops_season_time_error"),
                                    PopupManager::AboveMap);
    }
}

} // namespace ui

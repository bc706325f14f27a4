#include "screens/season/season_ui.h"

#include "core/by_type.h"
#include "core/save/season_models.h"
#include "economy/balance/balance_of.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "progression/seasons/season_manager.h"
#include "progression/seasons/season_prizes.h"
#include "screens/friends/friends_ui.h"
#include "screens/season/last_flight.h"
#include "screens/season/season_pass_ui.h"
#include "screens/season/season_step.h"
#include "screens/universe_map/universe_map.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/command_table/shop.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/popup_manager.h"
#include "ui/popups/quiet_moments.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(SeasonUI);

using foundation::FormatText;
using foundation::Translate;
using progression::SeasonManager;

namespace {

SeasonManager& Seasons()
{
    return core::Get<SeasonManager>();
}

void TellOfEnd(const std::string& season, const std::string& shield)
{
    QuietMoments::Await([season, shield] {
        PopupManager::DisplayAlert(season, Translate("Main/liveops_season_end_message"), {},
                                   Translate("Main/generic_ok"), PopupManager::AboveMap, shield);
    });
}

/// Leads there from every hangar.
void AddBadge(PersistentUI& hud)
{
    engine::Object& badge = engine::ui::Templates::Make("widgets/RoundBadge", &hud.Offers(), false);
    badge.SetName("SeasonBadge");
    badge.Get<engine::ui::Button>()->OnClick.Always(SeasonUI::Show);
    Seasons().OnChange.Always([&badge] {
        badge.SetActive(Seasons().IsOpen());
        badge.Child("Icon")->Get<engine::ui::Picture>()->SetSource(SeasonPicture("icon", "station"));
    });
}

} // namespace

void SeasonUI::Show()
{
    if (Seasons().IsOpen()) {
        PlaySound(Sound::ShowPopup);
        PersistentUI::Current()->Find<SeasonUI>()->Open();
    }
}

void SeasonUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Place", place);
    parts.Bind("Name", name);
    parts.Bind("Ends", timer);
    parts.Bind("Floors", bar);
    parts.Bind("FloorsText", progress);
    parts.Bind("Steps", steps);
    parts.Bind("Track", tip);
    parts.Bind("Pass", pass);
    parts.Bind("PassOwned", passOwned);
    parts.Bind("EnterText", enterText);
}

void SeasonUI::Connect(PersistentUI& hud)
{
    closeEverythingOnTop = false; // it ends with its season, whatever the player has to answer over it
    AddBadge(hud);
    Owner().Child("Back")->Get<engine::ui::Button>()->OnClick.Always([this] {
        PlaySound(Sound::ClosePopup);
        Close();
    });
    Owner().Child("Enter")->Get<engine::ui::Button>()->OnClick.Always([this] { Enter(); });
    engine::Object& ranking = *Owner().Child("Ranking");
    ranking.SetActive(FriendsUI::CanMeet());
    ranking.Get<engine::ui::Button>()->OnClick.Always([&hud] { hud.Find<FriendsUI>()->ShowSeason(); });
    pass->OnClick.Always([&hud] { hud.Find<SeasonPassUI>()->Open(); });
    subscriptions += Seasons().OnChange.Subscribe([this] {
        if (Seasons().IsOpen()) {
            shield = SeasonPicture("icon", {});
        }
        if (IsOpen()) {
            Seasons().IsOpen() ? Refresh() : Close();
        }
    });
    subscriptions += Seasons().OnEnded.Subscribe([this](const std::string& season, bool wasThere) {
        if (wasThere) {
            TellOfEnd(season, shield);
        }
    });
    subscriptions += Seasons().OnCompleted.Subscribe([] { LastFlight::Play(); });
}

void SeasonUI::Open()
{
    BaseFullscreenUI::Open();
    Refresh();
    Start(ScrollToNow());
}

// The last hangar's payload comes first: the player builds upwards.
void SeasonUI::Build()
{
    for (const auto& old : steps->Children()) {
        old->SetActive(false);
        old->Destroy();
    }
    rows.clear();
    const auto& hangars = economy::SeasonBalance().GetAllHangarsBalance();
    for (auto hangar = hangars.rbegin(); hangar != hangars.rend(); ++hangar) {
        const progression::SeasonTrack* track = Seasons().Content().Track(hangar->hangarId);
        const int count = SeasonManager::Steps(hangar->hangarId);
        engine::Object& rocket = engine::ui::Templates::Make("ui/season/hangar", steps.Get());
        rocket.Child("Rocket")->Get<engine::ui::Text>()->SetText(
            FormatText(Translate("Main/generic_rocket_count"), hangar->hangarId.hangar + 1));
        rocket.Child("Name")->Get<engine::ui::Text>()->SetText(hangar->LocalizedHangarName());
        for (int step = count - 1; step >= 0 && track; --step) {
            const auto free = progression::PrizesOf(track->freeTier, step, step + 1);
            const auto paid = progression::PrizesOf(track->passTier, step, step + 1);
            auto* row = engine::ui::Templates::Make("ui/season/step", &rocket).Get<SeasonStep>();
            row->Setup(step, count, free.empty() ? core::GenericRewardModel() : free.front(),
                       paid.empty() ? core::GenericRewardModel() : paid.front());
            rows.push_back({hangar->hangarId, row});
        }
    }
    for (const SeasonPrize* prize : steps->FindAll<SeasonPrize>()) {
        tip->Serve(*prize);
    }
}

void SeasonUI::Refresh()
{
    if (!Seasons().IsOpen()) {
        return;
    }
    const core::CurrentSeasonEventModel& season = Seasons().Season();
    if (builtFor != season.seasonId) {
        builtFor = season.seasonId;
        Build();
    }
    int done = 0;
    int all = 0;
    for (const economy::HangarBalance& hangar : economy::SeasonBalance().GetAllHangarsBalance()) {
        done += Seasons().StepsDone(hangar.hangarId);
        all += SeasonManager::Steps(hangar.hangarId);
    }
    name->SetText(economy::SeasonBalance().SeasonName());
    timer->SetEnd(season.endTimeUtc);
    bar->SetValue(static_cast<float>(done) / static_cast<float>(all), true);
    progress->SetText(FormatText(Translate("Main/liveops_season_floor_count"), done, all));
    place->SetSource(HangarBackground(season.currentHangar));
    pass->Owner().SetActive(!Seasons().HasPass());
    passOwned->SetActive(Seasons().HasPass());
    enterText->SetText(Translate(season.isComplete ? "Main/season_last_flight" : "Main/label_enter"));
    for (const Row& row : rows) {
        // Later hangars have no storey that comes next.
        const bool isLater = season.currentHangar < row.hangar;
        row.step->Show(isLater ? -1 : Seasons().StepsDone(row.hangar), Seasons().HasPass());
    }
}

engine::Routine SeasonUI::ScrollToNow()
{
    co_await engine::NextFrame;
    constexpr std::ptrdiff_t above = 5; // what comes next can be seen
    const auto now = std::ranges::find_if(rows, [](const Row& row) { return row.step->IsNow(); });
    if (now != rows.end()) {
        const auto top = std::ranges::find(rows, now->hangar, &Row::hangar);
        const engine::Object& step = (now - std::min(now - top, above))->step->Owner();
        // With the name of its rocket, if it fits.
        ScrollTo(*(now - top > above ? step : *step.Parent()).rect);
    }
}

void SeasonUI::Enter()
{
    Close();
    if (Seasons().Season().isComplete) {
        LastFlight::Play();
    } else {
        core::Get<UniverseMap>().ChangeHangar(Seasons().Season().currentHangar);
    }
}

} // namespace ui

#include "screens/incident/incident_ui.h"

#include "boosts/incidents/incident_manager.h"
#include "core/session.h"
#include "foundation/data/enum.h"
#include "foundation/routine/coroutine_runner.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "screens/hangar/rocket_ui.h"
#include "ui/audio/audio_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/worlds/worlds.h"

#include <array>

namespace ui {

using boosts::Incident;
using boosts::IncidentKind;

namespace {

struct Alarm {
    const char* icon;
    Sound sound; // the party has music
};
constexpr std::array Alarms{Alarm{"fire", Sound::Fire}, Alarm{"party", {}}, Alarm{"bolt", Sound::Electric},
                            Alarm{"broken_elevator", Sound::Electric},
                            Alarm{"gravity", Sound::Gravity}}; // by IncidentKind
static_assert(Alarms.size() == foundation::EnumCount<IncidentKind>);

const Alarm& AlarmOf(IncidentKind kind)
{
    return Alarms[static_cast<std::size_t>(kind)];
}

constexpr double CelebrationSeconds = 3;
constexpr float MusicFade = 0.002f;

// It goes on when the player leaves the hangar meanwhile.
engine::Routine PresentPrize(economy::Currency prize)
{
    co_await engine::Seconds{0.2};
    PlaySound(Sound::ConfettiFired);
    FeedbackManager::Current()->ShowConfetti();
    co_await engine::Seconds{1.55};
    FeedbackManager::Current()->ItemEarned().ShowCurrency(prize);
}

} // namespace

void IncidentUI::Setup(production::Mission& itsMission)
{
    mission = itsMission;
    auto& incidents = core::Get<boosts::IncidentManager>();
    const auto isHere = [here = itsMission.info->HangarId()](const Incident& other) {
        return other.HangarId() == here;
    };
    subscriptions += incidents.OnBreakOut.Subscribe([=, this](const Incident& started) {
        if (isHere(started)) {
            Show();
        }
    });
    subscriptions +=
        incidents.OnSettled.Subscribe([=, this](const Incident& settled, const economy::Currency& prize) {
            if (isHere(settled)) {
                Settle(prize);
            }
        });
    // It waits for the next rocket.
    subscriptions += itsMission.events->OnStartRocketLaunch.Subscribe([this] { Clear(); });
    subscriptions += Worlds::OnChange().Subscribe([this] { HearFrom(Worlds::IsVisible(Backdrop::Hangar)); });
    Show();
}

void IncidentUI::Show()
{
    auto& incidents = core::Get<boosts::IncidentManager>();
    const core::HangarId here = mission->info->HangarId();
    const auto found = incidents.Find(here);
    if (!found || !mission->IsProducing()) {
        return;
    }
    production::BaseWorkArea* area = production::FindWorkArea(*mission, found->Floor());
    if (!area || area->IsLocked()) {
        incidents.CallOff(here); // the place is no longer what it was
        return;
    }
    Clear();
    incident = found;
    button = core::Get<RocketUI>().Find(*area);
    button->SetWarningStateActive(true);
    button->Warning().Icon().SetSource(AlarmOf(incident->Kind()).icon);
    scene = IncidentScene::Make(*area, incident);
    helping += button->Warning().OnTap.Subscribe([this] { Help(); });
    helping += scene->OnClick.Subscribe([this] { Help(); });
    StartSound();
}

void IncidentUI::Help()
{
    PlaySound(Sound::MinigameButton);
    scene->ShowHelp();
    core::Get<boosts::IncidentManager>().Help(mission->info->HangarId());
}

void IncidentUI::OnPresent()
{
    if (incident) {
        engine::ui::Bar& bar = button->Warning().FillBar();
        const float progress = incident->Progress();
        bar.Owner().SetActive(progress > 0);
        bar.SetValue(progress, true);
    }
}

void IncidentUI::Settle(const economy::Currency& prize)
{
    if (!incident) {
        return;
    }
    StopSound();
    incident.reset();
    helping.Clear();
    button->SetShown(false);
    scene->End();
    core::GameSession::Current()->Context().Get<foundation::CoroutineRunner>()->StartCoroutine(
        PresentPrize(prize));
    celebration = Start([this]() -> engine::Routine {
        co_await engine::Seconds{CelebrationSeconds};
        Clear();
    });
}

void IncidentUI::Clear()
{
    celebration.Stop();
    helping.Clear();
    if (incident) {
        StopSound();
        incident.reset();
    }
    if (scene) {
        scene->Owner().SetActive(false); // the work goes on at once
        scene->Owner().Destroy();
        scene = nullptr;
    }
    if (button) {
        button->SetWarningStateActive(false);
        button->SetShown(mission->IsProducing());
        button = nullptr;
    }
}

void IncidentUI::OnDisable()
{
    if (incident) {
        StopSound();
        incident.reset();
    }
}

void IncidentUI::StartSound() const
{
    AudioManager* audio = core::Find<AudioManager>();
    if (!audio) {
        return;
    }
    audio->Music().FadeVolumeOut(MusicFade, 0, false);
    if (incident->Kind() == IncidentKind::Party) {
        audio->Music().PlayPartyMusicBeats();
    } else {
        audio->Effects().PlayLooped(AlarmOf(incident->Kind()).sound);
    }
}

void IncidentUI::StopSound() const
{
    AudioManager* audio = core::Find<AudioManager>();
    if (!audio) {
        return;
    }
    if (mission->IsProducing()) { // a launch has music of its own
        audio->Music().FadeVolumeIn(MusicFade, false);
    }
    if (incident->Kind() == IncidentKind::Party) {
        audio->Music().StopPartyMusic();
    } else {
        audio->Effects().StopLooped();
    }
}

// From another world only the party is heard, through the walls.
void IncidentUI::HearFrom(bool nearby) const
{
    AudioManager* audio = core::Find<AudioManager>();
    if (!incident || !audio) {
        return;
    }
    if (incident->Kind() == IncidentKind::Party) {
        audio->Music().SetPartyMusicMuffledActive(!nearby);
    } else if (nearby) {
        audio->Effects().PlayLooped(AlarmOf(incident->Kind()).sound);
    } else {
        audio->Effects().StopLooped();
    }
}

} // namespace ui

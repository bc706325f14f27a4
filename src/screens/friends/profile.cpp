#include "screens/friends/profile.h"

#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "foundation/format/value_format.h"
#include "foundation/text/localization.h"
#include "production/camera/camera_drag.h"
#include "screens/friends/friends_ui.h"
#include "screens/friends/portraits_ui.h"
#include "screens/friends/ranking.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/universe_map.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/command_table/full_page.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/popup_manager.h"

#include <array>

namespace ui {

REGISTER_COMPONENT(Profile);

using foundation::Translate;
using foundation::NumberFormatter::ToSpacedThousandString;
using services::PlayerProgress;

namespace {

struct Deed {
    const char* name; // of its tile
    int PlayerProgress::*count;
};
constexpr std::array Deeds{
    Deed{"Levels", &PlayerProgress::workstationLevels}, Deed{"Researches", &PlayerProgress::researchCount},
    Deed{"Boxes", &PlayerProgress::openedLootBoxCount}, Deed{"Leaders", &PlayerProgress::superWorkerCount},
    Deed{"Missions", &PlayerProgress::missionsCompleted}};

/// The world where somebody is, as far as the player can see it.
Planet* PlanetOf(const services::Person& person)
{
    auto* map = core::Find<UniverseMap>();
    if (!map || !IsKnown(person.progress.hangarMax) ||
        PersistentUI::Current()->Find<CommandTableUI>()->UniverseMapTab().Locked() ||
        progression::StateOf(person.progress.hangarMax) == progression::HangarState::Hidden) {
        return nullptr;
    }
    return map->Galaxy().GetPlanet(person.progress.hangarMax);
}

} // namespace

void Profile::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Face", face);
    parts.Bind("ChangePortrait", changePortrait);
    parts.Bind("Back", back);
    parts.Bind("Name", name);
    parts.Bind("Rockets", rockets);
    parts.Bind("Income", income);
    parts.Bind("Planet", planet);
    parts.Bind("Location", location);
    parts.Bind("Visit", visit);
    parts.Bind("Deeds", deeds);
    parts.Bind("Leave", leave);
}

void Profile::OnCreate()
{
    changePortrait->OnClick.Always([] { PersistentUI::Current()->Find<PortraitsUI>()->Open(); });
    back->OnClick.Always([] { PersistentUI::Current()->Find<FriendsUI>()->LeaveProfile(); });
    visit->OnClick.Always([this] { Visit(); });
    leave->OnClick.Always(AskToLeave);
}

void Profile::Show(const services::Person& whom)
{
    person = whom;
    const PlayerProgress& progress = person.progress;
    face->Show(person);
    changePortrait->Owner().SetActive(person.isMe);
    back->Owner().SetActive(!person.isMe);
    name->SetText(person.name.empty() ? Translate("Main/friends_you") : person.name);
    rockets->SetText(ToSpacedThousandString(progress.rocketsLaunched));
    income->SetText(progress.production.ToNiceString(false) + "/" + Translate("Main/time_format_second"));
    planet->SetSource(
        PlanetPicture(IsKnown(progress.hangarMax) ? progress.hangarMax : core::HangarId::Invalid));
    location->SetText(PlaceOf(person));
    visit->Owner().SetActive(!person.isMe && PlanetOf(person));
    const auto tell = [this](const char* deed, const std::string& value) {
        deeds->Child(deed)->Child("Value")->Get<engine::ui::Text>()->SetText(value);
    };
    tell("Coins", progress.lifetimeSoftCurrency.ToNiceString(false));
    for (const Deed& deed : Deeds) {
        tell(deed.name, ToSpacedThousandString(progress.*deed.count));
    }
    leave->Owner().SetActive(person.isMe && core::Get<services::People>().HasJoined());
}

/// Shows him on the map.
void Profile::Visit() const
{
    constexpr float flight = 0.8f;
    const Planet* target = PlanetOf(person);
    if (!target) {
        return;
    }
    auto& map = core::Get<UniverseMap>();
    PersistentUI::Current()->Find<FriendsUI>()->Close();
    if (BaseFullscreenUI* page = BaseFullscreenUI::CurrentOpenUI()) {
        page->Close(); // it would cover the map
    }
    map.Open();
    map.Drag().AnimateToPosition(map.Galaxy().PlaceOf(*target), flight);
}

void Profile::AskToLeave()
{
    const auto leave = [] { PersistentUI::Current()->Find<FriendsUI>()->LeaveFriends(); };
    PopupManager::DisplayConfirmation(Translate("Main/leaderboard_friends_title"),
                                      Translate("Main/facebook_disconnect_description"),
                                      {Translate("Main/generic_confirm"), leave},
                                      {Translate("Main/generic_cancel")}, PopupManager::AboveEverything);
}

} // namespace ui

/*
 * Fills the page of one leader from his current state. Open remembers the leader and the stage
 * that draws him, then Refresh writes the texts, pictures and rows anew. Events about new cards,
 * upgrades and moves go through one filter on the leader's id and end in Refresh too, so the page
 * follows changes while it is open. What a locked leader promises and what the next level adds are
 * worked out by two helpers that the skills and the passives share.
 */
#include "screens/leaders/leader_detail_ui.h"

#include "core/by_type.h"
#include "economy/balance/balance_of.h"
#include "economy/balance/hangar_name.h"
#include "economy/player/player.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/format/value_format.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/leaders/collection_center.h"
#include "production/leaders/leader_boost.h"
#include "production/leaders/skill_effects.h"
#include "screens/leaders/active_skill_info_ui.h"
#include "screens/leaders/leader_card.h"
#include "screens/leaders/leader_level_up.h"
#include "screens/leaders/leader_numbers.h"
#include "screens/leaders/leader_stage.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/work_area_style.h"
#include "ui/transitions/scene_transitions_ui.h"
#include "ui/widgets/card_list.h"

#include <fmt/format.h>

#include <vector>

namespace ui {

REGISTER_COMPONENT(SuperWorkerDetailUI);

using economy::SuperWorkerBalance;
using foundation::FormatText;
using foundation::Translate;
using production::SuperWorkerBoostManager;

namespace {

/// "50s +5s", the gain in green.
std::string WithGain(const std::string& value, const std::string& gain)
{
    return gain.empty() ? value : value + " <color=#7FFF5D>" + gain + "</color>";
}

// Null for a leader who isn't unlocked; callers take null as no gain to show, so a locked leader's
// numbers stand alone.
const SuperWorkerBalance* NextLevel(const production::SuperWorkerView& leader)
{
    return leader.IsUnlocked() ? economy::Leaders().GetBalance(leader.Id(), leader.Level() + 1) : nullptr;
}

/// Who hasn't joined yet shows what he would bring.
const SuperWorkerBalance& Promised(const production::SuperWorkerView& leader)
{
    // Level 1 is looked up only for a locked leader. For an unlocked one, or if no such entry is
    // found, the current balance serves, so callers can use the result without a test.
    const SuperWorkerBalance* first =
        leader.IsUnlocked() ? nullptr : economy::Leaders().GetBalance(leader.Id(), 1);
    return first ? *first : leader.CurrentBalance();
}

} // namespace

void SuperWorkerDetailUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Figure", figure);
    parts.Bind("Scroll", scroll);
    parts.Bind("Name", name);
    parts.Bind("Planet", planet);
    parts.Bind("Workplace", workplace);
    parts.Bind("Level", level);
    parts.Bind("Cards", cards);
    parts.Bind("Duration", duration);
    parts.Bind("Cooldown", cooldown);
    parts.Bind("Skills", skills);
    parts.Bind("Passives", passives);
    parts.Bind("Crew", crew);
    parts.Bind("Foot", foot);
    parts.Bind("LevelUp", upgrade);
    parts.Bind("Close", close);
}

void SuperWorkerDetailUI::Connect(PersistentUI&)
{
    // Not what has been opened meanwhile: that may be the next tab's screen.
    subscriptions += core::Get<production::CollectionCenter>().OnCollectionClose.Subscribe(
        [this] { CloseableUIManager::Current()->Close(*this, false); });
}

void SuperWorkerDetailUI::OnCreate()
{
    // Both handlers are set once and read the leader at the time of the tap, so they serve whoever
    // the page was last opened for.
    close->OnClick.Always([this] { Close(); });
    upgrade->OnClick.Always([this] { LevelUp(*leader); });

    // IsOpen is asked first because leader is null until the first Open, while these events can
    // come earlier. The lambda is copied into each subscription, as the local one is gone when
    // OnCreate returns.
    const auto refresh = [this](const std::string& id) {
        if (IsOpen() && leader->Id() == id) {
            Refresh();
        }
    };
    auto& leaders = core::Get<production::SuperWorkerManager>();
    // The inventory reports the item that was obtained; its id is compared with the leader's, so
    // cards of others leave the page alone.
    subscriptions += economy::Player::Current().inventory.OnSuperWorkersObtained.Subscribe(
        [refresh](const economy::ItemReference& item, int) { refresh(item->itemId); });
    subscriptions += leaders.OnSuperWorkerUpgraded.Subscribe(
        [refresh](const production::SuperWorker& upgraded) { refresh(upgraded.Id()); });
    subscriptions += leaders.OnSuperWorkerSkillUpgraded.Subscribe(
        [refresh](const production::SuperWorker& upgraded, economy::WorkerBoostEffect) {
            refresh(upgraded.Id());
        });
    // A season that ends sends him home.
    subscriptions += leaders.OnSuperWorkerChanged.Subscribe(
        [refresh](const auto&, const production::SuperWorkerChange& moved) {
            refresh(moved.superWorker->Id());
        });
}

// Keeps a pointer to the leader, so the view must outlive its use here. Leader and stage are set
// before anything else, since Refresh and the event handlers read them.
void SuperWorkerDetailUI::Open(const production::SuperWorkerView& itsLeader, LeaderStage& itsStage)
{
    leader = &itsLeader;
    stage = itsStage;
    Owner().SetActive(true);
    SceneTransitionsUI::RevealBelowHud();
    // The mark is cleared through the active worker, so this is done only for a leader who has
    // been unlocked.
    if (leader->IsNew() && leader->IsUnlocked()) {
        leader->ActiveWorker()->SetIsNew(false);
    }
    // Without a post the stage keeps the backdrop it already has.
    if (leader->IsAssigned()) {
        stage->ShowPlace(leader->CurrentHangar());
    }
    // The stage keeps the element and fits the figure to it in every frame, so a change of layout
    // needs no further call.
    stage->ShowLeader(leader, *figure->rect);
    // The page is used again for one leader after another; each starts at the top.
    scroll->SetOffset({0, 0});
    Refresh();
}

void SuperWorkerDetailUI::OnClosed()
{
    CloseableUI::OnClosed();
    SceneTransitionsUI::RevealBelowHud();
}

// Writes everything without comparing it with what was there, so it may be called at any time once
// Open has set the leader.
void SuperWorkerDetailUI::Refresh()
{
    name->SetText(leader->Name());
    level->SetText(LevelText(*leader));
    ShowCards(*cards, *leader);
    // An unlocked leader is shown with his current hangar, a locked one with the hangar that
    // unlocks him. The picture is grey in either case unless he is assigned.
    planet->SetSource(
        PlanetPicture(leader->IsUnlocked() ? leader->CurrentHangar() : leader->CurrentBalance().unlockAt));
    planet->Area().SetGrey(!leader->IsAssigned());
    // The order of the tests matters: a post is named first, then an unlocked leader is told to be
    // without one, and only a locked one names the place where he is found.
    workplace->SetText(leader->IsAssigned() ? economy::ToLocalizedName(leader->CurrentHangar())
                       : leader->IsUnlocked()
                           ? Translate("Main/collection_not_assigned")
                           : FormatText(Translate("Main/collection_found_at"),
                                        economy::ToLocalizedName(leader->CurrentBalance().unlockAt)));
    ShowSkills();
    ShowPassives();
    ShowCrew();

    const bool isReady = leader->IsReady();
    const int price = leader->CurrentBalance().currencyUpgradeCost;
    // Whoever has joined shows what his next level will cost, also while its cards are missing.
    foot->SetActive(isReady || (leader->IsUnlocked() && !leader->IsMaxLevel()));
    // The foot can be visible while the button is off: an unlocked leader below his highest level
    // who lacks cards shows the price, but can't be upgraded. A locked one who isn't ready shows
    // no foot at all.
    upgrade->SetInteractable(isReady);
    foot->Child("Verb")->Get<engine::ui::Text>()->SetText(
        Translate(leader->IsUnlocked() ? "Main/label_level_up" : "Main/collection_join"));
    // A price of 0 hides both icon and number, which leaves the verb alone on the button.
    foot->Child("Icon")->SetActive(price > 0);
    auto& priceText = *foot->Child("Price")->Get<engine::ui::Text>();
    priceText.Owner().SetActive(price > 0);
    priceText.SetText(foundation::NumberFormatter::ToSpacedThousandString(price));
}

// A locked leader shows the values of level 1 without gains, because Promised gives that level
// while NextLevel gives null.
void SuperWorkerDetailUI::ShowSkills()
{
    const SuperWorkerBalance& now = Promised(*leader);
    const SuperWorkerBalance* next = NextLevel(*leader);
    // Only a gain above 0 is added: 50 seconds now and 55 at the next level read "50s +5s". If the
    // next level's value is equal or lower, the present one stands alone.
    const auto show = [](engine::ui::Text& text, const char* term, float seconds, float gain) {
        text.SetText(
            WithGain(FormatText(Translate(term), ShortTime(seconds)), gain > 0 ? "+" + ShortTime(gain) : ""));
    };
    const float seconds = SuperWorkerBoostManager::DurationAt(now);
    show(*duration, "Main/collection_leaders_skills_duration", seconds,
         next ? SuperWorkerBoostManager::DurationAt(*next) - seconds : 0);
    show(*cooldown, "Main/collection_leaders_skills_cooldown", now.abilityCooldown,
         next ? next->abilityCooldown - now.abilityCooldown : 0);
    // Rows are named by the number of the skill, so the skill with id 3 gets the row "Skill3".
    ShowRows(*skills, "ui/leaders/skill", now.Actives(), [this](engine::Object& row, const auto& skill) {
        row.SetName(fmt::format("Skill{}", static_cast<int>(skill.id)));
        row.Get<ActiveSkillInfoUI>()->Setup(*leader, skill);
    });
}

// Unlike the times in ShowSkills, these values bring their own sign from the passive's format, so
// no plus is put before the gain.
void SuperWorkerDetailUI::ShowPassives()
{
    const SuperWorkerBalance* next = NextLevel(*leader);
    for (const LeaderPassive& passive : LeaderPassives) {
        // A passive that the balance doesn't list counts as 0, so its row stays and shows a plain
        // zero.
        const float now = passive.Of(Promised(*leader));
        const float gain = next ? passive.Of(*next) - now : 0;
        // The gain is compared with zero as text, not as a number. One too small to change the
        // printed percentage therefore adds no green part.
        passives->Child(std::string(passive.row) + "/Value")
            ->Get<engine::ui::Text>()
            ->SetText(WithGain(passive.format(now),
                               passive.format(gain) != passive.format(0) ? passive.format(gain) : ""));
    }
}

// Lists the team in a fixed order: engineers, elevators, deliverers.
void SuperWorkerDetailUI::ShowCrew()
{
    const economy::SuperWorkerTeam& team = leader->WorkerTeam();
    std::vector<economy::WorkerInfo> members;
    // The rosters are joined first so that a single ShowRows call fills the container; an empty
    // roster simply adds no card.
    for (const auto& roster : {team.Engineers(), team.Elevators(), team.Deliverers()}) {
        members.insert(members.end(), roster.begin(), roster.end());
    }
    ShowRows(*crew, "ui/leaders/crew", members,
             [this](engine::Object& card, const economy::WorkerInfo& member) {
                 card.Child("Portrait")->Get<engine::ui::Picture>()->SetSource("portraits/" + member.id);
                 card.Child("Station")->Get<engine::ui::Text>()->SetText(CrewStation(member.workstation));
                 engine::ui::ApplyStyle(card, std::string(WorkAreaStyle(member.workstation)) + "Face");
                 // The crew is shown before the leader has joined as well, but in grey.
                 card.rect->SetGrey(!leader->IsUnlocked());
             });
}

} // namespace ui

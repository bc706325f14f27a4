#include "screens/friends/ladder_place.h"

#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/format/value_format.h"
#include "foundation/text/localization.h"
#include "screens/friends/friends_ui.h"

#include <fmt/format.h>

#include <array>

namespace ui {

REGISTER_COMPONENT(LadderPlace);

void LadderPlace::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Face", face);
    parts.Bind("Name", name);
    parts.Bind("Points", points);
    parts.Bind("Points/Score", score);
    parts.Bind("Points/Scored", scored);
    number = parts.Find<engine::ui::Text>("Number");
    medal = parts.Find<engine::ui::Picture>("Medal");
    location = parts.Find<engine::ui::Text>("Location");
}

void LadderPlace::OnCreate()
{
    Owner().Get<engine::ui::Button>()->OnClick.Always(
        [this] { PersistentUI::Current()->Find<FriendsUI>()->ShowProfile(person); });
}

void LadderPlace::Show(const Ranking& ranking, const Ranking::Place& who, int place)
{
    constexpr std::array medals{"medal", "medal_silver", "medal_bronze"};
    const bool hasBegun = who.score > 0;
    const bool hasMedal = hasBegun && place < static_cast<int>(medals.size());
    person = who.person;
    face->Show(person);
    name->SetText(person.isMe ? foundation::Translate("Main/friends_you") : person.name);
    score->SetText(foundation::NumberFormatter::ToSpacedThousandString(who.score));
    scored->SetSource(ranking.picture);
    if (medal) {
        medal->Owner().SetActive(hasMedal);
        medal->SetSource(medals.at(hasMedal ? static_cast<std::size_t>(place) : 0));
    }
    if (number) {
        number->Owner().SetActive(!medal || !hasMedal);
        number->SetText(hasBegun ? fmt::format("{}", place + 1) : "–");
    }
    if (location) {
        location->SetText(ranking.place.empty() ? PlaceOf(person) : ranking.place);
        engine::ui::ApplyStyle(Owner(), person.isMe ? "rungMine" : "rung");
    }
    points->SetActive(true);
    Owner().rect->SetInteractable(true);
}

void LadderPlace::ShowFree()
{
    face->ShowNobody();
    name->SetText(foundation::Translate("Main/friends_free_place"));
    medal->Owner().SetActive(false);
    points->SetActive(false);
    Owner().rect->SetInteractable(false);
}

} // namespace ui

#include "screens/friends/ladder.h"

#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(Ladder);

using foundation::FormatText;
using foundation::Translate;

namespace {

/// What would bring the player one place up.
std::string NextStep(const Ranking& ranking, const std::vector<Ranking::Place>& order, std::size_t me)
{
    if (order.size() == 1) {
        return Translate(ranking.alone);
    }
    if (me == 0) {
        return Translate("Main/friends_first");
    }
    const Ranking::Place& above = order[me - 1];
    const int missing = above.score - order[me].score + 1;
    return missing == 1 ? FormatText(Translate(ranking.missingOne), above.person.name)
                        : FormatText(Translate(ranking.missingMany), missing, above.person.name);
}

} // namespace

void Ladder::Bind(engine::ui::Parts& parts)
{
    parts.Bind("First", podium[0]);
    parts.Bind("Second", podium[1]);
    parts.Bind("Third", podium[2]);
    parts.Bind("Scroll", scroll);
    parts.Bind("Rungs", rungs);
    parts.Bind("Invitation", invitation);
    parts.Bind("Mine", mine);
    parts.Bind("Mine/Next", next);
}

void Ladder::Show(const Ranking& ranking, const services::People& people)
{
    constexpr std::size_t shown = 20;
    const std::vector<Ranking::Place> order = ranking.Order(people);
    for (std::size_t i = 0; i < podium.size(); ++i) {
        if (i < order.size()) {
            podium.at(i)->Show(ranking, order[i], static_cast<int>(i));
        } else {
            podium.at(i)->ShowFree();
        }
    }
    auto rows = rungs->FindAll<LadderPlace>();
    const std::size_t below = std::min(order.size(), shown) - std::min(order.size(), podium.size());
    for (std::size_t i = 0; i < std::max(rows.size(), below); ++i) {
        if (i == rows.size()) {
            rows.push_back(engine::ui::Templates::Make("ui/friends/rung", rungs.Get()).Get<LadderPlace>());
        }
        rows[i]->Owner().SetActive(i < below);
        if (i < below) {
            const std::size_t place = i + podium.size();
            rows[i]->Show(ranking, order[place], static_cast<int>(place));
        }
    }
    invitation->SetText(people.Word().empty()
                            ? Translate("Main/friends_invite")
                            : FormatText(Translate("Main/friends_invite_word"), people.Word()));
    const auto me = static_cast<std::size_t>(
        std::ranges::find_if(order, [](const Ranking::Place& place) { return place.person.isMe; }) -
        order.begin());
    mine->Show(ranking, order.at(me), static_cast<int>(me));
    next->SetText(NextStep(ranking, order, me));
}

} // namespace ui

#pragma once

#include "engine/scene/object.h"
#include "engine/ui/templates.h"

#include <algorithm>
#include <string_view>

namespace ui {

/// One card for each thing, in that order. Cards are made when they are first needed, and hidden later on.
template <class Card, class Things>
void ShowCards(engine::Object& container, std::string_view cardTemplate, const Things& things)
{
    auto cards = container.FindAll<Card>();
    for (std::size_t i = 0; i < std::max(cards.size(), things.size()); ++i) {
        if (i == cards.size()) {
            cards.push_back(
                engine::ui::Templates::Make(cardTemplate, &container, false).template Get<Card>());
        }
        if (i < things.size()) {
            cards[i]->Setup(things[i]);
        }
        cards[i]->Owner().SetActive(i < things.size());
    }
}

/// The same in a container that holds nothing else, for rows that are filled by whoever shows them.
template <class Things, class Fill>
void ShowRows(engine::Object& container, std::string_view rowTemplate, const Things& things, const Fill& fill)
{
    const auto& rows = container.Children();
    std::size_t used = 0;
    for (const auto& thing : things) {
        engine::Object& row =
            used < rows.size() ? *rows[used] : engine::ui::Templates::Make(rowTemplate, &container);
        row.SetActive(true);
        fill(row, thing);
        ++used;
    }
    for (; used < rows.size(); ++used) {
        rows[used]->SetActive(false);
    }
}

} // namespace ui

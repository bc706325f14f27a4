#pragma once

#include "core/types/currency_type.h"
#include "economy/items/catalog.h"
#include "engine/base/colour.h"
#include "engine/ui/box.h"

#include <string_view>

namespace ui {

/// The colours of a card or a bar, all made from the colour of what it shows.
struct Palette {
    explicit Palette(const engine::Colour& colour);

    engine::Colour colour;
    engine::Colour innerFrame;
    engine::Colour outerFrame;
    engine::Colour background;
    engine::Colour glow;
    engine::Colour detail;
};

Palette PaletteOf(economy::IncomeBoostColor colour);
/// Leaders and chests.
Palette PaletteOf(economy::Tier tier);
Palette PaletteOf(core::CurrencyType currency);
/// Of a battery, a mystery box of batteries, or one of the boosts that are no items.
Palette BoostPalette(std::string_view boostId);

/// The colours of a card that shows things of that palette.
void Paint(engine::ui::Box& card, const Palette& palette);

} // namespace ui

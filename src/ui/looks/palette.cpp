/*
 * Derives the colours of cards and bars from a single base colour. The PaletteOf overloads and
 * BoostPalette choose that base for a boost, a tier or a currency, and the Palette constructor
 * mixes the shades from it. Paint then puts a palette on a box, with face colours that it computes
 * itself from the base. To change how a kind of thing looks, change its base; to change how the
 * shades relate, change the constructor's shares.
 */
#include "ui/looks/palette.h"

#include "economy/items/item_ids.h"

#include <glm/common.hpp>

namespace ui {

using core::CurrencyType;
using economy::IncomeBoostColor;
using economy::Tier;
using engine::Colour;

namespace {

constexpr Colour Night = Colour::Hex(0x120C2E);
constexpr Colour White;

constexpr Colour Orange = Colour::Hex(0xFF8A3D);
constexpr Colour Yellow = Colour::Hex(0xFFC93C);
constexpr Colour Gold = Colour::Hex(0xFFB323);
constexpr Colour Red = Colour::Hex(0xFF4D5E);
constexpr Colour Green = Colour::Hex(0x4CD787);
constexpr Colour Teal = Colour::Hex(0x2ED3C6);
constexpr Colour Sky = Colour::Hex(0x4DB6FF);
constexpr Colour Purple = Colour::Hex(0xB06CFF);

Colour Mix(const Colour& a, const Colour& b, float share)
{
    // Share 0 gives a, share 1 gives b. Alpha is blended in the same way as the colours.
    const glm::vec4 mixed = glm::mix(a.Rgba(), b.Rgba(), share);
    return {mixed.r, mixed.g, mixed.b, mixed.a};
}

} // namespace

// The share is what the second colour contributes: the background keeps 28 percent of the base and
// takes 72 from Night, while the outer frame still keeps 65 percent.
Palette::Palette(const Colour& base)
    : colour(base),
      innerFrame(Mix(base, White, 0.35f)),
      outerFrame(Mix(base, Night, 0.35f)),
      background(Mix(base, Night, 0.72f)),
      glow(Mix(base, White, 0.2f)),
      detail(Mix(base, Night, 0.5f))
{
}

Palette PaletteOf(IncomeBoostColor colour)
{
    // Blue shares its palette with SpaceDog, and Orange with Gear. Purple and Mystery leave the
    // switch for the purple below it, which also catches a value without a case.
    switch (colour) {
    case IncomeBoostColor::White:
        return Palette(Colour::Hex(0xC9C3D6));
    case IncomeBoostColor::Blue:
    case IncomeBoostColor::SpaceDog:
        return Palette(Sky);
    case IncomeBoostColor::Green:
        return Palette(Green);
    case IncomeBoostColor::Red:
        return Palette(Red);
    case IncomeBoostColor::Yellow:
        return Palette(Yellow);
    case IncomeBoostColor::Orange:
    case IncomeBoostColor::Gear:
        return Palette(Orange);
    case IncomeBoostColor::Pink:
        return Palette(Colour::Hex(0xFF7AC6));
    case IncomeBoostColor::Golden:
        return Palette(Gold);
    case IncomeBoostColor::Purple:
    case IncomeBoostColor::Mystery:
        break;
    }
    return Palette(Purple);
}

Palette PaletteOf(Tier tier)
{
    switch (tier) {
    case Tier::Common:
        return Palette(Green);
    case Tier::Rare:
        return Palette(Sky);
    case Tier::Epic:
        return Palette(Purple);
    case Tier::Legendary:
        return Palette(Gold);
    // Things without a tier of their own get the muted violet below.
    case Tier::Default:
        break;
    }
    return Palette(Colour::Hex(0x5A50B8));
}

Palette PaletteOf(CurrencyType currency)
{
    switch (currency) {
    case CurrencyType::Hard:
        return Palette(Purple);
    case CurrencyType::Ad:
        return Palette(Sky);
    case CurrencyType::Skill:
        return Palette(Teal);
    // The currencies not named above, Soft and SeasonSoft among them, share the yellow.
    default:
        return Palette(Yellow);
    }
}

Palette BoostPalette(std::string_view boostId)
{
    // These two have fixed colours, so they are settled before the catalogue is asked.
    if (boostId == economy::ItemIds::SpaceDogBoost) {
        return PaletteOf(IncomeBoostColor::SpaceDog);
    }
    if (boostId == economy::ItemIds::RouletteBoost) {
        return PaletteOf(IncomeBoostColor::Gear);
    }
    const economy::CatalogItem* item = economy::CatalogDatabase::Instance().FindItem(boostId);
    // An unknown id and an item of another class both count as Mystery and turn out purple. The
    // class is tested first because the colour can be read from an income boost alone.
    const bool isBattery = item && item->Class() == economy::ItemClass::IncomeBoost;
    return PaletteOf(isBattery ? item->Get<economy::IncomeBoost>().color : IncomeBoostColor::Mystery);
}

void Paint(engine::ui::Box& card, const Palette& palette)
{
    // Darker, and a little warmer: plain shades of yellow look like olives.
    const auto shade = [&palette](float light) {
        // Green loses a further 18 percent, which is what makes the shade warmer: at a light of
        // 0.72, red and blue keep 72 percent and green about 59. The result is opaque, whatever
        // the base's alpha.
        const engine::Colour& from = palette.colour;
        return engine::Colour{from.r * light, from.g * light * 0.82f, from.b * light, 1};
    };
    card.look.face = {shade(0.72f), shade(0.48f)};
    card.look.edge = palette.innerFrame;
    // Comes last, once face and edge are both set.
    card.Refresh();
}

} // namespace ui

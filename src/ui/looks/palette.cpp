#include "ui/looks/palette.h"

#include "economy/items/item_ids.h"

#include <glm/common.hpp>

namespace ui {

using core::ArtifactResource;
using core::CurrencyType;
using economy::IncomeBoostColor;
using economy::Tier;
using engine::Colour;

namespace {

constexpr Colour night = Colour::Hex(0x120C2E);
constexpr Colour white;

constexpr Colour orange = Colour::Hex(0xFF8A3D);
constexpr Colour yellow = Colour::Hex(0xFFC93C);
constexpr Colour gold = Colour::Hex(0xFFB323);
constexpr Colour red = Colour::Hex(0xFF4D5E);
constexpr Colour green = Colour::Hex(0x4CD787);
constexpr Colour teal = Colour::Hex(0x2ED3C6);
constexpr Colour sky = Colour::Hex(0x4DB6FF);
constexpr Colour purple = Colour::Hex(0xB06CFF);

Colour Mix(const Colour& a, const Colour& b, float share)
{
    const glm::vec4 mixed = glm::mix(a.Rgba(), b.Rgba(), share);
    return {mixed.r, mixed.g, mixed.b, mixed.a};
}

} // namespace

Palette::Palette(const Colour& base)
    : colour(base),
      innerFrame(Mix(base, white, 0.35f)),
      outerFrame(Mix(base, night, 0.35f)),
      background(Mix(base, night, 0.72f)),
      glow(Mix(base, white, 0.2f)),
      detail(Mix(base, night, 0.5f))
{
}

Palette PaletteOf(IncomeBoostColor colour)
{
    switch (colour) {
    case IncomeBoostColor::White:
        return Palette(Colour::Hex(0xC9C3D6));
    case IncomeBoostColor::Blue:
    case IncomeBoostColor::SpaceDog:
        return Palette(sky);
    case IncomeBoostColor::Green:
        return Palette(green);
    case IncomeBoostColor::Red:
        return Palette(red);
    case IncomeBoostColor::Yellow:
        return Palette(yellow);
    case IncomeBoostColor::Orange:
    case IncomeBoostColor::Gear:
        return Palette(orange);
    case IncomeBoostColor::Pink:
        return Palette(Colour::Hex(0xFF7AC6));
    case IncomeBoostColor::Golden:
        return Palette(gold);
    case IncomeBoostColor::Purple:
    case IncomeBoostColor::Mystery:
        break;
    }
    return Palette(purple);
}

Palette PaletteOf(Tier tier)
{
    switch (tier) {
    case Tier::Common:
        return Palette(green);
    case Tier::Rare:
        return Palette(sky);
    case Tier::Epic:
        return Palette(purple);
    case Tier::Legendary:
        return Palette(gold);
    case Tier::Default:
        break;
    }
    return Palette(Colour::Hex(0x5A50B8));
}

Palette PaletteOf(CurrencyType currency)
{
    switch (currency) {
    case CurrencyType::Hard:
        return Palette(purple);
    case CurrencyType::Ad:
        return Palette(sky);
    case CurrencyType::Skill:
        return Palette(teal);
    default:
        return Palette(yellow);
    }
}

Palette PaletteOf(ArtifactResource resource)
{
    switch (resource) {
    case ArtifactResource::Rocks:
        return Palette(orange);
    case ArtifactResource::Metal:
        return Palette(Colour::Hex(0x5C6FA8));
    case ArtifactResource::Tools:
        return Palette(red);
    case ArtifactResource::Stardust:
        return Palette(purple);
    case ArtifactResource::AlienPart:
        return Palette(green);
    case ArtifactResource::Water:
        break;
    }
    return Palette(sky);
}

Palette BoostPalette(std::string_view boostId)
{
    if (boostId == economy::ItemIds::SpaceDogBoost) {
        return PaletteOf(IncomeBoostColor::SpaceDog);
    }
    if (boostId == economy::ItemIds::RouletteBoost) {
        return PaletteOf(IncomeBoostColor::Gear);
    }
    const economy::CatalogItem* item = economy::CatalogDatabase::Instance().FindItem(boostId);
    const bool isBattery = item && item->Class() == economy::ItemClass::IncomeBoost;
    return PaletteOf(isBattery ? item->Get<economy::IncomeBoost>().color : IncomeBoostColor::Mystery);
}

Palette PaletteOf(ObjectivePhase phase)
{
    switch (phase) {
    case ObjectivePhase::Build:
        return Palette(orange);
    case ObjectivePhase::Fuel:
        return Palette(sky);
    case ObjectivePhase::Complete:
        break;
    }
    return Palette(yellow);
}

} // namespace ui

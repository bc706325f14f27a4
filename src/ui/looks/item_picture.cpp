/*
 * Maps ids, enum values and rewards to the names of pictures: a folder and a name, without a file
 * ending. Some names come from tables, others are made from the enum's own name by PictureName, so
 * renaming such an enum value also changes which picture is looked for. The functions build on
 * each other: rewards lead to items or currencies, large currency pictures to the small ones, and
 * achievements to planets. Seasonal pictures depend on the season look of the game context at the
 * moment of the call.
 */
#include "ui/looks/item_picture.h"

#include "economy/game_context.h"
#include "economy/items/catalog.h"
#include "economy/items/item_ids.h"
#include "economy/player/reward.h"
#include "foundation/data/enum.h"
#include "progression/achievements/achievements.h"

#include <fmt/format.h>

#include <array>
#include <bit>
#include <cctype>
#include <utility>

namespace ui {

namespace {

// By the beginning of their ids; the first that fits counts.
constexpr std::pair<std::string_view, std::string_view> BoxLooks[] = {
    {"shop_worker_chest_00", "common"},
    {"shop_worker_chest_01", "rare"},
    {"shop_worker_chest_03", "cosmic"},
    {"shop_worker_chest", "epic"},
    {"shop_legendary", "legendary"},
    {"super_mission", "mission"},
    {"missions_cards", "cards"},
    {"shop_", "mystery"},
    {"launch_chest_00", "launch_small"},
    {"launch_chest_02", "launch_great"},
    {"", "launch"},
};

// What no item's class tells.
constexpr std::pair<std::string_view, std::string_view> OwnLooks[] = {
    {economy::ItemIds::SpaceDogBoost, "batteries/space_dog"},
    {economy::ItemIds::RouletteBoost, "batteries/gear"},
    {economy::ItemIds::PermanentBoost, "3d/permanent_boost"},
};

// AlienPart is drawn in alien_part.png.
std::string PictureName(std::string_view name)
{
    // A capital starts a new word, except at the very beginning, where the picture's name is still
    // empty. Neighbouring capitals are parted as well: ABTest would become a_b_test.
    std::string picture;
    for (const char letter : name) {
        if (std::isupper(static_cast<unsigned char>(letter))) {
            picture += picture.empty() ? "" : "_";
        }
        picture += static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    }
    return picture;
}

} // namespace

std::string ItemPicture(std::string_view itemId)
{
    // Asked before the catalogue, so these ids get their picture whether or not an item stands
    // behind them.
    for (const auto& [id, look] : OwnLooks) {
        if (itemId == id) {
            return std::string(look);
        }
    }
    const economy::CatalogItem* item = economy::CatalogDatabase::Instance().FindItem(itemId);
    if (!item) {
        return "question";
    }
    switch (item->Class()) {
    case economy::ItemClass::IncomeBoost:
        return "batteries/" + PictureName(foundation::EnumName(item->Get<economy::IncomeBoost>().color));
    case economy::ItemClass::LootBox:
        // The order of the table matters: shop_worker_chest_02 fits none of the numbered entries,
        // reaches the shorter shop_worker_chest and becomes boxes/epic. Were the short one first,
        // it would swallow the numbered ones.
        for (const auto& [beginning, look] : BoxLooks) {
            if (itemId.starts_with(beginning)) {
                return "boxes/" + std::string(look);
            }
        }
        break;
    case economy::ItemClass::OfflineBoost:
        return "3d/offline_boost";
    case economy::ItemClass::NoAds:
        return "3d/no_ads";
    // Leaders and profile portraits leave the switch and are drawn under their own id.
    case economy::ItemClass::SuperWorker:
    case economy::ItemClass::ProfilePortrait:
        break;
    }
    return "portraits/" + std::string(itemId);
}

std::string ResourcePicture(core::ArtifactResource resource)
{
    return "resources/" + PictureName(foundation::EnumName(resource));
}

std::string SeasonPicture(std::string_view thing, std::string_view otherwise)
{
    // Looked up anew with each call; the pointer is null while no season runs, and then the
    // caller's substitute counts.
    const economy::SeasonLook* season = economy::Context().seasonLook();
    return season ? fmt::format("seasons/{}_{}", season->name, thing) : std::string(otherwise);
}

std::string CurrencyPicture(core::CurrencyType currency)
{
    switch (currency) {
    case core::CurrencyType::Hard:
        return "cash";
    case core::CurrencyType::Ad:
        return "gem";
    case core::CurrencyType::Skill:
        return "skill";
    case core::CurrencyType::SeasonSoft:
        return SeasonPicture("coin", "season_coin");
    default:
        return "coin";
    }
}

std::string LargeCurrencyPicture(core::CurrencyType currency)
{
    // The two soft currencies have large pictures with names of their own. The others put 3d/
    // before the small name, so Ad gives 3d/gem.
    return currency == core::CurrencyType::Soft         ? "3d/coins"
           : currency == core::CurrencyType::SeasonSoft ? SeasonPicture("coins", "3d/season_coin")
                                                        : "3d/" + CurrencyPicture(currency);
}

std::string LargeCurrencyPicture(const economy::Currency& amount)
{
    // 25 of the hard currency are a heap already, 24 are still 3d/cash. Other currencies look the
    // same whatever the amount.
    constexpr int heap = 25;
    return amount.type == core::CurrencyType::Hard && amount.IntValue() >= heap
               ? "3d/cash_2"
               : LargeCurrencyPicture(amount.type);
}

std::string RewardPicture(const economy::Reward& reward)
{
    // As gives null for a reward of another kind, so the kinds are tried one after the other.
    if (const auto* item = reward.As<core::ItemRewardModel>()) {
        return ItemPicture(item->itemId);
    }
    if (reward.As<core::CurrencyRewardModel>()) {
        return CurrencyPicture(reward.CurrencyReward().type);
    }
    // Neither an item nor a currency: an unspecified battery for income boosts, leader cards for
    // the rest.
    return reward.Type() == economy::Reward::DropTableType::IncomeBoost ? "batteries/mystery"
                                                                        : "3d/leader_cards";
}

// Places

std::string PlanetPicture(core::HangarId hangar)
{
    // Three cases: a seasonal hangar takes the name of the running season, an invalid one or a
    // seasonal one without a season shows "soon", and the others go by their own id.
    const economy::SeasonLook* season = hangar.IsSeasonal() ? economy::Context().seasonLook() : nullptr;
    return "planets/" + (season                                                     ? season->name
                         : hangar == core::HangarId::Invalid || hangar.IsSeasonal() ? "soon"
                                                                                    : hangar.ToString());
}

std::string HangarBackground(core::HangarId hangar)
{
    if (const economy::SeasonLook* season = hangar.IsSeasonal() ? economy::Context().seasonLook() : nullptr) {
        // The index counts from zero, the pictures from one: hangar 0 of a season ends in _1.
        return fmt::format("places/{}_{}", season->name, hangar.hangar + 1);
    }
    // A seasonal hangar without a running season borrows the backdrop of the first hangar.
    return "places/" + (hangar.IsSeasonal() ? core::HangarId::FirstHangar : hangar).ToString();
}

// Work

std::string ResearchPicture(core::ResearchId research)
{
    return "research/" + PictureName(foundation::EnumName(research));
}

std::string AchievementPicture(const progression::Achievement& achievement)
{
    return achievement.picture.empty() ? PlanetPicture(achievement.hangar) : std::string(achievement.picture);
}

std::string SkillPicture(economy::WorkerBoostEffect skill, bool isBoosting)
{
    constexpr std::array names{"trip_time",       "work_speed",   "upgrade_cost",
                               "load_speed",      "unload_speed", "soft_currency_generation",
                               "multiply_output", "mixed_speeds", "super_drops"};
    // A skill is a flag with one bit set, and the bit's position is the index: the value 4 has two
    // zeros below its bit and gives upgrade_cost. The names must therefore keep the order of the
    // flags. Zero, or a bit beyond the ninth, makes at() throw.
    const auto flag = static_cast<std::size_t>(std::countr_zero(static_cast<unsigned>(skill)));
    return std::string("effects/") + names.at(flag) + (isBoosting ? "_boosted" : "");
}

} // namespace ui

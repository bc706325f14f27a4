#include "shop/value.h"

#include "economy/items/catalog.h"
#include "economy/player/reward.h"
#include "shop/chest_shop.h"
#include "shop/leader_shop.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace shop {

using core::CurrencyType;

float ValueFactor(const IStore& store, float cash, double price)
{
    constexpr float most = 999;
    const Product* smallest = store.Find(std::string(ProductIds::HardCurrencyPack) + "1");
    if (!smallest || smallest->price <= 0 || smallest->quantity <= 0 || price <= 0) {
        return 1;
    }
    const float usual = static_cast<float>(smallest->quantity / smallest->price);
    const float factor = cash / static_cast<float>(price) / usual;
    return std::clamp(std::floor(factor * 10) / 10, 1.0f, most);
}

float ValueOf(const std::vector<core::GenericRewardModel>& items)
{
    float sum = 0;
    for (const core::GenericRewardModel& model : items) {
        const economy::Reward reward(model);
        if (const auto* currency = reward.As<core::CurrencyRewardModel>()) {
            sum += currency->type == CurrencyType::Hard ? static_cast<float>(currency->amount) : 0;
        } else if (const auto* cards = reward.As<core::DropTableRewardModel>()) {
            sum += CardPriceInChests() * static_cast<float>(cards->amount);
        } else if (const auto* named = reward.As<core::ItemRewardModel>()) {
            const auto* item = economy::CatalogDatabase::Instance().FindItem(named->itemId);
            const float each = !item ? 0
                               : item->Class() == economy::ItemClass::SuperWorker
                                   ? LeaderShop::CardPrice(CurrencyType::Hard)
                                   : static_cast<float>(item->PriceIn(CurrencyType::Hard));
            sum += each * static_cast<float>(named->amount);
        }
    }
    return sum;
}

} // namespace shop

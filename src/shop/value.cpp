#include "shop/value.h"

#include "economy/items/catalog.h"
#include "economy/rewards/reward.h"
#include "shop/leader_shop.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace shop {

int ValueFactor(const IStore& store, float cash, double price)
{
    constexpr float most = 999;
    const Product* smallest = store.Find(std::string(ProductIds::HardCurrencyPack) + "1");
    if (!smallest || smallest->price <= 0 || smallest->quantity <= 0 || price <= 0) {
        return 1;
    }
    const float usual = static_cast<float>(smallest->quantity / smallest->price);
    return static_cast<int>(std::clamp(std::ceil(cash / static_cast<float>(price) / usual), 1.0f, most));
}

float ValueOf(const std::vector<core::GenericRewardModel>& items)
{
    float sum = 0;
    for (const core::GenericRewardModel& model : items) {
        const economy::Reward reward(model);
        if (const auto* currency = reward.As<core::CurrencyRewardModel>()) {
            sum += static_cast<float>(currency->amount);
        } else if (const auto* cards = reward.As<core::DropTableRewardModel>()) {
            sum += LeaderShop::CardValue() * static_cast<float>(cards->amount);
        } else if (const auto* named = reward.As<core::ItemRewardModel>()) {
            const auto* item = economy::CatalogDatabase::Instance().FindItem(named->itemId);
            const float each = !item ? 0
                               : item->Class() == economy::ItemClass::SuperWorker
                                   ? LeaderShop::CardValue()
                                   : static_cast<float>(item->PriceIn(core::CurrencyType::Hard));
            sum += each * static_cast<float>(named->amount);
        }
    }
    return sum;
}

} // namespace shop

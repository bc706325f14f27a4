#include "shop/sale.h"

#include "core/session.h"
#include "economy/analytics.h"
#include "economy/game_context.h"
#include "engine/base/log.h"
#include "shop/analytics.h"
#include "shop/iap_manager.h"

#include <exception>

namespace shop {

using core::CurrencyType;

int Discount(int price, int usualPrice)
{
    return price < usualPrice ? (usualPrice - price) * 100 / usualPrice : 0;
}

bool Purchase(const Sale& sale, const economy::SourcePosition& position)
{
    if (sale.price.value < foundation::Number::Zero) {
        engine::Log::Error("[Shop] {} isn't sold for less than nothing", sale.id);
        return false;
    }
    if (!sale.price.Spend(position)) {
        return false;
    }
    std::function<void()> reveal;
    try {
        reveal = sale.grant();
    } catch (const std::exception&) {
        sale.price.Earn(economy::CurrencyEarnSource::Other);
        throw;
    }
    const int amount = sale.price.IntValue();
    if (sale.price.type == CurrencyType::Ad) {
        economy::Analytics::AdCurrencySpent(sale.adSource, amount);
    } else if (sale.price.type == CurrencyType::Hard) {
        economy::Context().hardCurrencySpent(sale.hardSource, amount);
    }
    Analytics::ItemTransactionResult(sale.id, sale.price.type);
    core::Get<IAPManager>().BuyItem(sale.id);
    core::GameSession::Current()->Save(true);
    reveal();
    return true;
}

} // namespace shop

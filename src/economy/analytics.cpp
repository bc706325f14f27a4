#include "economy/analytics.h"

#include "services/analytics/event_values.h"
#include "services/play_statistics.h"

namespace economy::Analytics {

using namespace services::EventValues;
using services::EventParameter;
using services::Parameters;
using services::Send;

void HardCurrencySpent(HardCurrencySpentSource source, int amount)
{
    Send("HardCurrencySpent", [&] {
        return Parameters{HangarOnScreen(),      TimePlayed(),   MissionNumber(),     Rockets(),
                          {"hc_source", source}, HardCurrency(), {"hc_spent", amount}};
    });
    Send("spend_virtual_currency", [&] {
        return Parameters{{"virtual_currency_name", "Hard"}, {"item_name", source}, {"value", amount}};
    });
}
void HardCurrencyEarned(CurrencyEarnSource source, int amount)
{
    Send("HardCurrencyEarned", [&] {
        return Parameters{
            TimePlayed(), Rockets(), {"hc_source", source}, HardCurrency(), {"hc_earned", amount}};
    });
    Send("earn_virtual_currency", [&] {
        return Parameters{{"virtual_currency_name", "Hard"}, {"value", amount}};
    });
}
void AdCurrencySpent(AdCurrencySpentSource source, int amount)
{
    Send("AdCurrencySpent", [&] {
        return Parameters{HangarOnScreen(),
                          TimePlayed(),
                          MissionNumber(),
                          Rockets(),
                          {"ad_source", source},
                          AdCurrency(),
                          {"ad_currency_spent", amount}};
    });
}
void AdCurrencyEarned(AdSource source, int amount)
{
    Send("AdCurrencyEarned", [&] {
        return Parameters{HangarOnScreen(),
                          TimePlayed(),
                          Rockets(),
                          {"ad_source", source == AdSource::Unknown
                                            ? std::string("Unknown")
                                            : std::string(foundation::EnumName(source))},
                          AdCurrency(),
                          {"ad_currency_earned", amount}};
    });
}
void CurrencyExchangeResult(std::string_view productId, core::CurrencyType from, core::CurrencyType to)
{
    Send("CurrencyExchangeResult", [&] {
        return Parameters{{"product_id", productId}, {"currency_from", from}, {"currency_to", to}};
    });
}

void ItemEarned(std::string_view itemId, ItemSource source)
{
    Send("ItemEarned", [&] {
        return Parameters{TimePlayed(), Rockets(), {"item_source", source}, {"item_earned", itemId}};
    });
}
void ItemConsumed(std::string_view itemId)
{
    Send("ItemConsumed", [&] {
        const bool playing = core::GameSession::Current() && core::Find<services::PlayStatistics>();
        return Parameters{playing ? TimePlayed() : EventParameter("total_time_played", 0),
                          playing ? Rockets() : EventParameter("rockets_launched", 0),
                          {"item_earned", itemId}};
    });
}

} // namespace economy::Analytics

/*
 * Fills the shop sections whose goods are paid for in game money: leader cards, batteries, chests
 * and currency exchanges. Each section names its place in the shop and builds its offers anew in
 * Refresh from the matching part of the shop. Private helpers turn a sale into a ShopOffer, with
 * the looks of the card and the words of its popup, and ForGameMoney joins these to the sale. The
 * finished lists go to ShowWide or ShowSmall. Leaders and batteries also have a countdown, and
 * their shop is refreshed before its end and its stock are read.
 */
#include "core/by_type.h"
#include "core/tutorial_progress.h"
#include "economy/items/prize_drawer.h"
#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "foundation/text/time_format.h"
#include "screens/shop/shop_section.h"
#include "shop/battery_shop.h"
#include "shop/chances.h"
#include "shop/chest_shop.h"
#include "shop/exchange.h"
#include "shop/leader_shop.h"
#include "ui/looks/battery_strength.h"
#include "ui/looks/chest_words.h"
#include "ui/looks/item_picture.h"

#include <algorithm>
#include <array>

// What is sold for game money.

namespace ui {

using economy::CatalogDatabase;
using economy::IncomeBoost;
using foundation::FormatText;
using foundation::Translate;

namespace {

std::string NameOf(std::string_view itemId)
{
    return CatalogDatabase::Instance().GetCatalogItem(itemId).LocalizedName();
}

std::string Cards(int count)
{
    return FormatText(Translate("Main/shop_cards"), count);
}

/// Both are new to players who have never used a battery.
bool KnowsBatteries()
{
    return core::Tutorial().WasStepTriggered(core::TutorialStepId::UseBattery);
}

class LeaderSection : public ShopSection {
public:
    Shop::Section Place() const override { return Shop::Section::SuperWorkers; }
    void Refresh() override
    {
        auto& shop = core::Get<shop::LeaderShop>();
        // This doesn't end the refresh: a hidden section still refreshes its shop and fills its
        // cards below.
        Owner().SetActive(KnowsBatteries());
        // Has to come before End, OfTheDay and Others, so that the countdown and the packs are
        // those of the refreshed shop.
        shop.Refresh();
        CountDownTo(shop.End());

        std::vector<ShopOffer> special;
        const auto mystery = shop::LeaderShop::Mystery();
        // The mystery pack is offered when its chances are known; with none it is left out.
        if (!shop::ChancesOf(mystery.sale.id).empty()) {
            special.push_back(Mystery(mystery));
        }
        // An empty id means that there is no pack of the day.
        if (const auto pack = shop.OfTheDay(); !pack.sale.id.empty()) {
            ShopOffer offer = Card(pack, PaletteOf(economy::IncomeBoostColor::Orange),
                                   Translate("Main/shop_special_leader"));
            // Card has put the leader's name in the title and the count in the amount. Here the
            // heading takes the title and the count moves to the note, so the amount is cleared to
            // keep the count from standing twice. The leader's name is still in the text of the
            // popup.
            offer.title = Translate("Main/shop_special_leader");
            offer.note = Cards(pack.cards);
            offer.amount.clear();
            special.push_back(std::move(offer));
        }
        ShowWide("Special", special);

        constexpr std::array colours{economy::IncomeBoostColor::Blue, economy::IncomeBoostColor::Yellow,
                                     economy::IncomeBoostColor::Purple};
        std::vector<ShopOffer> others;
        for (const auto& pack : shop.Others()) {
            // The number of packs already in the list picks the colour. They run blue, yellow,
            // purple, and the fourth is blue again, since 3 % 3 is 0.
            others.push_back(Card(pack, PaletteOf(colours[others.size() % colours.size()]),
                                  Translate("Main/shop_leader_cards_title")));
        }
        ShowSmall("Cards", others);
    }

private:
    // The card is titled with the leader's name. The popup is titled with the heading from the
    // caller and names the leader in its text.
    static ShopOffer Card(const shop::LeaderShop::Pack& pack, const Palette& palette, std::string heading)
    {
        const std::string name = NameOf(pack.sale.id);
        ShopOffer offer{.picture = ItemPicture(pack.sale.id), .palette = palette, .title = name};
        offer.amount = FormatText("x{0}", pack.cards);
        offer.sold = pack.sold;
        return ForGameMoney(
            std::move(offer), pack.sale,
            {.title = std::move(heading),
             .text = FormatText(Translate("Main/shop_leader_cards_description"), pack.cards, name)});
    }
    // The id put in box is the one whose chances Refresh has looked up before calling this.
    static ShopOffer Mystery(const shop::LeaderShop::Pack& pack)
    {
        return ForGameMoney(
            {.picture = ItemPicture(pack.sale.id),
             .palette = PaletteOf(economy::IncomeBoostColor::Purple),
             .title = NameOf(pack.sale.id),
             .note = Cards(pack.cards)},
            pack.sale,
            {.title = NameOf(pack.sale.id),
             .text = FormatText(Translate("Main/shop_mystery_leader_description"), pack.cards),
             .note = Cards(pack.cards),
             .box = pack.sale.id});
    }
};
REGISTER_COMPONENT(LeaderSection);

class BatterySection : public ShopSection {
public:
    Shop::Section Place() const override { return Shop::Section::IncomeBoosts; }
    void Refresh() override
    {
        auto& shop = core::Get<shop::BatteryShop>();
        Owner().SetActive(KnowsBatteries());
        shop.Refresh();
        CountDownTo(shop.End());

        // The mystery battery leads the row at each refresh, and the battery of the day follows
        // when there is one.
        std::vector<ShopOffer> special{Mystery(shop.Mystery())};
        if (const shop::Sale sale = shop.OfTheDay(); !sale.id.empty()) {
            ShopOffer offer = Card(sale, Translate("Main/shop_special_battery"));
            // std::exchange sets the new title and hands back the old one, so the strength that
            // Card put there moves to the note in one step.
            offer.note = std::exchange(offer.title, Translate("Main/shop_special_battery"));
            special.push_back(std::move(offer));
        }
        ShowWide("Special", special);
        std::vector<ShopOffer> others;
        for (const shop::Sale& sale : shop.Others()) {
            others.push_back(Card(sale, Translate("Main/item_battery")));
        }
        ShowSmall("Cards", others);
    }

private:
    // Expects the sale of an item with IncomeBoost data, because its multiplier goes along in
    // boost.
    static ShopOffer Card(const shop::Sale& sale, std::string heading)
    {
        return ForGameMoney(
            {.picture = ItemPicture(sale.id),
             .palette = BoostPalette(sale.id),
             .title = BatteryStrength(sale.id)},
            sale,
            {.title = std::move(heading),
             .text = Translate("Main/shop_boost_popup_description_local_text"),
             .note = BatteryStrength(sale.id),
             .boost = CatalogDatabase::Instance().GetCatalogItem(sale.id).Get<IncomeBoost>().multiplier});
    }
    static ShopOffer Mystery(const shop::Sale& sale)
    {
        // The ends start out so far apart that the first strength above 0 sets them both;
        // strengths of 2, 5 and 3 end as 2 and 5. The card shows the whole range, while the
        // popup's text names just the upper end.
        float least = std::numeric_limits<float>::max();
        float most = 0;
        for (const shop::Chance& chance : shop::ChancesOf(sale.id)) {
            const float strength =
                CatalogDatabase::Instance().GetCatalogItem(chance.itemId).Get<IncomeBoost>().multiplier;
            least = std::min(least, strength);
            most = std::max(most, strength);
        }
        return ForGameMoney({.picture = "batteries/mystery",
                             .palette = BoostPalette(sale.id),
                             .title = Translate("Main/shop_mystery_battery"),
                             .note = FormatText(Translate("Main/shop_mystery_range"), least, most)},
                            sale,
                            {.title = Translate("Main/shop_mystery_battery"),
                             .text = FormatText(Translate("Main/shop_mystery_battery_description"), most),
                             .box = sale.id});
    }
};
REGISTER_COMPONENT(BatterySection);

class ChestSection : public ShopSection {
public:
    Shop::Section Place() const override { return Shop::Section::LootBoxes; }
    void Refresh() override
    {
        constexpr std::size_t small = 3; // the first ones, which hold less
        std::vector<ShopOffer> chests;
        std::vector<ShopOffer> great;
        for (const shop::Sale& sale : shop::Chests()) {
            // The split rests on the order in which Chests gives the sales. With five of them, the
            // first three go to the small row with their card count as the amount, and the other
            // two to the wide row with fuller words in the note.
            if (chests.size() < small) {
                chests.push_back(Card(sale));
                chests.back().amount = FormatText("x{0}", shop::ContentsOf(sale.id).cards);
            } else {
                great.push_back(Card(sale));
                great.back().note = ChestWords(shop::ContentsOf(sale.id), "Main/shop_cards");
            }
        }
        ShowSmall("Cards", chests);
        ShowWide("Special", great);
    }

private:
    static ShopOffer Card(const shop::Sale& sale)
    {
        const auto& box = CatalogDatabase::Instance().GetCatalogItem(sale.id);
        const auto& data = box.Get<economy::ContainerData>();
        const shop::ChestContents contents = shop::ContentsOf(sale.id);
        // The tier's number is used as a factor: a tier numbered 2 gives a scale of 0.9 + 0.05 * 2
        // = 1.0. Reordering the tiers would therefore change the sizes of the pictures.
        constexpr float growth = 0.05f; // with each tier
        // From two leaders up the text states their number. One leader, or none, gets the singular
        // text, which takes no number.
        return ForGameMoney(
            {.picture = ItemPicture(sale.id),
             .palette = PaletteOf(data.tier),
             .pictureScale = 0.9f + growth * static_cast<float>(data.tier),
             .title = box.LocalizedName()},
            sale,
            {.title = box.LocalizedName(),
             .text = contents.leaders > 1
                         ? FormatText(Translate("Main/shop_worker_chest_popup_minimum_description"),
                                      contents.leaders)
                         : Translate("Main/shop_worker_chest_popup_minimum_description_singular"),
             .note = ChestWords(contents, "Main/shop_worker_chest_popup_contains_description")});
    }
};
REGISTER_COMPONENT(ChestSection);

class ExchangeSection : public ShopSection {
public:
    Shop::Section Place() const override { return Shop::Section::CurrencyExchange; }
    void Refresh() override
    {
        std::vector<ShopOffer> offers;
        for (const shop::CurrencyExchange& exchange : shop::CurrencyExchanges()) {
            // A hangar that doesn't work yet has nothing to give.
            if (exchange.Payout().value > foundation::Number::Zero) {
                offers.push_back(Card(exchange));
            }
        }
        // One call lays out the cards and its result switches the section, so the two can't
        // disagree.
        Owner().SetActive(ShowSmall("Cards", std::move(offers)));
    }

private:
    static ShopOffer Card(const shop::CurrencyExchange& exchange)
    {
        const economy::Currency payout = exchange.Payout();
        const shop::Sale sale = exchange.ToSale();
        constexpr int aShift = 6 * 3600;
        // Soft currency for 21600 seconds of work or more gets the fuller picture. Shorter
        // exchanges and other currencies keep the usual picture for their type.
        const bool fillsChest = exchange.Seconds() >= aShift && payout.type == core::CurrencyType::Soft;
        ShopOffer offer{.picture = fillsChest ? "3d/coins_3" : LargeCurrencyPicture(payout.type),
                        .palette = PaletteOf(payout.type),
                        .title =
                            exchange.Seconds() > 0 ? Great(payout.ToFormattedString()) : payout.ToString()};
        std::string question =
            FormatText(Translate("Main/shop_currency_exchange_confirmation"), sale.price.ToFormattedString(),
                       sale.price.LocalizedName(), payout.ToFormattedString(), payout.LocalizedName());
        // An exchange with 0 seconds isn't measured in working time, so it gets neither the hours
        // on the card nor the extra line in the question. Its title is the plain payout, without
        // Great.
        if (exchange.Seconds() > 0) {
            offer.amount = foundation::TimeFormatter::FormatSingleUnit(
                static_cast<double>(exchange.Seconds()), foundation::TimeFormatterUnit::Hours);
            // Reads the amount just set, so it has to come before the offer is moved away below.
            question += '\n' + FormatText(Translate("Main/shop_currency_exchange_work"), offer.amount);
        }
        return ForGameMoney(std::move(offer), sale,
                            {.title = Translate("Main/shop_exchange"), .text = std::move(question)});
    }
};
REGISTER_COMPONENT(ExchangeSection);

} // namespace

} // namespace ui

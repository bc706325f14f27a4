/*
 * Sells leader cards from offers that are drawn once per rotation and kept in the save's model.
 * Refresh replaces them when the stored end has passed; OfTheDay and Others merely turn what is
 * stored into packs with a price and a grant, so they can be called as often as the screen needs.
 * Leaders who were on offer are remembered in the model, and the draws are told which ones are
 * fresh. CanUse keeps out packs that a leader's levels can't take, both at the draw and later at
 * display. Mystery stands apart from the rotation and is built from a loot box of the catalog.
 */
#include "shop/leader_shop.h"

#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "economy/game_context.h"
#include "economy/player/player.h"
#include "economy/tables/database_assets.h"
#include "foundation/number/mathp.h"
#include "production/leaders/leader.h"
#include "production/leaders/leader_manager.h"
#include "services/play_statistics.h"
#include "shop/analytics.h"
#include "shop/chest_shop.h"
#include "shop/rotation.h"

#include <algorithm>
#include <ranges>

namespace shop {

using core::CurrencyType;
using core::SuperWorkerOfferModel;
using economy::CatalogDatabase;
using economy::CatalogItem;

namespace {

struct CardPack {
    int amount = 0;
    core::SerializableCurrency cost;

    static void Describe(auto& self, auto& fields)
    {
        fields("amount", self.amount);
        fields("cost", self.cost);
    }
};

struct LeaderShopSettings {
    static constexpr std::string_view Path = "SuperWorkerOffersSettings";

    // The sizes and prices possible at one place of the shop; a draw picks one of them.
    struct Pool {
        std::vector<CardPack> options;
        static void Describe(auto& self, auto& fields) { fields("options", self.options); }
    };
    // The catalog id of the loot box that Mystery opens, not that of a leader.
    std::string mysteryLeader;
    // A fraction of the price: 0.3 takes 30 percent off.
    float specialLeaderDiscount = 0;
    std::vector<CardPack> specialOffersPool;
    std::vector<Pool> offersPool; // one for each place

    static void Describe(auto& self, auto& fields)
    {
        fields("mysteryLeader", self.mysteryLeader);
        fields("specialLeaderDiscount", self.specialLeaderDiscount);
        fields("specialOffersPool", self.specialOffersPool);
        fields("offersPool", self.offersPool);
    }
};

const LeaderShopSettings& LeaderSettings()
{
    return economy::JsonDatabase<LeaderShopSettings>();
}

constexpr double ADay = 86400;

/// Those whom the player can meet already.
std::vector<std::string> Reachable()
{
    const core::HangarId farthest = core::GameSession::Current()->HighestHangar();
    std::vector<std::string> leaders;
    for (const CatalogItem* item : CatalogDatabase::Instance().ItemsOf(economy::ItemClass::SuperWorker)) {
        const auto* leader = economy::Leaders().GetBalance(item->ItemId(), 0);
        // The hangar that unlocks the leader may be the farthest one itself. The default leader is
        // never put on offer.
        if (leader && leader->unlockAt <= farthest && item->ItemId() != production::SuperWorker::DefaultId) {
            leaders.push_back(item->ItemId());
        }
    }
    return leaders;
}

// Takes the packs by value, since it filters its own copy. An empty result means that the leader
// can't take even one of the sizes, and the draws drop him for that place.
std::vector<CardPack> Usable(const std::string& leader, std::vector<CardPack> packs)
{
    std::erase_if(packs, [&](const CardPack& pack) { return !LeaderShop::CanUse(leader, pack.amount); });
    return packs;
}

std::shared_ptr<SuperWorkerOfferModel> MakeOffer(const std::string& leader,
                                                 const std::vector<CardPack>& packs)
{
    // At least one pack must be usable, or there is nothing to pick from; both draws remove the
    // leaders without one before they call this.
    const CardPack pack = foundation::Random(Usable(leader, packs));
    auto offer = std::make_shared<SuperWorkerOfferModel>();
    // Amount and cost are copied into the offer, so that it keeps its terms until the next draw
    // even if the settings change.
    offer->amount = pack.amount;
    offer->cost = pack.cost;
    offer->superWorkerId = leader;
    return offer;
}

/// It may have been drawn by another version, and its leader may have had his last cards since.
bool IsShown(const std::shared_ptr<SuperWorkerOfferModel>& offer)
{
    const CatalogItem* item = offer ? CatalogDatabase::Instance().FindItem(offer->superWorkerId) : nullptr;
    // An offer that was bought stays visible as sold, even when that purchase has filled the
    // leader's last level and CanUse would now refuse the same pack.
    return item && item->Class() == economy::ItemClass::SuperWorker &&
           (offer->purchaseCount > 0 || LeaderShop::CanUse(offer->superWorkerId, offer->amount));
}

LeaderShop::Pack MakePack(const std::shared_ptr<SuperWorkerOfferModel>& offer, const economy::Currency& price,
                          std::string_view source)
{
    // The offer may have been replaced by the time that the player says yes.
    const auto grant = [offer, source] {
        const std::string& leader = offer->superWorkerId;
        economy::Context().itemEarned(leader, economy::ItemSource::Shop);
        economy::Player::Current().inventory.Add(leader, offer->amount);
        // This is what marks the offer as sold. A pack built earlier keeps its old flag, so packs
        // have to be fetched again after a purchase.
        ++offer->purchaseCount;
        Analytics::LeaderCardPurchased(leader, offer->amount, source);
        // A sale of the daily offer is reported twice, once among all card sales and once by
        // itself.
        if (source == "DailyOffer") {
            Analytics::LeaderDailyPurchased(leader, offer->amount);
        }
        // The display is returned as a second step, apart from the giving, so that whoever runs
        // the sale can choose when to show it.
        return [offer] { economy::Context().feedback->ShowSuperWorker(offer->superWorkerId, offer->amount); };
    };
    return {.sale = {.id = offer->superWorkerId,
                     .price = price,
                     .hardSource = economy::HardCurrencySpentSource::SuperWorkerOffer,
                     .adSource = economy::AdCurrencySpentSource::SuperWorkerOffer,
                     .grant = grant},
            .cards = offer->amount,
            .sold = offer->purchaseCount > 0};
}

} // namespace

void LeaderShop::Refresh()
{
    // Makes repeated calls cheap: until the rotation is over nothing is drawn.
    if (!Rotation::IsOver(model.offerEndtime)) {
        return;
    }
    // Moves on even when no leader is reachable; the stored offers then stay as they are, and the
    // next draw waits for the next end.
    model.offerEndtime = Rotation::NextEnd(model.offerEndtime, ADay);
    if (const auto leaders = Reachable(); !leaders.empty()) {
        DrawOfTheDay(leaders);
        DrawOthers(leaders);
    }
}

void LeaderShop::DrawOfTheDay(const std::vector<std::string>& leaders)
{
    // The outgoing leader has to be remembered before the offer is replaced, or the draw below
    // would count him as fresh.
    if (model.activeSpecialOffer && !model.activeSpecialOffer->superWorkerId.empty()) {
        Rotation::Remember(model.lastSpecialOffer, model.activeSpecialOffer->superWorkerId,
                           Rotation::RememberedSpecials);
    }
    const auto& packs = LeaderSettings().specialOffersPool;
    auto pool = leaders;
    std::erase_if(pool, [&](const std::string& id) { return Usable(id, packs).empty(); });
    const auto isFresh = [this](const std::string& id) {
        return std::ranges::count(model.lastSpecialOffer, id) == 0;
    };
    // Without a leader who can use a special pack the offer becomes null, and OfTheDay answers
    // with an empty pack.
    model.activeSpecialOffer = pool.empty() ? nullptr : MakeOffer(Rotation::Draw(pool, isFresh), packs);
}

void LeaderShop::DrawOthers(const std::vector<std::string>& leaders)
{
    const auto& pools = LeaderSettings().offersPool;
    for (const auto& offer : model.activeOffers) {
        // The limit grows with the number of places, because each rotation adds one id per offer:
        // with 4 places, up to 4 ids at a time.
        Rotation::Remember(model.lastOffers, offer->superWorkerId,
                           Rotation::RememberedRotations * pools.size());
    }
    model.activeOffers.clear();
    for (const auto& packs : pools) {
        auto pool = leaders;
        std::erase_if(pool, [&](const std::string& id) { return Usable(id, packs.options).empty(); });
        // In the beginning the same leader stands there with packs of several sizes.
        const auto isThere = [this](const std::string& id) {
            return std::ranges::any_of(model.activeOffers,
                                       [&](const auto& offer) { return offer->superWorkerId == id; });
        };
        // Repeats are allowed only when there is no other choice. With A on show already, a pool
        // of A and B shrinks to B, while a pool of A alone is kept and A appears again. An empty
        // pool passes the test too and is skipped below.
        if (!std::ranges::all_of(pool, isThere)) {
            std::erase_if(pool, isThere);
        }
        if (!pool.empty()) {
            const std::string& leader = Rotation::Draw(pool, [this](const std::string& id) {
                return std::ranges::count(model.lastOffers, id) == 0;
            });
            // A place for which no leader is left gets no offer, so there may be fewer offers than
            // pools.
            model.activeOffers.push_back(MakeOffer(leader, packs.options));
        }
    }
}

LeaderShop::Pack LeaderShop::Mystery()
{
    const CatalogItem& box = CatalogDatabase::Instance().GetCatalogItem(LeaderSettings().mysteryLeader);
    const auto grant = [id = box.ItemId()] {
        economy::Inventory& inventory = economy::Player::Current().inventory;
        // The box goes into the inventory just to be opened at once; what came out of it is needed
        // for the reports and the display.
        const economy::OpenedItems leaders = inventory.OpenLootBox(inventory.Add(id));
        core::Get<services::PlayStatistics>().BuyMysterySuperWorker();
        economy::Context().itemEarned(id, economy::ItemSource::Shop);
        for (const economy::OpenedItem& leader : leaders) {
            Analytics::LeaderMysteryPurchased(leader.itemId);
            Analytics::LeaderCardPurchased(leader.itemId, leader.count, "MysteryOffer");
        }
        // Holds its own copy of the leaders, since it runs after the grant has returned.
        return [leaders] {
            for (const economy::OpenedItem& leader : leaders) {
                economy::Context().feedback->ShowSuperWorker(leader.itemId, leader.count);
            }
        };
    };
    // The sold flag stays false: no offer in the model counts these purchases, so the box can be
    // bought again.
    return {.sale = {.id = box.ItemId(),
                     .price = box.Price(),
                     .hardSource = economy::HardCurrencySpentSource::SuperWorkerOffer,
                     .adSource = economy::AdCurrencySpentSource::SuperWorkerOffer,
                     .grant = grant},
            .cards = ContentsOf(box.ItemId()).cards};
}

LeaderShop::Pack LeaderShop::OfTheDay() const
{
    const auto& offer = model.activeSpecialOffer;
    if (!IsShown(offer)) {
        return {};
    }
    const int usual = offer->cost.value;
    // Rounded up to a multiple of 5: a usual price of 130 with a discount of 0.3 gives 91, and so
    // 95. Only the number of the offer's cost is used and the currency is set to hard, so the
    // special pool has to be priced in hard currency.
    const int price = foundation::Mathp::CeilToMultipleOf5((1 - LeaderSettings().specialLeaderDiscount) *
                                                           static_cast<float>(usual));
    Pack pack = MakePack(offer, {price, CurrencyType::Hard}, "DailyOffer");
    // Worked out from the rounded price, so that the discount shown fits what is really paid.
    pack.sale.discount = Discount(price, usual);
    return pack;
}

std::vector<LeaderShop::Pack> LeaderShop::Others() const
{
    std::vector<Pack> packs;
    for (const auto& offer : model.activeOffers) {
        // Hidden offers are left out, so a position in the result needn't be the same as in the
        // model.
        if (IsShown(offer)) {
            packs.push_back(MakePack(offer, offer->cost, "MainOffers"));
        }
    }
    return packs;
}

bool LeaderShop::CanUse(std::string_view id, int cards)
{
    const auto* leaders = core::Find<production::SuperWorkerManager>();
    const auto leader = leaders ? leaders->GetSuperWorker(id) : nullptr;
    // Without a manager, or for a leader whom it doesn't have, every amount is accepted. Otherwise
    // the total passed on includes the new cards already, and a pack that would fit only in part
    // is refused.
    return !leader ||
           production::SuperWorkerManager::GetExceedingCardReward(
               leader->Balance().cardsRequiredToMaxLevel, leader->CurrentCardAmount() + cards, cards) == 0;
}

float LeaderShop::CardPrice(CurrencyType currency)
{
    float least = 0;
    for (const auto& pool : LeaderSettings().offersPool) {
        for (const CardPack& pack : pool.options) {
            if (pack.amount > 0 && pack.cost.currencyType == currency) {
                const float price = static_cast<float>(pack.cost.value) / static_cast<float>(pack.amount);
                // A least of 0 stands for nothing found yet, so the first price is taken as it is.
                // Packs of 10 for 200 and of 30 for 450 cost 20 and 15 a card, which gives 15. The
                // special pool doesn't count.
                least = least > 0 ? std::min(least, price) : price;
            }
        }
    }
    return least;
}

} // namespace shop

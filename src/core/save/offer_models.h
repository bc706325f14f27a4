/*
 * Holds what a save remembers about offers: when they were last made, which ones are in the shop
 * now and which came before. OffersModel gathers the records by value, so making one gives a
 * complete starting state. The structs only hold data and list it in a static Describe, which
 * calls `fields` with a name and a member. The quoted names are separate from the C++ names, so a
 * member can be renamed without changing the saved form, while a new member stays out of the save
 * until Describe passes it on.
 */
#pragma once

#include "core/save/record_list.h"
#include "core/save/reward_models.h"
#include "core/save/wallet_models.h"
#include "engine/data/date_json.h"
#include "engine/scene/now.h"

#include <string>
#include <vector>

namespace core {

/// The date from which an offer measures its pauses; the smallest date stands for never.
struct BaseOfferModel {
    engine::DateTime lastOfferDate;

    // As a template it takes derived records as `self` too, and it passes the members themselves,
    // so one list can serve for reading and writing.
    static void Describe(auto& self, auto& fields) { fields("lastOfferDate", self.lastOfferDate); }
};

// These three add nothing to the base and use its Describe, but as types of their own they can't
// be passed for one another.
struct PiggyBankOfferModel : BaseOfferModel {};
struct RegionalBundleOfferModel : BaseOfferModel {};
struct BundleReminderOfferModel : BaseOfferModel {};

struct NoAdsOfferModel : BaseOfferModel {
    bool hasTriggeredOffer = false;
    bool hasTriggeredPopup = false;

    // Hides the Describe of the base, so the base has to be called by name; without that call the
    // date would be missing from the save.
    static void Describe(auto& self, auto& fields)
    {
        BaseOfferModel::Describe(self, fields);
        fields("hasTriggeredOffer", self.hasTriggeredOffer);
        fields("hasTriggeredPopup", self.hasTriggeredPopup);
    }
};

/// A battery of the shop's rotation.
struct IncomeBoostOffer {
    std::string productId;
    CurrencyType currencyType = CurrencyType::Hard;

    static void Describe(auto& self, auto& fields)
    {
        fields("productId", self.productId);
        fields("currencyType", self.currencyType);
    }
};

struct IncomeBoostOfferModel {
    // The last local midnight, so that the first look at the shop draws a rotation.
    engine::SerializableDateTime offerEndtime = engine::LocalNow().Date();
    // Only a string, unlike its counterpart in SuperWorkerIAPModel, which holds a whole record.
    std::string activeSpecialOffer;
    // A new entry belongs at the end, and the one to drop first is at the front.
    std::vector<std::string> lastSpecialOffer; // oldest first
    std::vector<IncomeBoostOffer> activeOffers;
    std::vector<IncomeBoostOffer> lastOffers;

    static void Describe(auto& self, auto& fields)
    {
        fields("offerEndtime", self.offerEndtime);
        fields("activeSpecialOffer", self.activeSpecialOffer);
        fields("lastSpecialOffer", self.lastSpecialOffer);
        fields("activeOffers", self.activeOffers);
        fields("lastOffers", self.lastOffers);
    }
};

/// A pack of leader cards in the shop. Without a leader's id there is no offer.
struct SuperWorkerOfferModel {
    int amount = 0;
    SerializableCurrency cost;
    std::string superWorkerId;
    int purchaseCount = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("amount", self.amount);
        fields("cost", self.cost);
        fields("superWorkerId", self.superWorkerId);
        fields("purchaseCount", self.purchaseCount);
    }
};

// Much the same shape as IncomeBoostOfferModel, but for leaders. Both of its lists of past offers
// hold strings, while the active offers are whole packs.
struct SuperWorkerIAPModel {
    // A record made at 15:30 starts with 00:00 of the same day, so its rotation has already ended.
    engine::SerializableDateTime offerEndtime = engine::LocalNow().Date();
    // Starts as a pack without a leader, which counts as no offer, and not as a null pointer. A
    // copy of this struct shares the same pack.
    std::shared_ptr<SuperWorkerOfferModel> activeSpecialOffer = std::make_shared<SuperWorkerOfferModel>();
    std::vector<std::string> lastSpecialOffer; // leaders, oldest first
    RecordList<SuperWorkerOfferModel> activeOffers;
    std::vector<std::string> lastOffers;

    static void Describe(auto& self, auto& fields)
    {
        fields("offerEndtime", self.offerEndtime);
        fields("activeSpecialOffer", self.activeSpecialOffer);
        fields("lastSpecialOffer", self.lastSpecialOffer);
        fields("activeOffers", self.activeOffers);
        fields("lastOffers", self.lastOffers);
    }
};

// Invalid is kept apart from 0, because a record that was never filled would otherwise look like
// an offer of hard currency.
enum class MonitoredShopOfferType { Invalid = -1, HardCurrency = 0, AdCurrency = 1 };
// Here 0 is the piggy bank, so an unfilled record needs Invalid as well.
enum class MonitoredIAPOfferType { Invalid = -1, PiggyBank = 0, Bundle = 1 };

struct MonitoredShopOfferModel : BaseOfferModel {
    bool userAccepted = false;
    MonitoredShopOfferType shopOfferType = MonitoredShopOfferType::Invalid;
    GenericRewardModel reward;
    SerializableOfferCurrency price;

    static void Describe(auto& self, auto& fields)
    {
        BaseOfferModel::Describe(self, fields);
        fields("userAccepted", self.userAccepted);
        fields("shopOfferType", self.shopOfferType);
        fields("reward", self.reward);
        fields("price", self.price);
    }
};

/// Names a bundle in the context in which it is offered.
struct BundleInstanceModel {
    std::string instanceId;

    static void Describe(auto& self, auto& fields) { fields("instanceId", self.instanceId); }
};

struct MonitoredIAPOfferModel : BaseOfferModel {
    bool userAccepted = false;
    MonitoredIAPOfferType iapOfferType = MonitoredIAPOfferType::Invalid;
    BundleInstanceModel bundleInstance;

    static void Describe(auto& self, auto& fields)
    {
        BaseOfferModel::Describe(self, fields);
        fields("userAccepted", self.userAccepted);
        fields("iapOfferType", self.iapOfferType);
        fields("bundleInstance", self.bundleInstance);
    }
};

// Three dates are kept here: its own, and one in each of the two last offers. Setting one leaves
// the others as they are.
struct MonitoredOfferManagerModel : BaseOfferModel {
    MonitoredShopOfferModel lastShopOffer;
    MonitoredIAPOfferModel lastIAPOffer;

    static void Describe(auto& self, auto& fields)
    {
        BaseOfferModel::Describe(self, fields);
        fields("lastShopOffer", self.lastShopOffer);
        fields("lastIAPOffer", self.lastIAPOffer);
    }
};

struct OffersModel {
    PiggyBankOfferModel piggyBankOfferModel;
    RegionalBundleOfferModel regionalBundleOfferModel;
    BundleReminderOfferModel bundleReminderOfferModel;
    IncomeBoostOfferModel incomeBoostOfferModel;
    // The whole rotation, in spite of the member's name: SuperWorkerOfferModel is the type of a
    // single pack in it.
    SuperWorkerIAPModel superWorkerOfferModel;
    MonitoredOfferManagerModel monitoredOfferManagerModel;
    NoAdsOfferModel noAdsOfferModel;

    static void Describe(auto& self, auto& fields)
    {
        fields("piggyBankOfferModel", self.piggyBankOfferModel);
        fields("regionalBundleOfferModel", self.regionalBundleOfferModel);
        fields("bundleReminderOfferModel", self.bundleReminderOfferModel);
        fields("incomeBoostOfferModel", self.incomeBoostOfferModel);
        fields("superWorkerOfferModel", self.superWorkerOfferModel);
        fields("monitoredOfferManagerModel", self.monitoredOfferManagerModel);
        fields("noAdsOfferModel", self.noAdsOfferModel);
    }
};

} // namespace core

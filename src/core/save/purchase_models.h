/*
 * Keeps the player's purchases as a list of shared records, each with its ids, result and start
 * time. A new record counts as pending and is dated at the moment it is made.
 */
#pragma once

#include "core/save/custom_properties.h"
#include "core/save/record_list.h"
#include "engine/data/date_json.h"
#include "engine/scene/now.h"

#include <string>

namespace core {

struct IAPPurchaseHistory {
    static constexpr const char* Success = "Success";
    static constexpr const char* ConfirmationPending = "ConfirmationPending";

    std::string transactionId;
    std::string productId;
    std::string productInstanceId;
    std::string source;
    std::string result = ConfirmationPending; // or Success, or the name of the failure
    engine::DateTime transactionStartDate = engine::UtcNow();
    CustomProperties customProperties;
    std::string receipt; // for events: known while the store tells of the payment, and not saved

    static void Describe(auto& self, auto& fields)
    {
        fields("transactionId", self.transactionId);
        fields("productId", self.productId);
        fields("productInstanceId", self.productInstanceId);
        fields("source", self.source);
        fields("result", self.result);
        fields("transactionStartDateBinary", self.transactionStartDate);
        // Called directly with the same visitor, so these properties lie beside the record's own
        // keys, and the two sets mustn't share a name.
        CustomProperties::Describe(self.customProperties, fields);
    }
    // Passed on by hand, since the properties aren't listed as a field of their own above.
    void AfterRead() { customProperties.AfterRead(); }
};

struct IAPModel {
    RecordList<IAPPurchaseHistory> purchaseHistory;

    static void Describe(auto& self, auto& fields) { fields("purchaseHistory", self.purchaseHistory); }
};

} // namespace core

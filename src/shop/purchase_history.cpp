#include "shop/purchase_history.h"

#include "foundation/data/enum.h"

#include <algorithm>
#include <ranges>

namespace shop {

using core::IAPPurchaseHistory;

namespace {

bool IsUnpaid(const IAPPurchaseHistory& entry)
{
    return entry.result == IAPPurchaseHistory::ConfirmationPending && entry.transactionId.empty();
}

} // namespace

bool IsBought(const IAPPurchaseHistory& entry)
{
    return entry.result == IAPPurchaseHistory::Success;
}

PurchaseHistory::Entry PurchaseHistory::Add(const std::string& productId, IAPSource source)
{
    auto entry = std::make_shared<IAPPurchaseHistory>();
    entry->productId = productId;
    entry->source = foundation::EnumName(source);
    model.purchaseHistory.push_back(entry);
    return entry;
}

void PurchaseHistory::Remove(const Entry& entry)
{
    std::erase(model.purchaseHistory, entry);
}

void PurchaseHistory::Clear(std::string_view productId)
{
    std::erase_if(model.purchaseHistory, [=](const Entry& entry) { return entry->productId == productId; });
}

PurchaseHistory::Entry PurchaseHistory::Find(std::string_view transactionId) const
{
    const auto found =
        std::ranges::find(model.purchaseHistory, transactionId, &IAPPurchaseHistory::transactionId);
    return transactionId.empty() || found == model.purchaseHistory.end() ? nullptr : *found;
}

PurchaseHistory::Entry PurchaseHistory::NewestUnpaid(std::string_view productId) const
{
    for (const Entry& entry : std::views::reverse(model.purchaseHistory)) {
        if (entry->productId == productId && IsUnpaid(*entry)) {
            return entry;
        }
    }
    return nullptr;
}

bool PurchaseHistory::HasProduct(std::string_view productId) const
{
    return std::ranges::any_of(model.purchaseHistory, [&](const Entry& entry) {
        return entry->productId == productId && IsBought(*entry);
    });
}

bool PurchaseHistory::HasBoughtAnything() const
{
    return std::ranges::any_of(model.purchaseHistory, [](const Entry& entry) { return IsBought(*entry); });
}

void PurchaseHistory::DropUnpaid()
{
    std::erase_if(model.purchaseHistory, [](const Entry& entry) { return IsUnpaid(*entry); });
}

} // namespace shop

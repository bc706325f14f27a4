#pragma once

#include "shop/store.h"

#include <filesystem>
#include <functional>
#include <map>
#include <string_view>

namespace shop {

/// Stands in where no store can be reached: it asks, takes no money, and keeps its books outside the save, as
/// a real one does.
class LocalStore final : public IStore {
public:
    explicit LocalStore(std::filesystem::path ledger);

    using Answer = std::function<void(bool buys)>;
    /// Asks the player. Must answer once, whatever happens to the question.
    std::function<void(const Product&, Answer)> ask;

    void Initialize() override;
    bool IsReady() const override { return ready; }
    const Product* Find(std::string_view productId) const override;
    void Buy(const std::string& productId) override;
    void Confirm(const std::string& transactionId) override;
    std::vector<Transaction> Unconfirmed() const override;
    std::vector<Transaction> Lasting() const override;

    /// For developers: as if nothing had ever been bought, or that product.
    void Forget() { Write({}); }
    void Forget(std::string_view productId);

private:
    struct Entry : Transaction {
        bool confirmed = false;

        static void Describe(auto& self, auto& fields)
        {
            Transaction::Describe(self, fields);
            fields("confirmed", self.confirmed);
        }
    };
    struct Ledger {
        std::vector<Entry> entries;

        static void Describe(auto& self, auto& fields) { fields("entries", self.entries); }
    };

    void Settle(const Product& product, bool buys);
    bool Lasts(const Entry& entry) const;
    void Write(const Ledger& changed);

    std::filesystem::path path;
    std::map<std::string, Product, std::less<>> products;
    Ledger ledger;
    bool ready = false;
    bool asking = false;
};

} // namespace shop

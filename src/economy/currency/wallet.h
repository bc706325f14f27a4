#pragma once

#include "core/save/wallet_models.h"
#include "core/types/currency_type.h"
#include "economy/sources.h"
#include "engine/base/event.h"

#include <glm/vec3.hpp>

#include <optional>

namespace economy {

/// A place in the world from which the HUD lets the icons fly.
using SourcePosition = std::optional<glm::vec3>;

/// One currency of the player, over its saved record. It never saves by itself. Handlers run inside the call,
/// after the record has changed, and may earn and spend in turn.
template <class Amount>
class Wallet {
public:
    Wallet(core::CurrencyType type, core::BaseCurrencyModel<Amount>& model);
    virtual ~Wallet() = default;
    Wallet(const Wallet&) = delete;
    Wallet& operator=(const Wallet&) = delete;

    core::CurrencyType CurrencyType() const { return type; }
    const Amount& Current() const { return model.current; }
    const Amount& TotalEarned() const { return model.totalEarned; }

    // Silent forms leave out the icons that fly to the HUD.
    void Earn(const Amount& value, CurrencyEarnSource source, const SourcePosition& position = {})
    {
        Earn(value, source, position, false);
    }
    void EarnSilent(const Amount& value, CurrencyEarnSource source, const SourcePosition& position = {})
    {
        Earn(value, source, position, true);
    }

    bool CanSpend(const Amount& value) const;
    /// False, and nothing has changed, when the wallet doesn't hold that much.
    bool Spend(const Amount& value, const SourcePosition& position = {})
    {
        return Spend(value, position, false);
    }
    bool SpendSilent(const Amount& value, const SourcePosition& position = {})
    {
        return Spend(value, position, true);
    }

    void ResetWallet();

    engine::Event<const Amount&> OnChange; // with the new balance
    engine::Event<const Amount&, CurrencyEarnSource, const SourcePosition&> OnEarn;
    engine::Event<const Amount&, CurrencyEarnSource, const SourcePosition&> OnEarnSilent;
    engine::Event<const Amount&, const SourcePosition&> OnSpend;
    engine::Event<const Amount&, const SourcePosition&> OnSpendSilent;

private:
    void Earn(const Amount& value, CurrencyEarnSource source, const SourcePosition& position, bool silent);
    bool Spend(const Amount& value, const SourcePosition& position, bool silent);

    core::CurrencyType type;
    core::BaseCurrencyModel<Amount>& model;
};

extern template class Wallet<int>;
extern template class Wallet<foundation::Number>;

using IntWallet = Wallet<int>;
using NumberWallet = Wallet<foundation::Number>;

} // namespace economy

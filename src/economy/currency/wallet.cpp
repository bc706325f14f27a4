#include "economy/currency/wallet.h"

#include "engine/base/log.h"
#include "foundation/number/mathn.h"
#include "foundation/number/mathp.h"

namespace economy {

using foundation::Number;
namespace Mathn = foundation::Mathn;

namespace {

int Sum(int a, int b)
{
    return foundation::Mathp::SumUpToLimit(a, b);
}
Number Sum(const Number& a, const Number& b)
{
    return a + b;
}

// An amount that went wrong on its way here would stay in the save for ever.
bool IsSound(int value)
{
    return value >= 0;
}
bool IsSound(const Number& value)
{
    return !Mathn::IsNegative(value) && !value.IsInfinite();
}

// Big balances are compared by the three digits that the player sees.
bool Covers(int balance, int price)
{
    return balance >= price;
}
bool Covers(const Number& balance, const Number& price)
{
    return Mathn::Truncate(balance, Mathn::DefaultComparisonPrecision) >=
           Mathn::Truncate(price, Mathn::DefaultComparisonPrecision);
}

bool IsNothing(int value)
{
    return value == 0;
}
bool IsNothing(const Number& value)
{
    return Mathn::IsApproximatelyZero(value);
}

int Rest(int balance, int price)
{
    return balance - price;
}
Number Rest(const Number& balance, const Number& price)
{
    return Mathn::Max(Number::Zero, balance - price);
}

} // namespace

template <class Amount>
Wallet<Amount>::Wallet(core::CurrencyType theType, core::BaseCurrencyModel<Amount>& theModel)
    : type(theType), model(theModel)
{
}

template <class Amount>
void Wallet<Amount>::Earn(const Amount& value, CurrencyEarnSource source, const SourcePosition& position,
                          bool silent)
{
    if (!IsSound(value)) {
        engine::Log::Error("[Economy] Refused to earn an impossible amount (source {})",
                           static_cast<int>(source));
        return;
    }
    if (value == Amount()) {
        return;
    }
    const Amount earned = value; // may be a reference into what a handler changes
    model.current = Sum(model.current, earned);
    model.totalEarned = Sum(model.totalEarned, earned);
    OnChange.Raise(model.current);
    (silent ? OnEarnSilent : OnEarn).Raise(earned, source, position);
}

template <class Amount>
bool Wallet<Amount>::CanSpend(const Amount& value) const
{
    return IsSound(value) && Covers(model.current, value);
}

template <class Amount>
bool Wallet<Amount>::Spend(const Amount& value, const SourcePosition& position, bool silent)
{
    if (!CanSpend(value)) {
        return false;
    }
    if (IsNothing(value)) {
        return true;
    }
    const Amount spent = value;
    model.current = Rest(model.current, spent);
    OnChange.Raise(model.current);
    (silent ? OnSpendSilent : OnSpend).Raise(spent, position);
    return true;
}

template <class Amount>
void Wallet<Amount>::ResetWallet()
{
    model = {};
    OnChange.Raise(model.current);
}

template class Wallet<int>;
template class Wallet<Number>;

} // namespace economy

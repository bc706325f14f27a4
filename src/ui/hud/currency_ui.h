#pragma once

#include "economy/currency/wallet.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "foundation/number/number.h"

#include <string>

namespace ui {

/// Shows what a wallet holds. The number runs to its new value, and always ends on the wallet's.
class CurrencyUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnEnable() override;
    void OnDisable() override;

    engine::ui::Picture& CurrencyIcon() const { return *icon; }

protected:
    /// Subscribes to the wallet and shows it.
    virtual void Follow() = 0;
    virtual std::string Format(const foundation::Number& value) const = 0;

    void ShowAtOnce(const foundation::Number& value);
    void RunTo(const foundation::Number& value);

private:
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> text;
    foundation::Number shown;
    foundation::Number target;
    engine::RoutineHandle running;
};

/// The coins of the hangar on screen; a season has its own.
class SoftCurrencyUI final : public CurrencyUI {
public:
    void OnCreate() override;

private:
    void Follow() override;
    std::string Format(const foundation::Number& value) const override;

    engine::Subscription entering;
};

/// Whole amounts.
class IntCurrencyUI : public CurrencyUI {
protected:
    virtual economy::IntWallet& Wallet() const = 0;

private:
    void Follow() override;
    std::string Format(const foundation::Number& value) const override;
};

class HardCurrencyUI final : public IntCurrencyUI {
    economy::IntWallet& Wallet() const override;
};
class AdCurrencyUI final : public IntCurrencyUI {
    economy::IntWallet& Wallet() const override;
};
class SkillCurrencyUI final : public IntCurrencyUI {
    economy::IntWallet& Wallet() const override;
};

} // namespace ui

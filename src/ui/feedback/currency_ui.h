#pragma once

#include "economy/currency/wallet.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "engine/ui/touch.h"
#include "foundation/number/number.h"

#include <functional>
#include <string>

namespace ui {

class UIFakeParticles;

/// Shows what a wallet holds. What is earned before the player's eyes flies here first, and is counted as it
/// arrives; everything else is seen at once. It always ends on what the wallet holds.
class CurrencyUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnEnable() override;
    void OnDisable() override;

protected:
    virtual void Follow() = 0;
    virtual std::string Format(const foundation::Number& value) const = 0;
    /// How many pictures fly for an amount.
    virtual int ParticlesFor(const foundation::Number& amount) const = 0;

    template <class Amount>
    void FollowWallet(economy::Wallet<Amount>& wallet);

private:
    void Earn(const foundation::Number& amount, const economy::SourcePosition& from);
    void EarnSilent(const foundation::Number& amount);
    void Spend();
    void CountArrival();
    void Settle();
    void Show(const foundation::Number& value);

    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> text;
    std::function<foundation::Number()> current;
    engine::Ref<UIFakeParticles> particles;

    foundation::Number shown;
    // While something flies: what was shown before, what has been added since, and how much of it is here.
    foundation::Number before;
    foundation::Number added;
    int flying = 0;
    int arrived = 0;
};

/// The coins of the hangar on screen; a season has its own. Over the map, those that places cost.
class SoftCurrencyUI final : public CurrencyUI {
public:
    void OnCreate() override;

private:
    void Follow() override;
    std::string Format(const foundation::Number& value) const override;
    int ParticlesFor(const foundation::Number& amount) const override;

    static economy::NumberWallet& Wanted();

    economy::NumberWallet* wallet = nullptr;
    engine::Subscriptions elsewhere; // what leads to other coins
};

/// Whole amounts.
class IntCurrencyUI : public CurrencyUI {
    std::string Format(const foundation::Number& value) const override;
    int ParticlesFor(const foundation::Number& amount) const override;
};

/// A tap leads to where more of it is sold.
class HardCurrencyUI final : public IntCurrencyUI, public engine::input::TouchHandler {
public:
    void OnTap(engine::input::Touch&) override;

private:
    void Follow() override;
};

class AdCurrencyUI final : public IntCurrencyUI {
    void Follow() override;
};

class SkillCurrencyUI final : public IntCurrencyUI {
    void Follow() override;
};

} // namespace ui

#pragma once

#include "economy/currency/wallet.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "foundation/number/number.h"
#include "ui/feedback/ui_fake_particles.h"

#include <string>

namespace ui {

/// Shows what a wallet holds. What is earned flies here first; then the number runs to its new value, and
/// always ends on the wallet's.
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

    void Follow(core::CurrencyType type);
    /// After the wallet has changed.
    void LetFly(int icons, const economy::SourcePosition& from);

    void ShowAtOnce(const foundation::Number& value);
    void RunTo(const foundation::Number& value);

private:
    void Run();

    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<UIFakeParticles> particles;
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

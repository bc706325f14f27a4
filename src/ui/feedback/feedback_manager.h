#pragma once

#include "core/types/currency_type.h"
#include "economy/currency/wallet.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "engine/ui/parts.h"

#include <map>

namespace ui {

class Confetti;
class ItemEarnedFeedback;
class UIFakeParticles;

/// Over every screen: what the player was given, flying coins, confetti, and the cover for moments when he
/// has to wait. Lives as long as the game's session.
class FeedbackManager : public engine::Component {
public:
    static FeedbackManager* Current();

    /// What flies to a currency's counter. Both soft currencies have one counter.
    UIFakeParticles& Particles(core::CurrencyType currency) const;
    /// Off: nothing flies, and the counters show at once what there is.
    void SetParticlesActive(bool active);

    ItemEarnedFeedback& ItemEarned() const { return *itemEarned; }
    void ShowConfetti();

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnDestroy() override;

private:
    void FeedPiggyBank(int increase, const economy::SourcePosition& from) const;

    engine::Ref<engine::Object> particles;
    engine::Ref<engine::Object> loadingOverlay; // while a payment is worked on
    engine::Ref<Confetti> confetti;
    engine::Ref<ItemEarnedFeedback> itemEarned;
    std::map<core::CurrencyType, engine::Ref<UIFakeParticles>> currencyParticles;
    engine::Ref<UIFakeParticles> piggyParticles;
};

} // namespace ui

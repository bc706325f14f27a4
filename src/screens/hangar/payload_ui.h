#pragma once

#include "engine/base/lock.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

namespace production {
class Mission;
class Payload;
} // namespace production

namespace ui {

/// Floats beside the rocket's tip and sells what the rocket is to carry. It goes with the sale.
class PayloadUI : public engine::Component {
public:
    /// Out of sight while somebody holds one.
    engine::LockSet hidden;

    void Bind(engine::ui::Parts& parts);
    void Setup(production::Mission& itsMission, production::Payload& itsPayload);
    void OnPresent() override;
    engine::ui::Button& UnlockButton() const { return *buy; }

private:
    void ShowPrices();
    void Evaluate();
    void ShowWhatItBrings();
    void EvaluateVisibility();
    void BuyWithHardCurrency();
    void Puff() const;
    void HangBeforeHull(bool to);

    engine::Ref<production::Mission> mission;
    engine::Ref<production::Payload> payload;
    engine::Ref<engine::Object> tip;
    engine::Ref<engine::Object> hull;
    bool isBeforeHull = false;
    float headroom = 0;
    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::ui::Picture> resource;
    engine::Ref<engine::Object> prices;
    engine::Ref<engine::ui::Button> buy;
    engine::Ref<engine::ui::Text> price;
    engine::Ref<engine::ui::Button> skip;
    engine::Ref<engine::ui::Text> skipPrice;
};

} // namespace ui

#pragma once

#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "shop/sale.h"
#include "ui/framework/closeable.h"
#include "ui/looks/palette.h"
#include "ui/widgets/boost_gain_text.h"
#include "ui/widgets/price_ui.h"

#include <string>

namespace ui {

struct ShopQuestion {
    std::string title;
    std::string text;
    std::string note{}; ///< in larger letters: how long, how many
    float boost = 0;    ///< the multiplier of a battery
    std::string box{};  ///< whose chances can be looked at
    std::string picture{};
    Palette palette{engine::Colour::Hex(0x5A50B8)};
    shop::Sale sale{};
};

/// Says what one gets before game money is taken.
class ShopConfirmationUI : public OverlayedCloseableUI {
public:
    void Ask(const ShopQuestion& about);

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    void Confirm();

    ShopQuestion question;
    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::ui::Text> text;
    engine::Ref<engine::ui::Text> note;
    engine::Ref<BoostGainText> gain;
    engine::Ref<engine::ui::Box> ground;
    engine::Ref<engine::ui::Picture> light;
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Button> chances;
    engine::Ref<PriceUI> price;
};

} // namespace ui

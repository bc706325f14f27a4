#pragma once

#include "economy/currency/currency.h"
#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "ui/looks/palette.h"
#include "ui/widgets/price_ui.h"

#include <functional>
#include <optional>
#include <string>

namespace ui {

/// One thing in the shop, as its card shows it. What stays empty isn't there.
struct ShopOffer {
    std::string id{}; ///< of what is sold
    std::string picture;
    Palette palette{engine::Colour::Hex(0x5A50B8)};
    float pictureScale = 1;
    std::string title{};
    std::string note{};
    std::string amount{};   ///< at the upper right
    std::string discount{}; ///< at the upper left
    std::string ribbon{};
    std::optional<economy::Currency> price{}; ///< in game money
    std::string money{};                      ///< or in real money
    bool sold = false;
    std::function<void()> buy{};
};

/// A card of any size. A tap anywhere on it is a tap on its price.
class ShopCard : public engine::Component {
public:
    void Setup(const ShopOffer& offer);

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    engine::Ref<engine::ui::Box> ground;
    engine::Ref<engine::ui::Picture> light;
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::ui::Text> note;
    engine::Ref<engine::Object> amount;
    engine::Ref<engine::Object> discount;
    engine::Ref<engine::Object> ribbon;
    engine::Ref<PriceUI> price;
    engine::Ref<engine::ui::Button> money;
    engine::Ref<engine::Object> sold;
    std::function<void()> buy;
};

/// An amount that is the point of its card.
std::string Great(const std::string& amount);

} // namespace ui

#pragma once

#include "engine/base/date_time.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"
#include "screens/shop/shop_card.h"
#include "screens/shop/shop_confirmation.h"
#include "ui/command_table/shop.h"

#include <vector>

namespace ui {

/// A part of the shop: a heading with cards below it. It is only there while it has something to sell.
class ShopSection : public engine::Component {
public:
    /// What others call it who want to lead there.
    virtual Shop::Section Place() const = 0;
    /// Shows what is on sale now.
    virtual void Refresh() = 0;

protected:
    /// Cards below the element of that name, three in a row or two. What is switched off from afar is left
    /// out; false when there is nothing else.
    bool ShowSmall(const char* row, std::vector<ShopOffer> offers) const;
    bool ShowWide(const char* row, std::vector<ShopOffer> offers) const;
    /// Counts down to the next offers, and shows them then.
    void CountDownTo(const engine::DateTime& local);
    /// Makes a card that asks before it takes game money.
    static ShopOffer ForGameMoney(ShopOffer offer, const shop::Sale& sale, ShopQuestion question);
};

} // namespace ui

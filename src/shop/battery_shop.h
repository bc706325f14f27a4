#pragma once

#include "core/save/offer_models.h"
#include "shop/sale.h"

#include <string>
#include <vector>

namespace shop {

/// Batteries for game money: a mystery, one of the day at a discount, and a few others that change with it.
class BatteryShop {
public:
    explicit BatteryShop(core::IncomeBoostOfferModel& itsModel) : model(itsModel) {}

    /// Draws new ones when it is time.
    void Refresh();
    /// By the clock on the player's wall.
    engine::DateTime End() const { return model.offerEndtime; }

    Sale Mystery() const;
    /// Without a battery that the catalogue knows, its id is empty.
    Sale OfTheDay() const;
    std::vector<Sale> Others() const;

private:
    void DrawOfTheDay();
    void DrawOthers();

    core::IncomeBoostOfferModel& model;
};

} // namespace shop

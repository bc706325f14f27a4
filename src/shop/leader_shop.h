#pragma once

#include "core/save/offer_models.h"
#include "shop/sale.h"

#include <string>
#include <vector>

namespace shop {

/// Cards of leaders for game money: a mystery, a leader of the day at a discount, and a few others. Each pack
/// is sold once.
class LeaderShop {
public:
    struct Pack {
        Sale sale; ///< with the leader's id
        int cards = 0;
        bool sold = false;
    };

    explicit LeaderShop(core::SuperWorkerIAPModel& itsModel) : model(itsModel) {}

    /// Draws new ones when it is time.
    void Refresh();
    /// By the clock on the player's wall.
    engine::DateTime End() const { return model.offerEndtime; }

    /// Its id is the box's.
    static Pack Mystery();
    /// While no leader can be met yet, its id is empty.
    Pack OfTheDay() const;
    static float Discount();
    std::vector<Pack> Others() const;

    /// What a card is worth in Space Cash: as much as it costs where it is dearest.
    static float CardValue();

private:
    core::SuperWorkerIAPModel& model;
};

} // namespace shop

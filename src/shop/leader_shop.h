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
    std::vector<Pack> Others() const;

    /// Whether the leader's levels can still take so many cards.
    static bool CanUse(std::string_view leader, int cards);
    /// The least that a chosen leader's card costs without an offer; 0 when none are sold for that.
    static float CardPrice(core::CurrencyType currency);

private:
    void DrawOfTheDay(const std::vector<std::string>& leaders);
    void DrawOthers(const std::vector<std::string>& leaders);

    core::SuperWorkerIAPModel& model;
};

} // namespace shop

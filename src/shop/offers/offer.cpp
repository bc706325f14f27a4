/*
 * Measures the time since an offer; a date in the future is first set to now in the model, so the
 * result is never negative.
 */
#include "shop/offers/offer.h"

#include "engine/scene/now.h"

#include <algorithm>

namespace shop {

engine::TimeSpan TimeSince(core::BaseOfferModel& offer)
{
    const engine::DateTime now = engine::UtcNow();
    offer.lastOfferDate = std::min(offer.lastOfferDate, now);
    return now - offer.lastOfferDate;
}

} // namespace shop

#pragma once

#include "core/save/offer_models.h"
#include "engine/base/date_time.h"
#include "engine/base/event.h"

#include <optional>

namespace shop {

/// The names appear in events.
enum class OfferType { PiggyBank, ValuePack, RegionPack, MonitoredOffer, NoAds };

/// Something that the game proposes by itself when the time is right: a badge at the hangar's edge, and
/// sometimes a popup.
class IOffer {
public:
    virtual ~IOffer() = default;

    virtual OfferType Type() const = 0;
    /// Looks at its conditions now, and from now on.
    virtual void Enable() = 0;
    /// Whether it can be taken now.
    virtual bool IsOn() const = 0;

    struct Window {
        engine::DateTime end; // in UTC
        engine::TimeSpan length;
    };
    /// None for what doesn't run out.
    virtual std::optional<Window> Time() const { return std::nullopt; }

    /// Since it last opened by itself.
    virtual engine::TimeSpan SincePopup() { return engine::TimeSpan::MaxValue; }
    /// Opens by itself now, if it wants to be seen: its time begins. Until then it keeps its turn.
    virtual bool TakeTurn() { return false; }

    /// For developers: forgets its pause.
    virtual void Reset() = 0;
};

} // namespace shop

#pragma once

#include "engine/base/date_time.h"
#include "engine/event/event.h"

namespace shop {

/// The names appear in events.
enum class OfferType { PiggyBank, ValuePack, RegionPack, MonitoredOffer, NoAds };

/// Something that the game proposes by itself when the time is right: a badge at the edge, a popup, or both.
class IOffer {
public:
    virtual ~IOffer() = default;

    /// Its conditions hold: it wants to be shown.
    engine::Event<IOffer&> OnOfferReady;
    /// The player has taken or declined it.
    engine::Event<IOffer&> OnOfferInteractionEnd;

    virtual OfferType Type() const = 0;
    /// From then on its pause counts. In UTC.
    virtual engine::DateTime LastOfferDate() const = 0;
    /// What came of it the last time.
    virtual bool UserAccepted() const = 0;

    /// Looks at its conditions now, and from now on.
    virtual void Enable() = 0;
    virtual bool CanShow() const = 0;
    virtual void Show() = 0;
    virtual void AcceptOffer() = 0;
    virtual void RejectOffer() = 0;
    /// For developers: forgets its pause.
    virtual void ResetOffer() = 0;
};

class ITimedOffer : public IOffer {
public:
    virtual engine::TimeSpan DurationLeft() const = 0;
};

} // namespace shop

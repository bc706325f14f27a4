#pragma once

#include "core/types/workstation.h"
#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "foundation/number/number.h"
#include "production/crews/chain.h"

#include <optional>

namespace production {

class Mission;

/// Tells which upgrade would help the hangar: that of the link which lets the least through.
class Bottlenecks : public engine::Component {
public:
    engine::Event<core::Workstation, bool> OnBottleneckStateChanged;

    /// After the work areas have been set up.
    void Follow(Mission& itsMission);
    bool IsBottlenecking(core::Workstation station) const { return weakest == station; }
    const std::optional<core::Workstation>& Weakest() const { return weakest; }
    /// What the hangar earns more, before boosts, once a link lets so much more through. The next link
    /// sets the limit.
    foundation::Number GainFrom(core::Workstation station, const foundation::Number& more) const;

private:
    LinkRates Rates() const;
    void Evaluate();

    engine::Ref<Mission> mission;
    std::optional<core::Workstation> weakest; // none while one link is missing
};

/// Whose upgrade would help at the moment.
std::optional<core::Workstation> WeakestLink(const Mission& mission);
/// The same, once players hear of hourglasses.
std::optional<core::Workstation> KnownBottleneck(const Mission& mission);

} // namespace production

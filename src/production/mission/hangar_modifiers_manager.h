#pragma once

#include "economy/balance/hangar_modifiers.h"
#include "engine/base/event.h"

#include <vector>

namespace production {

/// Whatever gives a hangar permanent bonuses: its research, its leader, or all of them together.
class ModifierSource {
public:
    virtual ~ModifierSource() = default;

    engine::Event<> OnChange;

    const economy::HangarModifiers& Modifiers() const { return modifiers; }

protected:
    void Change(const economy::HangarModifiers& to)
    {
        modifiers = to;
        OnChange.Raise();
    }

private:
    economy::HangarModifiers modifiers;
};

/// Brings the bonuses of several sources together and follows them.
class HangarModifiersManager : public ModifierSource {
public:
    using Sources = std::vector<ModifierSource*>;

    explicit HangarModifiersManager(Sources sources) { Update(std::move(sources)); }

    /// The sources must outlive the manager, or the next update.
    void Update(Sources to);

private:
    void EvaluateModifiers();

    Sources sources;
    engine::Subscriptions subscriptions;
};

} // namespace production

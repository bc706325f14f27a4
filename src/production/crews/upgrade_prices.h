#pragma once

#include "foundation/number/number.h"

#include <vector>

namespace production {

class BaseWorkArea;

/// What the next levels of a work area cost together. Each level is priced once, when somebody first asks
/// that far, since the upgrade panel asks on every coin earned.
class UpgradePrices {
public:
    explicit UpgradePrices(const BaseWorkArea& workArea) : area(workArea) {}

    /// Forget everything: the level or a factor on the prices has changed.
    void Clear() { totals.clear(); }

    /// Never more than up to the top level.
    foundation::Number Of(int levels);
    int AffordableLevels(const foundation::Number& money);

private:
    int LevelsLeft() const;
    void AddNext();

    const BaseWorkArea& area;
    std::vector<foundation::Number> totals; // of the next level, the next two, the next three…
};

} // namespace production

#pragma once

#include "core/types/hangar_id.h"
#include "economy/sources.h"
#include "foundation/number/number.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace economy {

class DatabaseAssetCollection;
struct Currency;
struct IncomeBoost;

/// What came out of a box.
struct OpenedItem {
    std::string itemId;
    int count = 0;
    int owned = 0; // how many the player had then, with these: what he got next isn't shown yet
};
using OpenedItems = std::vector<OpenedItem>; // in the order in which they came out

/// Shows the player what he was given, one thing after the other.
class IEarnedFeedback {
public:
    virtual ~IEarnedFeedback() = default;
    virtual void ShowCurrency(const Currency& currency) = 0;
    virtual void ShowPackage(std::string_view productId, int hardCurrency) = 0;
    virtual void ShowCatalogItem(std::string_view itemId, int amount) = 0;
    virtual void ShowSuperWorker(std::string_view itemId, int cards) = 0;
    virtual void ShowLootBox(std::string_view itemId, const OpenedItems& contents) = 0;
    virtual void ShowSuperWorkerAsLootBox(const OpenedItems& cards) = 0;
    virtual void ShowMultiplier(std::string_view boostId, float multiplier) = 0;
};

/// How the running season looks.
struct SeasonLook {
    std::string name;                  // its pictures, places and models begin so
    std::vector<std::string> payloads; // the pictures of what its rockets carry, by hangar
};

/// What the economy needs from those who build on it. Whoever owns a thing puts it in at start-up; what is
/// missing counts as a new game in which nothing is shown or reported.
struct GameContext {
    std::function<int()> totalRocketsLaunched;
    std::function<std::vector<core::HangarId>()> availableHangars;
    /// None while no hangar is on screen.
    std::function<std::optional<core::HangarId>()> hangarOnScreen;

    std::function<foundation::Number(core::HangarId)> productionPerSecond;
    /// The batteries' factor on all income.
    std::function<float()> incomeMultiplier;
    /// The running season's tables, and the hangar the player is in there; none without a season.
    std::function<const DatabaseAssetCollection*()> seasonAssets;
    std::function<std::optional<core::HangarId>()> seasonHangar;
    std::function<const SeasonLook*()> seasonLook;
    /// Starts a battery. False when it can't be used now.
    std::function<bool(const IncomeBoost&)> activateGlobalBoost;

    IEarnedFeedback* feedback;

    std::function<void(CurrencyEarnSource, int)> hardCurrencyEarned;
    std::function<void(HardCurrencySpentSource, int)> hardCurrencySpent;
    std::function<void(AdSource, int)> adCurrencyEarned;
    std::function<void(std::string_view itemId, ItemSource)> itemEarned;
    std::function<void(std::string_view itemId)> itemConsumed;

    GameContext();
};

GameContext& Context();

} // namespace economy

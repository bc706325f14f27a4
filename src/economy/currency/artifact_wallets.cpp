#include "economy/currency/artifact_wallets.h"

#include "engine/base/log.h"

#include <utility>

namespace economy {

using core::ArtifactResource;

ArtifactResourcesManager::ArtifactResourcesManager(core::ArtifactResourcesModel& model)
{
    std::array<std::shared_ptr<core::ArtifactResourcesWalletModel>, core::ArtifactResourceCount> records;
    std::erase_if(model.walletModels, [&](const auto& record) {
        const auto number = static_cast<std::size_t>(record->resource);
        if (number >= records.size()) {
            return false;
        }
        if (!records[number]) {
            records[number] = record;
            return false;
        }
        // Of two wallets for one resource the richer one is the player's.
        engine::Log::Error("[Economy] The save holds resource {} twice: {} and {} earned", number,
                           records[number]->totalEarned, record->totalEarned);
        if (record->totalEarned > records[number]->totalEarned) {
            std::swap(*records[number], *record);
        }
        return true;
    });
    for (int i = 0; i < core::ArtifactResourceCount; ++i) {
        if (!records[i]) {
            records[i] = std::make_shared<core::ArtifactResourcesWalletModel>();
            records[i]->resource = static_cast<ArtifactResource>(i);
            model.walletModels.push_back(records[i]);
        }
        wallets[i] = std::make_unique<IntWallet>(core::CurrencyType::Resource, *records[i]);
    }
}

} // namespace economy

#pragma once

#include "core/save/wallet_models.h"
#include "economy/currency/wallet.h"

#include <array>
#include <memory>

namespace economy {

/// One wallet for each artifact resource, over the saved list, which gains the ones that it lacks.
class ArtifactResourcesManager {
public:
    explicit ArtifactResourcesManager(core::ArtifactResourcesModel& model);

    IntWallet& GetWallet(core::ArtifactResource resource) const
    {
        return *wallets.at(static_cast<int>(resource));
    }

private:
    std::array<std::unique_ptr<IntWallet>, core::ArtifactResourceCount> wallets;
};

} // namespace economy

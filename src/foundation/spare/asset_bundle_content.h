#pragma once

#include "engine/base/event.h"
#include "foundation/content/asset_bundle_manager.h"
#include "foundation/spare/unique_coroutine.h"

#include <memory>
#include <string>

namespace foundation {

/// Content of the game that arrives as a bundle.
class AssetBundleContent {
public:
    /// The loading runs on the given component.
    AssetBundleContent(const std::string& name, engine::Component& host);
    virtual ~AssetBundleContent() = default;

    /// Does nothing once it is loaded or on its way.
    void Load();
    bool Loaded() const { return operation && operation->IsDone && !operation->Result.Failed(); }
    const AssetBundle* Bundle() const { return operation ? operation->Result.Bundle.get() : nullptr; }
    /// Where the content lies within its bundle.
    const std::string& BundleRoot() const { return bundleRoot; }
    const std::shared_ptr<AssetBundleLoadOperation>& LoadOperation() const { return operation; }

    engine::Event<> OnLoadComplete;

private:
    engine::Routine LoadRoutine();

    std::string bundleName;
    std::string bundleRoot;
    std::shared_ptr<AssetBundleLoadOperation> operation;
    UniqueCoroutine loading;
};

} // namespace foundation

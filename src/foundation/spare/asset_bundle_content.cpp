#include "foundation/spare/asset_bundle_content.h"

#include "engine/base/log.h"

namespace foundation {

AssetBundleContent::AssetBundleContent(const std::string& name, engine::Component& host)
    : bundleName("season/" + name), bundleRoot("assets/assetbundles/season/" + name), loading(host)
{
}

void AssetBundleContent::Load()
{
    if (!Loaded() && !loading.IsRunning()) {
        loading.Start(LoadRoutine());
    }
}

engine::Routine AssetBundleContent::LoadRoutine()
{
    operation = AssetBundleManager::LoadAssetBundle(bundleName);
    if (operation) {
        co_await engine::Until{[loaded = operation] { return loaded->IsDone; }};
    }
    if (Loaded()) {
        OnLoadComplete.Raise();
    } else {
        engine::Log::Error("Failed loading AssetBundle content. ErrorCode: {} Error: {}",
                           operation ? operation->Result.ErrorCode : 0,
                           operation ? operation->Result.Error : "");
    }
}

} // namespace foundation

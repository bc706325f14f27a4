#include "foundation/content/asset_bundle_manager.h"

#include "engine/base/log.h"
#include "engine/data/crypto.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "engine/data/preferences.h"
#include "engine/net/web_request.h"
#include "foundation/routine/coroutine_runner.h"

#include <map>
#include <utility>

namespace foundation {

using engine::Log;
using Operation = std::shared_ptr<AssetBundleLoadOperation>;

namespace {

constexpr std::uint64_t LargestBundle = 64 << 20;
constexpr const char* ManifestName = "android";
constexpr const char* ManifestVersionKey = "manifestVersion";

struct State {
    std::string host;
    Operation manifestOperation;
    AssetBundleManifest manifest;
    std::map<std::string, Operation> operations;
};

State& Current()
{
    static State state;
    return state;
}

AssetBundleCache Cache()
{
    return AssetBundleCache(engine::DataFolder() / "bundles");
}

AssetBundleLoadResult Failure(AssetBundleResultCode code, std::string error)
{
    return {.Bundle = nullptr, .ErrorCode = static_cast<std::int64_t>(code), .Error = std::move(error)};
}

AssetBundleLoadResult FailureOf(const engine::WebRequest& request)
{
    if (request.HasConnectionError()) {
        return Failure(AssetBundleResultCode::NetworkError, request.Error());
    }
    return {.Bundle = nullptr, .ErrorCode = request.ResponseCode(), .Error = request.Error()};
}

AssetBundleLoadResult ResultOf(const std::string& bytes)
{
    auto bundle = AssetBundle::Unpack(bytes);
    if (!bundle) {
        return Failure(AssetBundleResultCode::Unknown, "Null asset bundle");
    }
    return {.Bundle = std::make_shared<const AssetBundle>(*std::move(bundle)), .ErrorCode = 0, .Error = {}};
}

engine::Until Completion(engine::WebRequest& request, AssetBundleLoadOperation& operation)
{
    return {[&request, &operation] {
        const bool done = request.IsDone();
        operation.receivedBytes = request.DownloadedBytes();
        if (operation.announcedBytes == 0) {
            operation.announcedBytes = engine::GetIncomingBytesLength(request);
        }
        return done;
    }};
}

void Finish(const Operation& operation)
{
    operation->IsDone = true;
    if (operation->Result.Failed()) {
        Log::Error("Failed downloading bundle {} from {}: {}", operation->BundleName, operation->BundleUrl,
                   operation->Result.Error);
    }
}

bool ReadManifest(const AssetBundleLoadResult& result)
{
    const std::string* text = result.Bundle ? result.Bundle->Find(AssetBundleManifest::AssetName) : nullptr;
    return text && engine::FromJson(*text, Current().manifest);
}

/// Asks for the version after the last one, which is never on the device: so the newest list is loaded, and
/// the last one serves while the player is offline.
engine::Routine LoadManifest(Operation operation)
{
    engine::Preferences& preferences = engine::PlayerPreferences();
    const int version = preferences.GetInt(ManifestVersionKey);
    engine::WebRequest request({.url = operation->BundleUrl, .bytesAtMost = LargestBundle});
    co_await Completion(request, *operation);
    if (request.Succeeded()) {
        operation->Result = ResultOf(request.Body());
    } else {
        const auto kept = Cache().Read(ManifestName, std::to_string(version));
        operation->Result = kept ? ResultOf(*kept) : FailureOf(request);
    }
    if (!operation->Result.Failed() && !ReadManifest(operation->Result)) {
        operation->Result = Failure(AssetBundleResultCode::Unknown, "The bundle holds no manifest");
    }
    if (!operation->Result.Failed() && request.Succeeded()) {
        Cache().Write(ManifestName, std::to_string(version + 1), request.Body());
        preferences.SetInt(ManifestVersionKey, version + 1);
    }
    Finish(operation);
}

Operation NewOperation(const std::string& name)
{
    auto operation = std::make_shared<AssetBundleLoadOperation>();
    operation->BundleName = name;
    operation->BundleUrl = Current().host + name;
    return operation;
}

void RequestManifest()
{
    State& state = Current();
    const Operation& last = state.manifestOperation;
    if (!last || (last->IsDone && last->Result.CanRetry())) {
        state.manifestOperation = NewOperation(ManifestName);
        CoroutineRunner::Instance().StartCoroutine(LoadManifest(state.manifestOperation));
    }
}

engine::Routine Receive(Operation operation, std::string hash)
{
    const std::string& name = operation->BundleName;
    const auto kept = Cache().Read(name, hash);
    const bool isKept = kept && engine::ToHex(engine::Md5(*kept)) == hash;
    Log::Info("Loading \"{}\" from cache? {} hash:{}", name, isKept ? "True" : "False", hash);
    if (isKept) {
        operation->Result = ResultOf(*kept);
    } else {
        engine::WebRequest request({.url = operation->BundleUrl, .bytesAtMost = LargestBundle});
        co_await Completion(request, *operation);
        if (!request.Succeeded()) {
            operation->Result = FailureOf(request);
        } else if (engine::ToHex(engine::Md5(request.Body())) != hash) {
            operation->Result = Failure(AssetBundleResultCode::Unknown, "The bundle arrived damaged");
        } else {
            operation->Result = ResultOf(request.Body());
            Cache().Write(name, hash, request.Body());
        }
    }
    operation->isReceived = true;
}

engine::Routine LoadBundle(Operation operation)
{
    State& state = Current();
    const Operation manifest = state.manifestOperation;
    if (!manifest->IsDone) {
        co_await engine::Until{[manifest] { return manifest->IsDone; }};
    }
    const std::string& name = operation->BundleName;
    if (manifest->Result.Failed()) {
        operation->Result = manifest->Result;
        operation->IsDone = true;
        state.operations.erase(name); // what failed is the list, not this bundle
        co_return;
    }
    const auto entry = state.manifest.bundles.find(name);
    if (entry == state.manifest.bundles.end()) {
        operation->Result = {.Bundle = nullptr, .ErrorCode = 404, .Error = "There is no such bundle"};
        operation->isReceived = true;
        Finish(operation);
        co_return;
    }
    // All at once and not each waiting for its own, or two that need each other would wait for ever.
    std::vector<Operation> dependencies;
    for (const std::string& dependency : state.manifest.AllDependencies(name)) {
        if (auto needed = AssetBundleManager::LoadAssetBundle(dependency)) {
            operation->dependencies.push_back(needed);
            dependencies.push_back(std::move(needed));
        }
    }
    co_await Receive(operation, entry->second.hash);
    for (const Operation& dependency : dependencies) {
        if (!dependency->isReceived) {
            co_await engine::Until{[dependency] { return dependency->isReceived || dependency->IsDone; }};
        }
    }
    Finish(operation);
}

std::uint64_t Sum(const AssetBundleLoadOperation& operation, std::uint64_t AssetBundleLoadOperation::*bytes)
{
    std::uint64_t sum = operation.*bytes;
    for (const auto& dependency : operation.dependencies) {
        if (const Operation needed = dependency.lock()) {
            sum += (*needed).*bytes;
        }
    }
    return sum;
}

} // namespace

bool AssetBundleLoadResult::CanRetry() const
{
    return ErrorCode == 408 || ErrorCode == 504 ||
           ErrorCode == static_cast<std::int64_t>(AssetBundleResultCode::NetworkError);
}

std::uint64_t AssetBundleLoadOperation::LoadedBytes() const
{
    return Sum(*this, &AssetBundleLoadOperation::receivedBytes);
}

std::uint64_t AssetBundleLoadOperation::TotalBytes() const
{
    return Sum(*this, &AssetBundleLoadOperation::announcedBytes);
}

void AssetBundleManager::Initialize(const std::string& host)
{
    if (Current().host.empty()) {
        Current().host = host.ends_with('/') ? host : host + '/';
    }
    RequestManifest();
}

Operation AssetBundleManager::LoadAssetBundle(const std::string& name)
{
    State& state = Current();
    if (state.host.empty()) {
        Log::Error("Asset bundle manager not initialized");
        return nullptr;
    }
    if (!IsValidBundleName(name)) {
        Log::Error("\"{}\" can't be the name of a bundle", name);
        return nullptr;
    }
    RequestManifest();
    if (const auto known = state.operations.find(name); known != state.operations.end()) {
        Operation operation = known->second;
        if (!operation->IsDone || !operation->Result.Failed()) {
            return operation;
        }
        if (!operation->Result.CanRetry()) {
            Log::Error("Failed to GetLoadedAssetBundle. Reason: {}", operation->Result.Error);
            return nullptr;
        }
    }
    Operation operation = NewOperation(name);
    state.operations[name] = operation;
    CoroutineRunner::Instance().StartCoroutine(LoadBundle(operation));
    return operation;
}

void AssetBundleManager::Reset()
{
    Current() = {};
}

} // namespace foundation

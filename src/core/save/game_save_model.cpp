#include "core/save/game_save_model.h"

#include "core/save/hangar_rules.h"
#include "engine/base/log.h"
#include "foundation/version/application_version.h"

#include <algorithm>
#include <stdexcept>

namespace core {

namespace {

auto FindHangar(auto& models, HangarId hangar)
{
    return std::ranges::find_if(models, [hangar](const auto& model) { return model->hangarId == hangar; });
}

} // namespace

void GameSaveModel::SetVersion(const foundation::SemanticVersion& newVersion)
{
    version = newVersion;
    gameSessionModel.version = newVersion;
}

void GameSaveModel::UpdateVersionHistory()
{
    if (std::ranges::find(versionHistory, foundation::ApplicationVersion()) == versionHistory.end()) {
        versionHistory.push_back(foundation::ApplicationVersion());
    }
}

void GameSaveModel::CleanVersionHistory()
{
    std::ranges::stable_sort(versionHistory);
    versionHistory.erase(std::ranges::unique(versionHistory).begin(), versionHistory.end());
}

std::shared_ptr<GameInfoModel> GameSaveModel::GetGameInfo(HangarId hangar)
{
    const auto found = FindHangar(gameInfoModelsList, hangar);
    if (found != gameInfoModelsList.end()) {
        return *found;
    }
    return gameInfoModelsList.emplace_back(CreateGameInfoModel(hangar));
}

void GameSaveModel::ReplaceGameInfo(std::shared_ptr<GameInfoModel> model)
{
    const auto found = FindHangar(gameInfoModelsList, model->hangarId);
    if (found != gameInfoModelsList.end()) {
        *found = std::move(model);
    } else {
        gameInfoModelsList.push_back(std::move(model));
    }
}

RecordList<GameInfoModel> GameSaveModel::TakeSeasonGameInfos()
{
    const auto seasonal = std::ranges::stable_partition(
        gameInfoModelsList, [](const auto& model) { return !model->hangarId.IsSeasonal(); });
    RecordList<GameInfoModel> taken;
    taken.insert(taken.end(), seasonal.begin(), seasonal.end());
    gameInfoModelsList.erase(seasonal.begin(), seasonal.end());
    return taken;
}

void GameSaveModel::CheckIsSave() const
{
    if (version == foundation::SemanticVersion::ZeroVersion) {
        throw std::runtime_error("there is no save in it"); // every save is stamped before it is written
    }
}

void GameSaveModel::AfterRead()
{
    // Its own text may be damaged. The history begins with the second start; the session has it again, but is
    // believed only in a document with a hangar: every other one would have the default there.
    if (version == foundation::SemanticVersion::ZeroVersion) {
        if (!versionHistory.empty()) {
            version = std::ranges::max(versionHistory);
        } else if (!gameInfoModelsList.empty()) {
            version = gameSessionModel.version;
        }
    }
    CheckIsSave();
    gameSessionModel.version = version;
    RecordList<GameInfoModel> kept;
    for (auto& model : gameInfoModelsList) {
        if (FindHangar(kept, model->hangarId) == kept.end()) {
            kept.push_back(std::move(model));
        } else {
            engine::Log::Error("[Save] A second record of the hangar {} is dropped",
                               model->hangarId.ToString());
        }
    }
    gameInfoModelsList = std::move(kept);
}

std::shared_ptr<GameInfoModel> CreateGameInfoModel(HangarId hangar)
{
    auto model = std::make_shared<GameInfoModel>(hangar);
    if (hangar.IsSeasonal()) {
        model->level = Rules().seasonStartLevel(hangar);
    }
    return model;
}

} // namespace core

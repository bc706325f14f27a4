#pragma once

#include "core/save/analytics_model.h"
#include "core/save/game_session_model.h"
#include "core/save/hangar_models.h"
#include "core/save/player_model.h"
#include "core/save/season_models.h"
#include "foundation/version/semantic_version.h"

#include <string>
#include <vector>

namespace core {

/// All of the player's progress. One is live at a time; features change its records in place.
/// Used on the main thread only.
class GameSaveModel {
public:
    std::string id = engine::NewId();
    engine::DateTime createdAt = engine::UtcNow();
    SeasonEventModel seasonEventModel;
    PlayerModel playerModel;
    AnalyticsModel analyticsModel;
    GameSessionModel gameSessionModel;

    /// The version of the application that last wrote the save.
    const foundation::SemanticVersion& Version() const { return version; }
    void SetVersion(const foundation::SemanticVersion& newVersion);

    /// Every version that has migrated the save, each once.
    const std::vector<foundation::SemanticVersion>& VersionHistory() const { return versionHistory; }
    void UpdateVersionHistory();
    /// Puts the versions in order, each once: very old saves list some twice.
    void CleanVersionHistory();

    const RecordList<GameInfoModel>& GameInfoModels() const { return gameInfoModelsList; }
    /// The hangar's record, made when there is none yet.
    std::shared_ptr<GameInfoModel> GetGameInfo(HangarId hangar);
    /// Puts a record in the place of the hangar's old one, or at the end.
    void ReplaceGameInfo(std::shared_ptr<GameInfoModel> model);
    /// Returns them: the season is over.
    RecordList<GameInfoModel> TakeSeasonGameInfos();

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("createdAt", self.createdAt);
        fields("Version", self.version);
        fields("versionHistory", self.versionHistory);
        fields("SeasonEventModel", self.seasonEventModel);
        fields("PlayerModel", self.playerModel);
        fields("AnalyticsModel", self.analyticsModel);
        fields("GameSessionModel", self.gameSessionModel);
        fields("gameInfoModelsList", self.gameInfoModelsList);
    }
    void AfterRead();
    /// Throws when the document was something else, such as an empty object.
    void CheckIsSave() const;

private:
    foundation::SemanticVersion version;
    std::vector<foundation::SemanticVersion> versionHistory;
    RecordList<GameInfoModel> gameInfoModelsList; // at most one a hangar
};

/// A fresh record for a hangar, ordinary or seasonal.
std::shared_ptr<GameInfoModel> CreateGameInfoModel(HangarId hangar);

} // namespace core

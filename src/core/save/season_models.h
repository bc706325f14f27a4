#pragma once

#include "core/save/hangar_models.h"
#include "core/save/wallet_models.h"
#include "engine/data/date_json.h"
#include "foundation/number/number.h"
#include "foundation/version/semantic_version.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace core {

/// What the server says about a season.
struct SeasonEventInfo {
    std::string seasonId;
    std::string bundleId;
    std::string seasonPassId;
    bool active = false;
    engine::DateTime startTimeUtc;
    engine::DateTime endTimeUtc;
    foundation::SemanticVersion minVersion;
};

/// The season being played. Without a season's id there is none.
struct CurrentSeasonEventModel {
    std::string seasonId;
    std::string bundleId;
    std::string seasonNameLocalizationTag;
    HangarId currentHangar = HangarId::Invalid;
    int rocketsLaunched = 0;
    int totalWorkAreaLevel = 0;
    std::vector<HangarId> finishedHangars;
    bool isComplete = false;
    bool hasSeasonPass = false;
    engine::SerializableDateTime seasonJoinDate; // the smallest date until the player joins
    engine::SerializableDateTime startTimeUtc;
    engine::SerializableDateTime endTimeUtc;
    engine::SerializableDateTime nextSeasonStartTimeUtc;
    std::string seasonPassId;
    bool serverConfirmedRunning = false;
    foundation::SemanticVersion minVersion;

    bool expired = false; // not stored

    CurrentSeasonEventModel() = default;
    explicit CurrentSeasonEventModel(const SeasonEventInfo& info);

    /// Takes over everything but the season's id.
    void Update(const SeasonEventInfo& info);
    /// For the player it begins when this one ends, if others have it already.
    void OnReceiveNextSeasonInfo(const SeasonEventInfo& next)
    {
        nextSeasonStartTimeUtc = std::max<engine::DateTime>(next.startTimeUtc, endTimeUtc);
    }

    bool IsNone() const { return seasonId.empty(); }
    /// Numbers come again when the schedule changes: one before or after this one is another.
    bool Is(const SeasonEventInfo& info) const
    {
        return seasonId == info.seasonId && info.startTimeUtc < endTimeUtc && startTimeUtc < info.endTimeUtc;
    }
    bool HasJoinedSeason() const { return seasonJoinDate != engine::DateTime::MinValue; }
    /// The player has put something into it.
    bool IsWorthKeeping() const { return HasJoinedSeason() || hasSeasonPass; }
    bool IsSeasonRunningLocal() const;
    bool IsSeasonRunningServer() const { return serverConfirmedRunning; }

    static void Describe(auto& self, auto& fields)
    {
        fields("seasonId", self.seasonId);
        fields("bundleId", self.bundleId);
        fields("seasonNameLocalizationTag", self.seasonNameLocalizationTag);
        fields("currentHangar", self.currentHangar);
        fields("rocketsLaunched", self.rocketsLaunched);
        fields("totalWorkAreaLevel", self.totalWorkAreaLevel);
        fields("finishedHangars", self.finishedHangars);
        fields("isComplete", self.isComplete);
        fields("hasSeasonPass", self.hasSeasonPass);
        fields("seasonJoinDate", self.seasonJoinDate);
        fields("startTimeUtc", self.startTimeUtc);
        fields("endTimeUtc", self.endTimeUtc);
        fields("nextSeasonStartTimeUtc", self.nextSeasonStartTimeUtc);
        fields("seasonPassId", self.seasonPassId);
        fields("serverConfirmedRunning", self.serverConfirmedRunning);
        fields("minVersion", self.minVersion);
    }
};

struct HistorySeasonEventModel {
    std::string seasonId;
    std::string seasonNameLocalizationTag;
    bool hasSeasonPass = false;
    int rocketsLaunched = 0;
    int totalWorkAreaLevel = 0;
    foundation::Number currentCurrency;
    foundation::Number totalCurrency;
    engine::SerializableDateTime seasonJoinDate;

    HistorySeasonEventModel() = default;
    /// The amounts are those of the player's season wallet at the season's end.
    HistorySeasonEventModel(const CurrentSeasonEventModel& season, const foundation::Number& current,
                            const foundation::Number& total);

    static void Describe(auto& self, auto& fields)
    {
        fields("seasonId", self.seasonId);
        fields("seasonNameLocalizationTag", self.seasonNameLocalizationTag);
        fields("hasSeasonPass", self.hasSeasonPass);
        fields("rocketsLaunched", self.rocketsLaunched);
        fields("totalWorkArealevel", self.totalWorkAreaLevel); // stored with this small l
        fields("currentCurrency", self.currentCurrency);
        fields("totalCurrency", self.totalCurrency);
        fields("seasonJoinDate", self.seasonJoinDate);
    }
};

/// A season that is over, with all that the player had in it.
struct ClosedSeasonModel {
    std::shared_ptr<CurrentSeasonEventModel> season = std::make_shared<CurrentSeasonEventModel>();
    SoftCurrencyModel coins;
    RecordList<GameInfoModel> hangars;
    std::string leader; // who worked in its present hangar

    static void Describe(auto& self, auto& fields)
    {
        fields("season", self.season);
        fields("coins", self.coins);
        fields("hangars", self.hangars);
        fields("leader", self.leader);
    }
};

struct SeasonEventModel {
    std::shared_ptr<CurrentSeasonEventModel> current = std::make_shared<CurrentSeasonEventModel>();
    std::vector<HistorySeasonEventModel> history; // oldest first

    /// Keeps it, since it may come back: after a clock that was wrong, or with a schedule that changes. When
    /// too many are over, the one that was closed first is given up.
    void Close(ClosedSeasonModel season);
    const ClosedSeasonModel* FindClosed(const SeasonEventInfo& season) const;
    std::optional<ClosedSeasonModel> TakeClosed(const SeasonEventInfo& season);
    /// The one that the player has begun, closed or not, and that isn't over by its own dates.
    const CurrentSeasonEventModel* FindRunning() const;

    static void Describe(auto& self, auto& fields)
    {
        fields("current", self.current);
        fields("history", self.history);
        fields("closed", self.onlyClosed);
        fields("closedSeasons", self.closedSeasons);
    }
    void AfterRead();

private:
    std::optional<ClosedSeasonModel> onlyClosed;                 // older saves had room for one
    std::optional<std::vector<ClosedSeasonModel>> closedSeasons; // in the order in which they were closed
};

} // namespace core

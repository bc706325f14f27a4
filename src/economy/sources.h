#pragma once

namespace economy {

/// Where earned currency came from. The names appear in analytics.
enum class CurrencyEarnSource {
    Unknown,
    Tutorial,
    WorkerUpgrade,
    DropItem,
    Minigame,
    RocketLaunch,
    Engineer,
    IAPShop,
    DailyReward,
    PiggyBank,
    MonitoredOffer,
    CurrencyExchange,
    RandomReward,
    InstantBoost,
    Roulette,
    IdleReward,
    DailyMission,
    RandomEventReward,
    SuperWorkerCardSurplus,
    Artifact,
    CoinGenerationBoost,
    IncomeBoost,
    DynamicEvent,
    Migration,
    RemoteReward,
    Hack,
    Other,
    SeasonEvent
};

enum class HardCurrencySpentSource {
    Fuel,
    Payload,
    LootBox,
    IncomeBoost,
    Research,
    LeaderUpgrade,
    IdleReward,
    Exchange,
    MissionReplace,
    RandomReward,
    InstantBoost,
    SuperWorkerOffer
};

enum class AdCurrencySpentSource { IncomeBoost, LootBox, Exchange, SuperWorkerOffer };

/// The placement of a rewarded ad.
enum class AdSource {
    Unknown = -1,
    IdleReward,
    IncomeBoost,
    RefuelPhase,
    RandomReward,
    InstantBoost,
    Other,
    Artifact,
    Hack
};

enum class ItemSource { Shop, EndMission, Tutorial, DailyReward, DailyMission };

} // namespace economy

#pragma once

#include "core/save/custom_properties.h"
#include "core/types/hangar_id.h"
#include "economy/items/inventory.h"
#include "economy/leaders/leader_config.h"
#include "engine/base/date_time.h"

#include <string>
#include <string_view>
#include <vector>

namespace production {

/// An active skill of a leader, and how often it was bought; 0 is locked.
struct SkillUpgradeInfo {
    economy::WorkerBoostEffect id = economy::WorkerBoostEffect::None;
    int upgradeCount = 0;

    bool IsUnlocked() const { return upgradeCount > 0; }

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("upgradeCount", self.upgradeCount);
    }
};

struct SkillUpgradeInfoList {
    static constexpr std::string_view PropertyType = "SkillUpgradeInfoList";

    std::vector<SkillUpgradeInfo> allSkills;

    int UpgradeCount(economy::WorkerBoostEffect id) const;
    void Upgrade(economy::WorkerBoostEffect id, int amount);

    static void Describe(auto& self, auto& fields) { fields("allSkills", self.allSkills); }
};

/// What is saved of a leader: the inventory's item with his cards, and his state among its properties. The
/// leader who stands in everywhere has no item: he is always new and can't change.
class SuperWorkerItemReference {
public:
    SuperWorkerItemReference() = default;
    explicit SuperWorkerItemReference(economy::ItemReference owned) : item(std::move(owned)) {}

    bool IsDefault() const { return !item; }
    std::string Id() const;
    int CurrentCardAmount() const { return item ? static_cast<int>(item->remainingUses) : 0; }
    void SetCurrentCardAmount(int cards);

    int Level() const { return Get("Level", 0); }
    void SetLevel(int level) { Set("Level", level); }
    SkillUpgradeInfoList ActiveSkills() const { return Get("ActiveSkills", SkillUpgradeInfoList()); }
    bool HasActiveSkills() const { return item && item->customProperties.Has("ActiveSkills"); }
    void SetActiveSkills(const SkillUpgradeInfoList& skills) { Set("ActiveSkills", skills); }
    core::HangarId CurrentHangar() const { return Get("CurrentHangar", core::HangarId::Invalid); }
    void SetCurrentHangar(core::HangarId hangar);
    bool IsNew() const { return Get("IsNew", true); }
    void SetIsNew(bool isNew) { Set("IsNew", isNew); }
    engine::DateTime BoostEndTime() const { return GetTime("BoostEndTime"); }
    void SetBoostEndTime(engine::DateTime time) { Set("BoostEndTime", time.ToBinary()); }
    engine::DateTime CooldownEndTime() const { return GetTime("CooldownEndTime"); }
    void SetCooldownEndTime(engine::DateTime time) { Set("CooldownEndTime", time.ToBinary()); }
    /// Since when the boost waits for work to go on; the first date of all while it doesn't.
    engine::DateTime RestTime() const { return GetTime("RestTime"); }
    void SetRestTime(engine::DateTime time) { Set("RestTime", time.ToBinary()); }

private:
    template <class T>
    T Get(std::string_view key, const T& otherwise) const
    {
        return item ? item->customProperties.Get<T>(key).value_or(otherwise) : otherwise;
    }
    template <class T>
    void Set(std::string_view key, const T& value)
    {
        Item().customProperties.Set(key, value);
    }
    engine::DateTime GetTime(std::string_view key) const
    {
        return engine::DateTime::FromBinary(Get(key, std::int64_t{0}));
    }
    core::ItemInstance& Item();

    economy::ItemReference item;
};

} // namespace production

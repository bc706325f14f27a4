#pragma once

#include "core/save/custom_properties.h"
#include "core/save/record_list.h"
#include "engine/data/new_id.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace core {

/// One owned copy of a catalogue item, or a stack of them.
struct ItemInstance {
    std::string itemId;
    std::string itemClass;
    std::string customDataText;
    std::uint32_t remainingUses = 0;
    std::string itemInstanceId = engine::NewId();
    std::vector<std::string> bundleContents; // drawn when the container was made
    bool inUse = false;
    CustomProperties customProperties;

    static void Describe(auto& self, auto& fields)
    {
        fields("ItemId", self.itemId);
        fields("ItemClass", self.itemClass);
        fields("CustomDataText", self.customDataText);
        fields("RemainingUses", self.remainingUses);
        fields("ItemInstanceId", self.itemInstanceId);
        fields("BundleContents", self.bundleContents);
        fields("InUse", self.inUse);
        CustomProperties::Describe(self.customProperties, fields);
    }
    void AfterRead() { customProperties.AfterRead(); }
};

/// What the player owns, in the order in which it came.
struct InventoryModel {
    RecordList<ItemInstance> inventory;

    static void Describe(auto& self, auto& fields) { fields("inventory", self.inventory); }
};

} // namespace core

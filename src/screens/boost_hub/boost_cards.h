#pragma once

#include "boosts/income_boost.h"
#include "economy/items/inventory.h"
#include "engine/base/lock.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/feedback/item_icon.h"

#include <memory>
#include <string_view>

namespace ui {

/// A card in the colours of the boost that it shows.
class IncomeBoostElementUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("Icon", icon); }
    void Setup(std::string_view boostId, float multiplier);

private:
    engine::Ref<ItemIcon> icon;
};

/// A running boost with the time that it has left.
class ActiveBoostUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnEnable() override;

    void Setup(std::shared_ptr<boosts::IncomeBoostActivation> shown);
    const boosts::IncomeBoostActivation& Boost() const { return *boost; }

private:
    engine::Routine CountDown();
    void ShowTimeLeft();

    std::shared_ptr<boosts::IncomeBoostActivation> boost;
    engine::Ref<IncomeBoostElementUI> element;
    engine::Ref<engine::ui::Text> duration;
};

/// A battery of the player's, with what is left of it. A tap starts it.
class BatteryCollectionEntryUI : public engine::Component {
public:
    /// Held while somebody guides the player's hand: a tap is then enough.
    static inline engine::LockSet withoutQuestion;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    void Setup(economy::ItemReference shown);

    void PromptActivateBoost();

private:
    static void ActivateBoost(const economy::ItemReference& item);

    economy::ItemReference battery;
    engine::Ref<IncomeBoostElementUI> element;
    engine::Ref<engine::ui::Text> duration;
    engine::Ref<engine::ui::Text> quantity;
};

/// A boost for ever: one that the player has, or where he can get it.
class PermanentBoostElementUI : public engine::Component {
public:
    /// The catalogue's name of it.
    std::string item;

    static void Describe(auto& self, auto& fields) { fields("item", self.item); }
    void Bind(engine::ui::Parts& parts);
    void OnEnable() override;

    bool HasItem() const;

private:
    engine::Ref<ItemIcon> icon;
    engine::Ref<engine::ui::Text> itemName;
    engine::Ref<engine::Object> forSale;
};

} // namespace ui

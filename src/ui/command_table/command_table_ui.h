#pragma once

#include "ui/command_table/command_table_tab.h"
#include "ui/widgets/tooltip.h"

#include <vector>

namespace ui {

/// The bar at the foot of the screen. It opens one of the game's full screens at a time, and follows those
/// that are opened from elsewhere.
class CommandTableUI : public engine::Component {
public:
    /// With the new tab, or none.
    engine::Event<CommandTableTab*> OnTabSwitch;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    CommandTableTab& UniverseMapTab() const { return *map; }
    CommandTableTab& ResearchCenterTab() const { return *research; }
    CommandTableTab& CollectionCenterTab() const { return *collection; }
    CommandTableTab& ChallengeCenterTab() const { return *challenges; }
    CommandTableTab& ShopTab() const { return *shop; }
    std::vector<CommandTableTab*> AllTabs() const;
    CommandTableTab* ActiveTab() const { return activeTab.Get(); }

private:
    void ExplainLock(CommandTableTab& tab);
    void HandleOpen(CommandTableTab& tab);
    void HandleClose(CommandTableTab& tab);

    engine::Ref<CommandTableTab> map;
    engine::Ref<CommandTableTab> research;
    engine::Ref<CommandTableTab> collection;
    engine::Ref<CommandTableTab> challenges;
    engine::Ref<CommandTableTab> shop;
    engine::Ref<CommandTableTab> activeTab;
    engine::Ref<Tooltip> lock;
    engine::Ref<engine::ui::Text> lockedPage;
    engine::Ref<engine::ui::Text> lockReason;
};

} // namespace ui

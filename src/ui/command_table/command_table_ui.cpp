#include "ui/command_table/command_table_ui.h"

#include "engine/ui/inspect.h"
#include "engine/ui/registry.h"

namespace ui {

REGISTER_COMPONENT(CommandTableUI);

void CommandTableUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Map", map);
    parts.Bind("Research", research);
    parts.Bind("Leaders", collection);
    parts.Bind("Missions", challenges);
    parts.Bind("Shop", shop);
    parts.Bind("Lock", lock);
    parts.Bind("Lock/Page", lockedPage);
    parts.Bind("Lock/Reason", lockReason);
}

std::vector<CommandTableTab*> CommandTableUI::AllTabs() const
{
    return {map.Get(), research.Get(), collection.Get(), challenges.Get(), shop.Get()};
}

void CommandTableUI::OnCreate()
{
    for (CommandTableTab* tab : AllTabs()) {
        tab->OnClick.Always([](CommandTableTab& clicked) { clicked.Select(); });
        tab->TabButton().OnRefused.Always([this, tab] { ExplainLock(*tab); });
        tab->OnTabOpen.Always([this](CommandTableTab& opened) { HandleOpen(opened); });
        tab->OnTabClose.Always([this](CommandTableTab& closed) { HandleClose(closed); });
    }
}

void CommandTableUI::ExplainLock(CommandTableTab& tab)
{
    if (tab.Locked() && !tab.WaitsFor().words.empty()) {
        engine::Object& button = tab.TabButton().Owner();
        lockedPage->SetText(engine::ui::TextOn(*button.Child("Name")));
        lockReason->SetText(tab.WaitsFor().words);
        lock->OpenFor(button);
    }
}

void CommandTableUI::HandleOpen(CommandTableTab& tab)
{
    if (activeTab.Get() == &tab) {
        return;
    }
    const engine::Ref<CommandTableTab> before = activeTab;
    activeTab = &tab; // so that the other one's closing isn't taken for the way back to the hangar
    if (before) {
        before->Deselect();
    }
    OnTabSwitch(&tab);
}

void CommandTableUI::HandleClose(CommandTableTab& tab)
{
    if (activeTab.Get() == &tab) {
        activeTab = nullptr;
        OnTabSwitch(nullptr);
    }
}

} // namespace ui

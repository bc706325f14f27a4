#include "ui/command_table/shop.h"

#include "engine/scene/object.h"
#include "engine/ui/registry.h"
#include "ui/command_table/command_table_ui.h"

namespace ui {

REGISTER_COMPONENT(Shop);

namespace {
Shop* current = nullptr;
}

Shop* Shop::Current()
{
    return current;
}

void Shop::OnAttach()
{
    current = this;
}

Shop::~Shop()
{
    if (current == this) {
        current = nullptr;
    }
}

CommandTableTab& Shop::Tab() const
{
    return Owner().Find<CommandTableUI>()->ShopTab();
}

bool Shop::IsLocked()
{
    return !current || !current->screen || !current->Tab().Interactable();
}

void Shop::Open(Section section)
{
    if (!IsLocked()) {
        if (!current->IsOpen()) {
            current->screen->Open();
        }
        current->OnOpen(section);
    }
}

void Shop::Close()
{
    if (IsOpen()) {
        screen->Close();
    }
}

void Shop::SetScreen(BaseFullscreenUI& made)
{
    screen = &made;
    Tab().SetScreen(made, [] { Open(); });
}

} // namespace ui

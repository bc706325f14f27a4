#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "ui/command_table/full_page.h"

namespace ui {

class CommandTableTab;

/// The way into the shop from anywhere in the game. Locked until there is a shop that the player knows.
class Shop : public engine::Component {
public:
    enum class Section {
        Top,
        HardCurrency,
        LootBoxes,
        IncomeBoosts,
        Bundles,
        CurrencyExchange,
        SuperWorkers,
        PiggyBank,
        PermanentBoosts
    };

    static Shop* Current();
    static bool IsLocked();
    static void Open(Section section = Section::Top);

    /// The screen is open, and shows that section. Raised again when another one is wanted.
    engine::Event<Section> OnOpen;

    bool IsOpen() const { return screen && screen->IsOpen(); }
    void Close();
    /// By the shop's screen, once it is there.
    void SetScreen(BaseFullscreenUI& made);

    void OnAttach() override;
    ~Shop() override;

private:
    CommandTableTab& Tab() const;

    engine::Ref<BaseFullscreenUI> screen;
};

} // namespace ui

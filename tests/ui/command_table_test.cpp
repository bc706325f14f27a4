/*
 * Drives the command bar of a running game with two blank pages in place of real ones. One page is
 * opened by its tab and the other directly, and both ways must leave the same state: one open
 * page, its tab active, and the hangar's elements out of sight until Return.
 */
#include "core/save/save_folder.h"
#include "engine/ui/inspect.h"
#include "game/running_game.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/hud/persistent_ui.h"

#include <doctest/doctest.h>

TEST_CASE("The command bar shows one page at a time, whoever opens it, and leads back to the hangar")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    ui::PersistentUI& hud = *ui::PersistentUI::Current();
    ui::CommandTableUI& bar = *hud.Find<ui::CommandTableUI>();
    ui::CommandTableTab& first = bar.ResearchCenterTab();
    ui::CommandTableTab& second = bar.ShopTab();
    // The page is created closed and handed to the tab, so that the bar can follow it even when
    // the page is opened without a tap.
    const auto addPage = [&](ui::CommandTableTab& tab) -> ui::BaseFullscreenUI& {
        auto& page =
            engine::ui::Rect::Create("Page", &hud.Pages(), false).Owner().Add<ui::BaseFullscreenUI>();
        tab.SetScreen(page);
        return page;
    };
    const ui::BaseFullscreenUI& research = addPage(first);
    ui::BaseFullscreenUI& shop = addPage(second);
    const auto sees = [](const char* element) { return !engine::ui::FindAll(element).empty(); };

    game.Command("tap Footer/Research/Tab");
    CHECK(research.IsOpen());
    CHECK(bar.ActiveTab() == &first);
    CHECK_FALSE(sees("TechGoal"));

    shop.Open(); // as from the header
    CHECK_FALSE(research.IsOpen());
    CHECK(shop.IsOpen());
    CHECK(bar.ActiveTab() == &second);
    CHECK_FALSE(sees("TechGoal"));

    game.Command("tap Footer/Shop/Return");
    CHECK_FALSE(shop.IsOpen());
    // No active tab at all stands for the hangar; it has no tab of its own here.
    CHECK(bar.ActiveTab() == nullptr);
    CHECK(sees("TechGoal"));
    CHECK(sees("Footer/Shop/Tab"));
}

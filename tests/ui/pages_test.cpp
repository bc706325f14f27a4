#include "economy/player/player.h"
#include "engine/render/camera.h"
#include "engine/scene/now.h"
#include "engine/ui/inspect.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/templates.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/command_table/shop.h"
#include "ui/hud/persistent_ui.h"
#include "ui/hud/stage_over_game.h"
#include "ui/screen_player.h"
#include "ui/widgets/price_ui.h"
#include "ui/widgets/timer_text.h"

#include <doctest/doctest.h>

using ui::Backdrop;
using ui::Worlds;

namespace {

struct Playing : ScreenPlayer {
    Playing()
    {
        game.Command("advance 1");
        hud = ui::PersistentUI::Current();
        hangar = engine::Camera::Main();
    }
    ui::BaseFullscreenUI& AddPage() const
    {
        return *engine::ui::Templates::Make("dev/page", &hud->Pages(), false).Get<ui::BaseFullscreenUI>();
    }

    ui::PersistentUI* hud = nullptr;
    engine::Camera* hangar = nullptr;
};

} // namespace

TEST_CASE("Only the uppermost backdrop is shown, whatever order they come and go in")
{
    std::string seen;
    const auto enter = [&](Backdrop level, char name) {
        return Worlds::Enter(level, nullptr, [&seen, name](bool visible) {
            visible ? seen.push_back(name) : static_cast<void>(std::erase(seen, name));
        });
    };
    auto map = enter(Backdrop::Map, 'm');
    auto hangar = enter(Backdrop::Hangar, 'h'); // built beneath the open map
    CHECK(seen == "m");
    auto page = enter(Backdrop::Page, 'p');
    hangar = enter(Backdrop::Hangar, 'n'); // the next mission
    map.End();
    CHECK(seen.find_first_of("hn") == std::string::npos);
    page.End();
    CHECK(seen.find('n') != std::string::npos);
    CHECK(seen.find('h') == std::string::npos);
}

TEST_CASE_FIXTURE(Playing, "A stage gives everything back, also when it can't be built")
{
    ui::BaseFullscreenUI& page = AddPage();
    page.Open();
    int opened = 0;
    page.OnOpen.Always([&] { ++opened; });
    const auto build = [](engine::Object& scene) { scene.Add<engine::Camera>().order = 10; };
    ui::StageOverGame& stage = ui::StageOverGame::Open("Chest", build);
    CHECK(engine::Camera::Main()->order == 10);
    CHECK_FALSE(Sees("Header"));
    CHECK_THROWS(
        ui::StageOverGame::Open("Broken", [](engine::Object&) { throw std::runtime_error("expected"); }));
    CHECK_FALSE(Sees("Header"));
    stage.Leave();
    game.Command("advance 0.1");
    CHECK(page.IsOpen());
    CHECK(opened == 0); // it was there all the time
    CHECK_FALSE(Sees("TechGoal"));
    page.Close();
    CHECK(Sees("TechGoal"));
    CHECK(engine::Camera::Main() == hangar);
    CHECK(hangar->mask != 0);
}

TEST_CASE_FIXTURE(Playing, "A page opens at its top and shows what it needs of the HUD")
{
    ui::BaseFullscreenUI& page = AddPage();
    page.foot = true;
    page.Connect(*hud);
    const engine::Object& content = *page.Owner().Child("Contents");
    const auto& view = *content.Child("Daily")->Get<engine::ui::ScrollView>();
    const engine::ui::Rect& section = *content.Child("Leaders")->rect;
    const auto offer = [&](const char* button, int price) -> const engine::ui::Button& {
        const engine::Object& offered = *content.Child(button);
        offered.Get<ui::PriceUI>()->SetCost({price, core::CurrencyType::Soft});
        return *offered.Get<engine::ui::Button>();
    };
    const engine::ui::Button& cheap = offer("First", 100);
    const engine::ui::Button& dear = offer("Second", 1000);
    content.Child("Until")->Get<ui::TimerText>()->SetEnd(engine::UtcNow() + engine::TimeSpan::FromHours(2));

    game.Command("tap Footer/Research/Tab");
    game.Command("advance 1");
    CHECK(Sees("Skill"));
    CHECK_FALSE(Sees("Footer"));
    CHECK(cheap.IsInteractable());
    CHECK_FALSE(dear.IsInteractable());
    economy::Player::Current().softCurrencyWallet.Earn(foundation::Number(5000),
                                                       economy::CurrencyEarnSource::DailyReward);
    CHECK(dear.IsInteractable());
    ui::BaseFullscreenUI::ScrollTo(section);
    game.Command("advance 0.5");
    CHECK(section.CanvasBounds().max.y == doctest::Approx(view.Area().CanvasBounds().max.y));
    game.Command("tap SuppliesTab");
    CHECK_FALSE(Sees("Leaders/Title"));
    page.Close();
    CHECK_FALSE(Sees("Skill"));
    CHECK(Sees("Footer"));
    page.Open();
    CHECK(view.Offset().y == 0);
}

TEST_CASE_FIXTURE(Playing, "The shop's door is locked until the player knows the shop")
{
    ui::Shop& shop = *ui::Shop::Current();
    std::vector<ui::Shop::Section> wanted;
    shop.OnOpen.Always([&](ui::Shop::Section section) { wanted.push_back(section); });
    ui::CommandTableTab& tab = hud->Find<ui::CommandTableUI>()->ShopTab();
    tab.SetLocked(true);
    CHECK(ui::Shop::IsLocked());
    game.Command("tap Header/Cash");
    CHECK(wanted.empty());

    tab.SetLocked(false);
    game.Command("tap Header/Cash");
    ui::Shop::Open(ui::Shop::Section::LootBoxes);
    CHECK(wanted == std::vector{ui::Shop::Section::HardCurrency, ui::Shop::Section::LootBoxes});
    game.Command("tap Footer/Shop/Return");
    CHECK_FALSE(shop.IsOpen());
    game.Command("tap Footer/Shop/Tab");
    CHECK(wanted.back() == ui::Shop::Section::Top);
    shop.Close();
    CHECK_FALSE(shop.IsOpen());
}

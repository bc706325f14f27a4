#include "engine/app/application.h"
#include "engine/data/assets.h"
#include "engine/ui/overlay.h"
#include "engine/ui/picture.h"
#include "engine/ui/touch.h"
#include "screens/screens.h"
#include "screens/shop/shop_section.h"
#include "ui/hud/persistent_ui.h"

#include <set>
#include <string>
#include <vector>

namespace ui {

namespace {

/// Until a moment in which nobody would feel a longer frame.
engine::Routine WaitForQuiet()
{
    do {
        co_await engine::RealSeconds{0.1};
    } while (!engine::input::Touches::Get().All().empty());
}

engine::Routine PreparePictures(const engine::Object& pages)
{
    std::set<std::string> pictures;
    for (const engine::ui::Picture* picture : pages.FindAll<engine::ui::Picture>()) {
        if (!picture->Shown().empty()) {
            pictures.insert(picture->Shown());
        }
    }
    for (const std::string& picture : pictures) {
        do {
            co_await WaitForQuiet();
        } while (!engine::IsAssetHere("pictures/" + picture + ".png"));
        engine::Application::Current().Interface()->Prepare(picture);
    }
}

} // namespace

engine::Routine PrepareScreens(PersistentUI& hud)
{
    co_await engine::RealSeconds{20}; // the first crews go first
    co_await PreparePictures(hud.Pages());
    while (Shop::IsLocked()) { // today's offers depend on what he has
        co_await engine::RealSeconds{10};
    }
    std::vector<engine::Ref<ShopSection>> sections;
    for (ShopSection* section : hud.Pages().FindAll<ShopSection>()) {
        sections.emplace_back(section);
    }
    for (const auto& section : sections) {
        co_await WaitForQuiet();
        section->Refresh();
    }
    co_await PreparePictures(hud.Pages()); // those on the shop's cards
}

} // namespace ui

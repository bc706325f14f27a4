#include "screens/boost_hub/income_boost_ui_popup.h"

#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "economy/player/player.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/text/localized_text.h"
#include "screens/boost_hub/boost_cards.h"
#include "ui/widgets/card_list.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(IncomeBoostUIPopup);

namespace {

boosts::IncomeBoostManager& IncomeBoosts()
{
    return core::Get<boosts::IncomeBoostManager>();
}

} // namespace

void IncomeBoostUIPopup::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Close", closeButton);
    parts.Bind("ShopEntry", shopEntry);
    parts.Bind("Scroll", scroll);
    parts.Bind("PermanentBoosts", permanentBoosts);
    parts.Bind("ActiveBoosts", activeBoosts);
    parts.Bind("NoActiveBoosts", noActiveBoosts);
    parts.Bind("Multiplier", activeBoostsMultiplier);
    parts.Bind("Batteries", batteries);
}

void IncomeBoostUIPopup::OnCreate()
{
    closeButton->OnClick.Always([this] { Close(); });
    shopEntry->OnClick.Always([this] { GoToShop(Shop::Section::IncomeBoosts); });
    for (PermanentBoostElementUI* boost : permanentBoosts->FindAll<PermanentBoostElementUI>()) {
        boost->Owner().Get<engine::ui::Button>()->OnClick.Always(
            [this] { GoToShop(Shop::Section::PermanentBoosts); });
    }
}

void IncomeBoostUIPopup::OnEnable()
{
    OverlayedCloseableUI::OnEnable();
    listening += IncomeBoosts().OnBoostActivated.Subscribe([this] {
        ShowActiveBoosts();
        CelebrateNewest();
    });
    listening += IncomeBoosts().OnBoostExpired.Subscribe([this] { ShowActiveBoosts(); });
    listening +=
        economy::Player::Current().inventory.OnIncomeBoostConsumed.Subscribe([this] { ShowBatteries(); });
}

void IncomeBoostUIPopup::OnDisable()
{
    OverlayedCloseableUI::OnDisable();
    listening.Clear();
}

void IncomeBoostUIPopup::Setup()
{
    ShowPermanentBoosts();
    ShowActiveBoosts();
    ShowBatteries();
    FitHeight();
    scroll->SetNormalizedPosition({0, 1});
    Open();
}

// As high as its content, where the screen has room for it. It stays so while batteries come and go.
void IncomeBoostUIPopup::FitHeight()
{
    constexpr float around = 560; // the counters, the title, and as much below
    engine::ui::Rect& window = *Owner().rect;
    const glm::vec2 view = scroll->Area().Size();
    const float whole = window.Size().y - view.y + scroll->Content()->WishedHeight(view.x);
    window.SetHeight(std::min(whole, window.Parent()->Size().y - around));
}

void IncomeBoostUIPopup::ShowPermanentBoosts()
{
    bool any = false;
    for (PermanentBoostElementUI* boost : permanentBoosts->FindAll<PermanentBoostElementUI>()) {
        const bool show = !Shop::IsLocked() || boost->HasItem();
        boost->Owner().SetActive(show);
        any |= show;
    }
    permanentBoosts->SetActive(any);
}

void IncomeBoostUIPopup::ShowActiveBoosts()
{
    core::RecordList<boosts::IncomeBoostActivation> timed = IncomeBoosts().ActiveIncomeBoosts();
    std::erase_if(timed, [](const auto& boost) { return boost->isPermanent; });
    std::ranges::stable_sort(timed, {}, [](const auto& boost) { return boost->duration; });
    ShowCards<ActiveBoostUI>(*activeBoosts, "ui/boosts/active_boost", timed);
    activeBoosts->SetActive(!timed.empty());
    noActiveBoosts->SetActive(timed.empty());

    const float multiplier = IncomeBoosts().TotalMultiplier();
    activeBoostsMultiplier->SetText(
        multiplier > 1 ? foundation::LocalizedText("Main/boost_total_multiplier").Format(multiplier)
                       : foundation::Translate("Main/boost_hub_inactive_title"));
}

void IncomeBoostUIPopup::CelebrateNewest()
{
    const auto newest = IncomeBoosts().ActiveIncomeBoosts().back();
    for (const ActiveBoostUI* card : activeBoosts->FindAll<ActiveBoostUI>()) {
        if (&card->Boost() == newest.get()) {
            Start(engine::ui::Appear(card->Owner().rect));
        }
    }
    constexpr float largest = 1.3f;
    Start(engine::ui::Pop(activeBoostsMultiplier->Area(), largest));
}

void IncomeBoostUIPopup::ShowBatteries()
{
    auto owned = economy::Player::Current().inventory.ItemsOf(economy::ItemClass::IncomeBoost);
    std::erase_if(owned, [](const auto& battery) {
        return !economy::CatalogDatabase::Instance().FindItem(battery->itemId); // no longer made
    });
    ShowCards<BatteryCollectionEntryUI>(*batteries, "ui/boosts/battery", owned);
    shopEntry->Owner().SetActive(!Shop::IsLocked());
    shopEntry->Owner().MoveToEnd();
}

void IncomeBoostUIPopup::GoToShop(Shop::Section section)
{
    Close();
    Shop::Open(section);
}

} // namespace ui

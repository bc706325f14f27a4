#include "screens/upgrade/upgrade_ui.h"

#include "boosts/income_boost_manager.h"
#include "core/session.h"
#include "economy/currency/currency.h"
#include "engine/ui/motion.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/crews/base_work_area.h"
#include "production/crews/bottlenecks.h"
#include "production/leaders/leader.h"
#include "production/leaders/skill_effects.h"
#include "production/mission/mission.h"
#include "production/view/upgrade_pivot.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/work_area_style.h"
#include "ui/widgets/price_look.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(UpgradeUI);

using core::Workstation;

void UpgradeUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Name", title);
    parts.Bind("Crew", crew);
    parts.Bind("Sign", sign);
    parts.Bind("Level", level);
    parts.Bind("Buy", buy);
    parts.Bind("Buy", repeater);
    parts.Bind("Verb", verb);
    parts.Bind("Gain", gain);
    parts.Bind("CostIcon", costIcon);
    parts.Bind("Cost", cost);
    parts.Bind("Close", closeButton);
    parts.Bind("Amounts", amounts);
    parts.Bind("Info", info);
    parts.Bind("Boost", milestone);
    switcher = Owner().Get<ui::WorkAreaSwitcher>();
}

void UpgradeUI::OnCreate()
{
    closeEverythingOnTop = false; // its hangar may go while the player is asked something
    switcher->OnTargetChanged.Always([this](production::BaseWorkArea* const& next) {
        constexpr float duration = 0.3f;
        Setup(*next);
        ShowWorkArea(duration);
    });
    buy->OnClick.Always([this] { Upgrade(); });
    repeater->OnRepeatClick.Always([this] { Upgrade(); });
    closeButton->OnClick.Always([this] { Close(); });
    amounts->OnUpgradeAmountChanged.Always([this](int) { Refresh(); });
}

void UpgradeUI::OnEnable()
{
    constexpr float duration = 0.12f; // with the panel
    OverlayedCloseableUI::OnEnable();
    ShowWorkArea(duration);
}

engine::Routine UpgradeUI::Arrive()
{
    return engine::ui::SlideIn(Owner().rect);
}

engine::Routine UpgradeUI::Leave()
{
    return engine::ui::SlideOut(Owner().rect);
}

void UpgradeUI::ShowWorkArea(float duration) const
{
    if (workArea) {
        core::Get<production::HangarCameraManager>().ShowAbovePanel(
            glm::vec2(production::UpgradePivot(*workArea).WorldPosition()),
            Owner().rect->Corner().y + Owner().rect->Size().y, duration);
    }
}

void UpgradeUI::OnClosed()
{
    OverlayedCloseableUI::OnClosed();
    following.Clear();
    if (const core::HangarSession* hangar = core::HangarSession::Current()) {
        hangar->Get<production::HangarCameraManager>().EndPanel();
    }
}

void UpgradeUI::Setup(production::BaseWorkArea& area)
{
    workArea = &area;
    costIcon->Get<engine::ui::Picture>()->SetSource(CurrencyPicture(area.Mission().wallet->CurrencyType()));
    following.Clear();
    following += area.Mission().wallet->OnChange.Subscribe([this](const foundation::Number&) {
        if (!workArea) {
            return; // its hangar is being left
        }
        // With more money "max" buys more levels, and they bring more.
        if (CurrentUpgradeAmount() != shownAmount) {
            Refresh();
        } else {
            UpdateButton();
        }
    });
    following += area.OnLevelUpgrade.Subscribe([this](int levels) {
        Refresh();
        if (levels > 0) {
            Celebrate();
        }
    });
    following += area.OnWorkAreaDestroyed.Subscribe([this] { SilentClose(); });
    auto& boosts = core::Get<boosts::IncomeBoostManager>();
    auto& skills = area.Mission().info->SuperWorker().BoostManager();
    for (engine::Event<>* event :
         {&boosts.OnBoostActivated, &boosts.OnBoostExpired, &skills.OnBoostStart, &skills.OnCooldownStart}) {
        following += event->Subscribe([this] { Refresh(); });
    }
    if (auto* bottlenecks = area.Mission().bottlenecks.Get()) {
        following +=
            bottlenecks->OnBottleneckStateChanged.Subscribe([this](core::Workstation, bool) { Refresh(); });
    }
    amounts->Setup();
    switcher->Show(area);
    ShowTitle();
    Refresh();
}

int UpgradeUI::CurrentUpgradeAmount() const
{
    const int amount = amounts->CurrentUpgradeAmount();
    return amount == UpgradeAmountSelector::MaxAmount ? workArea->MaxUpgradeAmount() : amount;
}

void UpgradeUI::ShowTitle()
{
    const Workstation station = workArea->Workstation();
    engine::ui::ApplyStyle(*sign, WorkAreaStyle(station));
    const std::string name = production::ToLocalizedString(station);
    title->SetText(
        station == Workstation::Platform ? foundation::FormatText(name, workArea->FloorNumber() + 1) : name);
}

void UpgradeUI::Refresh()
{
    level->SetText(std::to_string(workArea->Level()));
    crew->SetText(
        foundation::FormatText(foundation::Translate("Main/label_workers"), workArea->SlotsCount()));
    UpdateButton();
    shownAmount = CurrentUpgradeAmount();
    info->Setup(*workArea, std::max(1, shownAmount));
    ShowMilestone();
}

void UpgradeUI::UpdateButton()
{
    amounts->ShowMaxAmount(workArea->MaxUpgradeAmount());
    const bool isMax = workArea->IsMaxLevel();
    verb->Owner().SetActive(!isMax);
    gain->Owner().SetActive(!isMax);
    costIcon->SetActive(!isMax);
    if (isMax) {
        cost->SetText(foundation::Translate("Main/upgrade_ui_maximum_level"));
        SetPayable(*buy, false);
        return;
    }
    // Nothing affordable: the price of one level tells what is missing.
    const int levels = std::max(1, CurrentUpgradeAmount());
    const foundation::Number price = workArea->GetUpgradeCost(levels);
    gain->SetText("+" + std::to_string(levels));
    cost->SetText(economy::CoinText(price));
    SetPayable(*buy, workArea->Mission().wallet->CanSpend(price) &&
                         workArea->Level() + levels <= workArea->Balance().kind->maxLevel);
}

void UpgradeUI::ShowMilestone()
{
    const economy::WorkAreaBalance& balance = workArea->Balance();
    const int now = workArea->Level();
    const int amount = CurrentUpgradeAmount();
    const bool isMax = workArea->IsMaxLevel();
    const int rewardLevel = std::max(balance.nextBoostLevel, now + amount);
    const auto& increases = balance.kind->workerCountIncreaseLevels;
    const auto extraWorkers = std::ranges::count_if(
        increases, [&](int reached) { return now < reached && reached <= rewardLevel; });
    milestone->Setup({now, now + amount, isMax ? now - 1 : balance.previousBoostLevel,
                      isMax ? now : balance.nextBoostLevel, isMax, static_cast<int>(extraWorkers),
                      workArea->GetHardCurrencyRewardAmount(rewardLevel)});
}

void UpgradeUI::Celebrate()
{
    constexpr float largest = 1.15f;
    pop.Stop();
    pop = Start(engine::ui::Pop(sign->rect, largest));
    info->Celebrate();
}

void UpgradeUI::Upgrade()
{
    // The wallet compares the digits that the player sees: it may pay for a level that "max" doesn't count.
    if (workArea->UpgradeFloor(std::max(1, CurrentUpgradeAmount()))) {
        PlaySound(Sound::UpgradeButton);
    }
}

} // namespace ui

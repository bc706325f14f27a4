#include "screens/hangar/work_area_states.h"

#include "economy/currency/currency.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/settings/tuning.h"
#include "foundation/text/localization.h"
#include "production/crews/bottlenecks.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "screens/hangar/work_area_ui.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/widgets/price_look.h"

#include <algorithm>
#include <array>
#include <string>
#include <utility>

namespace ui {

REGISTER_COMPONENT(WorkAreaLockedStateUI);
REGISTER_COMPONENT(WorkAreaUnlockedStateUI);
REGISTER_COMPONENT(WorkAreaWarningStateUI);

using core::Workstation;
using foundation::Number;
namespace Settings = foundation::Settings::UpgradeWorkArea;

void WorkAreaStateUI::Setup(production::BaseWorkArea& itsArea)
{
    area = &itsArea;
}

void WorkAreaStateUI::SetInteractable(bool to)
{
    interactable = to;
    if (IsRunning()) {
        Evaluate();
    }
}

void WorkAreaStateUI::OnCreate()
{
    button = Owner().Get<engine::ui::Button>();
}

void WorkAreaStateUI::OnEnable()
{
    Follow();
    Evaluate();
}

void WorkAreaStateUI::OnDisable()
{
    subscriptions.Clear();
}

// Locked

namespace {

std::vector<production::BaseWorkArea*> EarlierInChain(const production::BaseWorkArea& area)
{
    const production::Mission& mission = area.Mission();
    switch (area.Workstation()) {
    case Workstation::Deliverer:
        return {};
    case Workstation::Elevator:
        return {mission.deliverer.Get()};
    case Workstation::Platform:
        break;
    }
    return {mission.deliverer.Get(), mission.elevator.Get()};
}

} // namespace

void WorkAreaLockedStateUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Coin", coin);
    parts.Bind("Price", price);
}

void WorkAreaLockedStateUI::Follow()
{
    if (WorkArea().Workstation() == Workstation::Elevator) {
        // It stands at the screen's edge: however long the price, its button grows to the other side.
        constexpr float overhang = 36;
        engine::ui::Rect& rect = *Owner().rect;
        rect.SetAnchor({0, 0.5f});
        rect.SetPivot({0, 0.5f});
        rect.SetPosition({-overhang, 0});
    }
    subscriptions += WorkArea().Mission().wallet->OnChange.Subscribe([this](const Number&) { Evaluate(); });
    subscriptions += Button().OnClick.Subscribe([this] { WorkArea().Unlock(); });
    for (production::BaseWorkArea* earlier : EarlierInChain(WorkArea())) {
        subscriptions += earlier->OnUnlock.Subscribe([this] { Evaluate(); });
    }
    RefreshUnlockCost();
}

void WorkAreaLockedStateUI::OnPresent()
{
    if (WorkArea().UnlockCost() != shownCost) {
        RefreshUnlockCost();
    }
}

void WorkAreaLockedStateUI::RefreshUnlockCost()
{
    shownCost = WorkArea().UnlockCost();
    const bool isFree = shownCost == Number::Zero;
    coin->SetActive(!isFree);
    price->SetText(isFree ? foundation::Translate("Main/label_free") : economy::CoinText(shownCost));
    Evaluate();
}

void WorkAreaLockedStateUI::Evaluate()
{
    const bool payable = Interactable() && WorkArea().Mission().wallet->CanSpend(WorkArea().UnlockCost());
    SetPayable(Button(), payable);
    // One at a time asks to be bought, in the order in which the goods go.
    const bool asks = payable && std::ranges::none_of(EarlierInChain(WorkArea()), [](const auto* earlier) {
                          return earlier->IsLocked();
                      });
    Owner().Get<engine::ui::Motion>()->SetEnabled(asks);
    engine::ui::ApplyStyle(Owner(), asks ? "glow" : "softShadow");
}

// Unlocked

namespace {

struct ArrowLook {
    const char* icon;
    const char* style;
};
// For the levels of MinUpgradesPerIndicator.
constexpr std::array Arrows{ArrowLook{"up1", "upgradeArrow"}, ArrowLook{"up2", "upgradeArrow"},
                            ArrowLook{"up3", "upgradeArrowMany"}};

} // namespace

void WorkAreaUnlockedStateUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Level", level);
    parts.Bind("Arrow", arrow);
    parts.Bind("ArrowIcon", arrowIcon);
    parts.Bind("Sign", sign);
}

void WorkAreaUnlockedStateUI::OnCreate()
{
    WorkAreaStateUI::OnCreate();
    repeater = Owner().Get<ButtonClickRepeater>();
}

void WorkAreaUnlockedStateUI::Follow()
{
    production::BaseWorkArea& area = WorkArea();
    subscriptions +=
        area.Mission().wallet->OnChange.Subscribe([this](const Number&) { isArrowStale = true; });
    subscriptions += area.OnLevelUpgrade.Subscribe([this](int levels) {
        Evaluate();
        if (levels > 0) {
            constexpr float largest = 1.15f;
            pop.Stop();
            pop = Start(engine::ui::Pop(Owner().rect, largest));
        }
    });
    subscriptions += Button().OnClick.Subscribe([this] { Owner().FindAbove<WorkAreaUI>()->OnClick(); });
    subscriptions += repeater->OnRepeatClick.Subscribe([this] { Upgrade(); });
    // The finger would hide the number.
    subscriptions += repeater->OnRepeatClickEnd.Subscribe([this] { level->Area().SetLift(0); });
    if (const auto& bottlenecks = area.Mission().bottlenecks) {
        subscriptions += bottlenecks->OnBottleneckStateChanged.Subscribe(
            [this](Workstation, bool) { EvaluateBottleneck(); });
    }
    EvaluateBottleneck();
}

void WorkAreaUnlockedStateUI::OnPresent()
{
    if (isArrowStale) {
        Evaluate();
    }
}

void WorkAreaUnlockedStateUI::Upgrade()
{
    constexpr float aboveTheFinger = 90;
    level->Area().SetLift(aboveTheFinger);
    if (WorkArea().UpgradeFloor(1)) {
        PlaySound(Sound::UpgradeButtonShort);
    }
}

void WorkAreaUnlockedStateUI::Evaluate()
{
    isArrowStale = false;
    production::BaseWorkArea& area = WorkArea();
    Button().SetInteractable(Interactable());
    level->SetText(std::to_string(area.Level()));

    const int affordable = area.IsMaxLevel() ? 0 : area.MaxUpgradeAmount();
    const auto arrows = static_cast<int>(std::ranges::count_if(
        Settings::MinUpgradesPerIndicator, [affordable](int levels) { return affordable >= levels; }));
    if (arrows != shownArrows) {
        const bool isNew = shownArrows == 0;
        shownArrows = arrows;
        arrow->SetActive(arrows > 0);
        if (arrows > 0) {
            const ArrowLook& look = Arrows[static_cast<std::size_t>(arrows - 1)];
            arrowIcon->SetSource(look.icon);
            engine::ui::ApplyStyle(*arrow, look.style);
        }
        if (arrows > 0 && isNew) {
            Start(engine::ui::Appear(arrow->rect));
        }
    }
    if (area.IsMaxLevel()) {
        EvaluateBottleneck();
    }
}

bool WorkAreaUnlockedStateUI::IsBottleneckShown() const
{
    return sign->IsActive();
}

void WorkAreaUnlockedStateUI::EvaluateBottleneck()
{
    const production::BaseWorkArea& area = WorkArea();
    sign->SetActive(area.Workstation() != Workstation::Platform && !area.IsMaxLevel() &&
                    production::KnownBottleneck(area.Mission()) == area.Workstation());
}

// Warning

void WorkAreaWarningStateUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("WarningBar", bar);
    parts.Bind("WarningIcon", icon);
}

void WorkAreaWarningStateUI::Follow()
{
    if (WorkArea().Workstation() == Workstation::Elevator) {
        constexpr float besideCabin = -116; // which is stuck anywhere
        Owner().rect->SetPosition({besideCabin, 0});
    }
    subscriptions += Button().OnClick.Subscribe([this] { OnTap(); });
}

void WorkAreaWarningStateUI::Evaluate()
{
    Button().SetInteractable(Interactable());
}

} // namespace ui

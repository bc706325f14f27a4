#include "screens/hangar/payload_ui.h"

#include "core/game_info.h"
#include "core/tutorial_progress.h"
#include "economy/balance/game_balance.h"
#include "economy/currency/currency.h"
#include "engine/render/particles.h"
#include "engine/ui/anchors.h"
#include "engine/ui/canvas.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/format/value_format.h"
#include "foundation/number/mathp.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/crews/work_areas.h"
#include "production/mission/hangar.h"
#include "production/mission/mission.h"
#include "production/mission/mission_end.h"
#include "production/mission/objective_manager.h"
#include "production/rocket/payload.h"
#include "production/rocket/rocket.h"
#include "production/rocket/rocket_manager.h"
#include "production/rocket/rocket_transport.h"
#include "ui/hud/persistent_ui.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/currency_confirmation_ui.h"
#include "ui/widgets/price_look.h"

#include <fmt/format.h>

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(PayloadUI);

using foundation::Number;
using foundation::Translate;

namespace {

// From the foot of the rocket's tip.
constexpr glm::vec3 BesidePayload{-2.1f, 2, 0}; // the crane's driver can look out below
constexpr glm::vec3 BeforeHull{-1.55f, 2, 0};   // clear of the tower

engine::Object& PivotOn(production::Rocket& rocket, const glm::vec3& place)
{
    engine::Object& pivot = engine::Object::Create("PayloadPivot", &rocket.Owner());
    pivot.SetWorldPosition(rocket.Top() + place);
    return pivot;
}

} // namespace

void PayloadUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Title", title);
    parts.Bind("Resource", resource);
    parts.Bind("Prices", prices);
    parts.Bind("Buy", buy);
    parts.Bind("Buy/Price", price);
    parts.Bind("Skip", skip);
    parts.Bind("Skip/Price", skipPrice);
}

void PayloadUI::Setup(production::Mission& itsMission, production::Payload& itsPayload)
{
    mission = itsMission;
    payload = itsPayload;
    tip = &PivotOn(mission->rocket->Rocket(), BesidePayload);
    hull = &PivotOn(mission->rocket->Rocket(), BeforeHull);

    // It rides along with the rocket until that has arrived at the tower.
    auto& transport = *mission->transport;
    auto& anchor = *Owner().Get<engine::ui::WorldSpaceAnchor>();
    anchor.SetPivot(tip.Get());
    headroom = anchor.headroom;
    anchor.SetDynamicPivot(!transport.HasReachedDestination());
    subscriptions += transport.OnDestinationReached.Subscribe([&anchor] { anchor.SetDynamicPivot(false); });

    subscriptions += mission->wallet->OnChange.Subscribe([this](const Number&) { Evaluate(); });
    subscriptions += mission->objectives->OnUpdateProgress.Subscribe(
        [this](const Number&, const Number&) { EvaluateVisibility(); });
    subscriptions += payload->OnUpgradeCostChanged.Subscribe([this] { ShowPrices(); });
    subscriptions += payload->OnPayloadDestroyed.Subscribe([this] { Owner().Destroy(); });
    buy->OnClick.Always([this] {
        if (payload && payload->BuyPayload()) {
            Puff();
        }
    });
    subscriptions += hidden.OnChange().Subscribe([this] { EvaluateVisibility(); });
    skip->OnClick.Always([this] { BuyWithHardCurrency(); });

    if (mission->info->HangarId().IsSeasonal()) {
        title->SetText(Translate("Main/payload_popup_confirm_title"));
        resource->Owner().SetActive(false);
        buy->Owner().Child("Icon")->Get<engine::ui::Picture>()->SetSource(
            CurrencyPicture(mission->wallet->CurrencyType()));
    } else {
        ShowWhatItBrings();
        if (!core::Tutorial().InProgress(core::TutorialSequenceId::Main)) {
            engine::ui::ApplyStyle(skip->Owner(), "glow");
        }
    }
    ShowPrices();
    EvaluateVisibility();
}

void PayloadUI::OnPresent()
{
    const engine::Camera* camera = engine::Camera::Main();
    if (!tip || !camera) {
        return;
    }
    // It comes in with the rocket, not before it.
    constexpr float lastSeen = 0.98f;
    constexpr float fullySeen = 0.86f;
    const glm::vec2 seen = camera->ToPicture(tip->WorldPosition()).at;
    Owner().rect->SetAlpha(
        foundation::Mathfx::Hermite(0.0f, 1.0f, (lastSeen - seen.x) / (lastSeen - fullySeen)));

    // Before the tower's batteries reach it; and back a little later, so that it never flutters.
    const float above = engine::ui::FromPicture(seen).y - engine::ui::PictureBounds().max.y + headroom;
    if (isBeforeHull ? above < 0 : above > 30) {
        HangBeforeHull(!isBeforeHull);
        Start(engine::ui::Pop(Owner().rect));
    }
}

// While the payload itself is above the picture, its price hangs before the rocket, one button under the
// other: so it leaves the crews alone. The badges hang at the same edge of the screen.
void PayloadUI::HangBeforeHull(bool to)
{
    constexpr float gap = 96;
    isBeforeHull = to;
    engine::ui::ApplyStyle(Owner(), to ? "payloadBeforeHull" : "payloadBeside");
    engine::ui::ApplyStyle(*prices, to ? "Column" : "Row");
    Owner().rect->SetPivot({to ? 0 : 1, Owner().rect->Place().pivot.y});
    auto& anchor = *Owner().Get<engine::ui::WorldSpaceAnchor>();
    anchor.SetPivot(to ? hull.Get() : tip.Get());
    const PersistentUI* hud = PersistentUI::Current();
    anchor.headroom = to && hud ? std::max(headroom, engine::ui::PictureBounds().max.y -
                                                         hud->Badges().rect->CanvasBounds().min.y + gap)
                                : headroom;
    if (!mission->info->HangarId().IsSeasonal()) {
        ShowWhatItBrings();
    }
}

void PayloadUI::ShowWhatItBrings()
{
    const int supplies = production::SuppliesOf(*mission->info);
    title->SetText(isBeforeHull
                       ? fmt::format("+{}", supplies)
                       : foundation::FormatText(Translate("Main/resource_payload_general"), supplies));
    resource->SetSource(ResourcePicture(mission->Terms().resourceRewardType));
}

void PayloadUI::ShowPrices()
{
    price->SetText(economy::CoinText(payload->Cost()));
    skipPrice->SetText(foundation::NumberFormatter::ToSpacedThousandString(payload->HardCurrencyCost()));
    skip->Owner().SetActive(payload->HardCurrencyCost() > 0);
    Evaluate();
}

void PayloadUI::Evaluate()
{
    const bool payable = mission->wallet->CanSpend(payload->Cost());
    SetPayable(*buy, payable);
    buy->Owner().Get<engine::ui::Motion>()->SetEnabled(payable);
}

void PayloadUI::EvaluateVisibility()
{
    const core::GameInfo& info = *mission->info;
    const bool isDue =
        !info.HangarId().IsSeasonal() || info.SeasonCurrentObjective() >= info.SeasonGoalObjective() - 1;
    Owner().SetActive(isDue && !hidden.IsHeld());
    // A rocket that lacks nothing else asks for it wherever the player is looking.
    Owner().Get<engine::ui::WorldSpaceAnchor>()->verticalCull =
        !mission->objectives->RocketBuild().IsComplete();
}

void PayloadUI::BuyWithHardCurrency()
{
    auto& confirmation = *PersistentUI::Current()->Find<CurrencyConfirmationUI>();
    const engine::Ref<PayloadUI> self = this;
    confirmation.ShowConfirmation(
        Translate("Main/payload_popup_confirm_title"), Translate("Main/payload_hard_currency_confirmation"),
        [self, cost = payload->HardCurrencyCost()] {
            return economy::Currency(self ? self->payload->HardCurrencyCost() : cost,
                                     core::CurrencyType::Hard);
        },
        [self] {
            if (self && self->payload->BuyPayloadHardCurrency(self->tip->WorldPosition())) {
                self->Puff();
            }
        });
}

void PayloadUI::Puff() const
{
    engine::Object& puff = engine::Object::Create("PayloadPuff", tip.Get());
    puff.Add<engine::ParticleEmitter>("unlock_burst");
}

} // namespace ui

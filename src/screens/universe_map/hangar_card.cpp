#include "screens/universe_map/hangar_card.h"

#include "boosts/incidents/incident_manager.h"
#include "core/session.h"
#include "economy/balance/balance_database.h"
#include "economy/balance/hangar_name.h"
#include "economy/currency/currency.h"
#include "engine/scene/now.h"
#include "engine/ui/anchors.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/number/mathp.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/camera/camera_drag.h"
#include "production/leaders/leader.h"
#include "production/mission/hangar.h"
#include "progression/map/hangar_preview.h"
#include "screens/universe_map/universe_map.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/hangar_income.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/launches_to_go.h"
#include "ui/widgets/price_ui.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ui {

REGISTER_COMPONENT(HangarCard);

using foundation::Translate;
using progression::HangarState;

void HangarCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Waiting", waiting);
    parts.Bind("ForSale", forSale);
    parts.Bind("New", isNew);
    parts.Bind("Unlocked", unlocked);
    parts.Bind("Launches", launches);
    parts.Bind("Buy", buy);
    parts.Bind("Enter", enter);
    parts.Bind("Unlocked", open);
    parts.Bind("Leader", leader);
    parts.Bind("Portrait", portrait);
    parts.Bind("Income", income);
    parts.Bind("WhileAway", whileAway);
    parts.Bind("AwayIncome", awayIncome);
    parts.Bind("Rocket", rocket);
    parts.Bind("RocketText", rocketText);
    parts.Bind("Warning", warning);
}

void HangarCard::Setup(UniverseMap& itsMap, Planet& itsPlanet)
{
    map = itsMap;
    planet = itsPlanet;
    place = progression::Places().GetHangarBalance(planet->hangar);
    Owner().SetName(planet->hangar.ToString());
    auto& anchor = *Owner().Get<engine::ui::WorldSpaceAnchor>();
    anchor.camera = map->Drag().Owner().Get<engine::Camera>();
    anchor.SetPivot(&planet->CardPivot());
    for (engine::Object* look : {waiting.Get(), forSale.Get(), isNew.Get(), unlocked.Get()}) {
        look->Child("Name")->Get<engine::ui::Text>()->SetText(economy::ToLocalizedName(planet->hangar));
    }
    buy->Owner().Get<PriceUI>()->SetCost({place->unlockCost, core::CurrencyType::Soft});
    buy->OnClick.Always([this] { map->UnlockHangar(planet->hangar); });
    for (engine::ui::Button* way : {enter.Get(), open.Get()}) {
        way->OnClick.Always([this] {
            PlaySound(Sound::ShowPopup);
            map->ChangeHangar(planet->hangar);
        });
    }
    planet->OnClick.Always([this] {
        // What can't be entered yet shows what it takes.
        for (engine::Object* look : {waiting.Get(), forSale.Get()}) {
            if (look->IsActive()) {
                Start(engine::ui::Pop(look->rect));
            }
        }
    });
    planet->OnStateChange.Always([this] {
        if (IsRunning()) {
            Evaluate();
        }
    });
}

void HangarCard::SetInView(bool to)
{
    to = to && !hidden.IsHeld();
    if (to != Owner().IsActiveSelf()) {
        Owner().SetActive(to);
        if (to) {
            Owner().Get<engine::ui::WorldSpaceAnchor>()->FollowPivot(); // in this very frame
        }
    }
}

void HangarCard::OnEnable()
{
    if (planet) {
        Evaluate();
        Start(BounceIn());
    }
}

HangarState HangarCard::State() const
{
    // A hangar that nobody works in yet has nothing to tell.
    const core::GameInfo* info = core::GameSession::Current()->Hangar(planet->hangar);
    return planet->State() == HangarState::Unlocked && info && info->Deliverer()->locked ? HangarState::New
                                                                                         : planet->State();
}

engine::ui::Button& HangarCard::MainButton() const
{
    return State() == HangarState::Locked ? *buy : State() == HangarState::New ? *enter : *open;
}

void HangarCard::Evaluate()
{
    following.Stop();
    core::GameSession& session = *core::GameSession::Current();
    const HangarState state = State();
    const int missing = progression::RocketsUntilSale(*place);
    waiting->SetActive(state == HangarState::Locked && missing > 0);
    forSale->SetActive(state == HangarState::Locked && missing == 0);
    isNew->SetActive(state == HangarState::New);
    core::GameInfo* info = state == HangarState::Unlocked ? session.Hangar(planet->hangar) : nullptr;
    unlocked->SetActive(info != nullptr);
    launches->SetText(LaunchesToGo(missing));
    if (info) {
        ShowUnlocked(*info);
        following = Start(FollowHangar(*info));
    }
}

void HangarCard::ShowUnlocked(const core::GameInfo& info)
{
    const core::HangarSession* session = core::HangarSession::Current();
    const bool isHere = session && &session->Info() == &info;
    engine::ui::ApplyStyle(*unlocked, isHere ? "hangarHere" : "hangarElsewhere");
    const production::SuperWorker& boss = production::Hangar::Of(info).SuperWorker();
    const bool hasLeader = !boss.IsDefault();
    leader->SetActive(hasLeader);
    if (hasLeader) {
        portrait->SetSource(ItemPicture(boss.Id()));
    }
}

void HangarCard::OnPresent()
{
    // Cards float in space as well, each in its own time.
    constexpr double length = 5;
    constexpr float height = 0.045f;
    const double time =
        engine::RealNow() / length + planet->hangar.planet * 0.37 + planet->hangar.hangar * 0.21;
    Owner().Get<engine::ui::WorldSpaceAnchor>()->offset.y =
        height * static_cast<float>(std::sin(2 * std::numbers::pi * (time - std::floor(time))));
}

engine::Routine HangarCard::FollowHangar(core::GameInfo& info)
{
    for (;;) {
        ShowProgress(info);
        co_await engine::RealSeconds{1};
    }
}

void HangarCard::ShowProgress(const core::GameInfo& info)
{
    const auto preview = progression::HangarPreview::Of(info);
    income->SetText(HangarIncome(preview));
    whileAway->SetActive(preview.awayPerSecond > foundation::Number::Zero);
    awayIncome->SetText(preview.awayPerSecond.ToNiceString(false, "0.00") + "/" +
                        Translate("Main/time_format_second"));
    rocket->SetValue(preview.built);
    rocketText->SetText(preview.isReadyToLaunch ? Translate("Main/main_ui_launch") : "");
    warning->SetActive(core::Get<boosts::IncidentManager>().Find(info.HangarId()) != nullptr);
    engine::ui::ApplyStyle(rocket->Owner(), preview.isReadyToLaunch ? "goalComplete" : "goal");
}

// Grows a little too far at first.
engine::Routine HangarCard::BounceIn()
{
    constexpr double duration = 0.5;
    static constexpr float small = 0.5f; // a finger finds it already
    const auto grow = [this](float share) {
        Owner().rect->SetScale(foundation::Mathfx::Berp(small, 1.0f, share));
    };
    grow(0);
    co_await engine::During{duration, grow};
}

} // namespace ui

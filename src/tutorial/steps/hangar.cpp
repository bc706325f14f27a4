#include "tutorial/steps/hangar.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/remote_settings.h"
#include "engine/scene/now.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/crews/work_areas.h"
#include "production/crews/work_bench.h"
#include "production/launch/is_launching.h"
#include "production/mission/mission.h"
#include "production/rocket/payload.h"
#include "screens/boost_hub/income_boost_floor.h"
#include "screens/hangar/rocket_ui.h"
#include "screens/upgrade/upgrade_ui.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/feedback/ui_fake_particles.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>
#include <utility>

namespace tutorial {

using foundation::Number;
using production::HangarCameraManager;

namespace {

const Spot Payload("PayloadUI");
const Spot BuyPayload("PayloadUI/Buy");
const Spot Launch("ObjectiveManagerUI/Launch");
const Spot CloseUpgrade("UpgradePanel/Close");
const Spot WayBack("Footer/{}/Return");

constexpr float GlideSeconds = 0.3f;

void GlideTo(glm::vec2 place)
{
    const auto* camera = core::Find<HangarCameraManager>();
    // Whoever trains a crew looks at that one, and in flight the camera goes with the rocket.
    if (camera && !production::IsLaunching() &&
        !ui::PersistentUI::Current()->Find<ui::UpgradeUI>()->IsOpen()) {
        camera->Drag().AnimateToPosition(place, GlideSeconds);
    }
}

} // namespace

Guide::Condition InMission(std::function<bool(const production::Mission&)> ask)
{
    return [ask = std::move(ask)] {
        const auto* mission = core::Find<production::Mission>();
        return mission && ask(*mission);
    };
}

int RocketsLaunched()
{
    return core::GameSession::Current()->Model().totalRocketsLaunched;
}

ui::WorkAreaUI* ButtonOf(const production::BaseWorkArea& area)
{
    const auto* buttons = core::Find<ui::RocketUI>();
    return buttons ? buttons->Find(area) : nullptr;
}

void LookAt(const production::BaseWorkArea& area)
{
    GlideTo(glm::vec2(area.Owner().WorldPosition()));
}

void LookAtTop()
{
    if (const auto* camera = core::Find<HangarCameraManager>()) {
        GlideTo(camera->Drag().Bounds().safe.max);
    }
}

void LookAtBatteries()
{
    if (const auto* display = core::Get<production::Mission>().Owner().Find<ui::IncomeBoostFloor>()) {
        GlideTo(glm::vec2(display->Owner().WorldPosition()));
    }
}

bool IsPayloadOpen(const production::Mission& mission)
{
    return mission.payload && mission.objectives &&
           mission.objectives->IsIn(core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState);
}

bool CanPayPayload(const production::Mission& mission)
{
    return IsPayloadOpen(mission) && mission.wallet->CanSpend(mission.payload->Cost());
}

engine::Routine LeadToPayload(Guide& guide, std::string term)
{
    const auto isBought =
        InMission([](const production::Mission& mission) { return !IsPayloadOpen(mission); });
    const auto canPay = InMission(CanPayPayload);
    const auto hasSaved = [=] { return isBought() || canPay(); };
    if (!hasSaved()) {
        const auto frame = guide.PointAt({.targets = {Payload}, .framed = true});
        if (!term.empty()) {
            co_await guide.Remark({.term = std::exchange(term, {}), .needless = hasSaved});
        }
        co_await engine::Until{hasSaved};
    }
    co_await guide.Lead({.targets = {BuyPayload}, .term = std::move(term), .look = LookAtTop},
                        [=] { return isBought() || !canPay(); });
}

bool IsReadyToLaunch(const production::Mission& mission)
{
    return mission.objectives &&
           mission.objectives->IsIn(core::ObjectiveStateEnum::RocketLaunchObjectiveState);
}

bool CanLaunch()
{
    static const auto isReady = InMission(IsReadyToLaunch);
    return isReady() && (Guide::IsCalm() || ui::PersistentUI::Current()->Find<ui::UpgradeUI>()->IsOpen());
}

engine::Routine LeadToLaunch(Guide& guide, std::string term, Guide::Condition isAway)
{
    // The button can't be pushed beside a crew's panel, whenever the player opens one. Then he hears of it
    // once more afterwards, unless he had time to read. Who goes on training his crews is left in peace.
    constexpr double aLook = 3;
    const auto* panel = ui::PersistentUI::Current()->Find<ui::UpgradeUI>();
    for (int chances = 2; chances > 0 && !isAway(); --chances) {
        co_await guide.Lead({.targets = {CloseUpgrade}}, [=] { return isAway() || !panel->IsOpen(); });
        const double start = engine::Now();
        co_await guide.Lead({.targets = {Launch}, .term = term}, [=] { return isAway() || panel->IsOpen(); });
        if (engine::Now() > start + aLook) {
            break;
        }
    }
    co_await guide.Lead({.targets = {Launch, CloseUpgrade}}, isAway);
}

engine::Routine LeadBack(Guide& guide, ui::CommandTableTab& (ui::CommandTableUI::*tab)() const,
                         std::string name)
{
    constexpr double aLook = 3;
    const auto& page = (ui::PersistentUI::Current()->Find<ui::CommandTableUI>()->*tab)();
    if (page.IsOpen()) {
        co_await engine::Seconds{aLook};
        co_await guide.Lead({.targets = {WayBack.For(name)}}, [&page] { return !page.IsOpen(); });
    }
}

void Stock(production::BaseWorkArea& area)
{
    production::WorkBench* bench = area.WorkBenchSource();
    if (bench && !bench->infiniteSource) {
        bench->IncrementLoad(area.Balance().loadCapacity *
                             std::max(1, economy::RemoteSettings::Tutorial::TutorialWorkCycleCount.Value()));
    }
}

void TopUp(Guide& guide, const Number& amount, int substep)
{
    if (guide.Substep() >= substep) {
        return;
    }
    guide.Substep() = substep;
    economy::NumberWallet& wallet = *core::Get<production::Mission>().wallet;
    if (wallet.Current() < amount) {
        // In sight, or he wonders where it came from.
        wallet.Earn(amount - wallet.Current(), economy::CurrencyEarnSource::Tutorial,
                    ui::PositionOf(*ui::PersistentUI::Current()->Owner().rect));
    }
}

} // namespace tutorial

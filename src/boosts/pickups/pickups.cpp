#include "boosts/pickups/pickups.h"

#include "core/session.h"
#include "economy/openings.h"
#include "economy/player/player.h"
#include "engine/render/particles.h"
#include "engine/scene/object.h"
#include "engine/ui/touch.h"
#include "foundation/random/random_provider.h"
#include "production/crews/work_areas.h"
#include "production/crews/worker.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "production/view/income_texts.h"
#include "services/play_statistics.h"

namespace boosts {

using economy::CurrencyEarnSource;
using foundation::Number;
using production::Worker;

namespace {

foundation::RandomProvider& Random()
{
    return foundation::RandomProvider::Instance();
}

} // namespace

void Pickups::Setup(production::Mission& itsMission)
{
    mission = itsMission;
    burst =
        engine::Object::Create("PickupBurst", &Owner()).Add<engine::ParticleEmitter>("work_complete", false);
    for (production::BaseWorkArea* area : production::WorkAreasOf(itsMission)) {
        if (area->Workstation() != core::Workstation::Elevator) { // he never leaves his cage
            Follow(*area);
        }
    }
}

// One sweep of a finger gathers all that lies on its way.
void Pickups::OnUpdate()
{
    for (const engine::input::Touch& touch : engine::input::Touches::Get().All()) {
        Pickup* swept = touch.dragged && touch.over ? touch.over->Get<Pickup>() : nullptr;
        if (swept) {
            swept->Take();
        }
    }
}

void Pickups::Follow(production::BaseWorkArea& area)
{
    const auto follow = [this](Worker& worker) {
        worker.OnLoadWorkedOff.Always(
            [this](Worker& who, const Number& load, int trip) { Consider(who, load, trip); });
    };
    for (const engine::Ref<Worker>& worker : area.Workers()) {
        follow(*worker);
    }
    area.OnWorkerCreated.Always(follow);
}

void Pickups::Consider(const Worker& worker, const Number& load, int trip)
{
    const production::BaseWorkArea& area = worker.WorkArea();
    if (mission->objectives->IsIn(core::ObjectiveStateEnum::RocketBuildObjectiveState) &&
        economy::IsOpen(economy::Opening::Pickups) &&
        Random().Value() <= PickupRules::Of(area).ChanceOn(trip, area.WorkerCount())) {
        Drop(worker, load);
    }
}

void Pickups::Drop(const Worker& worker, const Number& load)
{
    engine::Ref<Pickup>& item = items[next];
    next = (next + 1) % items.size();
    if (!item) {
        item = engine::Object::Create("Pickup", &Owner()).Add<Pickup>();
        item->OnTaken.Always([this](const Pickup& taken) { Pay(taken); });
    }
    const PickupRules rules = PickupRules::Of(worker.WorkArea());
    const bool isCash = Random().Value() <= rules.cashChance;
    item->Drop(isCash                   ? Pickup::Kind::Cash
               : mission->IsFuelPhase() ? Pickup::Kind::Fuel
                                        : Pickup::Kind::Crate,
               worker.Owner().WorldPosition(), load, rules);
}

void Pickups::Pay(const Pickup& taken)
{
    core::Get<services::PlayStatistics>().CollectDropItem();
    const glm::vec3 place = taken.Owner().WorldPosition();
    if (taken.What() == Pickup::Kind::Cash) {
        economy::Player& player = economy::Player::Current();
        player.piggyBank.Earn(1, place);
        player.hardCurrencyWallet.Earn(1, CurrencyEarnSource::DropItem, place);
        mission->events->OnPickup({.isCash = true, .amount = Number::One});
        return;
    }
    const glm::vec2 range = taken.Rules().prize;
    const Number prize = taken.Load() * static_cast<double>(Random().Range(range.x, range.y));
    mission->wallet->EarnSilent(prize, CurrencyEarnSource::DropItem);
    burst->Owner().SetWorldPosition(place);
    burst->Play();
    if (auto* texts = Owner().Get<production::IncomeTexts>()) {
        texts->Show(prize, place);
    }
    mission->events->OnPickup({.isFuel = taken.What() == Pickup::Kind::Fuel, .amount = prize});
}

} // namespace boosts

#include "boosts/gifts/gift_bringer.h"

#include "boosts/actors/instant_boost_manager.h"
#include "boosts/analytics.h"
#include "boosts/gifts/gift_manager.h"
#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "engine/render/animator.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "engine/ui/collider.h"
#include "foundation/data/enum.h"
#include "production/mission/mission.h"
#include "production/view/hangar_scenery.h"

#include <cmath>
#include <numbers>

namespace boosts {

using engine::Object;
using engine::Routine;

void GiftBringer::Embody(const char* model, float size)
{
    Object& figure = Object::Create("Body", &Owner());
    figure.SetScale(size);
    body = figure.Add<engine::ModelRenderer>(model);
    animator = figure.Add<engine::Animator>();
}

void GiftBringer::OnPointerClick()
{
    interactable = false;
    gift = core::Get<GiftManager>().Draw();
    HandOver();
}

void GiftBringer::Report(bool wasMet)
{
    Analytics::RandomRewardResult result{.actor = Name(), .interacted = wasMet, .claimed = claimed};
    if (gift) {
        result.prize = gift->plain.value;
        result.prizeType = foundation::EnumName(gift->type);
        result.tier = gift->tier;
        result.hasBonus = gift->HasBonus();
        result.isFree = gift->isFree;
    }
    Analytics::RandomReward(result);
}

// The crane

PrizeCrane& PrizeCrane::Make(double visitSeconds)
{
    // Below the roof, with which it rises when a floor is opened.
    production::HangarScenery& scenery = *core::Get<production::Mission>().scenery;
    Object& object = Object::Create("PrizeCrane", &scenery.Top(), false);
    auto& crane = object.Add<PrizeCrane>();
    crane.Embody("prize_crane", 0.8f);
    auto& touch = object.Add<engine::input::Collider>();
    touch.centre = {0, -1.2f, 0};
    touch.size = {4, 4.4f, 2};

    const production::ActorPlace place = scenery.Places(production::Pastime::Drive).front();
    const glm::vec3 roof = scenery.Top().WorldPosition();
    crane.start = crane.OutOfPicture(place.at, place.fromLeft) - roof;
    object.SetPosition(crane.start);
    object.SetActive(true);

    auto& boosts = core::Get<IncomeBoostManager>();
    crane.subscriptions += boosts.OnBoostActivated.Subscribe([&crane] { crane.ShowDogSign(); });
    crane.subscriptions += boosts.OnBoostExpired.Subscribe([&crane] { crane.ShowDogSign(); });
    crane.ShowDogSign();
    // A little longer than the visit: nobody sees it vanish on its way back.
    crane.Live(crane.CrossTheSky(visitSeconds / 2));
    return crane;
}

void PrizeCrane::ShowDogSign()
{
    body->ShowNode("DogSign", core::Get<InstantBoostManager>().ActiveBoost() != nullptr);
}

Routine PrizeCrane::CrossTheSky(double secondsOneWay)
{
    constexpr float brakeSeconds = 0.5f;
    const glm::vec3 turningPoint{-start.x - 6, start.y, start.z}; // where it is still seen
    animator->Play("Fly");
    co_await MoveTo(turningPoint, secondsOneWay, engine::ease::InOutSine, brakeSeconds);
    co_await MoveTo(start, secondsOneWay, engine::ease::InOutSine, brakeSeconds);
}

void PrizeCrane::HandOver()
{
    animator->AddState({.name = "Brake", .clip = "Arrive"});
    animator->AddState({.name = "LetDown", .clip = "Lower"});
    animator->CrossFade("Brake", 0.2f);
    Start([this]() -> Routine {
        co_await engine::Seconds{0.4}; // it has stopped
        animator->CrossFade("LetDown", 0.3f);
    });
}

Routine PrizeCrane::GoAway()
{
    if (claimed) {
        body->ShowNode("Crate", false);
    }
    animator->CrossFade("Fly", 0.3f);
    co_await MoveTo(start, 1, engine::ease::InOutSine);
}

// The saucer

PrizeUfo& PrizeUfo::Make(Object& place)
{
    Object& object = Object::Create("PrizeUfo", &place, false);
    auto& ufo = object.Add<PrizeUfo>();
    ufo.Embody("ufo", 0.4f);
    auto& touch = object.Add<engine::input::Collider>();
    touch.centre = {0, 0.2f, 0};
    touch.size = {1.6f, 1.2f, 1};
    object.SetActive(true);
    ufo.animator->AddState({.name = "Come", .clip = "Appear", .next = "Hover"});
    ufo.animator->AddState({.name = "Go", .clip = "Vanish"});
    ufo.animator->Play("Come");
    ufo.Live(ufo.Wobble());
    return ufo;
}

Routine PrizeUfo::Wobble()
{
    constexpr double round = 4;
    for (;;) {
        co_await engine::During{round, [this](float share) {
                                    const float turn = 2 * std::numbers::pi_v<float> * share;
                                    body->Owner().SetAngles({6 * std::sin(turn), 0, 9 * std::sin(2 * turn)});
                                }};
    }
}

void PrizeUfo::HandOver()
{
    animator->PlayFrom("Come", 0.5f); // it jumps for joy
}

Routine PrizeUfo::GoAway()
{
    animator->Play("Go");
    co_await engine::Seconds{animator->CurrentLength()};
}

} // namespace boosts

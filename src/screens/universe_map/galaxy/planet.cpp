#include "screens/universe_map/galaxy/planet.h"

#include "engine/ui/collider.h"

#include <glm/common.hpp>

#include <utility>

namespace ui {

namespace {

// The same for every world; its model has the anchors there. The card is no nearer than the world, or it
// would climb over it higher up in the picture.
const glm::vec3 CardPlace{0, -1.36f, 0};
const glm::vec3 UfoPlace{1.15f, 0.95f, -0.4f};

std::string ModelOf(core::HangarId hangar)
{
    return "planet_" + hangar.ToString();
}

class World final : public MapModel {
public:
    using MapModel::MapModel;

protected:
    void Dress() override
    {
        engine::Object& pole = engine::Object::Create("Flag", &Owner(), false);
        pole.Add<engine::ModelRenderer>("flag");
        flag = pole.Add<engine::Animator>();
        flag->AddState({.name = "Unlock", .clip = "Unlock", .next = "Unlocked"});
        pole.Add<OnNode>("Flag");
    }
    void Paint(std::string_view clip) override
    {
        waking.Stop();
        if (clip == "Unlock") {
            waking = Start([this] { return WakeUp(); });
            return;
        }
        const bool isLocked = clip == "Locked";
        Light(isLocked ? 0 : 1);
        flag->Owner().SetActive(!isLocked);
        if (!isLocked) {
            flag->Play("Unlocked");
        }
    }

private:
    /// The light comes with the clip's flash, and the flag is planted in it.
    engine::Routine WakeUp()
    {
        constexpr double flash = 1.05;
        constexpr double fade = 0.2;
        Light(0);
        flag->Owner().SetActive(false);
        co_await engine::Seconds{flash - fade};
        co_await engine::During{fade, [this](float share) { Light(share); }};
        flag->Owner().SetActive(true);
        flag->PlayFrom("Unlock", 0);
    }
    void Light(float share)
    {
        const engine::Colour dark = engine::Colour::Hex(0x8A80C8);
        Body().saturation = glm::mix(0.35f, 1.0f, share);
        Body().tint = {glm::mix(dark.r, 1.0f, share), glm::mix(dark.g, 1.0f, share),
                       glm::mix(dark.b, 1.0f, share)};
    }

    engine::RoutineHandle waking;
    engine::Ref<engine::Animator> flag;
};

} // namespace

void BasePlanet::OnAttach()
{
    card = engine::Object::Create("Card", &Owner());
    card->SetPosition(CardPlace);
    ufo = engine::Object::Create("Ufo", &Owner());
    ufo->SetPosition(UfoPlace);
    Owner().Add<engine::input::Collider>().size = glm::vec3(2);
}

void BasePlanet::ForceState(progression::HangarState to)
{
    state = to;
    Show(state);
    OnStateChange();
}

void BasePlanet::SetInView(bool to)
{
    if (std::exchange(inView, to) != to) {
        ShowInView(to);
    }
}

void BasePlanet::OnTap(engine::input::Touch& touch)
{
    if (!locks.IsHeld()) {
        WorldClickable::OnTap(touch);
    }
}

void Planet::OnAttach()
{
    BasePlanet::OnAttach();
    world = MapModel::Make<World>(Owner(), {}, ModelOf(hangar));
}

void Planet::Prepare() const
{
    engine::Model::Get(ModelOf(hangar));
}

void Planet::Show(progression::HangarState state)
{
    Owner().SetActive(state != progression::HangarState::Hidden);
    world->Show(state == progression::HangarState::Hidden   ? ""
                : state == progression::HangarState::Locked ? "Locked"
                                                            : "Unlocked");
}

engine::Routine Planet::Unlock()
{
    Owner().SetActive(true);
    co_await world->Unlock();
    ForceState(progression::HangarState::New);
}

} // namespace ui

#include "screens/season/last_flight.h"

#include "core/by_type.h"
#include "economy/balance/balance_of.h"
#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/render/particles.h"
#include "engine/scene/now.h"
#include "engine/scene/object.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "production/launch/launch_view.h"
#include "production/mission/place.h"
#include "production/rocket/rocket.h"
#include "production/rocket/rocket_manager.h"
#include "progression/seasons/season_manager.h"
#include "screens/season/season_ui.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/stage_over_game.h"

#include <glm/trigonometric.hpp>

#include <cmath>

namespace ui {

REGISTER_COMPONENT(LastFlight);

namespace {

constexpr glm::vec3 Sky{2000, 2000, 0}; // far from every hangar

/// Sways a little, as flying things do.
class Sway : public engine::Component {
public:
    void OnPresent() override
    {
        const double time = engine::RealNow();
        Owner().SetAngles({0, static_cast<float>(14 * std::sin(time * 0.7)),
                           static_cast<float>(2.2 * std::sin(time * 1.3))});
        Owner().SetPosition(Sky + glm::vec3(0, static_cast<float>(0.25 * std::sin(time * 1.9)), 0));
    }
};

void Build(engine::Object& scene)
{
    static std::size_t flights = 0;
    const auto& hangars = economy::SeasonBalance().GetAllHangarsBalance();
    const core::HangarId hangar = hangars[flights++ % hangars.size()].hangarId;

    engine::Object& ship = engine::Object::Create("Rocket", &scene);
    ship.SetPosition(Sky);
    auto& rocket = ship.Add<production::Rocket>();
    rocket.Setup(progression::SeasonManager::Steps(hangar), production::Place::Of(hangar));
    rocket.SetProgressRatio(1, false);
    rocket.SetPayload(production::Rocket::Payload::Covered, production::PayloadPicture(hangar, {}));
    engine::Object::Create("Flame", &ship).Add<engine::ParticleEmitter>("rocket_flame");
    // A tall one would look like a pole.
    const float girth = production::LaunchView(rocket.Height()).Grown(1.3f);
    ship.SetScale({girth, 1, girth});
    ship.Add<Sway>();

    // As near as the whole rocket allows.
    constexpr float fieldOfView = 60;
    const float height = rocket.Height();
    engine::Object& eye = engine::Object::Create("Camera", &scene);
    eye.SetPosition(Sky + glm::vec3(0, height * 0.45f, -height * 1.215f));
    auto& camera = eye.Add<engine::Camera>();
    camera.fieldOfView = fieldOfView;
    camera.order = 10;
    engine::Object& stars = engine::Object::Create("Stars", &scene);
    stars.SetPosition(Sky + glm::vec3(0, height * 1.2f, height * 0.2f));
    stars.Add<engine::ParticleEmitter>("launch_streaks");

    production::Place::Of(hangar).ApplyTo(scene.Add<engine::Environment>());
    engine::ui::Templates::Make("ui/season/last_flight", &scene);
}

} // namespace

void LastFlight::Play()
{
    if (!core::Get<progression::SeasonManager>().IsOpen() || StageOverGame::IsOpen()) {
        return;
    }
    StageOverGame::Open("LastFlight", Build).OnLeave.Always(SeasonUI::Show);
    PlaySound(Sound::FireRocket);
}

void LastFlight::OnCreate()
{
    touch->OnClick.Always([this] { Close(); });
}

void LastFlight::OnEnable()
{
    if (CloseableUIManager* stack = CloseableUIManager::Current()) {
        stack->Open(*this);
    }
}

void LastFlight::Close()
{
    if (auto* stage = Owner().FindAbove<StageOverGame>()) {
        stage->Leave();
    }
}

void LastFlight::OnDisable()
{
    if (CloseableUIManager* stack = CloseableUIManager::Current()) {
        stack->Close(*this, true);
    }
}

} // namespace ui

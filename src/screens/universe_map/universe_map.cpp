#include "screens/universe_map/universe_map.h"

#include "boosts/idle_reward_manager.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "engine/animation/easing.h"
#include "engine/app/application.h"
#include "engine/render/camera.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/ui/templates.h"
#include "production/camera/camera_drag.h"
#include "progression/map/places.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/map_surprises.h"
#include "screens/universe_map/universe_ui.h"
#include "screens/universe_map/unlock_cinematic.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/command_table/full_page.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/transitions/scene_transitions_ui.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>

namespace ui {

using core::GameSession;
using core::HangarId;
using engine::Object;

namespace {
constexpr float FarFromHangar = 4000; // out of each other's sight
constexpr float FieldOfView = 45;
} // namespace

void UniverseMap::OnCreate()
{
    tab = PersistentUI::Current()->Find<CommandTableUI>()->UniverseMapTab();
    tab->SetScreen([this] { Open(); },
                   [this] {
                       if (IsOpen()) { // without the next tab's screen, which lies over it by now
                           CloseableUIManager::Current()->Close(*screen, false);
                       }
                   });
    if (engine::Application::Current().Interface()) {
        Start(ui::Galaxy::ReadAhead());
    }
}

void UniverseMap::OnDestroy()
{
    backdrop.End();
    if (scene) {
        scene->Destroy();
    }
}

void UniverseMap::Build()
{
    if (scene) {
        return;
    }
    scene = engine::World::Current().AddScene("UniverseMap", false);
    scene->SetPosition({FarFromHangar, 0, 0});
    galaxy = Object::Create("Galaxy", scene.Get()).Add<ui::Galaxy>();
    Object& eye = Object::Create("Camera", scene.Get(), false);
    eye.Add<engine::Camera>();
    drag = eye.Add<production::CameraDrag>();
    eye.SetActive(true);
    for (const auto& planet : galaxy->Planets()) {
        planet->OnClick.Always([this, hangar = planet->hangar] {
            if (!screen->IsCinematicActive()) {
                ChangeHangar(hangar);
            }
        });
    }
    screen = engine::ui::Templates::Make("ui/universe_map/universe", scene.Get(), false).Get<UniverseUI>();
    screen->Setup(*this);
    screen->OnClose.Always([this](Closeable&) { HandleClosed(); });
    OnBuild();
}

ui::Galaxy& UniverseMap::Galaxy()
{
    Build();
    return *galaxy;
}

UniverseUI& UniverseMap::Screen()
{
    Build();
    return *screen;
}

production::CameraDrag& UniverseMap::Drag()
{
    Build();
    return *drag;
}

bool UniverseMap::IsOpen() const
{
    return screen && screen->IsOpen();
}

void UniverseMap::Open()
{
    if (IsOpen()) {
        return;
    }
    if (BaseFullscreenUI* page = BaseFullscreenUI::CurrentOpenUI()) {
        CloseableUIManager::Current()->Close(*page, false);
    }
    GameSession& session = *GameSession::Current();
    if (const core::HangarSession* left = session.ActiveHangar()) {
        left->Info().UpdateLastGameTime();
    }
    Build();
    galaxy->EvaluateState();
    PlaceCamera();
    backdrop = Worlds::Enter(Backdrop::Map, drag->Owner().Get<engine::Camera>(), [this](bool isVisible) {
        if (scene) {
            scene->SetActive(isVisible);
        }
    });
    screen->Owner().SetActive(true);
    SceneTransitionsUI::RevealBelowHud();
    arriving.Stop();
    arriving = Start(Arrive());
    tab->HandleOpen(); // the leaders' page, as it closes, may lead to another hangar
    OnOpen();
    paying.Stop();
    paying = Start(PayPlaces());
}

// The purse here is that of the places. Whoever comes out of a season has none of them at work before his
// eyes: what they earn without him comes in second by second.
engine::Routine UniverseMap::PayPlaces()
{
    for (;;) {
        auto& idle = core::Get<boosts::IdleRewardManager>();
        const boosts::IIdleRewardPopup* choice = idle.popup();
        if (!choice || !choice->IsPending()) {
            idle.ShowIdleReward(HangarId::FirstHangar);
        }
        co_await engine::RealSeconds{1};
        if (const core::HangarSession* here = core::HangarSession::Current()) {
            here->Info().UpdateLastGameTime(); // there the crews work on
        }
    }
}

// The view widens, as if one had just come out into space.
engine::Routine UniverseMap::Arrive()
{
    constexpr float narrow = 0.8f;
    co_await engine::During{0.5, [this](float share) {
                                drag->Owner().Get<engine::Camera>()->fieldOfView =
                                    FieldOfView * std::lerp(narrow, 1.0f, engine::ease::OutCubic(share));
                            }};
}

void UniverseMap::PlaceCamera()
{
    // As much as a phone of the usual form shows; narrower ones see more above and below instead of less at
    // the sides.
    constexpr float height = ui::Galaxy::Width * 16 / 9;
    const float seen = std::max(height, ui::Galaxy::Width / engine::Camera::Aspect());
    drag->Owner().SetPosition({0, 0, -seen / 2 / std::tan(glm::radians(FieldOfView / 2))});
    drag->SetBounds(galaxy->Areas());
    drag->SetEnabled(true);
    if (const BasePlanet* first = FirstSeen()) {
        drag->SetPosition(galaxy->PlaceOf(*first));
    }
}

// Where the tab has called the player, or else where he is.
const BasePlanet* UniverseMap::FirstSeen() const
{
    const BasePlanet* here = galaxy->ActivePlanet();
    const BasePlanet* nearest = nullptr;
    for (const HangarId calling : MapSurprises::CallsForHelp()) {
        const BasePlanet* planet = galaxy->GetPlanet(calling);
        const auto distance = [&](const BasePlanet& to) {
            return here ? glm::distance(galaxy->PlaceOf(*here), galaxy->PlaceOf(to)) : 0;
        };
        if (planet && (!nearest || distance(*planet) < distance(*nearest))) {
            nearest = planet;
        }
    }
    const HangarId next = progression::NextPlace();
    if (!nearest && here != galaxy->SeasonalPlanet() && progression::CanBuy(next)) {
        nearest = galaxy->GetPlanet(next);
    }
    return nearest ? nearest : here;
}

void UniverseMap::Close()
{
    if (IsOpen()) {
        CloseableUIManager::Current()->Close(*screen, false); // not the page that takes its place
    }
}

void UniverseMap::HandleClosed()
{
    paying.Stop();
    backdrop.End();
    if (scene) {
        scene->SetActive(false);
    }
    SceneTransitionsUI::RevealBelowHud();
    if (tab) {
        tab->HandleClose();
    }
    OnClose();
}

void UniverseMap::ChangeHangar(HangarId hangar)
{
    if (hangar.IsSeasonal() || progression::StateOf(hangar) >= progression::HangarState::New) {
        GameSession::Current()->ChangeGameContext(hangar);
        Close();
    }
}

bool UniverseMap::UnlockHangar(HangarId hangar)
{
    if (IsCinematicRunning() || !GameSession::Current()->UnlockHangar(hangar)) {
        return false;
    }
    PlayUnlock(hangar);
    return true;
}

engine::RoutineHandle UniverseMap::PlayUnlock(HangarId hangar)
{
    Build();
    cinematic.Stop();
    // Not on the map's own scene: it plays to its end even if something covers that.
    cinematic = Start(UnlockCinematic(*this, hangar));
    return cinematic;
}

} // namespace ui

#include "screens/loot_box/loot_box_manager.h"

#include "economy/player/player.h"
#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/render/model_renderer.h"
#include "engine/render/sprite.h"
#include "engine/scene/world.h"
#include "engine/ui/templates.h"
#include "screens/loot_box/loot_box_opening.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/item_picture.h"
#include "ui/worlds/stage_over_game.h"

#include <cmath>
#include <exception>
#include <utility>

namespace ui {

namespace {

// Far from every hangar, so that nothing of it is in the picture.
constexpr glm::vec3 stage{4000, 0, 0};
constexpr float distance = 7.5f;

engine::Ref<StageOverGame> opened;

/// Light behind the chest, turning slowly.
class TurningRays : public engine::Component {
public:
    void OnCreate() override
    {
        const auto add = [this](const char* picture, float size,
                                const engine::Colour& tint) -> engine::Object& {
            engine::Object& light = engine::Object::Create(picture, &Owner());
            light.SetPosition(stage + glm::vec3(0, 0.4f, 4));
            auto& sprite = light.Add<engine::Sprite>(picture, glm::vec2(size), tint);
            sprite.additive = true;
            sprite.facesCamera = false;
            return light;
        };
        add("pictures/particles/glow.png", 11, engine::Colour::Hex(0x4A3CA8));
        rays = &add("pictures/particles/rays.png", 15, engine::Colour::Hex(0x3B2C8C));
    }
    void OnPresent() override
    {
        constexpr double degreesPerSecond = 12;
        const double angle = engine::World::Current().Time().Time() * degreesPerSecond;
        rays->SetAngles({0, 0, static_cast<float>(std::fmod(angle, 360))});
    }

private:
    engine::Ref<engine::Object> rays;
};

engine::Animator& BuildBox(engine::Object& scene, const std::string& boxId)
{
    auto& environment = scene.Add<engine::Environment>();
    environment.sky.steps = {{0, engine::Colour::Hex(0x3B2C8C)},
                             {0.55f, engine::Colour::Hex(0x2A1B5E)},
                             {1, engine::Colour::Hex(0x120C2E)}};
    environment.sky.stars = 120;

    engine::Object& eye = engine::Object::Create("Camera", &scene);
    eye.SetPosition(stage + glm::vec3(0, 1.9f, -distance));
    eye.SetAngles({8, 0, 0});
    eye.Add<engine::Camera>().order = 10;

    scene.Add<TurningRays>();

    engine::Object& box = engine::Object::Create("Box", &scene);
    box.SetPosition(stage + glm::vec3(0, -1.2f, 0));
    box.SetAngles({0, -18, 0});
    const std::string picture = ItemPicture(boxId); // its look has the same name
    auto& model = box.Add<engine::ModelRenderer>("box_" + picture.substr(picture.find('/') + 1));
    model.shadow = 2;
    auto& animator = box.Add<engine::Animator>();
    for (const char* once : {"Open", "Reopen"}) {
        animator.AddState({.name = once, .clip = once});
    }
    return animator;
}

} // namespace

bool LootBoxManager::IsOpen()
{
    return opened && opened->Owner().IsActive();
}

void LootBoxManager::OpenLootBox(const economy::ItemReference& box, std::function<void()> then)
{
    const std::string id = box->itemId;
    OpenLootBox(id, economy::Player::Current().inventory.OpenLootBox(box), std::move(then));
}

void LootBoxManager::OpenLootBox(const std::string& boxId, const economy::OpenedItems& rewards,
                                 std::function<void()> then)
{
    if (IsOpen()) {
        engine::Log::Error("Multiple attempts to open lootbox scene. LootBoxId: {}, RewardsCount: {}", boxId,
                           rewards.size());
        if (then) {
            then(); // the contents are given already; nobody may wait for a chest that never opens
        }
        return;
    }
    try {
        opened = &StageOverGame::Open("LootBox", [&](engine::Object& scene) {
            engine::Animator& box = BuildBox(scene, boxId);
            auto& opening = *engine::ui::Templates::Make("ui/loot_box", &scene).Get<LootBoxOpening>();
            opening.OnEnd.Always([] { opened->Leave(); });
            opening.Play(box, rewards);
        });
    } catch (const std::exception& error) {
        engine::Log::Error("Failed to open Lootbox. LootBoxId: {}: {}", boxId, error.what());
        if (then) {
            then();
        }
        return;
    }
    opened->OnLeave.Always([then = std::move(then)] {
        PlaySound(Sound::ClosePopup);
        LootBoxManager::OnSceneExit()();
        if (then) {
            then();
        }
    });
}

void LootBoxManager::CloseLootBoxScene()
{
    if (IsOpen()) {
        opened->Leave();
    }
}

engine::Event<>& LootBoxManager::OnSceneStart()
{
    static engine::Event<> event;
    return event;
}

engine::Event<>& LootBoxManager::OnPrizeOverview()
{
    static engine::Event<> event;
    return event;
}

engine::Event<>& LootBoxManager::OnSceneExit()
{
    static engine::Event<> event;
    return event;
}

} // namespace ui

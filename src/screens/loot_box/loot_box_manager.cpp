/*
 * Stages the opening of a chest as a scene over the game. The overload that takes an item has the
 * inventory open it and hands the contents to the other one, which builds box, camera, light and
 * the LootBoxOpening. The opening's OnEnd leaves the scene, and leaving raises OnSceneExit and
 * then runs the caller's callback. The shared `opened` keeps a second scene from starting over the
 * first.
 */
#include "screens/loot_box/loot_box_manager.h"

#include "economy/player/player.h"
#include "engine/base/log.h"
#include "engine/render/animator.h"
#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/render/model_renderer.h"
#include "engine/ui/templates.h"
#include "screens/loot_box/box_light.h"
#include "screens/loot_box/loot_box_opening.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/hud/stage_over_game.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/palette.h"

#include <exception>
#include <utility>

namespace ui {

namespace {

// Far from every hangar, so that nothing of it is in the picture.
constexpr glm::vec3 Stage{4000, 0, 0};
constexpr float Distance = 7.5f;
/// Into its opening, when the lid lets the light out.
constexpr float LidOpens = 0.66f;

// Nothing here clears it when a scene ends, so IsOpen also asks whether its object is active.
engine::Ref<StageOverGame> opened;

// An unknown id, or one of another class, falls back to the default tier.
engine::Colour ColourOf(const std::string& boxId)
{
    const economy::CatalogItem* box = economy::CatalogDatabase::Instance().FindItem(boxId);
    return PaletteOf(box && box->Class() == economy::ItemClass::LootBox
                         ? box->Get<economy::ContainerData>().tier
                         : economy::Tier::Default)
        .colour;
}

engine::Animator& BuildBox(engine::Object& scene, const std::string& boxId)
{
    auto& environment = scene.Add<engine::Environment>();
    environment.sky.steps = {{0, engine::Colour::Hex(0x3B2C8C)},
                             {0.55f, engine::Colour::Hex(0x2A1B5E)},
                             {1, engine::Colour::Hex(0x120C2E)}};
    environment.sky.stars = 120;

    engine::Object& eye = engine::Object::Create("Camera", &scene);
    eye.SetPosition(Stage + glm::vec3(0, 1.9f, -Distance));
    eye.SetAngles({8, 0, 0});
    eye.Add<engine::Camera>().order = 10;

    engine::Object& box = engine::Object::Create("Box", &scene);
    box.SetPosition(Stage + glm::vec3(0, -1.2f, 0));
    box.SetAngles({0, -18, 0});
    // From "boxes/common" comes the model "box_common". Without a slash the whole name is used,
    // since npos + 1 wraps round to 0.
    const std::string picture = ItemPicture(boxId); // its look has the same name
    auto& model = box.Add<engine::ModelRenderer>("box_" + picture.substr(picture.find('/') + 1));
    model.shadow = 2;
    auto& animator = box.Add<engine::Animator>();
    // Both states carry the mark, so that BoxLight flashes for later cards too, and then almost at
    // once.
    animator.AddState({.name = "Open", .clip = "Open", .marks = {{LidOpens, "Light"}}});
    animator.AddState({.name = "Reopen", .clip = "Reopen", .marks = {{0.05f, "Light"}}});
    scene.Add<BoxLight>().Setup(animator, ColourOf(boxId));
    return animator;
}

} // namespace

bool LootBoxManager::IsOpen()
{
    return opened && opened->Owner().IsActive();
}

void LootBoxManager::OpenLootBox(const economy::ItemReference& box, std::function<void()> then)
{
    // Copied beforehand, so that nothing is read from the box after the inventory has opened it.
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
            // `opened` is assigned only when Open returns. That is early enough, because OnEnd
            // waits for a tap.
            opening.OnEnd.Always([] { opened->Leave(); });
            opening.Play(box, rewards);
        });
    } catch (const std::exception& error) {
        engine::Log::Error("Failed to open Lootbox. LootBoxId: {}: {}", boxId, error.what());
        // A scene that couldn't be built counts as one that has ended. `then` is still whole here,
        // as it is moved only after the building has succeeded.
        if (then) {
            then();
        }
        return;
    }
    // Serves the last tap and CloseLootBoxScene alike. Listeners of the exit event run before the
    // caller goes on.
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

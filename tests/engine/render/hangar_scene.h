#pragma once

#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/world.h"

#include <fmt/format.h>

/// A hangar at work, to look at and to measure drawing with.
struct HangarScene {
    engine::Object& root;
    engine::Camera* camera = nullptr;
    std::vector<engine::Object*> crew;

    explicit HangarScene(int floors = 4, int unlocked = 3, int workersEach = 3)
        : root(engine::Object::Create("Hangar"))
    {
        using engine::Object;
        const auto storey = [](int k) { return 4.0f * static_cast<float>(k); };
        for (const char* name : {"ground", "site_P0H1", "base", "deliverer_bench"}) {
            Place(name, {0, -4, 0});
        }
        Place("goods_store", {1.6f, -4, 1.55f});
        for (int k = 0; k < unlocked; ++k) {
            Place(fmt::format("section_{}", k % 3 + 1), {0, storey(k), 0});
            Place("bridge", {0, storey(k), 0});
            Place("floor_goods", {0, storey(k), 0});
        }
        for (int k = unlocked; k < floors; ++k) {
            Place("wall", {0, storey(k), 0});
        }
        Place("top", {0, storey(unlocked), 0});
        Place("payload_floor", {0, storey(floors), 0});
        for (int k = -1; k < unlocked; ++k) {
            Place("shaft", {-5.2f, storey(k), 0});
        }
        Place("cage", {-5.2f, 4.2f, 0});
        Place("rope", {-5.2f, 7.3f, 0}).SetScale({1, storey(unlocked) - 7.3f, 1});
        Place("machine", {-5.2f, storey(unlocked), 0});
        AddWorker("elevator", {-5.4f, 4.32f, .25f}, 20);

        Place("transport", {4.75f, -4, 1});
        Object& rocket = Object::Create("Rocket", &root);
        rocket.SetPosition({4.75f, -3.4f, 1});
        rocket.SetAngles({0, 8, 0});
        Place("rocket_foot", {}, &rocket);
        for (int k = 0; k < floors; ++k) {
            Place(fmt::format("rocket_section_{}", k % 4 + 1), {0, 3.4f + storey(k), 0}, &rocket);
        }
        Place("rocket_tip", {0, 3.4f + storey(floors), 0}, &rocket);

        for (int k = -1; k < unlocked; ++k) {
            for (int i = 0; i < workersEach; ++i) {
                const float x = -1.9f + 3.3f * static_cast<float>(i) / static_cast<float>(workersEach);
                const float lane = .6f * static_cast<float>((i + k + 1) % 3 - 1);
                AddWorker(k < 0 ? "deliverer" : "engineer", {x, storey(k), lane}, i % 2 ? -52 : 52);
            }
        }

        Object& eye = Object::Create("Camera", &root);
        eye.SetPosition({0, 7.6f, -34.5f});
        camera = &eye.Add<engine::Camera>();
    }

    engine::Object& Place(const std::string& model, const glm::vec3& at, engine::Object* parent = nullptr)
    {
        engine::Object& placed = engine::Object::Create(model, parent ? parent : &root);
        placed.SetPosition(at);
        placed.Add<engine::ModelRenderer>(model);
        return placed;
    }

    void AddWorker(const char* look, const glm::vec3& at, float turn)
    {
        engine::Object& worker = Place("worker", at);
        worker.SetAngles({0, turn, 0});
        worker.Get<engine::ModelRenderer>()->SetLook(look);
        worker.Get<engine::ModelRenderer>()->shadow = 1;
        crew.push_back(&worker);
    }
};

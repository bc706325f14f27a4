/*
 * Builds a whole hangar under one root object: storeys with their goods, an elevator, a rocket,
 * moving workers, lights and a camera. The constructor does it all from a few counts, and the
 * small Add methods and Place create the objects it needs. Everything goes into the current world,
 * so a World must exist before the scene and outlive the use of its references and pointers.
 * Nothing here steps or draws.
 */
#pragma once

#include "engine/render/animator.h"
#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/render/model_renderer.h"
#include "engine/render/particles.h"
#include "engine/render/sprite.h"
#include "engine/scene/world.h"
#include "production/mission/place.h"

#include <fmt/format.h>

/// A hangar at work, to look at and to measure drawing with.
struct HangarScene {
    engine::Object& root;
    const production::Place& place;
    engine::Camera* camera = nullptr;
    std::vector<engine::Object*> crew;

    explicit HangarScene(int floors = 4, int unlocked = 3, int workersEach = 3,
                         core::HangarId hangar = core::HangarId::SecondHangar)
        : root(engine::Object::Create("Hangar")), place(production::Place::Of(hangar))
    {
        using engine::Object;
        place.ApplyTo(root.Add<engine::Environment>());
        // Storeys are 4 units apart. Index 0 is the first one above the ground and -1 the ground
        // itself, at -4, so loops that start at -1 include it.
        const auto storey = [](int k) { return 4.0f * static_cast<float>(k); };
        for (const std::string& name :
             {std::string("ground"), place.site, std::string("base"), std::string("deliverer_bench")}) {
            Place(name, {0, -4, 0});
        }
        // Child looks the object up by the name that Place gave it, which is the model's, so the
        // site must have been placed by the loop above.
        root.Child(place.site)
            ->Get<engine::ModelRenderer>()
            ->SetTrait("Orb", engine::ModelRenderer::Trait::Clear);
        Place("goods_store", {1.6f, -4, 1.55f});
        for (int k = 0; k < unlocked; ++k) {
            // There are three section models, which repeat: k = 3 takes section_1 again.
            Place(fmt::format("section_{}", k % 3 + 1), {0, storey(k), 0});
            Place(place.eaves, {0, storey(k), 0});
            Place("floor_goods", {0, storey(k), 0});
            AddSparks({2.3f, storey(k) + 1.1f, -.9f});
        }
        // The storeys not yet unlocked get a bare wall. By default that is k = 3 alone, at height
        // 12.
        for (int k = unlocked; k < floors; ++k) {
            Place("wall", {0, storey(k), 0});
        }
        Place("top", {0, storey(unlocked), 0});
        Place(place.crane, {0, storey(floors), 0});
        for (int k = -1; k < unlocked; ++k) {
            Place("shaft", {-5.2f, storey(k), 0});
        }
        Place("cage", {-5.2f, 4.2f, 0});
        // The rope is stretched by the distance from its own place to the machine, 12 - 7.3 = 4.7
        // with three storeys unlocked.
        Place("rope", {-5.2f, 7.3f, 0}).SetScale({1, storey(unlocked) - 7.3f, 1});
        Place("machine", {-5.2f, storey(unlocked), 0});
        AddWorker("elevator", {-5.4f, 4.32f, .25f}, 20, "Idle3");

        Place("transport", {4.75f, -4, 1});
        // The parts of the rocket are children of this object, so their places are relative to it
        // and the turn of 8 degrees moves them as one.
        Object& rocket = Object::Create("Rocket", &root);
        rocket.SetPosition({4.75f, -3.4f, 1});
        rocket.SetAngles({0, 8, 0});
        Place("rocket_foot", {}, &rocket);
        for (int k = 0; k < floors; ++k) {
            // Four section models repeat in turn. With four floors they stand at 3.4, 7.4, 11.4
            // and 15.4, and the tip follows at 19.4.
            Place(fmt::format("rocket_section_{}", k % 4 + 1), {0, 3.4f + storey(k), 0}, &rocket);
        }
        Place("rocket_tip", {0, 3.4f + storey(floors), 0}, &rocket);

        for (int k = -1; k < unlocked; ++k) {
            for (const float x : {-2.0f, .9f}) {
                AddGlow(engine::Colour::Hex(0xFFB040, .45f), {x, storey(k) + 3.2f, -.7f}, {3, 2.1f});
            }
            for (int i = 0; i < workersEach; ++i) {
                const char* moves[] = {"WalkLoaded", "Walk", "Work"};
                // Spreads the workers evenly from -1.3 to 1.5: three of them stand at -1.3, .1 and
                // 1.5.
                const float x = -1.3f + 2.8f * static_cast<float>(i) / static_cast<float>(workersEach - 1);
                // Gives the lanes -.6, 0 and .6, shifted by one on each storey. The + 1 keeps the
                // sum from being negative at k = -1, where % would give a negative remainder.
                const float lane = .6f * static_cast<float>((i + k + 1) % 3 - 1);
                AddWorker(k < 0 ? "deliverer" : "engineer", {x, storey(k), lane}, i % 3 == 1 ? -52 : 52,
                          moves[i % 3]);
            }
        }

        Object& eye = Object::Create("Camera", &root);
        eye.SetPosition({0, 7.6f, -34.5f});
        camera = &eye.Add<engine::Camera>();
    }

    // Without a parent the object goes under the root. The model's name becomes the object's name
    // too, which lets Child find it later.
    engine::Object& Place(const std::string& model, const glm::vec3& at, engine::Object* parent = nullptr)
    {
        engine::Object& placed = engine::Object::Create(model, parent ? parent : &root);
        placed.SetPosition(at);
        placed.Add<engine::ModelRenderer>(model, place.row);
        return placed;
    }

    void AddWorker(const char* look, const glm::vec3& at, float turn, const std::string& move)
    {
        engine::Object& worker = Place("worker", at);
        worker.SetAngles({0, turn, 0});
        auto& renderer = *worker.Get<engine::ModelRenderer>();
        renderer.SetLook(look);
        renderer.shadow = 1.5f;
        if (move == "WalkLoaded") {
            renderer.Attach("Cargo", "crate");
        }
        // Workers start at different shares of their moves, so they don't walk in step: 0, .17,
        // .34 and so on to .85, then 0 again. The worker must join the crew after this line, as
        // its size is the counter.
        worker.Add<engine::Animator>().PlayFrom(move, .17f * static_cast<float>(crew.size() % 6));
        crew.push_back(&worker);
    }

    void AddGlow(const engine::Colour& colour, const glm::vec3& at, glm::vec2 size)
    {
        engine::Object& glow = engine::Object::Create("Glow", &root);
        glow.SetPosition(at);
        // Additive drawing lets the glow brighten what is behind it instead of covering it.
        glow.Add<engine::Sprite>("pictures/particles/glow.png", size, colour).additive = true;
    }

    void AddSparks(const glm::vec3& at)
    {
        engine::Object& sparks = engine::Object::Create("Sparks", &root);
        sparks.SetPosition(at);
        sparks.Add<engine::ParticleEmitter>("work_sparks");
    }
};

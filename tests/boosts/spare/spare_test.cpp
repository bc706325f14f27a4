#include "boosts/spare/idle_gain.h"
#include "boosts/spare/local_boosts.h"
#include "engine/scene/world.h"
#include "production/spare/camera_shake.h"
#include "production/spare/tiled_texture_handler.h"
#include "progression/spare/fuel_missions.h"

#include <doctest/doctest.h>

TEST_CASE("boosts of one hangar add up there alone")
{
    namespace calculator = boosts::IncomeBoostCalculator;
    std::vector<std::shared_ptr<core::IncomeBoostActivation>> all;
    for (const auto& [type, multiplier, seconds] : {std::tuple(core::IncomeBoostType::Local, 2.0f, 60.0),
                                                    {core::IncomeBoostType::Local, 3.0f, 30.0},
                                                    {core::IncomeBoostType::Global, 9.0f, 900.0}}) {
        all.push_back(std::make_shared<core::IncomeBoostActivation>());
        all.back()->hangar = core::HangarId::FirstHangar;
        all.back()->boostType = type;
        all.back()->multiplier = multiplier;
        all.back()->duration = seconds;
    }
    const auto local = calculator::CalculateLocalBoosts(all);
    CHECK(calculator::GetCurrentLocalMultiplier(core::HangarId::FirstHangar, local) == 5);
    CHECK(calculator::GetCurrentLocalDuration(core::HangarId::FirstHangar, local).TotalSeconds() == 60);
    CHECK(calculator::GetCurrentLocalMultiplier(core::HangarId::SecondHangar, local) == 1);

    const boosts::BoostTier tier{2, 4, 1.5f};
    CHECK_FALSE(tier.IsInInterval(2));
    CHECK(tier.IsInInterval(4.9));
    CHECK_FALSE(tier.IsInInterval(1e30));
}

TEST_CASE("only fuel counts, and one tile of a picture is shown")
{
    CHECK(progression::TimeIsMoneyEvent({true, foundation::Number(12.5)}) == 12);
    CHECK(progression::NoBarrelLeftEvent({false, foundation::Number(12.5)}) == 0);

    engine::World world;
    engine::Object& face = engine::Object::Create("Face", nullptr, false);
    const auto& model = face.Add<engine::ModelRenderer>();
    auto& tiles = face.Add<production::TiledTextureHandler>();
    tiles.tilesInTexture = {4, 2};
    face.SetActive(true);
    CHECK(model.pictureScale == glm::vec2(0.25f, 0.5f));
    tiles.SetTexture({3, 1});
    CHECK(model.pictureOffset == glm::vec2(0.75f, 0.5f));
}

TEST_CASE("a shake begins with a jolt, trembles on and ends by itself")
{
    engine::World world;
    engine::Object& rocket = engine::Object::Create("Rocket");
    auto& shake = rocket.Add<production::CameraShake>();
    const auto turned = [&rocket] { return glm::degrees(glm::angle(rocket.Rotation())); };
    shake.ShakeCamera(7, 10);
    CHECK(turned() <= 10 * std::sqrt(2.0f));
    for (int i = 0; i < 65; ++i) {
        world.Step(0.1);
        CHECK(turned() <= 1);
    }
    CHECK(shake.IsShaking());
    world.Step(1);
    world.Step(0.1);
    CHECK_FALSE(shake.IsShaking());
}

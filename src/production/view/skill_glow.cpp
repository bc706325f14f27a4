#include "production/view/skill_glow.h"

#include "engine/base/calm.h"
#include "engine/render/sprite.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "production/crews/chain.h"
#include "production/crews/work_areas.h"
#include "production/leaders/leader.h"
#include "production/mission/mission.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace production {

using engine::Colour;

namespace {

constexpr float StoreysPerSecond = 9;
constexpr double SecondsToFade = 0.6;
constexpr float Middle = -0.55f; // of a floor
constexpr float BeforeTower = -2.2f;
constexpr glm::vec3 BehindCrew{Middle, 1.7f, 1.2f};
constexpr glm::vec3 AlongEdge{Middle, 0.1f, BeforeTower};

Colour ColourOf(economy::WorkerBoostEffect skill)
{
    using enum economy::WorkerBoostEffect;
    return Colour::Hex(skill == SoftCurrencyGeneration ? 0xFFC93C
                       : skill == MixedSpeeds          ? 0x2ED3C6
                       : skill == SuperDrops           ? 0xFF5C7A
                                                       : 0xB06CFF);
}

engine::Sprite& AddLight(engine::Object& parent, const glm::vec3& place, glm::vec2 size)
{
    engine::Object& light = engine::Object::Create("SkillLight", &parent);
    light.SetPosition(place);
    auto& sprite = light.Add<engine::Sprite>("pictures/particles/glow.png", size);
    sprite.additive = true;
    sprite.facesCamera = false;
    sprite.visible = false;
    return sprite;
}

} // namespace

std::vector<Colour> SkillColours(const SuperWorker& leader)
{
    std::vector<Colour> colours;
    for (const economy::ActiveAbilityInfo& skill : leader.Balance().Actives()) {
        if (leader.CurrentBonus(skill.id)) {
            colours.push_back(ColourOf(skill.id));
        }
    }
    return colours;
}

void SkillGlow::Setup(Mission& itsMission)
{
    mission = itsMission;
    const auto add = [this](const BaseWorkArea& area) {
        const glm::vec3 place = area.Owner().Position();
        lamps.push_back({&area, AddLight(Owner(), place + BehindCrew, {11, 6}),
                         AddLight(Owner(), place + AlongEdge, {10, 3})});
    };
    add(*itsMission.deliverer);
    for (const auto& engineers : itsMission.engineers) {
        add(*engineers);
    }
    wave = AddLight(Owner(), {}, {13, 5});
}

void SkillGlow::Begin()
{
    const std::vector<Colour> colours = SkillColours(mission->info->SuperWorker());
    for (std::size_t i = 0; i < lamps.size() && !colours.empty(); ++i) {
        lamps[i].behindCrew->tint = lamps[i].alongEdge->tint = colours[i % colours.size()];
    }
    wave->tint = colours.empty() ? Colour() : colours.front();
}

float SkillGlow::Brightness(double seconds, float storey) const
{
    constexpr float steady = 0.9f;
    if (!isOn) {
        return steady * std::max(0.0f, 1 - static_cast<float>(seconds / SecondsToFade));
    }
    if (engine::PrefersCalm()) {
        return steady * std::min(1.0f, static_cast<float>(seconds / SecondsToFade));
    }
    const float since = static_cast<float>(seconds) - storey / StoreysPerSecond; // the wave has been here
    if (since < 0) {
        return 0;
    }
    // It breathes from the ground up.
    constexpr float breath = 3;
    const float swing = std::sin(2 * std::numbers::pi_v<float> * since / breath);
    return steady + 0.1f * swing + 0.7f * std::exp(-3 * since);
}

void SkillGlow::OnPresent()
{
    const double now = engine::Now();
    const bool wasOn = std::exchange(isOn, mission->deliverer->WorkAreaBoost().IsAnyActive());
    if (wasOn != isOn) {
        changed = now;
        if (isOn) {
            Begin();
        }
    }
    const double seconds = now - changed;
    if (!std::exchange(isLit, isOn || seconds < SecondsToFade)) {
        return;
    }
    for (std::size_t i = 0; i < lamps.size(); ++i) {
        constexpr float alongEdge = 0.25f; // it lies over the crew's feet
        const float alpha = lamps[i].area->IsLocked() ? 0 : Brightness(seconds, static_cast<float>(i));
        lamps[i].behindCrew->tint.a = alpha;
        lamps[i].alongEdge->tint.a = alpha * alongEdge;
        lamps[i].behindCrew->visible = lamps[i].alongEdge->visible = alpha > 0;
    }
    const auto climbed = static_cast<float>(seconds) * StoreysPerSecond;
    const auto storeys = static_cast<float>(
        std::ranges::count_if(lamps, [](const Lamp& lamp) { return !lamp.area->IsLocked(); }));
    wave->visible = isOn && climbed < storeys && !engine::PrefersCalm();
    wave->Owner().SetPosition({Middle, FloorHeight * (climbed - 1), BeforeTower});
}

} // namespace production

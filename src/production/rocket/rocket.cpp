#include "production/rocket/rocket.h"

#include "engine/animation/easing.h"
#include "engine/render/animator.h"
#include "engine/render/model_renderer.h"
#include "engine/render/texture.h"
#include "engine/scene/object.h"
#include "production/crews/chain.h"
#include "production/mission/place.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace production {

using engine::ModelRenderer;
using engine::Object;

namespace {

constexpr float Turn = 8; // a little towards the viewer

} // namespace

void Rocket::Setup(int height, const Place& place)
{
    Object& hull = Object::Create("Hull", &Owner());
    hull.SetAngles({0, Turn, 0});
    const auto add = [&](Object& parent, float at) -> ModelRenderer& {
        Object& part = Object::Create("Part", &parent);
        part.SetPosition({0, at, 0});
        auto& renderer = part.Add<ModelRenderer>();
        renderer.SetLook(place.row);
        return renderer;
    };
    foot = add(hull, 0);
    finishedFoot = place.rocketFoot;
    for (int k = 0; k < height; ++k) {
        const float at = FootHeight + FloorHeight * static_cast<float>(k);
        ModelRenderer& scaffold = add(Owner(), at);
        scaffold.SetModel("scaffold");
        scaffold.SetTrait("scaffold", ModelRenderer::Trait::Shadowless); // thin posts stain each other
        storeys.push_back({add(hull, at), scaffold.Owner(), fmt::format("rocket_section_{}", k % 4 + 1)});
    }
    const float top = FootHeight + FloorHeight * static_cast<float>(height);
    openPayload = add(hull, top);
    openPayload->SetModel("rocket_payload");
    tip = add(hull, top);
    tip->SetModel(place.rocketTip);
    tip->SetTrait(place.rocketTip, ModelRenderer::Trait::Sunlit);
    if (tip->GetModel().FindClip("Breeze")) {
        tip->Owner().Add<engine::Animator>().Play("Breeze");
    }
}

void Rocket::SetProgressRatio(float ratio, bool inProgress)
{
    const int wanted = std::clamp(static_cast<int>(static_cast<float>(StepCount) * ratio), 0, StepCount - 1);
    if (wanted > step) {
        step = wanted;
        ShowStep();
        if (inProgress) {
            OnNewStep();
        }
    }
}

void Rocket::ShowStep()
{
    // Every piece goes through three looks; the margin keeps thirds from falling short of themselves.
    const float built =
        static_cast<float>(step) / (StepCount - 1) * static_cast<float>(storeys.size() + 1) + .001f;
    const auto look = [](float done, const std::string& frame, const std::string& half,
                         const std::string& finished) {
        return done < 1 / 3.0f ? frame : done < 2 / 3.0f ? half : finished;
    };
    Show(*foot, look(built, "rocket_foot_frame", "rocket_foot_half", finishedFoot));
    for (std::size_t k = 0; k < storeys.size(); ++k) {
        const float done = built - static_cast<float>(k + 1);
        Show(*storeys[k].hull,
             done > 0 ? look(done, "rocket_frame", "rocket_half", storeys[k].finished) : "rocket_plan");
        storeys[k].scaffold->SetActive(done < 1);
    }
}

void Rocket::Show(ModelRenderer& part, const std::string& model)
{
    if (part.GetModel().name != model) {
        part.SetModel(model);
        part.SetTrait(model, ModelRenderer::Trait::Sunlit); // the tower's edges would lie on it like soot
    }
}

void Rocket::SetPayload(Payload shown, std::string_view picture)
{
    const bool wasOpen = std::exchange(isOpen, shown != Payload::Covered);
    if (wasOpen && !isOpen && IsRunning()) {
        CloseNose();
        return;
    }
    openPayload->visible = isOpen;
    tip->visible = !isOpen;
    openPayload->picture = &engine::Texture::Get(fmt::format(
        "pictures/payload/{}.png", shown == Payload::UnderConstruction ? "under_construction" : picture));
}

// While its shells swing upright, the finished nose rises around them from the collar.
void Rocket::CloseNose()
{
    constexpr float flat = 0.15f;
    tip->visible = true;
    auto& shells = openPayload->Owner().Add<engine::Animator>();
    shells.OnEnd.Always([this](const std::string&) { openPayload->visible = false; });
    shells.AddState({.name = "Close", .clip = "Close", .show = [this](float share) {
                         tip->Owner().SetScale({1, std::lerp(flat, 1.0f, engine::ease::InOutSine(share)), 1});
                     }});
}

float Rocket::Height() const
{
    return FootHeight + FloorHeight * static_cast<float>(storeys.size() + 1);
}

glm::vec3 Rocket::Top() const
{
    return tip->Owner().WorldPosition();
}

} // namespace production

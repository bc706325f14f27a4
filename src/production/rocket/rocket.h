#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"

#include <glm/vec3.hpp>

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class ModelRenderer;
}

namespace production {

struct Place;

/// The rocket on its way from a frame to the finished thing, a step at a time and never back.
class Rocket : public engine::Component {
public:
    static constexpr int MinimumRocketSize = 2;
    static constexpr int StepCount = 10;
    static constexpr float FootHeight = 3.4f;

    /// So many storeys high, in the shape and the colours of its place.
    void Setup(int storeys, const Place& place);

    /// Shows the step that belongs to a part of the goal. In progress it is celebrated.
    void SetProgressRatio(float ratio, bool inProgress);
    int CurrentStep() const { return step; }
    bool IsFinished() const { return step == StepCount - 1; }

    enum class Payload { UnderConstruction, Loaded, Covered };
    /// With the picture of what it carries. A nose that was seen open swings shut.
    void SetPayload(Payload shown, std::string_view picture);

    /// From the foot to the tip.
    float Height() const;
    /// With a node for each engine beside the main one.
    const engine::ModelRenderer& Foot() const { return *foot; }
    /// Where the payload sits, in the world.
    glm::vec3 Top() const;

    engine::Event<> OnNewStep; // during play

private:
    struct Storey {
        engine::Ref<engine::ModelRenderer> hull;
        engine::Ref<engine::Object> scaffold;
        std::string finished;
    };
    void ShowStep();
    void CloseNose();
    static void Show(engine::ModelRenderer& part, const std::string& model);

    std::vector<Storey> storeys;
    engine::Ref<engine::ModelRenderer> foot;
    std::string finishedFoot;
    engine::Ref<engine::ModelRenderer> openPayload;
    engine::Ref<engine::ModelRenderer> tip;
    int step = -1;
    bool isOpen = false;
};

} // namespace production

#pragma once

#include "engine/base/colour.h"
#include "engine/scene/component.h"

#include <vector>

namespace engine {
class Sprite;
}

namespace production {

class BaseWorkArea;
class Mission;
class SuperWorker;

/// One colour for each of the leader's skills that are at work.
std::vector<engine::Colour> SkillColours(const SuperWorker& leader);

/// Shows that a leader's skill is at work: a wave of light runs up the tower, and behind it every storey
/// glows until the skill ends.
class SkillGlow : public engine::Component {
public:
    void Setup(Mission& itsMission);
    void OnPresent() override;

private:
    struct Lamp {
        const BaseWorkArea* area;
        engine::Ref<engine::Sprite> behindCrew;
        engine::Ref<engine::Sprite> alongEdge;
    };
    void Begin();
    float Brightness(double seconds, float storey) const;

    engine::Ref<Mission> mission;
    std::vector<Lamp> lamps; // from the ground up
    engine::Ref<engine::Sprite> wave;
    bool isOn = false;
    bool isLit = false;
    double changed = -1000; // when it began or ended
};

} // namespace production

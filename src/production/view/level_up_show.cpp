#include "production/view/level_up_show.h"

#include "engine/render/particles.h"
#include "engine/scene/object.h"
#include "production/crews/base_work_area.h"
#include "production/view/worker_look.h"

#include <array>

namespace production {

namespace {

struct Look {
    engine::Colour tint;
    glm::vec3 place; // from the work area's own
    float width;
};
// By Workstation: a storey, the foot of the shaft, the deliverers' way.
const std::array Looks{Look{engine::Colour::Hex(0x4DB6FF), {-0.5f, 0.3f, -1}, 6.2f},
                       Look{engine::Colour::Hex(0x2ED3C6), {0, 0.3f, -1}, 1.8f},
                       Look{engine::Colour::Hex(0xFF8A3D), {-0.5f, 0.3f, -1}, 6.2f}};

} // namespace

void LevelUpShow::OnCreate()
{
    const Look& look = Looks[static_cast<std::size_t>(area->Workstation())];
    engine::Object& source = engine::Object::Create("LevelUpLight", &Owner());
    source.SetPosition(look.place);
    light = source.Add<engine::ParticleEmitter>("level_up", false);
    light->effect.box.x = look.width;
    const engine::Colour white;
    const engine::Colour pale{(look.tint.r + 1) / 2, (look.tint.g + 1) / 2, (look.tint.b + 1) / 2};
    light->effect.tints = {look.tint, pale, white};
    subscriptions += area->OnLevelUpgrade.Subscribe([this](int levels) {
        if (levels > 0) {
            Play();
        }
    });
}

void LevelUpShow::Play()
{
    light->Play();
    for (const engine::Ref<Worker>& worker : area->Workers()) {
        if (auto* look = worker ? worker->Owner().Get<WorkerLook>() : nullptr) {
            look->Hop();
        }
    }
}

} // namespace production

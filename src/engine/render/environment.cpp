#include "engine/render/environment.h"

namespace engine {

Environment::Environment()
    : key{{.5f, -.72f, 1}, {1.12f, 1, .85f}},
      rim{{-.8f, -.35f, -.55f}, {.14f, .17f, .55f}},
      fromAbove(.27f, .29f, .44f),
      fromBelow(.31f, .29f, .44f)
{
    fog.colour = Colour::Hex(0x6B3FB0);
    sky.steps = {{0, Colour::Hex(0xB06CFF)},
                 {.4f, Colour::Hex(0x8B5FDF)},
                 {.52f, Colour::Hex(0x4C3FA6)},
                 {.72f, Colour::Hex(0x2E2374)},
                 {1, Colour::Hex(0x120C2E)}};
    sky.stars = 220;
}

} // namespace engine

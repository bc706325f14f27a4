#include "foundation/routine/yielder.h"

namespace foundation {

engine::Routine Yielder::Wait(double seconds)
{
    if (seconds > 0) {
        co_await engine::Seconds{seconds};
    }
}

engine::Routine Yielder::WaitFrames(int frames)
{
    if (frames > 0) {
        co_await engine::Frames{frames};
    }
}

} // namespace foundation

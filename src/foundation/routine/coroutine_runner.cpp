#include "foundation/routine/coroutine_runner.h"

#include "engine/scene/world.h"

namespace foundation {

CoroutineRunner& CoroutineRunner::Instance()
{
    static engine::Ref<CoroutineRunner> instance;
    if (!instance) {
        engine::Object& persistent = engine::World::Current().Persistent();
        instance = engine::Object::Create("Coroutine Runner", &persistent).Add<CoroutineRunner>();
    }
    return *instance;
}

void CoroutineRunner::StopAllCoroutines()
{
    engine::World::Current().Routines().StopAll(Owner());
}

engine::Routine detail::CallAfterFrames(int frameCount, std::function<void()> action)
{
    if (frameCount > 0) {
        co_await engine::Frames{frameCount};
    }
    action();
}

} // namespace foundation

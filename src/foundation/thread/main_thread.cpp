#include "foundation/thread/main_thread.h"

#include "engine/base/log.h"
#include "engine/scene/world.h"

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

namespace foundation {

namespace {

// Read by every thread, so none of it may live in the component.
std::atomic<bool> exists = false;
std::atomic<std::thread::id> mainThread;

std::mutex queueLock;
std::deque<std::function<void()>> queue;

std::size_t QueueSize()
{
    const std::lock_guard lock(queueLock);
    return queue.size();
}

std::function<void()> TakeFirst()
{
    const std::lock_guard lock(queueLock);
    std::function<void()> first = std::move(queue.front());
    queue.pop_front();
    return first;
}

} // namespace

void MainThread::Initialize(bool)
{
    if (!exists) {
        engine::Object::Create("MainThread", &engine::World::Current().Persistent()).Add<MainThread>();
    }
}

bool MainThread::IsOnMainThread()
{
    return std::this_thread::get_id() == mainThread;
}

void MainThread::Schedule(std::function<void()> action)
{
    if (!exists) {
        engine::Log::Error("Main thread not initialized");
    }
    if (IsOnMainThread()) {
        if (action) {
            action();
        }
        return;
    }
    const std::lock_guard lock(queueLock);
    queue.push_back(std::move(action));
}

void MainThread::Destroy()
{
    if (engine::Object* object = engine::World::Current().Persistent().Child("MainThread")) {
        object->DestroyNow();
    }
}

void MainThread::OnCreate()
{
    mainThread = std::this_thread::get_id();
    exists = true;
}

void MainThread::OnDestroy()
{
    exists = false;
    // What was still to be done belongs to a world that is gone.
    const std::lock_guard lock(queueLock);
    queue.clear();
}

void MainThread::OnUpdate()
{
    // Outside the lock: an action may wait for a thread that schedules something itself. Only what is there
    // now, so that work which schedules more work can't hold up the frame.
    for (std::size_t count = QueueSize(); count > 0; --count) {
        const std::function<void()> action = TakeFirst();
        try {
            if (action) {
                action();
            }
        } catch (const std::exception& error) {
            engine::Log::Error("[MainThread] A scheduled action failed: {}", error.what());
            return;
        }
    }
}

} // namespace foundation

#pragma once

#include "engine/data/file_queue.h"

#include <future>
#include <memory>
#include <type_traits>
#include <utility>

namespace foundation {

/// Does slow work on the thread that writes the files, in its turn. A routine waits for it with Completion
/// and then gets the result, or what the work has thrown.
template <class Work>
auto InBackground(Work work, engine::FileQueue& queue = engine::Files())
{
    auto task = std::make_shared<std::packaged_task<std::invoke_result_t<Work>()>>(std::move(work));
    auto result = task->get_future();
    queue.Do([task] { (*task)(); });
    return result;
}

} // namespace foundation

#pragma once

#include <cstddef>

namespace engine {

/// OpenGL takes places in a bound buffer as pointers.
inline const void* BufferOffset(std::size_t bytes)
{
    return reinterpret_cast<const void*>(bytes); // NOLINT(performance-no-int-to-ptr)
}

} // namespace engine

#pragma once

#include <algorithm>
#include <vector>

namespace engine {

/// The components of each kind that take part in drawing just now. They join when they are switched on.
struct RenderList {
    template <typename T>
    static std::vector<T*>& Of()
    {
        static std::vector<T*> all;
        return all;
    }
    template <typename T>
    static void Add(T* component)
    {
        Of<T>().push_back(component);
    }
    template <typename T>
    static void Remove(T* component)
    {
        std::erase(Of<T>(), component);
    }
};

} // namespace engine

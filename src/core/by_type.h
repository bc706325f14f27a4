#pragma once

#include <array>
#include <cstddef>
#include <stdexcept>
#include <string>
#include <vector>

// How the game's subjects reach each other while the game runs: core::Get<boosts::IdleRewardManager>(). What
// the application, the game's session and the visit to a hangar keep there is listed where each of them is
// built.

namespace core {

/// Things of which there is one each, found by their type. Whoever asks names only the type, so that a new
/// one changes no header that everybody reads.
class ByType {
public:
    /// The thing must stay until it is taken away or this ends.
    template <typename T>
    void Put(T* thing)
    {
        const std::size_t slot = SlotOf<T>();
        if (slot >= things.size()) {
            things.resize(slot + 1);
        }
        things[slot] = thing;
    }
    template <typename T>
    void TakeAway()
    {
        Put<T>(nullptr);
    }

    /// None before it is made.
    template <typename T>
    T* Find() const
    {
        const std::size_t slot = SlotOf<T>();
        return slot < things.size() ? static_cast<T*>(things[slot]) : nullptr;
    }
    template <typename T>
    T& Get() const
    {
        if (T* found = Find<T>()) {
            return *found;
        }
        Missing(__PRETTY_FUNCTION__);
    }
    [[noreturn]] static void Missing(const char* asked)
    {
        throw std::logic_error(std::string("asked before it was made: ") + asked);
    }

private:
    static inline std::size_t slots = 0;
    template <typename T>
    static std::size_t SlotOf()
    {
        static const std::size_t slot = slots++;
        return slot;
    }

    std::vector<void*> things;
};

/// The hangar on screen, the game and the application; each may be none.
std::array<const ByType*, 3> Sessions();

/// What the first of them keeps of that type, or none.
template <typename T>
T* Find()
{
    for (const ByType* session : Sessions()) {
        if (T* found = session ? session->Find<T>() : nullptr) {
            return found;
        }
    }
    return nullptr;
}

/// The same for what must be there.
template <typename T>
T& Get()
{
    if (T* found = Find<T>()) {
        return *found;
    }
    ByType::Missing(__PRETTY_FUNCTION__);
}

} // namespace core

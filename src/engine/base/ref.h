#pragma once

#include <concepts>
#include <cstdint>

namespace engine {

/// Base of everything that a Ref can watch: objects, components, routines in progress.
class Trackable {
public:
    Trackable() = default;
    Trackable(const Trackable&) = delete;
    Trackable& operator=(const Trackable&) = delete;

protected:
    ~Trackable()
    {
        if (slot != 0) {
            FreeSlot(slot);
        }
    }

private:
    template <typename>
    friend class Ref;

    /// One generation count per watched thing; a slot is reused with the next generation.
    static std::uint32_t TakeSlot();
    static void FreeSlot(std::uint32_t freed);
    static constinit std::uint32_t* generations;

    mutable std::uint32_t slot = 0;
};

[[noreturn]] void FailOnGone();

/// The only way to keep hold of something that you don't own: reads as nothing once its target is gone. To
/// use it all the same throws.
template <typename T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* watched) : target(watched)
    {
        if (watched) {
            const Trackable& trackable = *watched;
            if (trackable.slot == 0) {
                trackable.slot = Trackable::TakeSlot();
            }
            slot = trackable.slot;
            generation = Trackable::generations[slot];
        }
    }
    Ref(T& watched) : Ref(&watched) {}
    template <typename U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : target(other.target), slot(other.slot), generation(other.generation)
    {
    }

    T* Get() const { return slot != 0 && Trackable::generations[slot] == generation ? target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (T* there = Get()) {
            return *there;
        }
        FailOnGone();
    }
    explicit operator bool() const { return Get() != nullptr; }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }

private:
    template <typename>
    friend class Ref;

    T* target = nullptr;
    std::uint32_t slot = 0;
    std::uint32_t generation = 0;
};

} // namespace engine

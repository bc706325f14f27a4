#pragma once

#include <concepts>
#include <cstdint>
#include <vector>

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
            Slots().Free(slot);
        }
    }

private:
    template <typename>
    friend class Ref;

    /// One generation count per watched thing; a slot is reused with the next generation.
    class SlotTable {
    public:
        std::uint32_t Take()
        {
            if (!idle.empty()) {
                const std::uint32_t taken = idle.back();
                idle.pop_back();
                return taken;
            }
            generations.push_back(1);
            return static_cast<std::uint32_t>(generations.size() - 1);
        }
        void Free(std::uint32_t freed)
        {
            ++generations[freed];
            idle.push_back(freed);
        }
        std::uint32_t Generation(std::uint32_t of) const { return generations[of]; }

    private:
        std::vector<std::uint32_t> generations{1};
        std::vector<std::uint32_t> idle;
    };

    static SlotTable& Slots()
    {
        // Never destroyed: statics elsewhere may still hold trackable things while the process ends.
        static auto* slots = new SlotTable;
        return *slots;
    }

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
                trackable.slot = Trackable::Slots().Take();
            }
            slot = trackable.slot;
            generation = Trackable::Slots().Generation(slot);
        }
    }
    Ref(T& watched) : Ref(&watched) {}
    template <typename U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : target(other.target), slot(other.slot), generation(other.generation)
    {
    }

    T* Get() const
    {
        return slot != 0 && Trackable::Slots().Generation(slot) == generation ? target : nullptr;
    }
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

#include "engine/base/ref.h"

#include <vector>

namespace engine {

namespace {

struct SlotTable {
    std::vector<std::uint32_t> generations{1};
    std::vector<std::uint32_t> idle;
};

SlotTable& Slots()
{
    // Never destroyed: statics elsewhere may still hold trackable things while the process ends.
    static auto* slots = new SlotTable;
    return *slots;
}

} // namespace

constinit std::uint32_t* Trackable::generations = nullptr;

std::uint32_t Trackable::TakeSlot()
{
    SlotTable& slots = Slots();
    if (!slots.idle.empty()) {
        const std::uint32_t taken = slots.idle.back();
        slots.idle.pop_back();
        return taken;
    }
    slots.generations.push_back(1);
    generations = slots.generations.data();
    return static_cast<std::uint32_t>(slots.generations.size() - 1);
}

void Trackable::FreeSlot(std::uint32_t freed)
{
    ++generations[freed];
    Slots().idle.push_back(freed);
}

} // namespace engine

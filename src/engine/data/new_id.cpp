#include "engine/data/new_id.h"

#include <fmt/format.h>

#include <random>

namespace engine {

namespace {

// One for each thread: records are read in the background too, and every new one has an id.
std::mt19937_64& Source()
{
    static thread_local std::mt19937_64 source = [] {
        std::random_device device;
        std::seed_seq seed{device(), device(), device(), device()};
        return std::mt19937_64(seed);
    }();
    return source;
}

} // namespace

std::string NewId()
{
    const auto high = Source()();
    return fmt::format("{:016x}{:016x}", high, Source()());
}

std::string NewGuid()
{
    std::string id = NewId();
    for (const size_t place : {20, 16, 12, 8}) {
        id.insert(place, 1, '-');
    }
    return id;
}

void SeedIds(std::uint64_t seed)
{
    Source().seed(seed);
}

} // namespace engine

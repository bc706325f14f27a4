#include "engine/data/new_id.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <set>
#include <string>
#include <thread>
#include <vector>

TEST_CASE("no two threads make the same id")
{
    constexpr std::size_t each = 50'000;
    std::vector<std::string> here(each);
    std::vector<std::string> there(each);
    const auto fill = [](std::vector<std::string>& ids) { std::ranges::generate(ids, engine::NewId); };
    std::thread other([&] { fill(there); });
    fill(here);
    other.join();
    std::set<std::string> all(here.begin(), here.end());
    all.insert(there.begin(), there.end());
    CHECK(all.size() == 2 * each);
}

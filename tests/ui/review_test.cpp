#include "screens/review/review_prompt.h"

#include <doctest/doctest.h>

#include <vector>

TEST_CASE("A review is asked for in a rhythm of launches, not in the first excitement")
{
    std::vector<int> asked;
    for (int launches = 0; launches <= 20; ++launches) {
        if (ui::ReviewPrompt::IsDueAfter(launches)) {
            asked.push_back(launches);
        }
    }
    CHECK(asked == std::vector{9, 14, 19});
}

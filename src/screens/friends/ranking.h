#pragma once

#include "services/people/people.h"

#include <functional>
#include <string>
#include <vector>

namespace ui {

/// By what the player and his friends are compared.
struct Ranking {
    std::string title;
    std::string picture; ///< of what is counted
    std::string place{}; ///< where everybody is; none: each as far as he has come
    std::string alone;   ///< what to say to somebody without rivals
    /// Says how many are still missing to overtake somebody.
    std::string missingOne;
    std::string missingMany;
    std::function<int(const services::PlayerProgress&)> score;

    static Ranking Rockets();
    /// Of the season that runs, else of the last one.
    static Ranking Season();
    /// There has been a season to compare.
    static bool HasSeason();

    struct Place {
        services::Person person;
        int score = 0;
    };
    /// The best first. Equals stand as they joined, and the player after them.
    std::vector<Place> Order(const services::People& people) const;
};

/// What players call the farthest hangar that somebody has reached. This version may not know it.
std::string PlaceOf(const services::Person& person);
bool IsKnown(core::HangarId place);

} // namespace ui

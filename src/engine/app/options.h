#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {

/// What the command line asks for.
struct Options {
    bool control = false;  ///< commands on standard input, time only when told to
    bool headless = false; ///< neither window nor sound
    int width = 540;
    int height = 960;
    /// Pixels of that height which a notch and a system bar cover.
    int coveredTop = 0;
    int coveredBottom = 0;
    std::optional<std::uint64_t> seed;
    std::filesystem::path data;
    /// Options of the game itself: "--name value" or "--name".
    std::map<std::string, std::string> own;

    /// Throws std::invalid_argument with a line for people. `known` lists the game's own options; a name that
    /// ends in "=" takes a value.
    static Options Parse(const std::vector<std::string>& words, const std::vector<std::string>& known = {});
};

} // namespace engine

/*
 * Turns the words of the command line into `Options` in one pass from left to right. An option
 * that takes a value consumes the next word, whatever that looks like. The first mistake throws
 * and no partial result is returned; where an option is repeated with a value, the later value
 * wins.
 */
#include "engine/app/options.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace engine {

namespace {

template <typename Number>
Number ParseNumber(std::string_view option, std::string_view text)
{
    Number value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text has to be the number: "12px" stops before the end, and an empty or too large
    // one gives an error. A minus sign fails for unsigned types.
    if (error != std::errc{} || end != text.data() + text.size()) {
        throw std::invalid_argument(fmt::format("{} needs a number, not \"{}\"", option, text));
    }
    return value;
}

} // namespace

Options Options::Parse(const std::vector<std::string>& words, const std::vector<std::string>& known)
{
    Options options;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        // Moves `i` on to the value, so that the loop doesn't take it for an option afterwards.
        const auto value = [&]() -> const std::string& {
            if (i + 1 == words.size()) {
                throw std::invalid_argument(word + " needs a value");
            }
            return words[++i];
        };
        if (word == "--control") {
            options.control = true;
        } else if (word == "--headless") {
            options.headless = true;
        } else if (word == "--data") {
            options.data = value();
        } else if (word == "--seed") {
            options.seed = ParseNumber<std::uint64_t>(word, value());
        } else if (word == "--size") {
            const std::string& size = value();
            const std::size_t cross = size.find('x');
            if (cross == std::string::npos) {
                throw std::invalid_argument("--size looks like 540x960");
            }
            // For "540x960" the cross is at 3, which leaves "540" and "960".
            options.width = ParseNumber<int>(word, std::string_view(size).substr(0, cross));
            options.height = ParseNumber<int>(word, std::string_view(size).substr(cross + 1));
            if (std::min(options.width, options.height) < 64 ||
                std::max(options.width, options.height) > 8192) {
                throw std::invalid_argument("--size takes from 64 to 8192 pixels each way");
            }
        } else if (word == "--covered") {
            const std::string& edges = value();
            // Without a comma `find` gives the largest number, cut here to the text's length: "40"
            // covers 40 at the top and 0 below, "40,20" covers both. "40," throws, as nothing
            // follows the comma.
            const std::size_t comma = std::min(edges.find(','), edges.size());
            options.coveredTop = ParseNumber<int>(word, std::string_view(edges).substr(0, comma));
            options.coveredBottom =
                comma < edges.size() ? ParseNumber<int>(word, std::string_view(edges).substr(comma + 1)) : 0;
        } else if (std::ranges::find(known, word) != known.end()) {
            // Naming the key is enough to create an empty entry; its presence tells that the
            // option was given.
            options.own[word.substr(2)];
        } else if (std::ranges::find(known, word + "=") != known.end()) {
            const std::string name = word.substr(2);
            options.own[name] = value();
        } else {
            throw std::invalid_argument(fmt::format("There is no option {}", word));
        }
    }
    return options;
}

} // namespace engine

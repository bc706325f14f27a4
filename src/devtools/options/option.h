#pragma once

#include <functional>
#include <limits>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace devtools {

/// Something that is done at once.
using Action = std::function<void()>;

/// A number to read and change.
struct Number {
    std::function<double()> get;
    std::function<void(double)> set;
    double lowest = std::numeric_limits<double>::lowest();
    double highest = std::numeric_limits<double>::max();
};

/// Something that is done so many times. It reads 0.
Number Times(std::function<void(int)> run);

/// Something that needs to be told what.
struct Text {
    std::string_view hint;
    std::function<void(const std::string&)> set;
};

/// A row of the developer's panel, and of the command `option`. What it does may throw an error for people.
struct Option {
    std::string_view name;
    std::variant<Action, Number, Text> kind;
};

struct OptionGroup {
    std::string_view name;
    std::vector<Option> options;
};

} // namespace devtools

#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

namespace foundation {

/// A text from outside that doesn't read as what it should be.
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// How a language writes numbers. Data files always use Invariant, what players read uses Current.
struct Culture {
    std::string name;
    std::string decimalSign = ".";
    std::string groupSign = ",";

    static const Culture& Invariant();
    static const Culture& Current();
    static void SetCurrent(Culture culture);
};

/// Formats:
///   ""  "R"      the shortest text that reads back as the same value
///   "N2"         groups of thousands, two decimals
///   "D2"         a whole number with at least two digits
///   "0.00"  "#,0"  "+#;-#;0"   patterns: 0 is a digit, # a digit if there is one, ';' parts the forms for
///                positive, negative and zero values, everything else stands as it is
/// Halves are rounded away from zero.
std::string FormatNumber(double value, std::string_view format = {},
                         const Culture& culture = Culture::Current());
/// The shortest text differs: 0.1f is 0.1, not 0.10000000149011612.
std::string FormatNumber(float value, std::string_view format = {},
                         const Culture& culture = Culture::Current());

/// Blanks around the number are allowed. Throws FormatError.
double ParseDouble(std::string_view text, const Culture& culture = Culture::Invariant());

} // namespace foundation

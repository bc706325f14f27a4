/*
 * Checks Number, whose value is a mantissa times 1000 to a 64-bit power, through construction,
 * order, arithmetic, conversion and text. The tables give an input beside the exact mantissa,
 * power or text it must yield. Further cases cover the ends of the range, where results become
 * infinity or zero instead of wrapping around or turning into NaN.
 */
#include "foundation/format/number_format.h"
#include "foundation/number/mathn.h"

#include <doctest/doctest.h>

#include <limits>

using namespace foundation;

namespace {

constexpr auto LargestPower = std::numeric_limits<std::int64_t>::max();
constexpr auto SmallestPower = std::numeric_limits<std::int64_t>::min();
constexpr double Infinity = std::numeric_limits<double>::infinity();

} // namespace

TEST_CASE("a Number keeps its mantissa between 1 and 1000")
{
    struct Row {
        double value;
        std::int64_t power;
        double decimal;
        std::int64_t expectedPower;
    };
    // The mantissa moves by steps of 1000 with the power balancing it: 0.5 becomes 500 at power
    // -1, and 1e15 becomes 1 at power 5. Zero drops its power, infinity takes the largest one, and
    // NaN becomes zero.
    for (const Row& row : {Row{0.5, 0, 500, -1}, Row{1500, 0, 1.5, 1}, Row{-0.002, 0, -2, -1},
                           Row{0, 7, 0, 0}, Row{1e15, 0, 1, 5}, Row{Infinity, 3, Infinity, LargestPower},
                           Row{std::numeric_limits<double>::quiet_NaN(), 3, 0, 0}}) {
        const Number number(row.value, row.power);
        CHECK(number.DecimalValue() == row.decimal);
        CHECK(number.PowerValue() == row.expectedPower);
    }
    CHECK(Number::Epsilon.PowerValue() == SmallestPower);
    CHECK(Number::Epsilon > Number::Zero);
}

TEST_CASE("Numbers are ordered by value")
{
    // The order of this array is the expected result, so each entry must be greater than the one
    // before it.
    const Number ascending[] = {
        Number::NegativeInfinity, Number(-1, 300), Number(-5000), Number(-3), Number(-0.5), Number::Zero,
        Number::Epsilon,          Number(0.001),   Number(0.5),   Number(3),  Number(999),  Number(1000),
        Number(1, 100),           Number::Infinity};
    for (const Number& a : ascending) {
        for (const Number& b : ascending) {
            CAPTURE(a.ToString());
            CAPTURE(b.ToString());
            // Both references point into the same array, so comparing their addresses compares
            // their positions.
            CHECK((a < b) == (&a < &b));
            CHECK((a >= b) == (&a >= &b));
            CHECK((a == b) == (&a == &b));
            CHECK(a.CompareTo(b) == (&a > &b) - (&a < &b));
        }
    }
}

TEST_CASE("Number arithmetic")
{
    SUBCASE("sums of whole amounts are exact")
    {
        CHECK(Number(2) + Number(0.5) == Number(2.5));
        CHECK(Number::Zero + Number(0.5) == Number(0.5));
        CHECK(Number(3) - Number(5000) == Number(-4997));
        CHECK(Number(-5000) + Number(3) == Number(-4997));
        CHECK(Number(1000) - Number(1) == Number(999));
        CHECK(Number(123'456'789) + Number(987'654'321) == Number(1'111'111'110));
    }
    SUBCASE("an operand more than five powers smaller is lost")
    {
        // Five powers are a factor of 10^15, about the precision of a double, so one more unit at
        // power 5 still shows. At a distance of six, even 999 is dropped.
        CHECK(Number(1, 10) + Number::One == Number(1, 10));
        CHECK(Number(1, 6) + Number(999) == Number(1, 6));
        CHECK(Number(1, 5) + Number::One > Number(1, 5));
        CHECK(Number::One - Number(1, 10) == Number(-1, 10));
    }
    SUBCASE("products and quotients")
    {
        CHECK(Number(1500) * Number(2000) == Number(3'000'000));
        CHECK(Number(1500) * 2.0 == Number(3000));
        CHECK(Number(3000) / Number(2) == Number(1500));
        CHECK(Number::One / Number(4) == Number(0.25));
    }
    SUBCASE("nothing leaves the range or becomes no number")
    {
        const Number& inf = Number::Infinity;
        CHECK(inf * Number(1000) == inf);
        CHECK(inf * -3.0 == Number::NegativeInfinity);
        CHECK(inf + Number(5) == inf);
        CHECK(Number(5) - inf == Number::NegativeInfinity);
        // Where plain doubles give NaN, as for infinity minus infinity, infinity times zero or
        // zero by zero, the result is zero.
        CHECK(inf - inf == Number::Zero);
        CHECK(inf * Number::Zero == Number::Zero);
        CHECK(inf / inf == Number::Zero);
        CHECK(inf / Number(0.001) == inf);
        CHECK(Number(5) / inf == Number::Zero);
        CHECK(Number(5) / Number::Zero == inf);
        // Zero has no sign here: the sign of the quotient comes from the dividend alone.
        CHECK(Number(5) / -Number::Zero == inf);
        CHECK(Number(-5) / Number::Zero == Number::NegativeInfinity);
        CHECK(Number::Zero / Number::Zero == Number::Zero);
        // Powers are added for a product and subtracted for a quotient. A sum past the largest
        // power gives infinity with the sign of the product, one below the smallest gives zero.
        CHECK(Number(-2, LargestPower) * Number(3, 5) == Number::NegativeInfinity);
        CHECK(Number(2, SmallestPower) * Number(2, -5) == Number::Zero);
        CHECK(Number(2, SmallestPower) / Number(2, 5) == Number::Zero);
        CHECK(Number(2, 5) / Number(2, SmallestPower) == inf);
    }
}

TEST_CASE("a Number becomes plain numbers")
{
    CHECK(Number(123, -1).ToDouble() == 0.123);
    CHECK(Number(1.5, 100).ToDouble() == doctest::Approx(1.5e300));
    // 1000^103 is 1e309, beyond the largest double. The next line gives 1e-312, which a double can
    // still hold with reduced precision.
    CHECK(Number(1, 103).ToDouble() == Infinity);
    CHECK(Number(1, -104).ToDouble() == doctest::Approx(1e-312));
    CHECK(Number::Epsilon.ToDouble() == 0);
    CHECK(static_cast<int>(Number(-2.9)) == -2);
    // 1001 is held as 1.001 at power 1, and multiplying back can land just below the whole number.
    // A bare cast, which cuts, would then lose 1.
    for (const int whole : {1001, -1001, 2010, 16150, 128200, 2147483646}) {
        CHECK(static_cast<int>(Number(whole)) == whole);
        CHECK(static_cast<int>(Number(whole) - Number(50)) == whole - 50);
    }
    // Values outside the range of int stop at its ends, since casting such a double directly is
    // undefined.
    CHECK(static_cast<int>(Number(1, 4)) == std::numeric_limits<int>::max());
    CHECK(static_cast<int>(Number::NegativeInfinity) == std::numeric_limits<int>::min());
}

TEST_CASE("players read a Number with three digits and a suffix")
{
    struct Row {
        Number number;
        const char* text;
    };
    // Digits after the third are cut, so 999,999 stays "999K" and a player never sees more than
    // there is. Only a value within a hair of the next step is lifted: 999.9997 thousand becomes
    // "1M". Zeros at the end are dropped, and amounts below 1 show as "0.00" by default.
    for (const Row& row :
         {Row{Number(999), "999"}, Row{Number(1000), "1K"}, Row{Number(1234), "1.23K"},
          Row{Number(12345), "12.3K"}, Row{Number(1200), "1.2K"}, Row{Number(1005), "1K"},
          Row{Number(1050), "1.05K"}, Row{Number(999'999), "999K"}, Row{Number(999'999.7), "1M"},
          Row{Number(9.999'999'9), "10"}, Row{Number(1.239'999'999), "1.24"}, Row{Number(-1234), "-1.23K"},
          Row{Number(1e15), "1aa"}, Row{Number(0.5), "0.00"}, Row{Number::Zero, "0.00"},
          Row{Number::Infinity, "∞"}}) {
        CHECK(row.number.ToNiceString() == row.text);
    }
    // With false, small amounts keep three significant digits instead of the fixed text.
    CHECK(Number(0.5).ToNiceString(false) == "0.5");
    CHECK(Number(0.123456).ToNiceString(false) == "0.123");
    CHECK(Number(0.09191).ToNiceString(false) == "0.0919");
    CHECK(Number::Zero.ToNiceString(false) == "0");
    // The second argument replaces the text for amounts below 1.
    CHECK(Number(0.5).ToNiceString(true, "0") == "0");

    // From power 5 on, names count through the letters. Two letters cover 26 * 26 = 676 powers, 5
    // to 680, and three cover 17,576, 681 to 18,256. Power 31 is 26 after "aa" and therefore "ba".
    const std::pair<std::int64_t, const char*> names[] = {
        {0, ""},     {4, "T"},     {5, "aa"},    {6, "ab"},    {30, "az"},     {31, "ba"},     {56, "bz"},
        {680, "zz"}, {681, "aaa"}, {706, "aaz"}, {707, "aba"}, {18256, "zzz"}, {18257, "aaaa"}};
    for (const auto& [power, name] : names) {
        CHECK(Number::GetPowerName(power) == name);
    }
    // The largest power must still find a name without overflowing on the way.
    CHECK_FALSE(Number::GetPowerName(LargestPower).empty());
}

TEST_CASE("a Number travels through text")
{
    CHECK(Number(1234).ToString() == "1.23*1000ˆ1");
    CHECK(Number(15, 1).ToScientificString() == "1.5E+4");
    CHECK(Number(0.5).ToScientificString() == "5E-1");
    CHECK(Number(999.5).ToScientificString() == "999.5");
    CHECK(Number::Zero.ToScientificString() == "0");
    CHECK(Number::Parse("5E-1") == Number(0.5));
    CHECK(Number::Parse("1e3") == Number(1000));
    // 10^3000 is far beyond a double, so the exponent has to be turned into a power by itself:
    // 3000 / 3 = 1000.
    CHECK(Number::Parse("2.5E+3000") == Number(2.5, 1000));
    CHECK(Number::Parse("1,5", {.name = "de", .decimalSign = ",", .groupSign = "."}) == Number(1.5));
    // The scientific text must carry all digits of the mantissa, as the comparison is exact. The
    // texts of ToString and ToNiceString lose digits and don't suit storage.
    for (const Number& number :
         {Number(1.2345678901234567, 7), Number(-3, -2), Number::Infinity, Number::NegativeInfinity}) {
        CHECK(Number::Parse(number.ToScientificString()) == number);
    }
    // A missing or spoilt exponent and a suffix are refused, and the message quotes the text as it
    // came.
    for (const char* text : {"", "twelve", "1.5E", "1.5Ex", "1.5 K"}) {
        CHECK_THROWS_WITH_AS(
            Number::Parse(text),
            (std::string("Failed to parse Number: ") + text + ", Culture: Invariant").c_str(), FormatError);
    }
}

TEST_CASE("Mathn")
{
    // The count is of significant digits, so 123.456 with two becomes 120. As in the nice texts,
    // 999.9996 is close enough to be lifted to the next power.
    CHECK(Mathn::Truncate(Number(999.9996, 1), 3) == Number(1, 2));
    CHECK(Mathn::Truncate(Number(1.23456), 3) == Number(1.23));
    CHECK(Mathn::Truncate(Number(123.456), 2) == Number(120));
    CHECK(Mathn::Truncate(Number::Infinity, 3) == Number::Infinity);
    CHECK(Mathn::Min(std::span<const Number>()) == Number::Zero);
    CHECK(Mathn::Pow(Number(2), 10) == Number(1024));
    // A negative exponent gives 1, not a fraction.
    CHECK(Mathn::Pow(Number(2), -3) == Number::One);
    // Three terms starting at 1, each twice the last: 1 + 2 + 4 = 7.
    CHECK(Mathn::GeometricProgressionProductsSum(1, 2, 3) == Number(7));
    CHECK(Mathn::Approximately(Number::One, Number(1 + 1e-13)));
    CHECK(Mathn::Approximately(Number::Infinity, Number::Infinity));
    CHECK_FALSE(Mathn::Approximately(Number::Infinity, Number::One));
    // The limit itself no longer counts as zero.
    CHECK_FALSE(Mathn::IsApproximatelyZero(Mathn::IsZeroTolerance));
    // The share is held at 1, so a late frame can't go past the end.
    CHECK(Mathn::Lerp(Number(100), Number(200), 1.5f) == Number(200));
    CHECK(Mathn::Sum(std::vector{1, 2, 3}, [](int i) { return Number(i); }) == Number(6));
}

/*
 * Checks the JSON converters against exact texts and by reading back what they wrote. Write and
 * Read wrap the engine's writer and document around one converter, so a case names only the
 * converter, the value and the text. The last case does the same for records that list their own
 * fields through Describe.
 */
#include "foundation/spare/json_converters.h"

#include <doctest/doctest.h>
#include <glm/geometric.hpp>

#include <map>
#include <string>

using namespace foundation;

namespace {

// The converter is named by the caller and T is deduced from the value. In Read nothing reveals T,
// so both have to be named there.
template <class Converter, class T>
std::string Write(const T& value)
{
    engine::JsonWriter writer;
    Converter::Write(writer, value);
    return writer.Take();
}

template <class Converter, class T>
T Read(std::string_view text)
{
    // Starts from the type's own defaults, which remain wherever the converter sets nothing.
    T value{};
    const engine::JsonDocument document(text);
    Converter::Read(document.Root(), value);
    return value;
}

} // namespace

TEST_CASE("vectors, colours, rotations and versions as other programs write them")
{
    CHECK(Write<VectorConverter>(glm::vec3(1, 2.5f, 3)) == R"({"x":1,"y":2.5,"z":3})");
    // The keys may come in another order, and 2.0 is accepted for a whole number.
    CHECK(Read<VectorConverter, glm::ivec2>(R"({"y":2.0,"x":1})") == glm::ivec2(1, 2));
    CHECK(Read<VectorConverter, glm::vec4>("null") == glm::vec4(0));

    const engine::Colour colour{1, 0, 0.5f, 0.25f};
    CHECK(Write<ColorConverter>(colour) == R"({"a":0.25,"r":1,"g":0,"b":0.5})");
    CHECK(Read<ColorConverter, engine::Colour>(Write<ColorConverter>(colour)) == colour);
    CHECK(Read<ColorConverter, engine::Colour>("null") == engine::Colour{0, 0, 0, 0});

    const glm::quat turn(glm::radians(glm::vec3(10, -20, 30)));
    // A quaternion and its negative are the same rotation, so the sign of the product is dropped
    // before it is compared with 1.
    const auto isTurn = [&turn](const glm::quat& read) { return std::abs(glm::dot(turn, read)) > 0.9999f; };
    CHECK(isTurn(Read<QuaternionConverter, glm::quat>(Write<QuaternionConverter>(turn))));
    // The four components describe no rotation at all, so the angles must win when both are given.
    // 340 degrees is the same as -20.
    CHECK(isTurn(Read<QuaternionConverter, glm::quat>(
        R"({"w":1,"x":0,"y":0,"z":0,"eulerAngles":{"x":10,"y":340,"z":30}})")));

    const std::map<int, std::string> names{{1, "a"}, {-2, "b"}};
    CHECK(Write<DictionaryConverter>(names) == R"([{"key":-2,"value":"b"},{"key":1,"value":"a"}])");
    CHECK(Read<DictionaryConverter, std::map<int, std::string>>(Write<DictionaryConverter>(names)) == names);

    // The leading zero and the fourth part are not written.
    CHECK(Write<SemanticVersionConverter>(SemanticVersion("1.02.3.beta")) == R"("1.2.3")");
    CHECK(Read<SemanticVersionConverter, SemanticVersion>("null") == SemanticVersion::ZeroVersion);

    // The second argument counts powers of a thousand: 1.5 with 1 is 1500, and 15 with 1 is 15000,
    // or 1.5E+4.
    CHECK(Write<NumberConverter>(Number(1.5, 1)) == R"("1.5E+3")");
    CHECK(Read<NumberConverter, Number>(R"("1.5E+4")") == Number(15, 1));
    CHECK(Read<NumberConverter, Number>("2000") == Number(2, 1));
    CHECK(Read<NumberConverter, Number>("null") == Number::Zero);
}

namespace {

struct Part {
    int Size = 1;
    static void Describe(auto& self, auto& fields) { fields("Size", self.Size); }
};
// The initial values matter here: a field that still has its own is left out when the record is
// written.
struct Whole {
    int IDNumber = 3;
    std::string Name = "none";
    Part FirstPart;
    static void Describe(auto& self, auto& fields)
    {
        fields("IDNumber", self.IDNumber);
        fields("Name", self.Name);
        fields("FirstPart", self.FirstPart);
    }
};

} // namespace

TEST_CASE("records with other programs' names, without what is usual")
{
    Whole whole;
    CHECK(Write<CamelCaseConverter>(whole) == "{}");
    whole.IDNumber = 0;
    whole.FirstPart.Size = 2;
    // The 0 is written because the usual value is 3. Name is still the usual one and stays out,
    // and a run of capitals is lowered together: IDNumber becomes idNumber.
    CHECK(Write<CamelCaseConverter>(whole) == R"({"idNumber":0,"firstPart":{"size":2}})");
    const auto read = Read<CamelCaseConverter, Whole>(R"({"firstPart":{"size":5}})");
    CHECK(read.FirstPart.Size == 5);
    // A field absent from the text keeps its initial value.
    CHECK(read.IDNumber == 3);
}

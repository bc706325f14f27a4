/*
 * Parses small tables into records and checks where the parser is lenient and where it throws.
 * Rows describes itself through Columns, which pairs column numbers with fields, and Headings
 * supplies the two rows that must precede the data. The last test fetches a table through a
 * routine in a world.
 */
#include "engine/data/file.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "foundation/data/csv.h"
#include "foundation/spare/web_table.h"
#include "temporary_folder.h"

#include <doctest/doctest.h>

using namespace foundation;

namespace {

enum class Tier { Common, Rare };

struct Row {
    // The defaults differ from zero and from empty, so a test can tell a field that was left alone
    // from one that an empty cell has set.
    int level = 7;
    float speed = 1;
    std::string name = "none";
    Tier tier = Tier::Common;
    std::uint8_t small = 3;

    static void Columns(auto& self, auto& column)
    {
        column(0, self.level);
        column(1, self.speed);
        column(2, self.name);
        column(3, self.tier);
        column(4, self.small);
    }
};

// The empty line at the end is skipped and doesn't count as a row.
const std::string Headings = "a,b,c,d,e\r\nfirst,second,,,  \r\n\r\n";

} // namespace

TEST_CASE("tables become records")
{
    // Blanks are trimmed around numbers and enum names but kept in strings. The line of blanks is
    // skipped, and the short last row reads as if its missing cells were empty.
    const auto rows = CSVParser::Parse<Row>(Headings + " 12,1.5, x , Rare,255 \r\n   \n1,2\n");
    REQUIRE(rows.size() == 2);
    CHECK(rows[0].level == 12);
    CHECK(rows[0].speed == 1.5f);
    CHECK(rows[0].name == " x ");
    CHECK(rows[0].tier == Tier::Rare);
    CHECK(rows[0].small == 255);
    CHECK(rows[1].name.empty());
    CHECK(rows[1].small == 0);
    CHECK(CSVParser::Parse<Row>(Headings).empty());
}

TEST_CASE("a cell that is no number is logged and keeps the default")
{
    const ExpectedErrors errors{"Failed to parse abc to int"};
    const auto rows = CSVParser::Parse<Row>(Headings + "abc,2\n");
    CHECK(rows.at(0).level == 7);
    CHECK(rows.at(0).speed == 2);
}

TEST_CASE("tables that can't be right are refused")
{
    // In turn: an enum name in the wrong case, an empty enum, a number above the 255 of its type,
    // and one too large for an int.
    for (const char* row : {"1,2,x,rare,1", "1,2,x,,1", "1,2,x,Rare,256", "99999999999,2,x,Rare,1"}) {
        CAPTURE(row);
        CHECK_THROWS(CSVParser::Parse<Row>(Headings + row));
    }
    CHECK_THROWS_WITH(CSVParser::Parse<Row>("a,b"), "table lacks its two rows of headings");
    CHECK_THROWS_AS(CSV::Read("1").GetValue<int>(-1, 0), std::out_of_range);
    // A column past the end of a row gives no value, whereas a row below zero throws.
    CHECK_FALSE(CSV::Read("1").GetValue<int>(0, 1));
}

TEST_CASE("a table comes from an address, or not at all")
{
    const ExpectedErrors errors{"The table file:///nowhere/at/all didn't arrive"};
    engine::World world;
    const TemporaryFolder folder;
    const auto path = folder.path / "table.csv";
    engine::WriteFile(path, Headings + "12");
    int tables = 0;
    for (const std::string& url : {"file://" + path.string(), std::string("file:///nowhere/at/all")}) {
        world.Routines().Start(nullptr, ReadWebRequest(url, [&tables](const CSV& csv) {
                                   ++tables;
                                   // Row 2 is the first data row: the two headings count, the
                                   // empty line after them doesn't.
                                   CHECK(csv.GetValue<int>(2, 0) == 12);
                               }));
        for (int i = 0; i < 10; ++i) {
            world.Step(0.1);
        }
    }
    // The callback isn't called for the address that fails, which leaves only the error in the
    // log.
    CHECK(tables == 1);
}

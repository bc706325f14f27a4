#include "economy/items/catalog.h"
#include "engine/data/file.h"
#include "engine/data/json.h"

#include <doctest/doctest.h>

#include <set>

using namespace economy;
using engine::JsonValue;

namespace {

// Calls check(key, text) for every text in the document; the texts of a list go by the list's key.
template <class Check>
void ForEachText(const JsonValue& value, std::string_view key, const Check& check)
{
    if (value.IsText()) {
        check(key, value.Text());
    } else if (value.IsList()) {
        value.ForEachElement([&](const JsonValue& element) { ForEachText(element, key, check); });
    } else if (value.IsObject()) {
        value.ForEachMember(
            [&](std::string_view name, const JsonValue& member) { ForEachText(member, name, check); });
    }
}

} // namespace

TEST_CASE("whatever item or drop table a database names exists")
{
    const std::set<std::string_view> itemKeys{"itemId",           "firstMysteryBattery", "mysteryBattery",
                                              "specialOfferPool", "mysteryLeader",       "ItemContents"};
    const std::set<std::string_view> tableKeys{"tableId", "batteryDropTableId", "crateDropTableId",
                                               "ResultTableContents"};
    const CatalogDatabase& catalog = CatalogDatabase::Instance();
    const auto files = engine::ListAssets("databases");
    CHECK(files.size() >= 21);
    for (const std::string& file : files) {
        CAPTURE(file);
        const engine::JsonDocument document(engine::ReadAsset(file).value());
        ForEachText(document.Root(), "", [&](std::string_view key, std::string_view text) {
            CAPTURE(text);
            if (itemKeys.contains(key)) {
                CHECK(catalog.FindItem(text) != nullptr);
            } else if (tableKeys.contains(key)) {
                CHECK(catalog.FindDropTable(text) != nullptr);
            }
        });
    }
}

#include "engine/data/json.h"
#include "foundation/version/semantic_version.h"

#include <doctest/doctest.h>

using foundation::SemanticVersion;

TEST_CASE("versions are read from their text and compare by number")
{
    struct {
        const char* text;
        const char* prints; // nothing where the text is invalid
    } const cases[] = {
        {"1.48.0", "1.48.0"},         {"", "0.0.0"},     {"1. 02.3", "1.2.3"}, {"1.2.3.beta", "1.2.3"},
        {"1.2.-3", "1.2.-3"},         {"1.2", nullptr},  {"1.2.3.4", nullptr}, {"1.2.3.", nullptr},
        {"1.2.3-beta", nullptr},      {"1..3", nullptr}, {"1.2.+3", "1.2.3"},  {"1.2.+-3", nullptr},
        {"1.2.99999999999", nullptr},
    };
    for (const auto& [text, prints] : cases) {
        CAPTURE(text);
        if (prints) {
            CHECK(SemanticVersion(text).ToString() == prints);
        } else {
            CHECK_THROWS_WITH(SemanticVersion{text},
                              ("Invalid version format. " + std::string(text)).c_str());
        }
    }
    CHECK(SemanticVersion("1.10.0") > SemanticVersion("1.9.0"));
    CHECK(SemanticVersion("1.20.0.rc") == SemanticVersion(1, 20, 0));
}

namespace {

struct Holder {
    SemanticVersion version{1, 2, 3};
    static void Describe(auto& self, auto& fields) { fields("version", self.version); }
};

} // namespace

TEST_CASE("a stored version carries its text and comes back whole")
{
    const SemanticVersion version("1.2.3.rc");
    CHECK(engine::ToJson(version) == R"({"versionText":"1.2.3.rc"})");
    SemanticVersion read;
    REQUIRE(engine::FromJson(engine::ToJson(version), read));
    CHECK(read.Minor() == 2);
    CHECK_FALSE(engine::FromJson(R"({"versionText":"one"})", read));

    Holder holder;
    std::vector<std::string> problems;
    CHECK(engine::FromJson(R"({"version":{"versionText":"one"}})", holder, nullptr, &problems));
    CHECK(holder.version.ToString() == holder.version.VersionText()); // only the text is written
}

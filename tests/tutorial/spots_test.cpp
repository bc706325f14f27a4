#include "engine/scene/world.h"
#include "engine/ui/templates.h"
#include "tutorial/spot.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <regex>
#include <string>
#include <string_view>
#include <vector>

namespace {

using Templates = std::vector<engine::Object*>;

/// Whether the names lead somewhere below the object. What the game puts into an empty place stands in a
/// template of its own.
bool Leads(const engine::Object& from, std::string_view path, const Templates& templates)
{
    const std::size_t slash = std::min(path.find('/'), path.size());
    const std::string_view name = path.substr(0, slash);
    const std::string_view rest = path.substr(std::min(slash + 1, path.size()));
    const auto fits = [&](const engine::Object& object) {
        const bool isCalledSo = object.Name() == name || name.find("{}") != std::string_view::npos;
        return isCalledSo && (rest.empty() || Leads(object, rest, templates));
    };
    const auto isIn = [&](const engine::Object& tree, bool itself) {
        return !tree.Visit(
            [&](const engine::Object& object) { return (&object == &tree && !itself) || !fits(object); });
    };
    return isIn(from, false) ||
           (from.Children().empty() &&
            std::ranges::any_of(templates, [&](const engine::Object* made) { return isIn(*made, true); }));
}

} // namespace

TEST_CASE("Whatever the guide points at exists under that name")
{
    engine::World world;
    Templates templates;
    for (const std::string& path : engine::ui::Templates::All()) {
        templates.push_back(&engine::ui::Templates::Make(path, nullptr, false));
    }
    engine::Object::Create("PrizeCrane"); // flies in the hangar, without a template
    const auto exists = [&](const std::string& path) {
        const std::string names = std::regex_replace(path, std::regex(R"(\[\{\}\])"), "");
        return Leads(world.ActiveScene(), names, templates);
    };
    REQUIRE_FALSE(tutorial::Spot::All().empty());
    for (const std::string& path : tutorial::Spot::All()) {
        CHECK_MESSAGE(exists(path), path);
    }
    CHECK_FALSE(exists("currency_confirmation/Confirm"));
    CHECK_FALSE(exists("PayloadUI/Sell"));
    CHECK_FALSE(exists("PayloadUI/Confirm"));
}

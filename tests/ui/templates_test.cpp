#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/templates.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "foundation/text/localization.h"

#include <doctest/doctest.h>
#include <fmt/format.h>

namespace {

using engine::Object;

std::string PathOf(const Object& object)
{
    return (object.Parent() ? PathOf(*object.Parent()) + "/" : "") + object.Name();
}

/// Calls `check` for every element of every screen, hidden ones included.
void ForEachElement(const std::function<void(const Object&)>& check)
{
    for (const std::string& path : engine::ui::Templates::All()) {
        if (path.starts_with("dev/")) {
            continue;
        }
        engine::World world;
        Object& root = engine::ui::Templates::Make(path, nullptr, false); // laid out, but not at work
        if (root.rect && !root.rect->HasCanvas()) {
            auto& screen = engine::ui::Rect::Create("Screen", nullptr, false);
            screen.Owner().Add<engine::ui::Canvas>(); // pages are as large as that
            root.SetParent(&screen.Owner());
        }
        root.Visit([&](const Object& object) {
            for (const auto& child : object.Children()) {
                child->SetActive(true);
            }
            return true;
        });
        root.Visit([&](const Object& object) {
            if (object.rect) {
                check(object);
            }
            return true;
        });
    }
}

} // namespace

TEST_CASE("Every language fits the screens")
{
    for (const foundation::Language& language : foundation::Localization::Languages()) {
        foundation::Localization::SetCurrentLanguage(language.code);
        ForEachElement([&](const Object& object) {
            const auto* text = object.Get<engine::ui::Text>();
            if (text && !text->term.empty()) {
                INFO(fmt::format("{}: {}: {}", language.code, PathOf(object), text->Shown()));
                CHECK_FALSE(text->IsCut());
            }
        });
    }
    foundation::Localization::SetCurrentLanguage("en");
}

TEST_CASE("Everything can be hit with a finger")
{
    ForEachElement([](const Object& object) {
        if (object.Get<engine::ui::Button>() || object.Get<engine::ui::Toggle>()) {
            const glm::vec2 size = object.rect->CanvasBounds().Size();
            INFO(fmt::format("{}: {} x {}", PathOf(object), size.x, size.y));
            CHECK(glm::min(size.x, size.y) >= 111.5f);
        }
    });
}

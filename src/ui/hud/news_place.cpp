/*
 * Moves a column down until the news in it lie over no touchable button. MakeRoomFor starts from
 * the original height and remembers the news; while they can be seen, OnUpdate repeats the search
 * every quarter of a second. Both rely on StepDown, which only goes downwards.
 */
#include "ui/hud/news_place.h"

#include "engine/animation/easing.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/inspect.h"
#include "engine/ui/registry.h"

#include <algorithm>
#include <vector>

namespace ui {

REGISTER_COMPONENT(NewsPlace);

using engine::ui::Bounds;

namespace {

constexpr double Pause = 0.25; // between two looks: they take a while

} // namespace

void NewsPlace::OnCreate()
{
    // Taken once, so that the steps made for earlier news don't add up.
    highest = Owner().rect->Place().position;
}

bool NewsPlace::MakeRoomFor(engine::Object& news)
{
    if (IsKeptFree()) {
        return false;
    }
    Owner().rect->SetPosition(highest);
    shown = news;
    nextLook = engine::Now() + Pause;
    return StepDown().has_value();
}

// A button may come to where they are, such as the payload's, which rides in with the rocket.
void NewsPlace::OnUpdate()
{
    if (!shown || shown->rect->Alpha() == 0 || engine::Now() < nextLook) {
        return;
    }
    nextLook = engine::Now() + Pause;
    // Zero means the news are clear already, and no value that there is no free place; the column
    // stays put in both cases.
    if (const float way = StepDown().value_or(0); way > 0) {
        Start(Glide(way));
    }
}

std::optional<float> NewsPlace::StepDown()
{
    constexpr float step = 20;
    constexpr float picture = 48; // reaches beyond the upper edge
    constexpr float margin = 24;  // of the cards that buttons lie on
    std::vector<Bounds> buttons;
    for (const engine::ui::ObjectInfo& element : engine::ui::List()) {
        if (element.touchable && element.object->Get<engine::ui::Button>()) {
            buttons.push_back(element.place);
        }
    }
    // The search moves this enlarged copy, and the column follows only on success. News with their
    // lower edge at 50 start at 50 - 24 = 26, are tried again at 6, and the search gives up at
    // -14.
    Bounds place = engine::ui::Describe(*shown).place;
    place.min -= margin;
    place.max += glm::vec2(margin, margin + picture);
    for (float down = 0; place.min.y > 0; down += step) {
        if (std::ranges::none_of(buttons,
                                 [&](const Bounds& each) { return !each.Shared(place).IsEmpty(); })) {
            engine::ui::Rect& column = *Owner().rect;
            column.SetPosition(column.Place().position - glm::vec2(0, down));
            return down;
        }
        place.min.y -= step;
        place.max.y -= step;
    }
    return std::nullopt;
}

engine::Routine NewsPlace::Glide(float way)
{
    // StepDown has already moved the column, so the lift starts at the full way and shrinks to
    // zero. For a way of 40, half the time leaves 5.
    co_await engine::During{
        0.16, [this, way](float share) { Owner().rect->SetLift(way * (1 - engine::ease::OutCubic(share))); }};
}

} // namespace ui

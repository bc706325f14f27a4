#include "tutorial/free_place.h"

#include <doctest/doctest.h>

using engine::ui::Bounds;
using tutorial::Crowd;

TEST_CASE("The guide's bubble covers neither what is meant nor what can be read")
{
    const Bounds bubble{{160, 1055}, {1058, 1305}};
    const Bounds room{{0, 200}, {1080, 1700}};
    constexpr float wanted = 1180;
    const auto place = [&](const Crowd& crowd, const std::vector<Bounds>& needed) {
        const float height = tutorial::FindHeight(crowd, bubble, room, wanted, needed).value();
        return Bounds{{bubble.min.x, height - 125}, {bubble.max.x, height + 125}};
    };

    CHECK(place({}, {}).Centre().y == doctest::Approx(wanted).epsilon(0.02));

    const Bounds card{{300, 1100}, {900, 1300}};
    const Bounds button{{300, 700}, {700, 950}};
    const Crowd crowd{.texts = {card}, .buttons = {}};
    CHECK(place(crowd, {}).Shared(card).IsEmpty());
    const Bounds between = place(crowd, {button});
    CHECK(between.Shared(card).IsEmpty());
    CHECK(between.Shared(button).IsEmpty());
    CHECK(between.min.y >= room.min.y);
    CHECK(between.max.y <= room.max.y);

    // Of a large card enough is left to tap, of a small button nothing.
    const Bounds small{{500, 1140}, {800, 1230}};
    const Crowd page{.texts = {},
                     .buttons = {{{160, 200}, {1058, 1100}}, small, {{160, 1260}, {1058, 1700}}}};
    CHECK(place(page, {}).Shared(small).IsEmpty());

    // With no room left, what is needed is what stays free.
    const Crowd full{.texts = {{{0, 200}, {1080, 1700}}}, .buttons = {}};
    CHECK(place(full, {button}).Shared(button).IsEmpty());
    CHECK_FALSE(tutorial::FindHeight({}, bubble, room, wanted, {{{300, 400}, {700, 1500}}}));
}

#include "engine/render/shapes.h"

#include <doctest/doctest.h>

#include <array>

using engine::Box;
using engine::Model;
using engine::Shapes;

TEST_CASE("Coarser shapes have fewer triangles in the same place")
{
    for (const char* name : {"floor_goods", "section_1", "worker", "rocket_section_1"}) {
        const Model& model = Model::Get(name);
        const Shapes shapes(model);
        for (std::size_t part = 0; part < shapes.parts.size(); ++part) {
            CAPTURE(name);
            CAPTURE(part);
            const Box& whole = model.parts[part].bounds;
            std::uint32_t before = model.parts[part].indices.count;
            for (std::size_t level = 0; level < Shapes::Reaches.size(); ++level) {
                const Model::Section section = shapes.parts[part][level];
                CHECK(section.count <= before);
                before = section.count;
                Box box;
                for (std::uint32_t i = section.first; i < section.first + section.count; ++i) {
                    box.Add(shapes.vertices.at(shapes.indices.at(i)).place);
                }
                // A thin thing may vanish; what is left of a thick one ends where it did.
                const float reach = 2 * Shapes::Reaches[level];
                if (whole.Size().x > 2 * reach && whole.Size().y > 2 * reach && whole.Size().z > 2 * reach) {
                    CHECK(glm::distance(box.low, whole.low) <= 1.8f * reach);
                    CHECK(glm::distance(box.high, whole.high) <= 1.8f * reach);
                }
            }
        }
        CHECK(shapes.parts[0].back().count < shapes.parts[0].front().count * 2 / 3);
    }
}

TEST_CASE("The shape fits the size of a pixel")
{
    CHECK(Shapes::LevelFor(0) == 0);
    CHECK(Shapes::LevelFor(Shapes::Reaches[1] * .9f) == 0);
    CHECK(Shapes::LevelFor(Shapes::Reaches[2]) == 2);
    CHECK(Shapes::LevelFor(1e9f) == Shapes::Reaches.size() - 1);
}

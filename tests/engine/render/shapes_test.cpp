#include "engine/render/shapes.h"

#include <doctest/doctest.h>
#include <glm/geometric.hpp>

#include <array>
#include <cmath>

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

TEST_CASE("A small thing's wrap lies close around it")
{
    const auto volume = [](const Shapes& shapes, const Model::Section& section) {
        float sum = 0;
        for (std::uint32_t i = section.first; i < section.first + section.count; i += 3) {
            const auto corner = [&](std::uint32_t k) { return shapes.vertices[shapes.indices[i + k]].place; };
            sum += glm::dot(corner(0), glm::cross(corner(1), corner(2))) / 6;
        }
        return sum;
    };
    for (const char* name : {"worker", "crate", "pig"}) {
        const Model& model = Model::Get(name);
        const Shapes shapes(model);
        for (std::size_t part = 0; part < shapes.parts.size(); ++part) {
            if (!model.parts[part].isSmall || model.parts[part].surface != engine::Surface::Palette) {
                continue;
            }
            CAPTURE(name);
            CAPTURE(part);
            const Model::Section wrap = shapes.wraps[part];
            const glm::vec3 size = model.parts[part].bounds.Size();
            const float box = size.x * size.y * size.z;
            const float filled = volume(shapes, wrap) / box;
            CHECK(std::abs(filled) > .15f);
            CHECK(std::abs(filled) < 1);
            // Inside out it would cast the shadow of its far side.
            CHECK(std::signbit(filled) == std::signbit(volume(shapes, shapes.parts[part][0])));
            CHECK(wrap.count <= 130 * 3);
        }
    }
}

TEST_CASE("The shape fits the size of a pixel")
{
    CHECK(Shapes::LevelFor(0) == 0);
    CHECK(Shapes::LevelFor(Shapes::Reaches[1] * .9f) == 0);
    CHECK(Shapes::LevelFor(Shapes::Reaches[2]) == 2);
    CHECK(Shapes::LevelFor(1e9f) == Shapes::Reaches.size() - 1);
}

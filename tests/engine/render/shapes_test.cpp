#include "engine/render/shapes.h"
#include "engine/render/small_shadows.h"

#include <doctest/doctest.h>
#include <glm/geometric.hpp>

#include <array>
#include <cmath>
#include <span>

using engine::Box;
using engine::Model;
using engine::Shapes;
using engine::Wrap;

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
    const auto volume = [](const auto& indices, const auto& place) {
        float sum = 0;
        for (std::size_t i = 0; i < indices.size(); i += 3) {
            sum += glm::dot(place(indices[i]), glm::cross(place(indices[i + 1]), place(indices[i + 2]))) / 6;
        }
        return sum;
    };
    for (const char* name : {"worker", "crate", "pig"}) {
        const Model& model = Model::Get(name);
        for (const Model::Part& part : model.parts) {
            CAPTURE(name);
            CAPTURE(part.node);
            const Wrap wrap(model, part);
            const glm::vec3 size = part.bounds.Size();
            const float wrapped =
                volume(Wrap::Triangles(), [&](auto i) { return glm::vec3(wrap.corners[i]); });
            const float filled =
                volume(std::span(model.indices).subspan(part.indices.first, part.indices.count),
                       [&](auto i) { return model.vertices[i].place; });
            CHECK(std::abs(wrapped) > .1f * size.x * size.y * size.z);
            CHECK(std::abs(wrapped) < 1.001f * size.x * size.y * size.z);
            CHECK(std::signbit(wrapped) == std::signbit(filled)); // not inside out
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

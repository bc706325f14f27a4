/*
 * Checks the geometry behind models: the coarser versions of each part, the simple wrap around a
 * small part, and the choice of a version by permitted error. The first two tests go through real
 * models and measure bounds and volumes, while the last uses a part made up of counts alone.
 */
#include "engine/render/model.h"
#include "engine/render/small_shadows.h"

#include <doctest/doctest.h>
#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <span>

using engine::Box;
using engine::Model;
using engine::Wrap;

TEST_CASE("Coarser shapes have fewer triangles in the same place")
{
    for (const char* name : {"floor_goods", "section_1", "worker", "rocket_section_1"}) {
        const Model& model = Model::Get(name);
        for (const Model::Part& part : model.parts) {
            CAPTURE(name);
            CAPTURE(part.node);
            std::uint32_t before = part.indices.count;
            for (const Model::Coarser& coarser : part.coarser) {
                // Three indices make a triangle, so a coarser shape may have at most two triangles
                // more than the one before it.
                CHECK(coarser.indices.count <= before + 6);
                before = coarser.indices.count;
                Box box;
                for (std::uint32_t i = 0; i < coarser.indices.count; ++i) {
                    box.Add(model.vertices.at(model.indices.at(coarser.indices.first + i)).place);
                }
                // A thin thing may vanish; what is left of a thick one ends where it did.
                const glm::vec3 size = part.bounds.Size();
                // Each corner may stray by 4 times the error, 8 for both sides together. With an
                // error of .1, only parts thicker than .8 are checked, and their corners may be .4
                // off.
                if (std::min({size.x, size.y, size.z}) > 8 * coarser.off) {
                    CHECK(glm::distance(box.low, part.bounds.low) <= 4 * coarser.off);
                    CHECK(glm::distance(box.high, part.bounds.high) <= 4 * coarser.off);
                }
            }
        }
        const Model::Part& first = model.parts.front();
        CHECK(first.coarser.back().indices.count < first.indices.count / 2);
    }
}

TEST_CASE("A small thing's wrap lies close around it")
{
    const auto volume = [](const auto& indices, const auto& place) {
        float sum = 0;
        for (std::size_t i = 0; i < indices.size(); i += 3) {
            // Each triangle and the origin span a tetrahedron, whose signed volume is a sixth of
            // this product. Over a closed surface the parts outside cancel out, and the sign of
            // the sum tells which way the triangles face.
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
            // The wrap must fill over a tenth of the bounding box and may not exceed it; the .001
            // is room for rounding.
            CHECK(std::abs(wrapped) > .1f * size.x * size.y * size.z);
            CHECK(std::abs(wrapped) < 1.001f * size.x * size.y * size.z);
            CHECK(std::signbit(wrapped) == std::signbit(filled)); // not inside out
        }
    }
}

TEST_CASE("The shape fits the size of a pixel")
{
    const Model::Part part{0, engine::Surface::Palette, {0, 90}, {{.1f, {90, 60}}, {.2f, {150, 30}}}};
    // The coarsest shape within the permitted error is taken, and an equal error is still allowed:
    // .09 keeps all 90 indices, .1 and .19 give 60, and 9 gives the last shape, 30.
    for (const auto& [off, count] : {std::pair{0.0f, 90}, {.09f, 90}, {.1f, 60}, {.19f, 60}, {9.0f, 30}}) {
        CAPTURE(off);
        CHECK(part.Shape(off).count == static_cast<std::uint32_t>(count));
    }
}

#include "engine/render/model_batches.h"

#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/render/frustum.h"
#include "engine/render/palette.h"
#include "engine/render/render_list.h"
#include "engine/render/shadow_map.h"
#include "engine/render/small_shadows.h"
#include "engine/scene/object.h"

#include <glm/geometric.hpp>
#include <glm/matrix.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

struct ModelBatches::View {
    Frustum picture;
    Frustum shadowMap;
    glm::vec3 eye;
    glm::vec3 light; ///< where the key light heads
    float depth;     ///< of the stage that has shadows; 0 for none
    float pixel;     ///< its size at a distance of one

    float PixelAt(const Box& box) const
    {
        return pixel * glm::distance(eye, glm::clamp(eye, box.low, box.high));
    }
    bool IsSeen(const Box& box) const { return picture.Touches(box); }
    /// Its shadow falls into the picture. What stands on a floor shades only that.
    bool Shades(const Box& box, bool isSmall) const
    {
        if (depth <= 0 || box.low.z > depth || !shadowMap.Touches(box)) {
            return false;
        }
        const float toFloor = box.Size().y / std::max(-light.y, .1f);
        const float toBack = std::max(depth - box.low.z, 0.0f) / std::max(light.z, .1f);
        const glm::vec3 way = light * (isSmall ? std::min(toFloor, toBack) : toBack);
        Box reached = box;
        reached.Add({box.low + way, box.high + way});
        return picture.Touches(reached);
    }
};

void ModelBatches::Gather(const Camera& camera, const Environment& environment, const ShadowMap& shadows,
                          SmallShadows& smallShadows, const glm::ivec2& picture)
{
    const View view{Frustum(camera.Projection() * camera.View()),
                    Frustum(shadows.ViewProjection()),
                    camera.Owner().WorldPosition(),
                    glm::normalize(environment.key.heading),
                    environment.shadowDepth,
                    2 * std::tan(glm::radians(camera.fieldOfView) / 2) / static_cast<float>(picture.y)};
    for (Batch& batch : batches) {
        batch.instances.clear();
    }
    casters.clear();
    for (const ModelRenderer* renderer : RenderList::Of<ModelRenderer>()) {
        if (!renderer->visible || (renderer->Owner().layer & camera.mask) == 0) {
            continue;
        }
        const Box box = renderer->WorldBounds();
        const bool isSmall = renderer->GetModel().isSmall;
        const bool isSeen = view.IsSeen(box);
        if (isSeen) {
            Collect(*renderer, view, false, smallShadows);
        }
        if (isSmall ? !isSeen && view.Shades(box, true) : view.Shades(box, false)) {
            casters.push_back(renderer);
        }
    }
    for (Batch& batch : batches) {
        batch.seen = batch.instances.size();
    }
    for (const ModelRenderer* renderer : casters) {
        Collect(*renderer, view, true, smallShadows);
    }
    Sort();
}

void ModelBatches::Collect(const ModelRenderer& renderer, const View& view, bool unseen,
                           SmallShadows& smallShadows)
{
    using enum ModelRenderer::Trait;
    const Model& model = renderer.GetModel();
    const std::vector<glm::mat4>& matrices = renderer.NodeMatrices();
    const float distance =
        unseen ? std::numeric_limits<float>::max() : glm::distance(view.eye, renderer.WorldBounds().Centre());
    const bool mirrored = glm::determinant(glm::mat3(renderer.Owner().WorldMatrix())) < 0;
    const glm::vec4 tint(renderer.tint.Light(), renderer.saturation);
    const float row = static_cast<float>(renderer.row) / static_cast<float>(Palette::RowCount());
    const glm::vec4 section(renderer.pictureOffset, renderer.pictureScale);
    const auto add = [&](const Model& shown, const Model::Part& part, const glm::mat4& place, int node) {
        // Figures and things are looked at as a whole, what is built part by part.
        const Box box = part.bounds.Placed(place);
        const bool isSeen = model.isSmall ? !unseen : view.IsSeen(box);
        const bool casts = part.surface == Surface::Palette && !renderer.Has(Shadowless, node) &&
                           (model.isSmall ? view.depth > 0 : view.Shades(box, false));
        if (isSeen == unseen || (unseen && !casts)) {
            return;
        }
        if (casts && part.isSmall) {
            smallShadows.Add(shown, part, place);
            if (unseen) {
                return;
            }
        }
        const bool isDistant = view.depth <= 0 || box.low.z > view.depth;
        const glm::mat4 rows = glm::transpose(place);
        const bool isScreen = part.surface == Surface::Screen;
        const glm::vec4 look(0, row, renderer.Has(Clear, node) ? 0 : 1, renderer.Has(Sunlit, node) ? 1 : 0);
        Batch& batch = BatchOf({&shown,
                                &part,
                                isScreen ? renderer.picture : nullptr,
                                mirrored,
                                casts && !part.isSmall,
                                isDistant,
                                {}});
        const bool isFirst = batch.instances.empty();
        const float pixel = view.PixelAt(box) / glm::length(glm::vec3(place[1]));
        batch.distance = isFirst ? distance : std::min(batch.distance, distance);
        if (!unseen) {
            batch.pixel = isFirst ? pixel : std::min(batch.pixel, pixel);
        }
        batch.instances.push_back({{rows[0], rows[1], rows[2]}, tint, isScreen ? section : look});
    };
    for (const Model::Part& part : model.parts) {
        if (!renderer.Has(Hidden, part.node)) {
            add(model, part, matrices[static_cast<std::size_t>(part.node)], part.node);
        }
    }
    for (const ModelRenderer::Attachment& attachment : renderer.attachments) {
        for (const Model::Part& part : attachment.model->parts) {
            add(*attachment.model, part, matrices[static_cast<std::size_t>(attachment.node)] * part.place,
                attachment.node);
        }
    }
}

ModelBatches::Batch& ModelBatches::BatchOf(const Batch& alike)
{
    const std::uint64_t key = reinterpret_cast<std::uintptr_t>(alike.picture) << 20 ^ alike.part->id << 3 ^
                              (alike.mirrored ? 4 : 0) ^ (alike.casts ? 2 : 0) ^ (alike.distant ? 1 : 0);
    const auto [found, isNew] = places.try_emplace(key, batches.size());
    if (isNew) {
        batches.push_back(alike);
    }
    return batches[found->second];
}

void ModelBatches::Sort()
{
    nearestFirst.clear();
    for (const Batch& batch : batches) {
        if (!batch.instances.empty()) {
            nearestFirst.push_back(&batch);
        }
    }
    std::ranges::sort(nearestFirst, {}, &Batch::distance);
}

} // namespace engine

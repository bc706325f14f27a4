#include "engine/ui/overlay.h"

#include "engine/render/camera.h"
#include "engine/render/device.h"
#include "engine/render/frustum.h"

#include <GLES3/gl3.h>
#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

namespace engine::ui {

namespace {

/// What a scrolled list keeps beyond its edges isn't drawn. Shadows and raised parts reach out a little.
bool IsBeyondItsView(const SeenElement& seen)
{
    constexpr float reach = 100;
    const glm::vec2 size = seen.rect->SettledSize();
    const Affine& here = seen.brush.toCanvas;
    const glm::vec2 corners[] = {here * glm::vec2(0), here * glm::vec2(size.x, 0),
                                 here * glm::vec2(0, size.y), here * size};
    Bounds bounds{corners[0], corners[0]};
    for (const glm::vec2 corner : corners) {
        bounds = {glm::min(bounds.min, corner), glm::max(bounds.max, corner)};
    }
    return Bounds{bounds.min - reach, bounds.max + reach}.Shared(seen.brush.clip).IsEmpty();
}

/// The part of the canvas that is drawn on. Outlines and shadows reach out a little.
engine::Box Reach(const Painter::Shapes& shapes)
{
    constexpr float margin = 20;
    engine::Box box;
    for (const Painter::Shape& shape : shapes) {
        const glm::mat2 turn(shape.turn.x, shape.turn.y, shape.turn.z, shape.turn.w);
        for (const glm::vec2 corner : {glm::vec2(-margin), glm::vec2(-margin, shape.size.y + margin),
                                       glm::vec2(shape.size.x + margin, -margin), shape.size + margin}) {
            box.Add(glm::vec3(shape.move + turn * corner, 0));
        }
    }
    return box;
}

} // namespace

void Overlay::Collect(std::vector<Layer>& layers, bool inWorld, const Canvas* root)
{
    for (Layer& layer : layers) {
        layer.shapes.clear();
    }
    std::size_t used = 0;
    ForEachElement(inWorld, [&](const SeenElement& seen) {
        if ((root && seen.root != root) || seen.brush.alpha <= 0) {
            return false;
        }
        if (IsBeyondItsView(seen)) {
            return true;
        }
        auto layer = std::find_if(layers.begin(), layers.begin() + static_cast<std::ptrdiff_t>(used),
                                  [&](const Layer& known) { return known.canvas == seen.canvas; });
        if (layer == layers.begin() + static_cast<std::ptrdiff_t>(used)) {
            if (used == layers.size()) {
                layers.emplace_back();
            }
            layer = layers.begin() + static_cast<std::ptrdiff_t>(used++);
            layer->canvas = seen.canvas;
        }
        painter.PaintInto(layer->shapes);
        painter.brush = seen.brush;
        for (const Part* part : seen.rect->Parts()) {
            if (part->IsRunning()) {
                part->Draw(painter);
            }
        }
        return true;
    });
    layers.resize(used);
    std::ranges::stable_sort(layers, {}, [](const Layer& layer) { return layer.canvas->Order(); });
}

void Overlay::Show(std::vector<Layer>& layers, const glm::mat4& toPicture)
{
    std::vector<const Painter::Shapes*> lists;
    lists.reserve(layers.size());
    for (const Layer& layer : layers) {
        lists.push_back(&layer.shapes);
    }
    painter.Show(lists, toPicture);
}

void Overlay::DrawPanels()
{
    const Camera* camera = Camera::Main();
    if (!camera || camera->mask == 0) {
        return;
    }
    for (const Canvas* canvas : Canvas::All()) {
        if (canvas->IsInWorld() && !canvas->Area().Parent()) {
            Collect(panel, true, canvas);
            const glm::mat4 toPicture = camera->Projection() * camera->View() * canvas->ToWorld();
            const Frustum seen(toPicture);
            for (Layer& layer : panel) {
                if (!seen.Touches(Reach(layer.shapes))) {
                    layer.shapes.clear();
                }
            }
            glEnable(GL_DEPTH_TEST);
            glDepthMask(GL_FALSE);
            Show(panel, toPicture);
            glDepthMask(GL_TRUE);
        }
    }
}

void Overlay::Draw()
{
    if (drawn != Rect::Changes()) {
        Collect(screen, false, nullptr);
        drawn = painter.IsUnfinished() ? Unfinished : Rect::Changes();
    }
    const glm::vec2 picture = device.Size();
    // The canvas's share of the picture
    const glm::vec2 scale =
        std::min(picture.x / ScreenSize.x, picture.y / ScreenSize.y) * ScreenSize / picture;
    glDisable(GL_DEPTH_TEST);
    Show(screen,
         glm::ortho(0.5f * ScreenSize.x * (1 - 1 / scale.x), 0.5f * ScreenSize.x * (1 + 1 / scale.x),
                    0.5f * ScreenSize.y * (1 - 1 / scale.y), 0.5f * ScreenSize.y * (1 + 1 / scale.y)));
}

glm::vec2 ToCanvas(glm::vec2 pixel, glm::vec2 pictureSize)
{
    const float scale = std::min(pictureSize.x / ScreenSize.x, pictureSize.y / ScreenSize.y);
    const glm::vec2 fromMiddle = (pixel - pictureSize * 0.5f) / scale;
    return {ScreenSize.x * 0.5f + fromMiddle.x, ScreenSize.y * 0.5f - fromMiddle.y};
}

} // namespace engine::ui

#include "engine/ui/overlay.h"

#include "engine/render/camera.h"
#include "engine/render/device.h"
#include "engine/render/frustum.h"

#include <GLES3/gl3.h>
#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <limits>

namespace engine::ui {

namespace {

bool IsBeyondView(const SeenElement& seen)
{
    return (seen.brush.toCanvas * seen.rect->drawn.reach).Shared(seen.brush.clip).IsEmpty();
}

} // namespace

void Overlay::Prepare(const std::string& picture)
{
    painter.Begin(std::numeric_limits<double>::infinity());
    painter.FindPicture(picture);
}

void Overlay::Begin(double patience)
{
    painter.Begin(patience);
    Rect::Settle();
    const Bounds picture = PictureBounds();
    const bool anew = painter.HasNews() || collected == Unfinished || view.min != picture.min;
    if (collected == Rect::Changes() && !anew) {
        return;
    }
    view = picture;
    screen.clear();
    boards.clear();
    for (const Canvas* canvas : Canvas::All()) {
        if (!canvas->Area().Parent()) {
            SeenElement seen;
            seen.root = canvas;
            constexpr glm::vec2 all(1e5f); // finite, since the shader calculates with it
            seen.brush.clip = canvas->IsInWorld() ? Bounds{-all, all} : view;
            seen.Enter(canvas->Area());
            Collect(seen, {}, anew || seen.rect->drawn.changed);
        }
    }
    std::ranges::stable_sort(screen, {}, &Canvas::Order);
    painter.Clear();
    for (std::size_t i = 0; i < boards.size(); ++i) {
        painter.Append(boards[i]->shapes, i % Painter::MostMatrices);
    }
    onBoards = painter.Loaded();
    for (const Canvas* canvas : screen) {
        painter.Append(canvas->shapes);
    }
    painter.Load();
    collected = painter.IsUnfinished() ? Unfinished : Rect::Changes();
}

void Overlay::Collect(SeenElement& seen, Start parent, bool anew)
{
    Canvas& canvas = *seen.canvas;
    Rect& rect = *seen.rect;
    Rect::Drawn& drawn = rect.drawn;
    const bool isCanvas = &canvas.Area() == &rect;
    if (isCanvas) {
        canvas.shapes.swap(canvas.lastShapes);
        canvas.shapes.clear();
        parent = {};
        (seen.root->IsInWorld() ? boards : screen).push_back(&canvas);
    }
    const Start start{canvas.shapes.size(), parent.last + drawn.first};
    constexpr float overhang = 100; // shadows and raised parts
    drawn = {.changed = false,
             .changedBelow = false,
             .holdsCanvas = isCanvas,
             .first = static_cast<std::uint32_t>(start.now - parent.now),
             .reach = {glm::vec2(-overhang), rect.SettledSize() + overhang}};
    if (seen.brush.alpha > 0) {
        if (!IsBeyondView(seen)) {
            painter.PaintInto(canvas.shapes);
            painter.brush = seen.brush;
            for (const Part* part : rect.Parts()) {
                if (part->IsRunning()) {
                    part->Draw(painter);
                }
            }
        }
        if (seen.GoInside()) {
            for (const auto& object : rect.Owner().Children()) {
                if (object->rect && object->IsActive()) {
                    CollectInner(seen, *object->rect, start, anew);
                }
            }
        }
    }
    drawn.count = static_cast<std::uint32_t>(canvas.shapes.size() - start.now);
}

void Overlay::CollectInner(const SeenElement& parent, Rect& rect, Start parentsStart, bool anew)
{
    Rect::Drawn& drawn = rect.drawn;
    const bool changed = drawn.changed || drawn.changedBelow || drawn.holdsCanvas;
    SeenElement seen = parent;
    if (changed || anew) {
        seen.Enter(rect);
    }
    if (changed || (anew && !IsBeyondView(seen))) {
        Collect(seen, parentsStart, anew || drawn.changed || drawn.unseen);
    } else {
        Painter::Shapes& shapes = parent.canvas->shapes;
        const std::size_t first = shapes.size() - parentsStart.now;
        if (anew) {
            drawn.unseen = true;
            drawn.count = 0;
        } else {
            const auto last = parent.canvas->lastShapes.begin() +
                              static_cast<std::ptrdiff_t>(parentsStart.last + drawn.first);
            shapes.insert(shapes.end(), last, last + drawn.count);
        }
        drawn.first = static_cast<std::uint32_t>(first);
    }
    Rect::Drawn& around = parent.rect->drawn;
    around.holdsCanvas |= drawn.holdsCanvas;
    if (!parent.rect->ClipsContent()) {
        Affine toParent = rect.ToParent();
        toParent.move += parent.rect->Shift();
        around.reach = around.reach.Joined(toParent * drawn.reach);
    }
}

void Overlay::DrawPanels()
{
    const Camera* camera = Camera::Main();
    if (!camera || camera->mask == 0) {
        return;
    }
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_FALSE);
    const glm::mat4 fromWorld = camera->Projection() * camera->View();
    std::vector<glm::mat4> toPicture;
    std::size_t first = 0;
    for (std::size_t i = 0; i < boards.size();) {
        std::size_t last = first;
        bool seen = false;
        toPicture.clear();
        for (; i < boards.size() && toPicture.size() < Painter::MostMatrices; ++i) {
            toPicture.push_back(fromWorld * boards[i]->ToWorld());
            const Bounds& reach = boards[i]->Area().drawn.reach;
            seen = seen || Frustum(toPicture.back()).Touches({{reach.min, 0}, {reach.max, 0}});
            last += boards[i]->shapes.size();
        }
        if (seen) {
            painter.Show(first, last, toPicture);
        }
        first = last;
    }
    glDepthMask(GL_TRUE);
}

void Overlay::Draw()
{
    const glm::vec2 picture = device.Size();
    // The canvas's share of the picture
    const glm::vec2 scale =
        std::min(picture.x / ScreenSize.x, picture.y / ScreenSize.y) * ScreenSize / picture;
    glDisable(GL_DEPTH_TEST);
    const glm::mat4 toPicture =
        glm::ortho(0.5f * ScreenSize.x * (1 - 1 / scale.x), 0.5f * ScreenSize.x * (1 + 1 / scale.x),
                   0.5f * ScreenSize.y * (1 - 1 / scale.y), 0.5f * ScreenSize.y * (1 + 1 / scale.y));
    painter.Show(onBoards, painter.Loaded(), {&toPicture, 1});
}

glm::vec2 ToCanvas(glm::vec2 pixel, glm::vec2 pictureSize)
{
    const float scale = std::min(pictureSize.x / ScreenSize.x, pictureSize.y / ScreenSize.y);
    const glm::vec2 fromMiddle = (pixel - pictureSize * 0.5f) / scale;
    return {ScreenSize.x * 0.5f + fromMiddle.x, ScreenSize.y * 0.5f - fromMiddle.y};
}

} // namespace engine::ui

#include "ui/spare/arrangers.h"

#include "engine/ui/layout.h"
#include "foundation/routine/coroutine_runner.h"

#include <algorithm>

namespace ui {

using engine::ui::Layout;
using engine::ui::Rect;

namespace {

std::vector<Rect*> Below(const engine::Object& object)
{
    std::vector<Rect*> all = object.FindAll<Rect>();
    std::erase(all, object.rect);
    return all;
}

/// Its children stay where it has put them.
void Freeze(Layout& layout)
{
    for (const auto& child : layout.Owner().Children()) {
        if (Rect* rect = child->rect; rect && !rect->Place().floating) {
            const glm::vec2 size = rect->Size();
            const glm::vec2 corner = rect->Corner();
            rect->SetPlace({.anchorMin = {0, 0},
                            .anchorMax = {0, 0},
                            .pivot = rect->Place().pivot,
                            .position = corner + rect->Place().pivot * size,
                            .size = size,
                            .floating = true});
        }
    }
}

} // namespace

void HorizontalCenteredLayoutGroup::OnCreate()
{
    if (!set) {
        const auto all = Below(Owner());
        UpdateLayout(static_cast<int>(
            std::ranges::count_if(all, [](const Rect* each) { return each->Owner().IsActiveSelf(); })));
    }
}

void HorizontalCenteredLayoutGroup::UpdateLayout(int enabledCount)
{
    set = true;
    const auto elements = Below(Owner());
    const int count = std::clamp(enabledCount, 0, static_cast<int>(elements.size()));
    const float gap = paddingX * 100 / Owner().rect->Size().x;
    float total = gap * static_cast<float>(count - 1);
    for (int i = 0; i < static_cast<int>(elements.size()); ++i) {
        elements[static_cast<std::size_t>(i)]->Owner().SetActive(i < count);
        total += i < count ? elements[static_cast<std::size_t>(i)]->Size().x : 0;
    }
    float x = -total / 2;
    for (int i = 0; i < count; ++i) {
        Rect& element = *elements[static_cast<std::size_t>(i)];
        const float half = element.Size().x / 2;
        element.SetPosition({x + half, 0});
        x += 2 * half + gap;
    }
}

void ResetLayout(engine::Object& object, bool includeInactive)
{
    for (Layout* layout : object.FindAll<Layout>(includeInactive)) {
        layout->Refresh();
        foundation::DelayCall(foundation::CoroutineRunner::Instance(), [layout = engine::Ref(layout)] {
            if (layout) {
                Freeze(*layout);
            }
        });
    }
}

} // namespace ui

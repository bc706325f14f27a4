#include "ui/worlds/worlds.h"

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

namespace ui {

struct BackdropEntry::Entered {
    Backdrop level;
    engine::Ref<engine::Camera> camera;
    std::function<void(bool)> show;
    std::optional<bool> visible{};

    void SetVisible(bool to)
    {
        if (visible != to) {
            visible = to;
            if (show) {
                show(to);
            }
        }
    }
};

namespace {

/// From the bottom up; on the same level, the latest lies on top.
auto& Entries()
{
    static std::vector<std::shared_ptr<BackdropEntry::Entered>> entries;
    return entries;
}

} // namespace

BackdropEntry& BackdropEntry::operator=(BackdropEntry&& other) noexcept
{
    // First the new one, so that nothing in between is shown for a moment.
    BackdropEntry before;
    before.entered = std::exchange(entered, std::exchange(other.entered, nullptr));
    return *this;
}

void BackdropEntry::End()
{
    if (const auto ended = std::exchange(entered, nullptr)) {
        std::erase(Entries(), ended);
        Worlds::Evaluate();
    }
}

BackdropEntry Worlds::Enter(Backdrop level, engine::Camera* camera, std::function<void(bool visible)> show)
{
    BackdropEntry entry;
    entry.entered =
        std::make_shared<BackdropEntry::Entered>(BackdropEntry::Entered{level, camera, std::move(show)});
    auto& all = Entries();
    all.insert(std::ranges::upper_bound(all, level, {}, [](const auto& other) { return other->level; }),
               entry.entered);
    Evaluate();
    return entry;
}

void Worlds::Evaluate()
{
    const auto all = Entries(); // those who are told may come and go
    engine::Camera* seenThrough = nullptr;
    for (const auto& entry : all) {
        if (entry->camera) {
            seenThrough = entry->camera.Get();
        }
        if (entry != all.back()) {
            entry->SetVisible(false);
        }
    }
    engine::Camera::SetMain(seenThrough);
    if (!Entries().empty()) {
        Entries().back()->SetVisible(true);
    }
    OnChange()();
}

bool Worlds::IsVisible(Backdrop level)
{
    return !Entries().empty() && Entries().back()->level == level;
}

bool Worlds::IsThere(Backdrop level)
{
    return std::ranges::any_of(Entries(), [level](const auto& entry) { return entry->level == level; });
}

engine::Event<>& Worlds::OnChange()
{
    static engine::Event<> event;
    return event;
}

} // namespace ui

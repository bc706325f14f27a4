#pragma once

#include "engine/base/event.h"
#include "engine/render/camera.h"

#include <functional>
#include <memory>

namespace ui {

/// What can fill the screen behind the HUD. Of those that are there, only the uppermost is shown.
enum class Backdrop {
    Hangar,
    Map,
    Page,  ///< covers the worlds with a picture of its own
    Stage, ///< a scene over everything: a chest, the piggy bank
};

/// Keeps a backdrop there for as long as it lives; whatever lies beneath is shown again afterwards.
class [[nodiscard]] BackdropEntry {
public:
    BackdropEntry() = default;
    BackdropEntry(BackdropEntry&&) noexcept = default;
    BackdropEntry& operator=(BackdropEntry&& other) noexcept;
    ~BackdropEntry() { End(); }
    void End();

    struct Entered;

private:
    friend class Worlds;
    std::shared_ptr<Entered> entered;
};

/// Knows which world is on the screen. Whatever flies, floats or points there follows its camera, which is
/// `engine::Camera::Main()` meanwhile.
class Worlds {
public:
    /// `show` is told at once, and whenever that changes, whether the world can be seen.
    static BackdropEntry Enter(Backdrop level, engine::Camera* camera = nullptr,
                               std::function<void(bool visible)> show = {});

    /// The uppermost.
    static bool IsVisible(Backdrop level);
    /// There, though perhaps covered.
    static bool IsThere(Backdrop level);
    static engine::Event<>& OnChange();

private:
    friend class BackdropEntry;
    static void Evaluate();
};

} // namespace ui

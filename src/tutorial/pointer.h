#pragma once

#include "engine/scene/component.h"
#include "engine/ui/affine.h"
#include "engine/ui/inspect.h"
#include "engine/ui/parts.h"
#include "tutorial/spot.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace tutorial {

/// The one hand that shows where to tap, or the frame around something that is only explained. It finds its
/// target by name, and is out of sight while nobody could touch that.
class Pointer : public engine::Component {
public:
    struct Aim {
        /// The first that can be used counts, so that a way through several screens is a list with its last
        /// step first.
        std::vector<Spot> targets;
        bool framed = false; ///< only to be looked at
        /// Brings the target into view, when the player has left it behind.
        std::function<void()> look{};
        const void* owner = nullptr; ///< whose it is; only compared
    };
    /// For as long as the caller keeps what he gets.
    [[nodiscard]] std::shared_ptr<Aim> PointAt(Aim aim);
    /// Shows only what he means, while it is somebody's turn.
    void Heed(const void* whoseTurn) { speaker = whoseTurn; }
    /// What it points at, on the canvas.
    const std::optional<engine::ui::Bounds>& Place() const { return place; }
    /// The same with the hand.
    std::optional<engine::ui::Bounds> Covered() const;

    void Bind(engine::ui::Parts& parts);
    void OnUpdate() override;
    void OnPresent() override;

private:
    const Aim* Current();
    glm::vec2 BestPlaceOn(const engine::ui::ObjectInfo& button) const;
    void Find(const Aim& aim);
    void Search(const Aim& aim);
    bool IsHidden(const engine::Object& element, glm::vec2 point) const;
    bool IsUnderHud(const engine::Object& element, glm::vec2 point) const;
    bool IsCovered() const;
    void ShowHand();
    void ShowFrame();

    std::vector<std::weak_ptr<Aim>> aims;
    const Aim* followed = nullptr; // only compared
    const void* speaker = nullptr;
    engine::Ref<engine::Object> target;
    std::optional<engine::ui::Bounds> place;
    glm::vec2 free{0};     // where a finger gets to it, as a share of the place
    bool searches = false; // in this frame
    double nextSearch = 0; // real seconds
    double lastSeen = 0;
    double patience = 0; // with a player who looks elsewhere

    engine::Ref<engine::Object> hand;
    engine::Ref<engine::Object> ring;
    engine::Ref<engine::Object> frame;
};

} // namespace tutorial

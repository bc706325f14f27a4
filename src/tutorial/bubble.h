#pragma once

#include "engine/scene/component.h"
#include "engine/scene/world.h"
#include "engine/ui/affine.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/effects/puppet.h"

#include <optional>
#include <string>
#include <vector>

namespace tutorial {

class Pointer;

/// What Orrin says beside the game. It looks for the place where it hides least, and nothing that the player
/// needs.
class Bubble : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    /// It keeps clear of what the hand points at.
    void Setup(Pointer& hand);
    void OnUpdate() override { engine::World::Current().Watch(); }
    void OnPresent() override;

    void Show(const std::string& text, const std::string& portrait, bool overChest);
    /// False while it waits for its place.
    bool CanBeRead() const { return !hasNoRoom && !IsUpstaged(); }
    /// It was seen, and had to go elsewhere: whoever has read it doesn't want it twice.
    bool HasLeft() const { return hasLeft; }
    /// A tap that comes just after it has moved was meant for what it lies on now.
    bool HasJustMoved() const;

private:
    // What it has found its place among
    struct Surroundings {
        const void* popup = nullptr; // both only compared
        const void* tab = nullptr;
        bool page = false;
        bool map = false;
        bool operator==(const Surroundings&) const = default;
    };

    /// A chest, a prize or somebody else's popup has the stage.
    bool IsUpstaged() const;
    /// What it lies on.
    engine::ui::Bounds Place() const;
    std::vector<engine::ui::Bounds> Needed() const;
    /// Whether everything around it has come to rest, and it is time to look again.
    bool IsTimeToLook();
    void LookForPlace(bool isWatched);
    void Leave();
    void MoveTo(float height, bool isSeen);

    std::optional<Surroundings> surroundings;
    double shownAt = 0; // real seconds, like the others
    double movedAt = -1;
    double steadySince = 0;
    double nextCheck = 0;
    double lastLook = 0;
    bool isPlaced = false;
    bool isOverChest = false;
    bool hasNoRoom = false;
    bool hasLeft = false;

    engine::Ref<engine::ui::Text> remark;
    engine::Ref<ui::Puppet> face;
    engine::Ref<Pointer> pointer;
};

} // namespace tutorial

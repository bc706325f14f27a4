#pragma once

#include "engine/scene/object.h"
#include "engine/ui/affine.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Questions about what is on the screen, for control mode, tests and tools. Call World::Present before them:
/// anchors move only in frames that somebody sees.
namespace engine::ui {

/// One active object: an element of the interface, or a thing in the world that can be touched.
struct ObjectInfo {
    Object* object = nullptr;
    int depth = 0;
    std::string text;       ///< its own, as it is read: without mark-up
    bool touchable = false; ///< it reacts to a tap
    bool usable = false;    ///< it does, and it isn't switched off
    Bounds place;           ///< on the canvas, from its lower left corner
};
ObjectInfo Describe(Object& object);

/// The active elements below an object, in their order, itself first. Without one: the screen's canvases and
/// the touchable things in the world.
std::vector<ObjectInfo> List(Object* below = nullptr);

/// Active objects that fit a path such as "UpgradePanel/Row[2]/Buy". Each name is looked for anywhere below
/// the one before; [2] takes the second of those that the path has found so far.
std::vector<Object*> FindAll(std::string_view path);

/// Where a finger gets to an object, or what keeps it away.
struct Reach {
    std::optional<glm::vec2> point; ///< on the canvas
    std::string obstacle;           ///< for people: "is hidden behind Popup"
};
/// Tries that place first, a share of the object.
Reach HowToTouch(Object& object, glm::vec2 best = glm::vec2(0.5f));

/// The object that a path names: the first that a finger gets to. Throws std::invalid_argument, telling what
/// is in the way, when there is none.
Object& FindTouchable(std::string_view path, glm::vec2& point);
/// The first that a path names, whether or not it can be touched. Throws std::invalid_argument.
Object& FindActive(std::string_view path);

/// Everything that is written on an object, from it downwards.
std::string TextOn(const Object& object);

} // namespace engine::ui

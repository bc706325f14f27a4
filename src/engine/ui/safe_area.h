#pragma once

#include "engine/ui/rect.h"

namespace engine::ui {

/// The part of the screen that no notch, rounded corner or system bar covers, on the canvas. The whole screen
/// on a desktop.
const Bounds& SafeArea();
void SetSafeArea(const Bounds& area);

enum class SafeAreaSettings { Default, MoveUpwards, MoveDownwards, SnapTop, SnapBottom, Shrink };
enum class SafeAreaMoveDirection { None, Upwards, Downwards, Top, Bottom };

/// Moves its element once, when it is created, out of the edges that aren't safe.
class KeepInsideSafeArea : public Part {
public:
    SafeAreaSettings settings = SafeAreaSettings::Default;

    static void Describe(auto& self, auto& fields) { fields("settings", self.settings); }

    /// What it did, for those that adapt to it.
    float OffsetY() const { return offsetY; }
    SafeAreaMoveDirection MovedDirection() const { return direction; }

    void OnCreate() override;

private:
    void Move(SafeAreaMoveDirection where, float by);

    float offsetY = 0;
    SafeAreaMoveDirection direction = SafeAreaMoveDirection::None;
};

} // namespace engine::ui

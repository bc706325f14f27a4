#pragma once

#include "engine/base/lock.h"
#include "ui/framework/closeable.h"
#include "ui/worlds/worlds.h"

namespace ui {

/// What follows a launch: alone on the screen, without the HUD, until the player has tapped it away.
class EndScreen : public Closeable {
public:
    void OnClosed() override {}
    bool CanClose() const override { return !IsOpen(); }
    void OnDisable() override;

protected:
    void TakeScreen();

private:
    BackdropEntry backdrop;
    engine::Lock hud;
};

} // namespace ui

#pragma once

#include "ui/audio/music_manager.h"
#include "ui/audio/sound_effects_manager.h"

namespace ui {

/// All that is heard of the game.
class AudioManager : public engine::Component {
public:
    void Setup(foundation::GameSettings& settings);

    MusicManager& Music() const { return *music; }
    SoundEffectsManager& Effects() const { return *effects; }

private:
    MusicManager* music = nullptr;
    SoundEffectsManager* effects = nullptr;
};

} // namespace ui

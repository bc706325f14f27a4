#include "ui/audio/audio_manager.h"

#include "engine/scene/object.h"

namespace ui {

void AudioManager::Setup(foundation::GameSettings& settings)
{
    music = &engine::Object::Create("Music", &Owner()).Add<MusicManager>();
    effects = &engine::Object::Create("SoundEffects", &Owner()).Add<SoundEffectsManager>();
    music->Setup(settings);
    effects->Setup(settings);
}

} // namespace ui

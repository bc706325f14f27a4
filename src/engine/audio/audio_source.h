#pragma once

#include "engine/audio/sound_device.h"
#include "engine/scene/component.h"

#include <string>
#include <vector>

namespace engine {

/// A channel of sound: one clip of its own, and any number of short ones over it. It falls silent with its
/// object.
class AudioSource : public Component {
public:
    /// Takes the place of the clip before.
    void Play(const std::string& clip, float clipVolume, bool loop = false);
    /// Doesn't touch what else is heard.
    void PlayOneShot(const std::string& clip, float clipVolume);
    void StopClip() { SoundDevice::Get().Stop(voice); }
    /// The clip and every short one.
    void Stop();

    bool IsPlaying() const { return SoundDevice::Get().IsPlaying(voice); }
    float Volume() const { return volume; }
    void SetVolume(float to);
    void SetMuffled(float share) { SoundDevice::Get().SetMuffled(voice, share); }

    void OnDisable() override { Stop(); }

private:
    SoundDevice::Voice voice;
    std::vector<SoundDevice::Voice> oneShots;
    float volume = 1;
};

} // namespace engine

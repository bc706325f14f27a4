/*
 * Keeps handles to voices that the shared `SoundDevice` plays: one for the main clip, replaced by
 * each `Play`, and a list for the short ones.
 */
#include "engine/audio/audio_source.h"

namespace engine {

void AudioSource::Play(const std::string& clip, float clipVolume, bool loop)
{
    StopClip();
    volume = clipVolume;
    voice = SoundDevice::Get().Play(clip, volume, loop);
}

void AudioSource::PlayOneShot(const std::string& clip, float clipVolume)
{
    SoundDevice& device = SoundDevice::Get();
    // Forgets those that have ended, or the list would grow with each shot.
    std::erase_if(oneShots, [&](const SoundDevice::Voice& ended) { return !device.IsPlaying(ended); });
    oneShots.push_back(device.Play(clip, clipVolume));
}

void AudioSource::Stop()
{
    StopClip();
    for (SoundDevice::Voice& oneShot : oneShots) {
        SoundDevice::Get().Stop(oneShot);
    }
    oneShots.clear();
}

void AudioSource::SetVolume(float to)
{
    volume = to;
    SoundDevice::Get().SetVolume(voice, volume);
}

} // namespace engine

#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

/// Plays clips of assets/sounds/. Without a device everything lasts as long as it would be heard.
class SoundDevice {
public:
    static SoundDevice& Get();
    ~SoundDevice();

    /// Opens the machine's loudspeakers as soon as that is allowed. Without any the game is silent.
    void Open();
    /// Keeps long clips supplied; once a frame.
    void Update();
    /// Holds everything, as while the game isn't on screen.
    void SetPaused(bool pause);

    struct Voice {
        std::uint64_t id = 0;
    };
    /// An unknown clip is logged once and gives a voice that has ended.
    Voice Play(const std::string& clip, float volume, bool loop = false);
    void Stop(Voice& voice);
    bool IsPlaying(const Voice& voice) const;
    void SetVolume(const Voice& voice, float volume);
    /// From 0, clear, to 1, as if heard through a wall.
    void SetMuffled(const Voice& voice, float share);

private:
    SoundDevice();
    struct State;
    std::unique_ptr<State> state;
};

} // namespace engine

#pragma once

#include "engine/audio/audio_source.h"
#include "engine/scene/component.h"
#include "foundation/settings/game_settings.h"

#include <string>

namespace ui {

/// The background music, track after track, and the beats of a party over it.
class MusicManager : public engine::Component {
public:
    void Setup(foundation::GameSettings& settings);

    void PlayMusic();
    void Stop();

    // Fades go by the given share of the full volume in a sixtieth of a second, the party's beats on request
    // too.
    void FadeVolumeOut(float speed, float target, bool fadeParty);
    void FadeVolumeIn(float speed, bool fadeParty);

    /// One of several pieces, whichever chance gives.
    void PlayPartyMusicBeats();
    void SetPartyMusicMuffledActive(bool muffled);
    void StopPartyMusic() { party->StopClip(); }

    /// The calm track opens the game three times, then comes the second one, then chance decides.
    static std::string ChooseMusic(int playCount);

private:
    engine::Routine PlayOnRepeat();
    engine::Routine Fade(engine::AudioSource& source, float speed, float target);
    void StartFade(float speed, float target, bool fadeParty);

    foundation::GameSettings* player = nullptr;
    engine::AudioSource* music = nullptr;
    engine::AudioSource* party = nullptr;
    engine::RoutineHandle choosing;
    engine::RoutineHandle fading;
    engine::RoutineHandle fadingParty;
    engine::RoutineHandle muffling;
    float muffled = 0;
    int playCount = 0;
};

} // namespace ui

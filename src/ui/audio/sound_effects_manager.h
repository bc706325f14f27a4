#pragma once

#include "engine/audio/audio_source.h"
#include "engine/scene/component.h"
#include "foundation/random/random_provider.h"
#include "foundation/settings/game_settings.h"

#include <map>
#include <string>

namespace ui {

/// Every sound effect of the game, by the name that the clips have.
enum class Sound {
    // One clip each
    LaunchRadio,
    FireRocket,
    LaunchSuccess,
    LaunchSequence,
    Refused,
    GainSoftCurrency,
    GainHardCurrency,
    AssemblyPayload,
    BuildComplete,
    ReceiveLootbox,
    LootBoxStart,
    LootBoxOpen,
    MinigameWrong,
    ResourceCollectHardCurrency,
    Woosh,
    RouletteTic,
    RouletteFinalTic,
    CardShowStats,
    CardUpgrade,
    LevelUp,
    PigStart,
    PigOpen,
    CraneStart,
    SpaceDogStart,
    UFOStart,
    TinyRocket,
    UnlockNewBase,
    OpenGalaxy,
    MapChime,
    ConfettiFired,
    // One of several, drawn at random
    UpgradeButton,
    UpgradeButtonShort,
    ShowPopup,
    ClosePopup,
    MinigameButton,
    MinigameCollect,
    MinigameStartRadio,
    MinigameAffirmativeRadio,
    MinigameNegativeRadio,
    ResourceCollect,
    TimeCollect,
    BoostButton,
    BasicClick,
    // What flying icons sound like where they land
    ArriveSoft,
    ArriveHard,
    ArriveAd,
    ArriveSkill,
    // Until they are stopped
    Electric,
    Fire,
    Gravity,
};

/// Plays the sound effects, unless the player has switched them off.
class SoundEffectsManager : public engine::Component {
public:
    void Setup(foundation::GameSettings& settings);

    void Play(Sound sound);
    /// The pig's answers to the taps 2 to 4.
    void PigInteract(int tap);
    void PlayLooped(Sound sound);
    void StopLooped();
    /// Whatever is heard at the moment.
    void StopAll();
    /// The rocket's engines are heard for the whole flight, however soon that ends.
    void FireRocket();
    static constexpr double EnginesFadeSeconds = 0.3;
    void FadeEnginesOut();
    /// The music makes way for the launch.
    void PrepareToLaunch();

private:
    void PlayClip(const std::string& clip, float volume = 1);

    foundation::GameSettings* player = nullptr;
    std::map<Sound, int> variants; ///< the last one played of each
    foundation::RandomProvider
        chance; ///< its own: what is heard doesn't change how a run with a seed goes on
    engine::AudioSource* source = nullptr;
    engine::AudioSource* engines = nullptr;
    engine::RoutineHandle fading;
};

/// Plays a sound of the running game; silent where there is none.
void PlaySound(Sound sound);

} // namespace ui

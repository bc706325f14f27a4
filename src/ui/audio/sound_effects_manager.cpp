#include "ui/audio/sound_effects_manager.h"

#include "core/session.h"
#include "engine/scene/object.h"
#include "engine/ui/button.h"
#include "foundation/data/enum.h"
#include "ui/audio/audio_manager.h"

#include <fmt/format.h>

#include <array>
#include <string_view>

namespace ui {

namespace {

struct Effect {
    Sound sound;
    std::string_view clip;
    int variants = 0; ///< 0: the clip's name has no number
    float volume = 1;
};

constexpr auto Effects = std::to_array<Effect>({
    {Sound::LaunchRadio, "launch_radio"},
    {Sound::FireRocket, "fire_rocket"},
    {Sound::LaunchSuccess, "launch_success"},
    {Sound::LaunchSequence, "launch_sequence"},
    {Sound::Refused, "refused"},
    {Sound::GainSoftCurrency, "gain_soft_currency"},
    {Sound::GainHardCurrency, "gain_hard_currency"},
    {Sound::AssemblyPayload, "assembly_payload"},
    {Sound::BuildComplete, "build_complete"},
    {Sound::ReceiveLootbox, "receive_lootbox"},
    {Sound::LootBoxStart, "loot_box_start"},
    {Sound::LootBoxOpen, "loot_box_open"},
    {Sound::MinigameWrong, "minigame_wrong"},
    {Sound::ResourceCollectHardCurrency, "resource_collect_hard_currency"},
    {Sound::Woosh, "woosh"},
    {Sound::RouletteTic, "roulette_tic"},
    {Sound::RouletteFinalTic, "roulette_final_tic"},
    {Sound::CardShowStats, "card_show_stats"},
    {Sound::CardUpgrade, "card_upgrade"},
    {Sound::LevelUp, "level_up"},
    {Sound::PigStart, "pig_start"},
    {Sound::PigOpen, "pig_open"},
    {Sound::CraneStart, "crane_start"},
    {Sound::SpaceDogStart, "space_dog_start"},
    {Sound::UFOStart, "ufo_start"},
    {Sound::TinyRocket, "tiny_rocket"},
    {Sound::UnlockNewBase, "unlock_new_base"},
    {Sound::OpenGalaxy, "open_galaxy"},
    {Sound::MapChime, "map_chime"},
    {Sound::ConfettiFired, "confetti_fired", 0, 1.5f},
    {Sound::UpgradeButton, "upgrade_button", 5},
    {Sound::UpgradeButtonShort, "upgrade_button_short", 4},
    {Sound::ShowPopup, "show_popup", 3},
    {Sound::ClosePopup, "close_popup", 3},
    {Sound::MinigameButton, "minigame_button", 3},
    {Sound::MinigameCollect, "minigame_collect", 3},
    {Sound::MinigameStartRadio, "minigame_start_radio", 3},
    {Sound::MinigameAffirmativeRadio, "minigame_affirmative_radio", 4},
    {Sound::MinigameNegativeRadio, "minigame_negative_radio", 3},
    {Sound::ResourceCollect, "resource_collect", 4},
    {Sound::TimeCollect, "time_collect", 2},
    {Sound::BoostButton, "boost_button", 3},
    {Sound::BasicClick, "basic_click", 3},
    {Sound::ArriveSoft, "arrive_soft", 5},
    {Sound::ArriveHard, "arrive_hard", 3},
    {Sound::ArriveAd, "arrive_ad", 3},
    {Sound::ArriveSkill, "arrive_skill", 3},
    {Sound::Electric, "electric"},
    {Sound::Fire, "fire"},
    {Sound::Gravity, "gravity"},
});

const Effect& Find(Sound sound)
{
    const Effect& effect = Effects[static_cast<std::size_t>(sound)];
    static_assert(Effects.size() == foundation::EnumCount<Sound>);
    static_assert(
        [] {
            for (std::size_t i = 0; i < Effects.size(); ++i) {
                if (Effects[i].sound != static_cast<Sound>(i)) {
                    return false;
                }
            }
            return true;
        }(),
        "the table stands in the order of the names");
    return effect;
}

} // namespace

void SoundEffectsManager::Setup(foundation::GameSettings& settings)
{
    player = &settings;
    source = &Owner().Add<engine::AudioSource>();
    engines = &Owner().Add<engine::AudioSource>();
    subscriptions += engine::ui::Button::OnAnyRefused().Subscribe([this] { Play(Sound::Refused); });
    subscriptions += settings.OnSoundChange.Subscribe([this](bool active) {
        if (!active) {
            source->Stop();
            engines->Stop();
        }
    });
}

void SoundEffectsManager::Play(Sound sound)
{
    const Effect& effect = Find(sound);
    std::string clip(effect.clip);
    if (effect.variants > 0) {
        int& variant = variants[sound]; // never the same twice in a row
        variant += chance.Range(1, effect.variants);
        variant %= effect.variants;
        clip += fmt::format("_{}", variant + 1);
    }
    PlayClip(clip, effect.volume);
}

void SoundEffectsManager::PigInteract(int tap)
{
    if (tap >= 2 && tap <= 4) {
        PlayClip(fmt::format("pig_interact_{}", tap));
    }
}

void SoundEffectsManager::PlayClip(const std::string& clip, float volume)
{
    if (player->IsSoundActive()) {
        source->PlayOneShot(clip, volume);
    }
}

void SoundEffectsManager::PlayLooped(Sound sound)
{
    if (player->IsSoundActive()) {
        source->Play(std::string(Find(sound).clip), 1, true);
    }
}

void SoundEffectsManager::StopLooped()
{
    source->StopClip();
}

void SoundEffectsManager::StopAll()
{
    source->Stop();
    FadeEnginesOut();
}

void SoundEffectsManager::FireRocket()
{
    if (player->IsSoundActive()) {
        fading.Stop();
        engines->Play(std::string(Find(Sound::FireRocket).clip), 1);
    }
}

void SoundEffectsManager::FadeEnginesOut()
{
    fading.Stop();
    fading = Start([this]() -> engine::Routine {
        const float loud = engines->Volume();
        co_await engine::During{EnginesFadeSeconds,
                                [=, this](float share) { engines->SetVolume(loud * (1 - share)); }};
        engines->StopClip();
    });
}

void SoundEffectsManager::PrepareToLaunch()
{
    core::Get<AudioManager>().Music().FadeVolumeOut(0.002f, 0, true);
    Play(Sound::LaunchSequence);
}

void PlaySound(Sound sound)
{
    if (const core::GameSession* session = core::GameSession::Current();
        session && session->Find<AudioManager>()) {
        session->Get<AudioManager>().Effects().Play(sound);
    }
}

} // namespace ui

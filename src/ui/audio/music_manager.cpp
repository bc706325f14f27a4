#include "ui/audio/music_manager.h"

#include "engine/scene/world.h"
#include "foundation/random/random_provider.h"

#include <algorithm>
#include <array>

namespace ui {

namespace {
constexpr auto Tracks = std::to_array<const char*>({"music_hangar", "music_universe", "music_launch"});
constexpr auto PartyBeats = std::to_array<const char*>({"music_party", "music_party_2", "music_party_3"});
constexpr double MufflingTime = 0.1;

template <std::size_t Count>
const char* AnyOf(const std::array<const char*, Count>& clips)
{
    return clips[static_cast<std::size_t>(
        foundation::RandomProvider::Instance().Range(0, static_cast<int>(Count)))];
}

} // namespace

void MusicManager::Setup(foundation::GameSettings& settings)
{
    player = &settings;
    music = &Owner().Add<engine::AudioSource>();
    party = &Owner().Add<engine::AudioSource>();
    subscriptions += settings.OnMusicChange.Subscribe([this](bool active) { active ? PlayMusic() : Stop(); });
    PlayMusic();
}

void MusicManager::PlayMusic()
{
    if (player->IsMusicActive()) {
        choosing.Stop();
        choosing = Start(PlayOnRepeat());
    }
}

void MusicManager::Stop()
{
    music->Stop();
    party->Stop();
    choosing.Stop();
}

std::string MusicManager::ChooseMusic(int playCount)
{
    if (playCount < 4) {
        return Tracks[playCount < 3 ? 0 : 1];
    }
    return AnyOf(Tracks);
}

engine::Routine MusicManager::PlayOnRepeat()
{
    for (;;) {
        if (!music->IsPlaying()) {
            music->Play(ChooseMusic(playCount++), music->Volume()); // as far as a fade has come
        }
        co_await engine::RealSeconds{1};
    }
}

engine::Routine MusicManager::Fade(engine::AudioSource& source, float speed, float target)
{
    // By time, not by frame: it takes as long on every screen.
    const float way = target < source.Volume() ? -speed : speed;
    while (source.Volume() != target) {
        co_await engine::NextFrame;
        const float next =
            source.Volume() + way * 60 * static_cast<float>(engine::World::Current().Time().Delta());
        source.SetVolume(way < 0 ? std::max(next, target) : std::min(next, target));
    }
}

void MusicManager::StartFade(float speed, float target, bool fadeParty)
{
    fading.Stop();
    fading = Start(Fade(*music, speed, target));
    if (fadeParty) {
        fadingParty.Stop();
        fadingParty = Start(Fade(*party, speed, target));
    }
}

void MusicManager::FadeVolumeOut(float speed, float target, bool fadeParty)
{
    StartFade(speed, target, fadeParty);
}

void MusicManager::FadeVolumeIn(float speed, bool fadeParty)
{
    StartFade(speed, 1, fadeParty);
}

void MusicManager::PlayPartyMusicBeats()
{
    if (player->IsMusicActive()) {
        party->Play(AnyOf(PartyBeats), 1, true);
        SetPartyMusicMuffledActive(false);
    }
}

void MusicManager::SetPartyMusicMuffledActive(bool muffle)
{
    muffling.Stop();
    muffling = Start([this, from = muffled, to = muffle ? 1.0f : 0.0f]() -> engine::Routine {
        co_await engine::During{MufflingTime, [=, this](float at) {
                                    muffled = from + (to - from) * at;
                                    party->SetMuffled(muffled);
                                }};
    });
}

} // namespace ui

/*
 * Plays Ogg Vorbis clips through OpenAL. `Play` makes a voice, which begins at once or waits until
 * its file is here and sound is allowed; `Update`, called again and again, begins the waiting
 * ones, refills streams and removes what has ended. Short clips are unpacked whole into a buffer
 * that their voices share, while longer ones keep their packed bytes and are unpacked by each
 * voice for itself. Without a context nothing is heard, but voices still last as long as their
 * clips. `Open` has to come before the first `Play`, because a clip loaded without a context is
 * cached without its sound.
 */
#include "engine/audio/sound_device.h"

#include "engine/audio/muffling.h"
#include "engine/audio/permission.h"
#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "engine/scene/now.h"

#define AL_ALEXT_PROTOTYPES
#include <al.h>
#include <alc.h>
#include <alext.h>

#define STB_VORBIS_HEADER_ONLY
#include <stb_vorbis.h>

#include <array>
#include <limits>
#include <map>
#include <optional>
#include <utility>
#include <vector>

namespace engine {

namespace {

/// Longer clips are unpacked piece by piece while they play: all at once would hold up the picture.
constexpr float LongestWhole = 1;
// Eight pieces of 8192 samples hold 65536 for each channel, about 1.5 seconds at 44100 Hz: so long
// may frames stall before a full stream runs dry.
constexpr int PiecesAhead = 8;
constexpr int PieceSamples = 8'192;
/// What a phone's chip mixes without effort; the rest stays unheard.
constexpr std::size_t MostVoices = 32;

struct ClipInfo {
    std::string name;
    std::string file;
    float volume = 1;
    bool loop = false;

    static void Describe(auto& self, auto& fields)
    {
        fields("name", self.name);
        fields("file", self.file);
        fields("volume", self.volume);
        fields("loop", self.loop);
    }
};

struct VorbisCloser {
    void operator()(stb_vorbis* vorbis) const { stb_vorbis_close(vorbis); }
};
using Vorbis = std::unique_ptr<stb_vorbis, VorbisCloser>;

struct Clip {
    float volume = 1;
    double length = 0;
    std::string bytes; // only of clips that are read piece by piece
    ALuint buffer = 0;
};

// The decoder reads from `bytes` as it goes and doesn't copy them, so they must outlive it and
// stay where they are.
Vorbis OpenVorbis(const std::string& bytes)
{
    return Vorbis(stb_vorbis_open_memory(reinterpret_cast<const unsigned char*>(bytes.data()),
                                         static_cast<int>(bytes.size()), nullptr, nullptr));
}

/// Nothing for a clip that the game doesn't know.
const ClipInfo* InfoOf(const std::string& name)
{
    static const std::map<std::string, ClipInfo> infos = [] {
        std::vector<ClipInfo> list;
        std::string error;
        if (!FromJson(ReadAsset("sounds/sounds.json").value_or(""), list, &error)) {
            Log::Error("[Sound] The list of clips: {}", error);
        }
        std::map<std::string, ClipInfo> known;
        for (ClipInfo& info : list) {
            // Of two entries with the same name the later one counts.
            known[info.name] = std::move(info);
        }
        return known;
    }();
    const auto found = infos.find(name);
    return found == infos.end() ? nullptr : &found->second;
}

ALenum Format(const stb_vorbis_info& info)
{
    return info.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16;
}

} // namespace

struct SoundDevice::State {
    struct Playing {
        double end = 0;      // real time; what tells the end without a device
        std::string awaited; // the clip, while it can't be heard yet
        double asked = 0;    // when it should have begun
        float volume = 1;
        float muffled = 0;
        float clipVolume = 1;
        bool loop = false;
        ALuint source = 0;
        Muffling muffling;
        // Of clips that are read piece by piece
        Vorbis stream;
        std::array<ALuint, PiecesAhead> pieces{};
        std::vector<ALuint> empty; // of the pieces
        bool isReadOut = false;
    };

    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    // An empty optional remembers a clip that failed to load, so it is neither read nor reported
    // again. Nothing is erased from this map, which keeps the bytes under running streams in
    // place.
    std::map<std::string, std::optional<Clip>> clips;
    std::map<std::uint64_t, Playing> playing;
    std::uint64_t started = 0;
    bool isHeldBack = false; // until sound is allowed

    bool IsOnItsWay(const std::string& name) const
    {
        const ClipInfo* info = InfoOf(name);
        // While sound is held back even a loaded clip counts as on its way. Afterwards one that
        // has been tried, with or without success, no longer does.
        return info && (isHeldBack || (!clips.contains(name) && !IsWantedAssetHere("sounds/" + info->file)));
    }

    Clip* Find(const std::string& name)
    {
        const auto [known, isNew] = clips.try_emplace(name);
        if (isNew) {
            known->second = Load(name);
        }
        return known->second ? &*known->second : nullptr;
    }

    std::optional<Clip> Load(const std::string& name) const
    {
        const ClipInfo* info = InfoOf(name);
        auto bytes = info ? ReadAsset("sounds/" + info->file) : std::nullopt;
        const Vorbis vorbis = bytes ? OpenVorbis(*bytes) : nullptr;
        if (!vorbis) {
            Log::Error("[Sound] There is no clip \"{}\"", name);
            return std::nullopt;
        }
        Clip clip;
        clip.volume = info->volume;
        clip.length = stb_vorbis_stream_length_in_seconds(vorbis.get());
        // Volume and length are enough for `Begin` to time a silent voice.
        if (!context) {
            return clip;
        }
        if (clip.length > LongestWhole) {
            clip.bytes = std::move(*bytes);
        } else {
            const stb_vorbis_info format = stb_vorbis_get_info(vorbis.get());
            // The decoder counts samples per channel, the buffer all of them: one second of stereo
            // at 44100 Hz needs 88200.
            std::vector<short> samples(stb_vorbis_stream_length_in_samples(vorbis.get()) *
                                       static_cast<std::size_t>(format.channels));
            stb_vorbis_get_samples_short_interleaved(vorbis.get(), format.channels, samples.data(),
                                                     static_cast<int>(samples.size()));
            alGenBuffers(1, &clip.buffer);
            alBufferData(clip.buffer, Format(format), samples.data(),
                         static_cast<ALsizei>(samples.size() * 2), static_cast<ALsizei>(format.sample_rate));
        }
        return clip;
    }

    // Unpacks the next part of the stream into one empty piece and queues it. There must be an
    // empty piece.
    static void FillPiece(Playing& voice)
    {
        const ALuint piece = voice.empty.back();
        voice.empty.pop_back();
        const stb_vorbis_info format = stb_vorbis_get_info(voice.stream.get());
        std::vector<short> samples(static_cast<std::size_t>(PieceSamples) *
                                   static_cast<std::size_t>(format.channels));
        std::size_t filled = 0;
        while (filled < samples.size()) {
            const int read = stb_vorbis_get_samples_short_interleaved(
                voice.stream.get(), format.channels, samples.data() + filled,
                static_cast<int>(samples.size() - filled));
            // Nothing read means the end of the clip. A loop rewinds and goes on filling the same
            // piece, so there is no gap where it starts over.
            if (read == 0 && (!voice.loop || !stb_vorbis_seek_start(voice.stream.get()))) {
                voice.isReadOut = true;
                break;
            }
            filled += static_cast<std::size_t>(read * format.channels);
        }
        // At the very end there may be nothing left to queue. The piece then stays out of `empty`,
        // which does no harm as `isReadOut` stops further filling, and `Free` still deletes it.
        if (filled > 0) {
            alBufferData(piece, Format(format), samples.data(), static_cast<ALsizei>(filled * 2),
                         static_cast<ALsizei>(format.sample_rate));
            alSourceQueueBuffers(voice.source, 1, &piece);
        }
    }

    void Begin(Playing& voice, const Clip& clip) const
    {
        voice.clipVolume = clip.volume;
        voice.end = voice.loop ? std::numeric_limits<double>::infinity() : RealNow() + clip.length;
        if (!context) {
            return;
        }
        alGenSources(1, &voice.source);
        if (clip.buffer) {
            alSourcei(voice.source, AL_BUFFER, static_cast<ALint>(clip.buffer));
            alSourcei(voice.source, AL_LOOPING, voice.loop);
        } else {
            voice.stream = OpenVorbis(clip.bytes);
            alGenBuffers(PiecesAhead, voice.pieces.data());
            voice.empty.assign(voice.pieces.begin(), voice.pieces.end());
            // One piece is enough to start with; `Update` adds the others, which spreads the work
            // over the following frames.
            FillPiece(voice);
        }
        alSourcef(voice.source, AL_GAIN, voice.volume * voice.clipVolume);
        if (voice.muffled > 0) {
            voice.muffling.Set(voice.source, voice.muffled);
        }
        alSourcePlay(voice.source);
    }

    void BeginAwaited(Playing& voice)
    {
        // Emptying `awaited` makes this the only attempt.
        const Clip* clip = Find(std::exchange(voice.awaited, {}));
        // Unless `Begin` sets another end, the voice counts as over and `Update` removes it in the
        // same pass.
        voice.end = 0;
        // A clip of 2 seconds asked for at 10 still plays from its start if it can begin at 11.5,
        // but is dropped at 12.5. A loop begins however late it is.
        const bool isOver = clip && !voice.loop && RealNow() > voice.asked + clip->length;
        if (clip && !isOver) {
            Begin(voice, *clip);
        }
    }

    static void TakeBackHeard(Playing& voice)
    {
        ALint heard = 0;
        alGetSourcei(voice.source, AL_BUFFERS_PROCESSED, &heard);
        for (; heard > 0; --heard) {
            // OpenAL writes the name of the unqueued piece into the new last element.
            alSourceUnqueueBuffers(voice.source, 1, &voice.empty.emplace_back());
        }
    }

    static void Supply(Playing& voice)
    {
        ALint state = 0; // asked first: what ends in the meantime isn't taken for having run dry
        alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
        TakeBackHeard(voice); // else what has just ended would be heard again
        FillPiece(voice);
        if (state == AL_STOPPED) {
            alSourcePlay(voice.source); // a long frame had let it run dry
        }
    }

    static bool HasEnded(const Playing& voice)
    {
        // Without a source only the clock can tell. The end of loops and of waiting voices is
        // infinite, so they don't end by themselves.
        if (!voice.source) {
            return RealNow() >= voice.end;
        }
        ALint played = 0;
        alGetSourcei(voice.source, AL_SOURCE_STATE, &played);
        // A stream that has stopped with more to read has merely run dry; `Supply` starts it
        // again.
        return played == AL_STOPPED && (!voice.stream || voice.isReadOut);
    }

    static void Free(Playing& voice)
    {
        if (voice.source) {
            voice.muffling.Free(voice.source);
            // The source goes first, since OpenAL won't delete buffers that are still queued on
            // one. The buffer of a short clip isn't touched: other voices may be using it.
            alDeleteSources(1, &voice.source);
            if (voice.stream) {
                alDeleteBuffers(PiecesAhead, voice.pieces.data());
            }
        }
    }
};

SoundDevice::SoundDevice() : state(std::make_unique<State>()) {}

SoundDevice::~SoundDevice()
{
    // Sources can be deleted only while their context is current, so this precedes the teardown
    // below.
    for (auto& [id, voice] : state->playing) {
        State::Free(voice);
    }
    if (state->context) {
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(state->context);
        alcCloseDevice(state->device);
    }
}

SoundDevice& SoundDevice::Get()
{
    static SoundDevice device;
    return device;
}

void SoundDevice::Open()
{
    // Set before the call, because the callback may run within it and clear this again; the other
    // way round, everything would wait forever.
    state->isHeldBack = true;
    WhenSoundIsAllowed([this] {
        state->isHeldBack = false;
        state->device = alcOpenDevice(nullptr);
        state->context = state->device ? alcCreateContext(state->device, nullptr) : nullptr;
        if (state->context) {
            alcMakeContextCurrent(state->context);
        } else {
            Log::Warning("[Sound] There are no loudspeakers; the game is silent");
        }
    });
}

void SoundDevice::Update()
{
    // Several may have waited for the same moment, and to unpack them all at once would hold up the picture.
    bool mayUnpack = true;
    State::Playing* neediest = nullptr;
    for (auto next = state->playing.begin(); next != state->playing.end();) {
        // The iterator moves on before the voice may be erased, which would invalidate it.
        const auto voice = next++;
        const std::string& awaited = voice->second.awaited;
        // A clip already in the map begins without using up the permission; only the first one
        // that must still be loaded takes it, and the others wait for later updates.
        if (!awaited.empty() && !state->IsOnItsWay(awaited) &&
            (state->clips.contains(awaited) || std::exchange(mayUnpack, false))) {
            state->BeginAwaited(voice->second);
        }
        if (voice->second.stream) {
            State::TakeBackHeard(voice->second);
        }
        // Also catches what `BeginAwaited` has just given up.
        if (State::HasEnded(voice->second)) {
            State::Free(voice->second);
            state->playing.erase(voice);
        } else if (!voice->second.isReadOut &&
                   voice->second.empty.size() > (neediest ? neediest->empty.size() : 0)) {
            // Only one piece is unpacked per update, for the stream with the most empty ones: with
            // 3 and 5 empty, the second gets it. On a tie the earlier voice does.
            neediest = &voice->second;
        }
    }
    if (neediest) {
        State::Supply(*neediest);
    }
}

void SoundDevice::SetPaused(bool pause)
{
    if (state->context) {
        (pause ? alcDevicePauseSOFT : alcDeviceResumeSOFT)(state->device);
    }
}

SoundDevice::Voice SoundDevice::Play(const std::string& name, float volume, bool loop)
{
    const bool isOnItsWay = state->IsOnItsWay(name);
    const Clip* clip = isOnItsWay ? nullptr : state->Find(name);
    // Waiting voices count towards the limit too. The caller gets an empty handle when it is
    // reached or the clip can't be loaded.
    if ((!clip && !isOnItsWay) || state->playing.size() >= MostVoices) {
        return {};
    }
    const Voice made{++state->started};
    State::Playing& voice = state->playing[made.id];
    // Both are set before `Begin`, which reads them for the end and the gain.
    voice.loop = loop;
    voice.volume = volume;
    if (clip) {
        state->Begin(voice, *clip);
    } else {
        voice.awaited = name;
        voice.asked = RealNow();
        // Keeps `Update` from removing the voice before its clip has come, and lets `IsPlaying`
        // answer true meanwhile.
        voice.end = std::numeric_limits<double>::infinity();
    }
    return made;
}

void SoundDevice::Stop(Voice& voice)
{
    if (const auto found = state->playing.find(voice.id); found != state->playing.end()) {
        State::Free(found->second);
        state->playing.erase(found);
    }
    // The handle is cleared even if its voice had already ended, so stopping twice does nothing
    // more.
    voice = {};
}

bool SoundDevice::IsPlaying(const Voice& voice) const
{
    const auto found = state->playing.find(voice.id);
    // A voice that has ended stays in the map until the next `Update`, so being found isn't
    // enough.
    return found != state->playing.end() && !State::HasEnded(found->second);
}

void SoundDevice::SetVolume(const Voice& voice, float volume)
{
    if (auto found = state->playing.find(voice.id); found != state->playing.end()) {
        // Kept even without a source, so that a waiting voice begins with it.
        found->second.volume = volume;
        if (found->second.source) {
            alSourcef(found->second.source, AL_GAIN, volume * found->second.clipVolume);
        }
    }
}

void SoundDevice::SetMuffled(const Voice& voice, float share)
{
    if (const auto found = state->playing.find(voice.id); found != state->playing.end()) {
        // As with the volume, `Begin` applies this later if there is no source yet.
        found->second.muffled = share;
        if (found->second.source) {
            found->second.muffling.Set(found->second.source, share);
        }
    }
}

} // namespace engine

#include "services/cloud/cloud_save.h"

#include "core/save/game_save_file.h"
#include "core/save/persistence.h"
#include "core/save/persistence_file_manager.h"
#include "engine/app/device.h"
#include "engine/base/log.h"
#include "engine/data/gzip.h"
#include "engine/data/json.h"
#include "engine/data/new_id.h"
#include "engine/data/preferences.h"
#include "engine/scene/now.h"
#include "foundation/settings/tuning.h"
#include "foundation/thread/background.h"
#include "foundation/thread/main_thread.h"
#include "foundation/version/application_version.h"
#include "services/cloud/deeds.h"

#include <algorithm>

using core::GameSaveFile;
using Outcome = services::Backend::Outcome;

namespace services {

namespace {

constexpr double FirstRetry = 10;
constexpr double LastRetry = 600;

/// Each upload bears a name of its own, noted here before it starts. So an upload whose answer was lost isn't
/// taken for the work of another device.
constexpr const char* UploadKey = "Upload";
constexpr const char* LastUploadKey = "LastUpload";
/// What the player had done in the copy; shows later who went on from it. Noted here as well.
constexpr const char* DeedsKey = "Deeds";
constexpr const char* LastDeedsKey = "LastDeeds";
/// The same of each save that another device has left and this one goes on from, the latest first. Whoever
/// still has one of them is only behind.
constexpr const char* LeftKey = "Left";
constexpr std::size_t MostLeft = 8;
/// The running save is to take this copy's place, and hasn't yet.
constexpr const char* GivenUpKey = "GivenUp";

std::string NameFor(const std::string& player)
{
    return "CloudSave_" + player + ".json.gzip";
}

std::string PathFor(const std::string& player, const std::string& prefix = {})
{
    return "user/" + player + "/" + prefix + NameFor(player);
}

/// Whether this very save was the last to be sent there.
bool IsLastUploadOf(const GameSaveFile& save, const core::StorageMetadata& object)
{
    const auto upload =
        std::ranges::find(object.custom, UploadKey, &std::pair<std::string, std::string>::first);
    return upload != object.custom.end() && upload->second.starts_with(save.model.id) &&
           upload->second == engine::PlayerPreferences().GetText(LastUploadKey);
}

std::vector<std::string> LeftBefore(const core::GameSaveMetadata& known)
{
    std::vector<std::string> left;
    if (known.hasValue && known.DeviceId() != engine::DeviceId()) {
        left.push_back(known.GetCustomData(DeedsKey));
    }
    for (std::size_t i = 0; i < known.customDataKeys.size() && left.size() < MostLeft; ++i) {
        if (known.customDataKeys[i] == LeftKey) {
            left.push_back(known.customDataValues[i]);
        }
    }
    return left;
}

struct Packed {
    std::string bytes;
    std::string deeds;
};

/// From the text of a save file. What has to be read and written for it happens in the background.
std::future<Packed> Pack(std::shared_ptr<const std::string> text)
{
    return foundation::InBackground([text = std::move(text)] {
        GameSaveFile file;
        std::string error;
        if (!engine::FromJson(*text, file, &error)) {
            throw std::runtime_error(error);
        }
        return Packed{engine::Gzip(engine::ToJson(file.model)), DeedsIn(file.model)};
    });
}

std::shared_ptr<GameSaveFile> Unpack(const std::string& bytes)
{
    auto save = std::make_shared<GameSaveFile>();
    std::string error;
    if (!engine::FromJson(engine::Gunzip(bytes), save->model, &error)) {
        throw std::runtime_error(error);
    }
    return save;
}

} // namespace

CloudSave::CloudSave(Backend& itsServer, Account& itsAccount, Surroundings itsSurroundings)
    : server(itsServer), account(itsAccount), surroundings(std::move(itsSurroundings))
{
}

bool CloudSave::IsCompared() const
{
    const auto save = core::Persistence::SaveFile();
    return save && comparedSave.lock() == save && comparedPlayer == account.Id();
}

// What isn't on the disk yet may never be there: this device would take it for its own, and go on from less.
bool CloudSave::IsUploadDue() const
{
    return changed && !rival && !core::Persistence::AreWritesHeld() &&
           (isUrgent || engine::RealNow() >= nextUpload);
}

bool CloudSave::HasWork() const
{
    return surroundings.isReady() && core::Persistence::SaveFile() &&
           (account.CurrentState() != User::State::SignedIn || givenUp.Next(account.Id()) ||
            copies.HasNext() || !IsCompared() || IsUploadDue());
}

std::optional<engine::DateTime> CloudSave::KeptAt() const
{
    const core::GameSaveMetadata* known = core::Persistence::LocalMeta();
    const bool isKept = known && known->hasValue && !known->TryGetCustomData(GivenUpKey) &&
                        known->name == NameFor(core::Persistence::GetLastKnownUserId());
    return isKept ? std::optional(known->updatedTime) : std::nullopt;
}

void CloudSave::LookAgain()
{
    if (!rival) {
        comparedSave.reset();
    }
}

engine::Routine CloudSave::DoNext(bool& succeeded)
{
    if (account.CurrentState() != User::State::SignedIn) {
        co_await account.SignIn();
        succeeded = account.CurrentState() == User::State::SignedIn;
    } else if (const GivenUpSaves::Save* save = givenUp.Next(account.Id())) {
        co_await SendGivenUp(*save, succeeded);
    } else if (copies.HasNext()) {
        co_await SendCopy(succeeded);
    } else if (!IsCompared()) {
        co_await Compare(succeeded);
    } else {
        co_await SendSave(succeeded);
    }
}

engine::Routine CloudSave::Run()
{
    double retry = FirstRetry;
    for (;;) {
        isBusy = false;
        co_await engine::Until{[this] { return HasWork(); }};
        isBusy = true;
        trouble = Trouble::None;
        bool succeeded = false;
        try {
            co_await DoNext(succeeded);
        } catch (const std::exception& error) {
            engine::Log::Error("[Cloud] {}", error.what());
            succeeded = false;
        }
        if (!succeeded && trouble == Trouble::None) {
            trouble = Trouble::NoAnswer;
        }
        isBusy = false;
        OnNews();
        if (succeeded) {
            retry = FirstRetry;
        } else {
            co_await engine::RealSeconds{retry};
            retry = std::min(retry * 2, LastRetry);
        }
    }
}

void CloudSave::CompareAgain()
{
    fetchesAnyway = true;
    comparedSave.reset();
}

engine::Routine CloudSave::Compare(bool& succeeded)
{
    const auto save = core::Persistence::SaveFile();
    const std::string player = account.Id();
    rival.reset();
    Backend::Answer about;
    co_await server.Look(PathFor(player), about);
    if (!account.Succeeded(about) && about.outcome != Outcome::Missing) {
        co_return;
    }
    const core::StorageMetadata& object = about.object;
    std::shared_ptr<GameSaveFile> other;
    const bool isOwnUpload = IsLastUploadOf(*save, object);
    const bool isKnown = save->metadata.hasValue && save->metadata.name == object.name &&
                         save->metadata.updatedTime >= object.updatedTime;
    if (about.outcome == Outcome::Done && (fetchesAnyway || (!isOwnUpload && !isKnown))) {
        co_await Fetch(PathFor(player), other);
        if (!other) {
            co_return;
        }
    }
    if (core::Persistence::SaveFile() != save || account.Id() != player) {
        succeeded = true; // another comparison follows
        co_return;
    }
    fetchesAnyway = false;
    comparedSave = save;
    comparedPlayer = player;
    lastKnown = other ? other->metadata.updatedTime : object.updatedTime;
    succeeded = true;
    if (isOwnUpload && !isKnown) {
        core::Persistence::WriteMetadata(object); // its answer was lost
    }
    if (other) {
        Settle(std::move(other));
    }
}

void CloudSave::Settle(std::shared_ptr<GameSaveFile> other)
{
    const auto save = core::Persistence::SaveFile();
    const std::string nothing = DeedsIn({});
    const std::string here = DeedsIn(save->model);
    const std::string there = DeedsIn(other->model);
    const std::string origin = save->metadata.hasValue ? save->metadata.GetCustomData(DeedsKey) : nothing;
    const bool isOneGame = save->metadata.hasValue && save->metadata.name == other->metadata.name;
    const bool isBehind = here == there || std::ranges::count(LeftBefore(other->metadata), here) > 0;
    // A server that has lost its data may have been given an older state since.
    const bool wentOnHere = !isBehind && (here != origin || IsAheadOf(save->model, other->model));
    const bool wentOnThere =
        isOneGame ? there != origin && there != engine::PlayerPreferences().GetText(LastDeedsKey)
                  : there != nothing;
    if (!wentOnHere && (wentOnThere || !isOneGame)) {
        engine::Log::Info("[Cloud] The game goes on from where another device left it");
        rival = std::move(other); // until it has taken its place, uploads wait
        cameFromOtherDevice = true;
        core::PersistenceFileManager::Write("ActiveSave.json.replaced", *save);
        surroundings.play(rival);
    } else if (wentOnThere) {
        engine::Log::Info("[Cloud] The player has another save there");
        rival = std::move(other);
        OnRival();
    }
}

engine::Routine CloudSave::Fetch(std::string path, std::shared_ptr<GameSaveFile>& save)
{
    Backend::Answer answer;
    co_await server.Get(path, answer);
    if (!account.Succeeded(answer)) {
        co_return;
    }
    auto unpacking = foundation::InBackground([bytes = std::move(answer.body)] { return Unpack(bytes); },
                                              engine::Arrivals());
    co_await foundation::Completion(unpacking);
    try {
        auto unpacked = unpacking.get();
        if (unpacked->model.Version() > foundation::ApplicationVersion()) {
            trouble = Trouble::LaterVersion;
            engine::Log::Warning("[Cloud] The save there is of a later version of the game");
            co_return;
        }
        save = std::move(unpacked);
        save->metadata.Update(answer.object);
    } catch (const std::exception& error) {
        trouble = Trouble::Unreadable;
        engine::Log::Warning("[Cloud] The save there can't be read: {}", error.what());
    }
}

void CloudSave::Upload(bool urgent)
{
    changed = true;
    isUrgent = isUrgent || urgent;
    copies.Fill(core::Persistence::SaveText());
}

engine::Routine CloudSave::SendSave(bool& succeeded)
{
    const auto save = core::Persistence::SaveFile();
    const std::string player = account.Id();
    const bool wasUrgent = isUrgent;
    changed = isUrgent = false;
    const std::string upload = save->model.id + " " + engine::NewId();
    engine::PlayerPreferences().SetText(LastUploadKey, upload);
    engine::PlayerPreferences().Commit(); // on disk before the save is packed: the queue keeps the order
    auto packing = Pack(core::Persistence::SaveText());
    co_await foundation::Completion(packing);
    Packed packed = packing.get();
    engine::PlayerPreferences().SetText(LastDeedsKey, packed.deeds);
    engine::PlayerPreferences().Commit();
    Backend::Keys keys{{core::GameSaveMetadata::DeviceIdKey, engine::DeviceId()},
                       {UploadKey, upload},
                       {DeedsKey, std::move(packed.deeds)}};
    for (std::string& left : LeftBefore(save->metadata)) {
        keys.emplace_back(LeftKey, std::move(left));
    }
    Backend::Answer answer;
    co_await server.Put(PathFor(player), std::move(packed.bytes), std::move(keys), lastKnown, answer);
    succeeded = account.Succeeded(answer);
    if (succeeded) {
        nextUpload = engine::RealNow() + foundation::Settings::CloudSettings::CloudUploadCooldown;
        lastKnown = answer.object.updatedTime;
        if (core::Persistence::SaveFile() == save) {
            core::Persistence::WriteMetadata(answer.object);
        }
        co_return;
    }
    changed = true;
    isUrgent = isUrgent || wasUrgent;
    // Somebody else has written there, or nobody knows whether this upload has arrived.
    comparedSave.reset();
    succeeded = answer.outcome == Outcome::Changed;
}

void CloudSave::Backup(const std::string& occasion)
{
    if (core::Persistence::SaveFile() && account.CurrentState() == User::State::SignedIn) {
        copies.Add(occasion, account.Id());
    }
}

engine::Routine CloudSave::SendBeside(std::string player, std::string name,
                                      std::shared_ptr<const std::string> text, bool& succeeded)
{
    auto packing = Pack(std::move(text));
    co_await foundation::Completion(packing);
    Backend::Answer answer;
    co_await server.Replace(PathFor(player, "Backup_" + name + "_"), packing.get().bytes,
                            {{core::GameSaveMetadata::DeviceIdKey, engine::DeviceId()},
                             {core::GameSaveMetadata::UserIdKey, player}},
                            answer);
    succeeded = account.Succeeded(answer);
}

engine::Routine CloudSave::SendGivenUp(GivenUpSaves::Save save, bool& succeeded)
{
    try {
        co_await SendBeside(save.player, save.name, save.text, succeeded);
        if (succeeded) {
            givenUp.Remove(save);
        }
    } catch (const std::exception& error) {
        engine::Log::Error("[Cloud] A save that was given up can't be read: {}", error.what());
        givenUp.SetAside(save);
        succeeded = true;
    }
}

engine::Routine CloudSave::SendCopy(bool& succeeded)
{
    const auto copy = copies.Next();
    succeeded = true;
    if (copy && copy->player == account.Id()) {
        co_await SendBeside(copy->player, copy->occasion, copy->text, succeeded);
    }
    if (copy && succeeded) {
        copies.Remove(*copy);
    }
}

void CloudSave::KeepRunning()
{
    const auto other = Rival();
    if (!other) {
        return;
    }
    givenUp.Add(account.Id(), *other);
    // Over the rival, and over nothing newer; also if the game starts anew before that.
    core::StorageMetadata known{.name = other->metadata.name,
                                .creationTime = other->metadata.creationTime,
                                .updatedTime = other->metadata.updatedTime,
                                .custom = {{DeedsKey, DeedsIn(other->model)}, {GivenUpKey, "1"}}};
    for (std::string& left : LeftBefore(core::Persistence::SaveFile()->metadata)) {
        known.custom.emplace_back(LeftKey, std::move(left));
    }
    core::Persistence::WriteMetadata(known);
    rival.reset();
    changed = isUrgent = true;
}

void CloudSave::KeepRival()
{
    if (!Rival()) {
        return;
    }
    givenUp.Add(account.Id(), *core::Persistence::SaveFile());
    surroundings.play(rival); // until it has taken its place, uploads wait
}

} // namespace services

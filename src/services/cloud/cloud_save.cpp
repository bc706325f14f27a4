#include "services/cloud/cloud_save.h"

#include "core/save/persistence.h"
#include "core/save/persistence_file_manager.h"
#include "engine/app/device.h"
#include "engine/base/log.h"
#include "engine/data/gzip.h"
#include "engine/data/json.h"
#include "engine/data/new_id.h"
#include "engine/data/preferences.h"
#include "engine/scene/world.h"
#include "foundation/settings/tuning.h"
#include "foundation/thread/background.h"
#include "foundation/thread/main_thread.h"
#include "foundation/version/application_version.h"

#include <fmt/format.h>

#include <algorithm>

using core::GameSaveFile;
using Outcome = services::Backend::Outcome;

namespace services {

namespace {

constexpr double FirstRetry = 10;
constexpr double LastRetry = 600;
constexpr std::size_t MostCopies = 8; // that wait for a connection
constexpr int TriesForCopy = 4;

/// Each upload bears a name of its own, noted here before it starts. So an upload whose answer was lost isn't
/// taken for the work of another device.
constexpr const char* UploadKey = "Upload";
constexpr const char* LastUploadKey = "LastUpload";

double RealTime()
{
    return engine::World::Current().Time().RealTime();
}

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

/// From the text of a save file. What has to be read and written for it happens in the background.
std::future<std::string> Pack(std::shared_ptr<const std::string> text)
{
    return foundation::InBackground([text = std::move(text)] {
        GameSaveFile file;
        std::string error;
        if (!engine::FromJson(*text, file, &error)) {
            throw std::runtime_error(error);
        }
        return engine::Gzip(engine::ToJson(file.model));
    });
}

std::shared_ptr<GameSaveFile> Unpack(const std::string& bytes)
{
    auto save = std::make_shared<GameSaveFile>();
    std::string error;
    if (!engine::FromJson(engine::Gunzip(bytes), save->model, &error)) {
        throw std::runtime_error(error);
    }
    if (save->model.Version() > foundation::ApplicationVersion()) {
        throw std::runtime_error("it is of a later version of the game");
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

bool CloudSave::IsUploadDue() const
{
    return changed && !rival && (isUrgent || RealTime() >= nextUpload);
}

bool CloudSave::HasCopy() const
{
    return !copies.empty() && copies.front().text;
}

bool CloudSave::HasWork() const
{
    return surroundings.isReady() && core::Persistence::SaveFile() &&
           (account.CurrentState() != User::State::SignedIn || HasCopy() || !IsCompared() || IsUploadDue());
}

engine::Routine CloudSave::DoNext(bool& succeeded)
{
    if (account.CurrentState() != User::State::SignedIn) {
        co_await account.SignIn();
        succeeded = account.CurrentState() == User::State::SignedIn;
    } else if (HasCopy()) {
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
        bool succeeded = false;
        try {
            co_await DoNext(succeeded);
        } catch (const std::exception& error) {
            engine::Log::Error("[Cloud] {}", error.what());
            succeeded = false;
        }
        if (succeeded) {
            retry = FirstRetry;
        } else {
            isBusy = false;
            co_await engine::RealSeconds{retry};
            retry = std::min(retry * 2, LastRetry);
        }
    }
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
    if (about.outcome == Outcome::Done && !isOwnUpload && !isKnown) {
        co_await Fetch(PathFor(player), other);
        if (!other) {
            co_return;
        }
    }
    if (core::Persistence::SaveFile() != save || account.Id() != player) {
        succeeded = true; // another comparison follows
        co_return;
    }
    comparedSave = save;
    comparedPlayer = player;
    lastKnown = other ? other->metadata.updatedTime : object.updatedTime;
    rival = other;
    succeeded = true;
    if (isOwnUpload && !isKnown) {
        core::Persistence::WriteMetadata(object); // its answer was lost
    }
    if (rival) {
        engine::Log::Info("[Cloud] The player has another save there");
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
        save = unpacking.get();
        save->metadata.Update(answer.object);
    } catch (const std::exception& error) {
        engine::Log::Warning("[Cloud] The save there can't be read: {}", error.what());
    }
}

void CloudSave::Upload(bool urgent)
{
    changed = true;
    isUrgent = isUrgent || urgent;
    for (Copy& copy : copies) {
        if (!copy.text) {
            copy.text = core::Persistence::SaveText();
        }
    }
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
    Backend::Answer answer;
    co_await server.Put(PathFor(player), packing.get(),
                        {{core::GameSaveMetadata::DeviceIdKey, engine::DeviceId()}, {UploadKey, upload}},
                        lastKnown, answer);
    succeeded = account.Succeeded(answer);
    if (succeeded) {
        nextUpload = RealTime() + foundation::Settings::CloudSettings::CloudUploadCooldown;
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
    const auto save = core::Persistence::SaveFile();
    if (!save || account.CurrentState() != User::State::SignedIn) {
        return;
    }
    std::erase_if(copies, [&](const Copy& copy) { return copy.occasion == occasion; });
    if (copies.size() < MostCopies) {
        copies.push_back({occasion, account.Id(), nullptr});
    }
}

engine::Routine CloudSave::SendCopy(bool& succeeded)
{
    if (++copies.front().tries > TriesForCopy) {
        copies.pop_front(); // what the server doesn't take mustn't hold up the save
        succeeded = true;
        co_return;
    }
    const Copy copy = copies.front();
    succeeded = true;
    if (copy.player == account.Id()) {
        auto packing = Pack(copy.text);
        co_await foundation::Completion(packing);
        Backend::Answer answer;
        co_await server.Replace(PathFor(copy.player, "Backup_" + copy.occasion + "_"), packing.get(),
                                {{core::GameSaveMetadata::DeviceIdKey, engine::DeviceId()},
                                 {core::GameSaveMetadata::UserIdKey, copy.player}},
                                answer);
        succeeded = account.Succeeded(answer);
    }
    if (succeeded) {
        std::erase_if(copies, [&](const Copy& sent) {
            return sent.occasion == copy.occasion && sent.text == copy.text;
        });
    }
}

void CloudSave::Discard(const GameSaveFile& save)
{
    const engine::DateTime now = engine::UtcNow();
    copies.push_back({fmt::format("ConflictDiscard_{:02}{:02}{:02}{:02}{:02}{:02}", now.Year() % 100,
                                  now.Month(), now.Day(), now.Hour(), now.Minute(), now.Second()),
                      account.Id(), std::make_shared<const std::string>(engine::ToJson(save))});
}

void CloudSave::KeepRunning()
{
    if (!Rival()) {
        return;
    }
    Discard(*rival);
    rival.reset();
    changed = isUrgent = true; // over the rival, and over nothing newer
}

void CloudSave::KeepRival()
{
    if (!Rival()) {
        return;
    }
    const auto save = core::Persistence::SaveFile();
    Discard(*save);
    core::PersistenceFileManager::Write("ActiveSave.json.replaced", *save); // the copy may never arrive
    surroundings.play(rival); // until it has taken its place, uploads wait
}

} // namespace services

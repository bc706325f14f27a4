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
#include "services/cloud/copy_notes.h"

#include <algorithm>

using core::GameSaveFile;
using Outcome = services::Backend::Outcome;

namespace services {

namespace {

constexpr double FirstRetry = 10;
constexpr double LastRetry = 600;

// In the player's preferences, from before an upload on: so one whose answer was lost isn't taken for the
// work of another device.
constexpr const char* LastUploadKey = "LastUpload";
constexpr const char* LastDeedsKey = "LastDeeds";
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
        std::ranges::find(object.custom, CopyNotes::UploadKey, &std::pair<std::string, std::string>::first);
    return upload != object.custom.end() && upload->second.starts_with(save.model.id) &&
           upload->second == engine::PlayerPreferences().GetText(LastUploadKey);
}

struct Packed {
    std::string bytes;
    Journey journey;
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
        return Packed{engine::Gzip(engine::ToJson(file.model)), JourneyIn(file.model)};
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
    if (!surroundings.isReady() || !core::Persistence::SaveFile()) {
        return false;
    }
    return account.CurrentState() == User::State::SignedIn
               ? givenUp.Next(account.Id()) || copies.HasNext() || !IsCompared() || IsUploadDue()
               : account.AutoSignIn();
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
    triesAgain = true;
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
        if (!IsCompared()) {
            RememberStart();
        }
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
            triesAgain = false;
            co_await engine::Until{
                [this, end = engine::RealNow() + retry] { return triesAgain || engine::RealNow() >= end; }};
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
    start = {};
}

void CloudSave::RememberStart()
{
    constexpr double longestWait = 30;
    const auto save = core::Persistence::SaveFile();
    if (start.save.lock() != save || engine::RealNow() > start.end) {
        start = {.save = save, .journey = JourneyIn(save->model), .end = engine::RealNow() + longestWait};
    }
}

/// What the player does while the server hasn't answered yet is soon done again; but not a rocket, nor what
/// he has paid for.
Journey CloudSave::JourneyHere() const
{
    const auto save = core::Persistence::SaveFile();
    Journey now = JourneyIn(save->model);
    const bool isSoonDone = start.save.lock() == save && engine::RealNow() <= start.end &&
                            start.journey.rockets == now.rockets && start.journey.purchases == now.purchases;
    return isSoonDone ? start.journey : now;
}

// Since the last state that both know:
//
//   here              there             who goes on
//   ----------------  ----------------  -------------------------
//   nothing was done  nothing was done  the one that earned more
//   nothing was done  went on           there
//   went on           nothing was done  here
//   went on           went on           the player chooses
//
// Where many minutes were only watched, the game went on as well. A save that isn't of this account yet gives
// way unless something was done in it.
void CloudSave::Settle(std::shared_ptr<GameSaveFile> other)
{
    const auto save = core::Persistence::SaveFile();
    const core::GameSaveMetadata& known = save->metadata;
    const Journey nothing = JourneyIn({});
    const Journey here = JourneyHere();
    const Journey there = JourneyIn(other->model);
    const Journey common = known.hasValue ? CopyNotes::JourneyOf(known) : nothing;
    const bool isOneGame = known.hasValue && known.name == other->metadata.name;
    const bool isSame = here.deeds == there.deeds;
    const bool isBehind =
        isSame || std::ranges::any_of(CopyNotes::LeftBefore(other->metadata), [&here](const auto& left) {
            return !here.HasGoneOnFrom(Journey::FromText(left));
        });
    // A server that has lost its data may have been given an older state since.
    const bool wentOnHere = !isBehind && (here.HasGoneOnFrom(common) || here.IsAheadOf(there));
    const auto isNews = [&] {
        const Journey sent = Journey::FromText(engine::PlayerPreferences().GetText(LastDeedsKey));
        return isOneGame ? there.HasGoneOnFrom(common) && there.HasGoneOnFrom(sent)
                         : there.deeds != nothing.deeds;
    };
    const bool isBroughtBack = here.game == there.game && CopyNotes::IsBroughtBack(other->metadata, known);
    const bool wentOnThere = isSame ? there.HasEarnedMoreThan(here) : isNews() && !isBroughtBack;
    if (!wentOnHere && (wentOnThere || !isOneGame)) {
        engine::Log::Info("[Cloud] The game goes on from where another device left it");
        if (JourneyIn(save->model).deeds != here.deeds) {
            givenUp.Add(account.Id(), *save);
        }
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
    engine::PlayerPreferences().SetText(LastDeedsKey, packed.journey.ToText());
    engine::PlayerPreferences().Commit();
    Backend::Keys keys = CopyNotes::For(packed.journey, upload, save->metadata, lastKnown);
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
    core::StorageMetadata known{
        .name = other->metadata.name,
        .creationTime = other->metadata.creationTime,
        .updatedTime = other->metadata.updatedTime,
        .custom = {{CopyNotes::JourneyKey, JourneyIn(other->model).ToText()}, {GivenUpKey, "1"}}};
    for (std::string& left : CopyNotes::LeftBefore(core::Persistence::SaveFile()->metadata)) {
        known.custom.emplace_back(CopyNotes::LeftKey, std::move(left));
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

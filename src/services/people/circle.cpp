/*
 * Keeps the player's friends in step with a server and stores what is known of them in a file. A
 * loop started by the constructor uploads the player's progress when that is due and then asks for
 * his profile; joining, leaving and refreshing use the same chain of requests, which run one after
 * the other. An answer is merged into the record, stored and announced before changed progress is
 * downloaded. The routines share the record and the greeted player, so what was read from them
 * before an await may be outdated after it.
 */
#include "services/people/circle.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/file_queue.h"
#include "engine/data/gzip.h"
#include "engine/data/json.h"
#include "engine/scene/now.h"
#include "engine/scene/world.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/settings/tuning.h"
#include "foundation/text/localization.h"
#include "services/people/friend_messages.h"
#include "services/people/from_others.h"

#include <algorithm>
#include <array>
#include <exception>
#include <utility>

namespace Settings = foundation::Settings::CloudSettings;
using Outcome = services::Backend::Outcome;

namespace services {

using namespace FriendMessages;

namespace {

// Serves as the pause after a failed round and as the least distance between uploads when one is
// urgent.
constexpr double SecondsBetweenTries = 60;
constexpr int DownloadsAtOnce = 8;
constexpr std::size_t MostFriends = 100;
constexpr std::size_t LongestAnswer = 64 << 10;
constexpr std::size_t LongestProgress = 16 << 10;

std::string PathFor(const std::string& player)
{
    return "socialUser/" + player + ".json.gzip";
}

/// An answer that is too long to be read within a frame isn't one.
template <class T>
bool ReadAnswer(const Backend::Answer& answer, T& result)
{
    // Stays the reason when the size check fails, since FromJson isn't called then. 64 << 10
    // allows 65536 bytes.
    std::string error = "it is too long";
    const bool isRead = answer.body.size() <= LongestAnswer && engine::FromJson(answer.body, result, &error);
    if (!isRead) {
        engine::Log::Warning("[Friends] The answer can't be read: {}", error);
    }
    return isRead;
}

} // namespace

Circle::Circle(Surroundings itsSurroundings, std::filesystem::path itsFile, Backend* itsServer,
               Account* itsAccount)
    : surroundings(std::move(itsSurroundings)),
      file(std::move(itsFile)),
      server(itsServer),
      account(itsAccount)
{
    // Without a server the host stays empty, so no routine can be started; Ask checks for this
    // itself.
    if (!server) {
        return;
    }
    Load();
    host = &engine::Object::Create("Friends", &engine::World::Current().Persistent());
    host->Add<foundation::CoroutineRunner>();
    telling = Start(Run());
}

Circle::~Circle()
{
    // The host hangs below the world's persistent object, and its routines use this object, so
    // they have to end with it.
    if (host) {
        host->DestroyNow();
    }
}

Person Circle::Me() const
{
    return {.id = account ? account->Id() : "",
            .name = record.name.empty() ? foundation::Translate("Main/generic_me") : record.name,
            .progress = surroundings.progress(),
            .isMe = true};
}

void Circle::ChangePortrait(const std::string& portraitId)
{
    surroundings.choosePortrait(portraitId);
    Hurry();
}

engine::Routine Circle::Join(std::string firstName, std::string word, Outcome& outcome)
{
    return Ask("joinFriends", engine::ToJson(JoinRequest{FromOthers::Name(firstName), std::move(word)}),
               outcome);
}

engine::Routine Circle::Leave(Outcome& outcome)
{
    return Ask("leaveFriends", "{}", outcome);
}

engine::Routine Circle::Refresh(Outcome& outcome)
{
    return Ask("getProfile", "{}", outcome);
}

engine::RoutineHandle Circle::Start(engine::Routine routine) const
{
    return host->Get<foundation::CoroutineRunner>()->StartCoroutine(std::move(routine));
}

engine::Routine Circle::Run()
{
    for (;;) {
        // A round begins when the account differs from the greeted one, as after a start or a
        // change of player, or when an upload is due.
        co_await engine::Until{[this] {
            return surroundings.isReady() && account->CurrentState() == User::State::SignedIn &&
                   (greeted != account->Id() || IsUploadDue());
        }};
        Outcome outcome = Outcome::Failed;
        try {
            co_await TellAndHear(outcome);
        } catch (const std::exception& error) {
            engine::Log::Error("[Friends] {}", error.what());
            // An exception skips the end of Upload, which would have reset this.
            isTelling = false;
        }
        // The pause stands outside the handler because a catch block can't contain co_await.
        if (outcome != Outcome::Done) {
            co_await engine::RealSeconds{SecondsBetweenTries};
        }
    }
}

// A finished upload leads to a refresh. One answered with Missing clears greeted, so the second
// condition asks for the profile as well. After another failure neither holds, and Run pauses.
engine::Routine Circle::TellAndHear(Outcome& outcome)
{
    if (greeted == account->Id()) {
        co_await Upload(outcome);
    } else if (record.player != account->Id()) {
        record = {.player = account->Id()}; // those were another player's friends
        reported = {};
        Keep();
    }
    if (greeted != account->Id() || outcome == Outcome::Done) {
        co_await Refresh(outcome);
    }
}

engine::Routine Circle::Ask(std::string function, std::string parameters, Outcome& outcome)
{
    outcome = Outcome::Failed;
    if (!server) {
        co_return;
    }
    // The screen that asked may close; what has begun goes on.
    const auto result = std::make_shared<Outcome>(Outcome::Failed);
    // The old handle is copied into the parameters before asked takes the new one; thus work waits
    // for its predecessor. It writes to the shared result because outcome is a reference that may
    // be gone when the answer comes.
    asked = Start(Work(std::move(function), std::move(parameters), result, asked));
    co_await asked;
    outcome = *result;
}

engine::Routine Circle::Work(std::string function, std::string parameters, Result result,
                             engine::RoutineHandle before)
{
    co_await before;
    if (!account->AutoSignIn()) {
        *result = Outcome::Refused;
        co_return;
    }
    // Another player may sign in during the call, and his record must not take this answer.
    const std::string player = account->Id();
    Backend::Answer answer;
    co_await server->Call(std::move(function), std::move(parameters), answer);
    if (!account->Succeeded(answer)) {
        *result = answer.outcome == Outcome::Missing ? Outcome::Missing : Outcome::Failed;
        co_return;
    }
    ProfileAnswer read;
    // The result still holds Failed from Ask, which is what both cases report.
    if (!ReadAnswer(answer, read) || account->Id() != player) {
        co_return;
    }
    greeted = player;
    Take(read.result, player);
    // Has to follow Take, which renews the date of friends whose version is unchanged; Keep could
    // otherwise age them out. Storing now also preserves names and departures if a download fails.
    Keep();
    const auto waiting = std::make_shared<std::vector<Friend>>();
    for (const Profile::Other& other : read.result.friends) {
        const auto known = std::ranges::find(record.friends, other.id, &Friend::id);
        // Stored version 5 is fetched when the server says 7 and skipped when it says 5. New and
        // expired friends have version 0. Those that Take turned down aren't in the record.
        if (known != record.friends.end() && known->version != other.version) {
            waiting->push_back({.id = other.id, .version = other.version});
        }
    }
    // The downloads share one list and take from it until it is empty, so a slow one doesn't hold
    // up the others.
    std::array<engine::RoutineHandle, DownloadsAtOnce> downloads;
    for (auto& download : downloads) {
        download = Start(Download(waiting));
    }
    for (const auto& download : downloads) {
        co_await download;
    }
    if (!record.friends.empty()) {
        co_await AskForAchievements();
    }
    Keep();
    *result = Outcome::Done;
}

// Builds a new record and carries over what is stored about friends who are still listed; the
// others vanish with the old one. A player who hasn't joined keeps nothing but his id.
void Circle::Take(const Profile& profile, const std::string& player)
{
    Record fresh{.player = player};
    if (!profile.joined) {
        reported = {};
    } else {
        fresh.hasJoined = true;
        fresh.name = FromOthers::Name(profile.firstName);
        fresh.word = profile.word.empty() ? record.word : profile.word;
        fresh.lastUploaded = record.hasJoined ? record.lastUploaded : engine::SerializableDateTime();
        for (const Profile::Other& other : profile.friends) {
            const bool isTwice =
                std::ranges::find(fresh.friends, other.id, &Friend::id) != fresh.friends.end();
            // An id becomes part of a path in PathFor, so it is checked before it gets in.
            if (!FromOthers::IsId(other.id) || isTwice || other.id == player ||
                fresh.friends.size() == MostFriends) {
                continue;
            }
            const auto known = std::ranges::find(record.friends, other.id, &Friend::id);
            Friend& kept =
                fresh.friends.emplace_back(known != record.friends.end() ? *known : Friend{.id = other.id});
            kept.name = other.firstName;
            // An equal version shows that the stored progress is current, so its age starts anew.
            // Otherwise the old progress and date stay until the download succeeds.
            if (kept.version == other.version) {
                kept.lastUpdated = engine::UtcNow();
            }
        }
    }
    record = std::move(fresh);
}

engine::Routine Circle::Download(std::shared_ptr<std::vector<Friend>> waiting)
{
    while (!waiting->empty()) {
        Friend next = std::move(waiting->back());
        waiting->pop_back();
        Backend::Answer answer;
        co_await server->Get(PathFor(next.id), answer);
        // Looked up after the wait, since the record may have been replaced meanwhile and an
        // earlier iterator would dangle.
        const auto known = std::ranges::find(record.friends, next.id, &Friend::id);
        if (!account->Succeeded(answer) || known == record.friends.end()) {
            continue;
        }
        try {
            std::string error;
            std::vector<std::string> oddities; // the rest is as good
            if (!engine::FromJson(engine::Gunzip(answer.body, LongestProgress), next.progress, &error,
                                  &oddities)) {
                throw std::runtime_error(error);
            }
        } catch (const std::exception& error) {
            engine::Log::Warning("[Friends] The progress of {} can't be read: {}", next.id, error.what());
            continue;
        }
        known->progress = next.progress;
        // Changes together with the progress. After a failed download the old number still differs
        // from the server's, so the next refresh tries again.
        known->version = next.version;
        known->lastUpdated = engine::UtcNow();
    }
}

engine::Routine Circle::AskForAchievements()
{
    Backend::Answer answer;
    co_await server->Call("getAchievements", "{}", answer);
    AchievementAnswer read;
    if (!account->Succeeded(answer) || !ReadAnswer(answer, read)) {
        co_return;
    }
    // A friend whom the answer leaves out loses his list; after a failed call the lists stay as
    // they were.
    for (Friend& one : record.friends) {
        const auto known = std::ranges::find(read.result, one.id, &AchievementAnswer::Player::id);
        one.achievements = known != read.result.end() ? known->ids : std::vector<int>();
    }
}

// Urgent uploads keep a distance too: if the last one began 40 seconds ago, the next is due in 20.
bool Circle::IsUploadDue()
{
    return record.hasJoined && engine::TimeSince(record.lastUploaded).TotalSeconds() >=
                                   (isUrgent ? SecondsBetweenTries : Settings::SocialUploadCooldown);
}

engine::Routine Circle::Upload(Outcome& outcome)
{
    const engine::DateTime began = engine::UtcNow();
    // Reset before the progress is read, so a Hurry during the upload sets it again and counts for
    // the next one.
    isUrgent = false;
    const PlayerProgress progress = surroundings.progress();
    std::vector<int> reached = surroundings.achievements();
    isTelling = true;
    Backend::Answer answer;
    co_await server->Replace(PathFor(account->Id()), engine::Gzip(engine::ToJson(progress)), {}, answer);
    outcome = answer.outcome;
    if (outcome == Outcome::Missing) {
        greeted.clear(); // he has left on another device
    }
    if (account->Succeeded(answer)) {
        record.lastUploaded = began;
        co_await Report(progress.workstationLevels, std::move(reached));
    }
    isTelling = false;
}

// What was reported isn't stored, so after a start the values go out again, except a score of 0 or
// an empty list, with which it begins. A score that fails doesn't hold back the achievements.
engine::Routine Circle::Report(int score, std::vector<int> achievements)
{
    Backend::Answer answer;
    if (score != reported.score) {
        co_await server->Call("reportScore", engine::ToJson(ScoreReport{"workstationLevels", score}), answer);
        if (account->Succeeded(answer)) {
            reported.score = score;
        }
    }
    if (achievements != reported.achievements) {
        co_await server->Call("reportAchievement", engine::ToJson(AchievementReport{achievements}), answer);
        if (account->Succeeded(answer)) {
            reported.achievements = std::move(achievements);
        }
    }
}

void Circle::Load()
{
    try {
        // Keep writes through this queue, so its writes have to be finished before the file is
        // read.
        engine::Files().Wait();
        const auto text = engine::ReadFile(file);
        std::string error;
        if (text && !engine::FromJson(*text, record, &error)) {
            throw std::runtime_error(error);
        }
    } catch (const std::exception& error) {
        engine::Log::Warning("[Friends] What was known of them can't be read: {}", error.what());
    }
    Prune();
    // Sets the state last told without raising events; the first Keep then announces just the
    // differences.
    friends = KnownFriends();
    hadJoined = record.hasJoined;
}

void Circle::Keep()
{
    Prune();
    engine::Files().Write(file, engine::ToJson(record));
    if (std::vector<Person> known = KnownFriends(); known != friends) {
        // Replaced before the event, so that listeners calling Friends() get the new list.
        friends = std::move(known);
        OnFriendsChange();
    }
    if (std::exchange(hadJoined, record.hasJoined) != record.hasJoined) {
        OnJoinedChange();
    }
}

// Marks outdated progress with version 0 instead of removing the friend: KnownFriends leaves him
// out, and his progress is fetched again after the next profile.
void Circle::Prune()
{
    for (Friend& old : record.friends) {
        if (old.lastUpdated.AddSeconds(Settings::SocialCacheMaxAge) < engine::UtcNow()) {
            old.version = 0;
        }
    }
}

std::vector<Person> Circle::KnownFriends() const
{
    std::vector<Person> known;
    for (const Friend& one : record.friends) {
        if (one.version != 0) {
            Person& person = known.emplace_back(Person{.id = one.id,
                                                       .name = FromOthers::Name(one.name),
                                                       .progress = FromOthers::Progress(one.progress),
                                                       .achievements = one.achievements});
            // Progress may have emptied an ill-formed id, so portraitFor has to cope with an empty
            // one.
            person.progress.portraitId = surroundings.portraitFor(person.progress.portraitId);
        }
    }
    return known;
}

} // namespace services

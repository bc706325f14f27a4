#include "services/cloud/account.h"

#include "core/save/persistence.h"
#include "engine/base/log.h"
#include "engine/data/crypto.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "engine/data/preferences.h"
#include "foundation/thread/background.h"
#include "foundation/thread/main_thread.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <sstream>
#include <utility>
#include <vector>

namespace fs = std::filesystem;

namespace services {

namespace {

constexpr std::size_t SecretSize = 32;
constexpr const char* AutoLoginPrefs = "DeviceAutoLogin";

bool IsSecret(std::string_view text)
{
    return text.size() == 2 * SecretSize &&
           text.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

/// A key that can't be used is kept: it may be the only one to an account.
std::string ReadSecret(const fs::path& file)
{
    if (auto kept = engine::ReadFile(file)) {
        if (IsSecret(*kept)) {
            return *kept;
        }
        engine::Log::Error("[Account] The key is damaged; a new one takes its place");
        fs::rename(file, engine::PathBeside(file, "damaged"));
    }
    std::string fresh = engine::ToHex(engine::RandomBytes(SecretSize));
    engine::WriteFile(file, fresh, engine::Readers::OwnerAlone);
    return fresh;
}

/// The keys of the accounts that this device has left, a line each, the last one last.
fs::path EarlierFile(const fs::path& file)
{
    return file.string() + ".before";
}

std::vector<std::string> ReadEarlier(const fs::path& file)
{
    std::vector<std::string> secrets;
    std::istringstream lines(engine::ReadFile(EarlierFile(file)).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        if (IsSecret(line)) {
            secrets.push_back(line);
        }
    }
    return secrets;
}

/// Both keys are on the disk at any moment.
void Replace(const fs::path& file, const std::string& left, const std::string& taken)
{
    std::vector<std::string> earlier = ReadEarlier(file);
    std::erase(earlier, left);
    earlier.push_back(left);
    engine::WriteFile(EarlierFile(file), fmt::format("{}\n", fmt::join(earlier, "\n")),
                      engine::Readers::OwnerAlone);
    engine::WriteFile(file, taken, engine::Readers::OwnerAlone);
}

/// {"result": {…}} of the functions that deal with words.
struct WordAnswer {
    struct Result {
        std::string word;
        std::string secret;

        static void Describe(auto& self, auto& fields)
        {
            fields("word", self.word);
            fields("secret", self.secret);
        }
    } result;

    static void Describe(auto& self, auto& fields) { fields("result", self.result); }
};

WordAnswer::Result Read(const Backend::Answer& answer)
{
    WordAnswer read;
    if (answer.outcome == Backend::Outcome::Done) {
        engine::FromJson(answer.body, read);
    }
    return read.result;
}

std::string Parameter(std::string_view name, std::string_view value)
{
    engine::JsonWriter json;
    json.BeginObject();
    json.Key(name);
    json.Text(value);
    json.EndObject();
    return json.Take();
}

} // namespace

Account::Account(Backend& itsServer, fs::path keyFile)
    : server(itsServer),
      file(std::move(keyFile)),
      autoSignIn(engine::PlayerPreferences().GetInt(AutoLoginPrefs, 1) != 0)
{
}

std::string Account::Id() const
{
    return state == State::SignedIn ? player : User::Id();
}

void Account::Set(State to)
{
    if (state != to) {
        state = to;
        OnStateChange(to);
    }
}

bool Account::Succeeded(const Backend::Answer& answer)
{
    if (answer.outcome == Backend::Outcome::Refused) {
        Forget();
    }
    return answer.outcome == Backend::Outcome::Done;
}

engine::Routine Account::SignIn()
{
    Set(State::SigningIn);
    Backend::Answer answer;
    auto reading = foundation::InBackground([file = file] { return ReadSecret(file); });
    co_await foundation::Completion(reading);
    try {
        secret = reading.get();
    } catch (const std::exception& error) {
        engine::Log::Error("[Account] {}", error.what());
        Set(State::SignedOut);
        co_return;
    }
    co_await server.SignIn(secret, answer);
    if (answer.outcome != Backend::Outcome::Done) {
        Set(State::SignedOut);
        co_return;
    }
    if (!autoSignIn) { // he has changed his mind meanwhile
        co_await SignOut();
        co_return;
    }
    player = answer.body;
    core::Persistence::UpdateLastUsedUserId(player);
    Set(State::SignedIn);
}

void Account::SetAutoSignIn(bool wanted)
{
    autoSignIn = wanted;
    engine::PlayerPreferences().SetInt(AutoLoginPrefs, wanted);
    engine::PlayerPreferences().Commit();
    OnAutoSignInStateChanged(wanted);
}

engine::Routine Account::SignOut()
{
    SetAutoSignIn(false);
    Set(State::SignedOut);
    co_await server.SignOut();
}

engine::Routine Account::ShowWord(std::string& word)
{
    Backend::Answer answer;
    co_await server.Call("shareAccount", Parameter("secret", secret), answer);
    word = Read(answer).word;
}

engine::Routine Account::TakeWord(std::string word, Backend::Outcome& outcome)
{
    Backend::Answer answer;
    co_await server.Call("takeAccount", Parameter("word", word), answer);
    outcome = answer.outcome;
    const std::string taken = Read(answer).secret;
    if (outcome != Backend::Outcome::Done) {
        co_return;
    }
    if (!IsSecret(taken)) {
        outcome = Backend::Outcome::Failed;
        co_return;
    }
    if (taken != secret) {
        co_await ChangeTo(taken, outcome);
    }
}

std::string Account::Earlier() const
{
    try {
        std::vector<std::string> secrets = ReadEarlier(file);
        std::erase(secrets, secret);
        return secrets.empty() ? "" : secrets.back();
    } catch (const std::exception& error) {
        engine::Log::Error("[Account] {}", error.what());
        return {};
    }
}

engine::Routine Account::ReturnToEarlier(Backend::Outcome& outcome)
{
    outcome = Backend::Outcome::Missing;
    if (const std::string earlier = Earlier(); !earlier.empty()) {
        co_await ChangeTo(earlier, outcome);
    }
}

engine::Routine Account::ChangeTo(std::string taken, Backend::Outcome& outcome)
{
    auto writing =
        foundation::InBackground([file = file, left = secret, taken] { Replace(file, left, taken); });
    co_await foundation::Completion(writing);
    try {
        writing.get();
    } catch (const std::exception& error) {
        engine::Log::Error("[Account] {}", error.what());
        outcome = Backend::Outcome::Failed;
        co_return;
    }
    outcome = Backend::Outcome::Done;
    co_await server.SignOut();
    Set(State::SignedOut);
}

} // namespace services

#include "screens/cloud_save/cloud_save_ui.h"

#include "core/session.h"
#include "engine/scene/now.h"
#include "engine/ui/registry.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "screens/cloud_save/save_date.h"
#include "services/cloud/account.h"
#include "services/cloud/cloud_save.h"
#include "ui/popups/popup_manager.h"

#include <memory>
#include <utility>

namespace ui {

REGISTER_COMPONENT(CloudSaveUI);

using foundation::FormatText;
using foundation::Translate;
using services::Backend;
using services::CloudSave;

namespace {

services::Account& Account()
{
    return core::Get<services::Account>();
}

const char* TermOf(CloudSave::Trouble trouble)
{
    switch (trouble) {
    case CloudSave::Trouble::None:
        return nullptr;
    case CloudSave::Trouble::NoAnswer:
        return "Main/cloud_save_waiting";
    case CloudSave::Trouble::LaterVersion:
        return "Main/cloud_save_later_version";
    case CloudSave::Trouble::Unreadable:
        return "Main/cloud_save_unreadable";
    }
    return nullptr;
}

} // namespace

void CloudSaveUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("State/Text", state);
    parts.Bind("Devices", devices);
    parts.Bind("Devices/Show", showButton);
    parts.Bind("Devices/Shown", shown);
    parts.Bind("Devices/Shown/Word", word);
    parts.Bind("Devices/Typing/Typed", typed);
    parts.Bind("Devices/Typing/Take", takeButton);
    parts.Bind("Devices/Back", backButton);
    parts.Bind("Devices/SignOut", signOutButton);
    parts.Bind("SignIn", signInButton);
    parts.Bind("Problem", problem);
}

void CloudSaveUI::OnCreate()
{
    showButton->OnClick.Always([this] { Start(ShowWord()); });
    takeButton->OnClick.Always([this] {
        typed->End();
        if (typed->Written().empty()) {
            typed->Focus();
            return;
        }
        AskToChange("Main/cloud_save_take_question", [code = typed->Written()](Backend::Outcome& outcome) {
            return Account().TakeWord(code, outcome);
        });
    });
    backButton->OnClick.Always([this] {
        AskToChange("Main/cloud_save_back_question",
                    [](Backend::Outcome& outcome) { return Account().ReturnToEarlier(outcome); });
    });
    signInButton->OnClick.Always([] {
        Account().SetAutoSignIn(true);
        core::Get<CloudSave>().LookAgain(); // at once, however often it has failed before
    });
    signOutButton->OnClick.Always([] {
        PopupManager::DisplayConfirmation(
            Translate("Main/generic_attention"),
            Translate("Main/settings_save_confirmation_disconnect_description"),
            {Translate("Main/generic_yes"),
             [] { foundation::CoroutineRunner::Instance().StartCoroutine(Account().SignOut()); }},
            {Translate("Main/generic_no")}, PopupManager::AboveEverything);
    });
    subscriptions += Account().OnAutoSignInStateChanged.Subscribe([this](auto) { ShowState(); });
    subscriptions += Account().OnStateChange.Subscribe([this](auto) { ShowState(); });
    subscriptions += core::Get<CloudSave>().OnNews.Subscribe([this] { ShowState(); });
}

void CloudSaveUI::OnEnable()
{
    OverlayedCloseableUI::OnEnable();
    shown->SetActive(false);
    showButton->Owner().SetActive(true);
    backButton->Owner().SetActive(Account().HasEarlier());
    problem->Owner().SetActive(false);
    typed->SetWritten("");
    ShowState();
    core::GameSession::Current()->Save(true); // what the player reads here is about this moment
}

void CloudSaveUI::ShowState()
{
    const CloudSave& cloud = core::Get<CloudSave>();
    const auto keptAt = cloud.KeptAt();
    std::string text = keptAt ? FormatText(Translate("Main/cloud_save_kept"), SaveDate(*keptAt))
                              : Translate("Main/cloud_save_never");
    const CloudSave::Trouble trouble = cloud.CurrentTrouble();
    const bool isWanted = Account().AutoSignIn();
    devices->SetActive(isWanted);
    signInButton->Owner().SetActive(!isWanted);
    if (const char* term = isWanted ? TermOf(trouble) : "Main/cloud_save_signed_out") {
        text += "\n" + Translate(term);
    }
    state->SetText(text);
    const bool isSignedIn = Account().CurrentState() == services::User::State::SignedIn;
    // The game that is played here has to reach the cloud before another one takes its place.
    const bool mayLeave =
        isSignedIn && (trouble == CloudSave::Trouble::None || trouble == CloudSave::Trouble::NoAnswer);
    showButton->SetInteractable(isSignedIn);
    takeButton->SetInteractable(mayLeave);
    backButton->SetInteractable(mayLeave);
}

engine::Routine CloudSaveUI::ShowWord()
{
    showButton->SetInteractable(false);
    core::GameSession::Current()->Save(true); // the other device goes on from here
    std::string made;
    co_await Account().ShowWord(made);
    ShowState();
    problem->Owner().SetActive(made.empty());
    if (made.empty()) {
        problem->SetText(Translate("Main/cloud_save_no_answer"));
        co_return;
    }
    word->SetText(made.insert(made.size() / 2, " "));
    shown->SetActive(true);
    showButton->Owner().SetActive(false);
}

void CloudSaveUI::AskToChange(const char* question, std::function<engine::Routine(Backend::Outcome&)> change)
{
    PopupManager::DisplayConfirmation(
        Translate("Main/generic_attention"), Translate(question),
        {Translate("Main/generic_confirm"), [this, change = std::move(change)] { Start(Change(change)); }},
        {Translate("Main/generic_cancel")}, PopupManager::AboveEverything);
}

/// To another account. The game that was played here has to be safe in its own one first.
engine::Routine CloudSaveUI::Change(std::function<engine::Routine(Backend::Outcome&)> change)
{
    constexpr double longestWait = 10;
    takeButton->SetInteractable(false);
    backButton->SetInteractable(false);
    problem->Owner().SetActive(false);
    core::GameSession::Current()->Save(true);
    const auto isKept = [] { return core::Get<CloudSave>().IsKept(); };
    co_await engine::Until{
        [isKept, end = engine::RealNow() + longestWait] { return isKept() || engine::RealNow() > end; }};
    const auto result = std::make_shared<Backend::Outcome>(Backend::Outcome::Failed);
    if (isKept()) {
        // This screen may close; what has begun goes on.
        co_await foundation::CoroutineRunner::Instance().StartCoroutine(
            [change = std::move(change), result]() -> engine::Routine { co_await change(*result); });
    }
    const Backend::Outcome outcome = *result;
    ShowState();
    if (outcome == Backend::Outcome::Done) {
        Close(); // the other game is on its way
        co_return;
    }
    problem->Owner().SetActive(true);
    problem->SetText(Translate(outcome == Backend::Outcome::Missing ? "Main/cloud_save_wrong_word"
                                                                    : "Main/cloud_save_no_answer"));
}

} // namespace ui

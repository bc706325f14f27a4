#include "screens/cloud_save/cloud_save_ui.h"

#include "core/session.h"
#include "engine/ui/registry.h"
#include "foundation/text/localization.h"
#include "services/cloud/account.h"

namespace ui {

REGISTER_COMPONENT(CloudSaveUI);

using foundation::Translate;
using services::Backend;

namespace {

services::Account& Account()
{
    return core::Get<services::Account>();
}

} // namespace

void CloudSaveUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("State/Text", state);
    parts.Bind("Show", showButton);
    parts.Bind("Shown", shown);
    parts.Bind("Shown/Word", word);
    parts.Bind("Typing/Typed", typed);
    parts.Bind("Typing/Take", takeButton);
    parts.Bind("Problem", problem);
}

void CloudSaveUI::OnCreate()
{
    showButton->OnClick.Always([this] { Start(ShowWord()); });
    takeButton->OnClick.Always([this] { Start(TakeWord()); });
    subscriptions += Account().OnStateChange.Subscribe([this](auto) { ShowState(); });
}

void CloudSaveUI::OnEnable()
{
    OverlayedCloseableUI::OnEnable();
    shown->SetActive(false);
    showButton->Owner().SetActive(true);
    problem->Owner().SetActive(false);
    typed->SetWritten("");
    ShowState();
}

void CloudSaveUI::ShowState()
{
    const bool isSafe = Account().CurrentState() == services::User::State::SignedIn;
    state->SetText(Translate(isSafe ? "Main/cloud_save_on" : "Main/cloud_save_waiting"));
    showButton->SetInteractable(isSafe);
    takeButton->SetInteractable(isSafe);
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

engine::Routine CloudSaveUI::TakeWord()
{
    typed->End();
    if (typed->Written().empty()) {
        typed->Focus();
        co_return;
    }
    takeButton->SetInteractable(false);
    auto outcome = Backend::Outcome::Failed;
    co_await Account().TakeWord(typed->Written(), outcome);
    ShowState();
    if (outcome == Backend::Outcome::Done) {
        Close(); // if there is another save, the player is asked at once
        co_return;
    }
    problem->Owner().SetActive(true);
    problem->SetText(Translate(outcome == Backend::Outcome::Missing ? "Main/cloud_save_wrong_word"
                                                                    : "Main/cloud_save_no_answer"));
}

} // namespace ui

#include "screens/friends/join_sheet.h"

#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "foundation/text/localization.h"
#include "services/people/people.h"
#include "ui/audio/sound_effects_manager.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(JoinSheet);

using foundation::Translate;
using services::Backend;

const char* ProblemOf(Backend::Outcome outcome)
{
    return outcome == Backend::Outcome::Missing   ? "Main/friends_other_word"
           : outcome == Backend::Outcome::Refused ? "Main/friends_signed_out"
                                                  : "Main/friends_no_answer";
}

void JoinSheet::Bind(engine::ui::Parts& parts)
{
    parts.Bind("FirstName", firstName);
    parts.Bind("Invited/Word", word);
    parts.Bind("Begin", begin);
    parts.Bind("Invited/Join", join);
    parts.Bind("Problem", problem);
}

void JoinSheet::OnCreate()
{
    begin->OnClick.Always([this] { JoinBy(nullptr); });
    join->OnClick.Always([this] { JoinBy(word.Get()); });
    firstName->hint = Translate("Main/friends_first_name");
    word->hint = Translate("Main/friends_word");
}

void JoinSheet::OnEnable()
{
    firstName->Refresh();
    word->Refresh();
    SetInteractable(true);
    problem->SetText("");
}

void JoinSheet::SetInteractable(bool on) const
{
    begin->SetInteractable(on);
    join->SetInteractable(on);
}

/// Without a number he begins a group.
void JoinSheet::JoinBy(engine::ui::TextField* number)
{
    for (engine::ui::TextField* field : {firstName.Get(), number}) {
        if (!field) {
            continue;
        }
        field->End();
        if (field->Written().find_first_not_of(' ') == std::string::npos) {
            field->Focus();
            return;
        }
    }
    Start(Join(number ? number->Written() : ""));
}

engine::Routine JoinSheet::Join(std::string number)
{
    problem->SetText("");
    SetInteractable(false);
    auto outcome = Backend::Outcome::Failed;
    co_await core::Get<services::People>().Join(firstName->Written(), std::move(number), outcome);
    SetInteractable(true);
    if (outcome == Backend::Outcome::Done) {
        PlaySound(Sound::ShowPopup); // the ladder has taken the sheet's place
    } else {
        problem->SetText(Translate(ProblemOf(outcome)));
    }
}

} // namespace ui

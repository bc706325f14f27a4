#include "screens/friends/join_sheet.h"

#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "foundation/text/localization.h"
#include "services/people/people.h"
#include "ui/audio/sound_effects_manager.h"

namespace ui {

REGISTER_COMPONENT(JoinSheet);

using foundation::Translate;
using services::Backend;

void JoinSheet::Bind(engine::ui::Parts& parts)
{
    parts.Bind("FirstName", firstName);
    parts.Bind("Word", word);
    parts.Bind("Join", join);
    parts.Bind("Problem", problem);
}

void JoinSheet::OnCreate()
{
    join->OnClick.Always([this] { Start(Join()); });
    firstName->hint = Translate("Main/friends_first_name");
    word->hint = Translate("Main/friends_word");
}

void JoinSheet::OnEnable()
{
    firstName->Refresh();
    word->Refresh();
    join->SetInteractable(true);
    problem->SetText("");
}

engine::Routine JoinSheet::Join()
{
    for (engine::ui::TextField* field : {firstName.Get(), word.Get()}) {
        field->End();
        if (field->Written().find_first_not_of(' ') == std::string::npos) {
            field->Focus();
            co_return;
        }
    }
    problem->SetText("");
    join->SetInteractable(false);
    auto outcome = Backend::Outcome::Failed;
    co_await core::Get<services::People>().Join(firstName->Written(), word->Written(), outcome);
    join->SetInteractable(true);
    if (outcome == Backend::Outcome::Done) {
        PlaySound(Sound::ShowPopup); // the ladder has taken the sheet's place
    } else {
        problem->SetText(Translate(outcome == Backend::Outcome::Missing ? "Main/friends_other_word"
                                                                        : "Main/friends_no_answer"));
    }
}

} // namespace ui

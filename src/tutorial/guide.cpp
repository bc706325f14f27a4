#include "tutorial/guide.h"

#include "core/by_type.h"
#include "foundation/text/localization.h"
#include "production/mission/objective_manager.h"
#include "tutorial/remote_settings.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/worlds/worlds.h"

#include <algorithm>

namespace tutorial {

using engine::Routine;
using engine::Until;

namespace {

constexpr double SecondsToRead = 9;

/// The rocket is on its way, or the player looks at what it brought.
bool HasLaunched()
{
    const auto* mission = core::Find<production::ObjectiveManager>();
    return mission && mission->IsIn(core::ObjectiveStateEnum::MissionEndObjectiveState);
}

} // namespace

Routine Guide::Say(std::string term, std::string portrait) const
{
    return Tell(std::move(term), std::move(portrait), Orrin, true);
}

Routine Guide::SayHere(std::string term, std::string portrait, std::string speaker) const
{
    return Tell(std::move(term), std::move(portrait), std::move(speaker), false);
}

Routine Guide::Tell(std::string term, std::string portrait, std::string speaker, bool waits) const
{
    const std::vector<std::string> names = Pages(foundation::Translate(speaker));
    for (std::size_t i = 0; const std::string& page : PagesOf(step.id, term)) {
        if (waits) {
            co_await Calm();
        }
        const Turn turn(companion, IsMain());
        if (!turn.HasCome()) {
            co_await Until{[&] { return turn.HasCome(); }};
        }
        const Speech speech(companion, {page, portrait, names[std::min(i++, names.size() - 1)], &step});
        co_await Until{[&] { return speech.WasRead(); }};
    }
}

Routine Guide::Remark(std::string term, Condition needless, std::string portrait, bool overChest) const
{
    const auto isOver = [&needless, overChest] {
        return (needless && needless()) || (!overChest && HasLaunched());
    };
    for (const std::string& page : PagesOf(step.id, term)) {
        const Turn turn(companion, IsMain());
        if (!turn.HasCome()) {
            co_await Until{[&] { return turn.HasCome() || isOver(); }};
        }
        if (isOver()) {
            co_return;
        }
        const Speech speech(companion, {page, portrait, {}, &step, overChest});
        double end = engine::Now() + SecondsToRead;
        co_await Until{[&] {
            if (companion.IsUpstaged()) {
                end = engine::Now() + SecondsToRead; // nobody can read it now
            }
            return speech.WasRead() || isOver() || turn.IsWanted() || engine::Now() >= end;
        }};
    }
}

Routine Guide::Lead(Way way, Condition done) const
{
    if (done()) {
        co_return;
    }
    if (way.look) {
        way.look();
    }
    const auto aim = PointAt({.targets = way.targets, .look = way.look});
    if (!way.term.empty()) {
        co_await Remark(way.term, done, way.portrait);
    }
    if (!done()) {
        co_await Until{done};
    }
}

std::shared_ptr<Pointer::Aim> Guide::PointAt(Pointer::Aim aim) const
{
    aim.urgent = IsMain();
    aim.owner = &step;
    return pointer.PointAt(std::move(aim));
}

bool Guide::IsCalm()
{
    const ui::CloseableUIManager* windows = ui::CloseableUIManager::Current();
    const ui::FeedbackManager* feedback = ui::FeedbackManager::Current();
    return ui::Worlds::IsVisible(ui::Backdrop::Hangar) && windows && !windows->AnyCloseableOpen() &&
           !(feedback && feedback->ItemEarned().IsOpen()) && core::Find<production::ObjectiveManager>() &&
           !HasLaunched();
}

Routine Guide::Calm()
{
    if (!IsCalm()) {
        co_await Until{IsCalm};
    }
}

} // namespace tutorial

/*
 * Plays what a tutorial step says and shows, as coroutines that wait for a good moment and a Turn.
 * Tell fills the big panel page by page, Remark shows the bubble, and Lead keeps the pointer on a
 * way and has Remark speak on it once. Turn, aim and speech are held by scope, so leaving the
 * block gives them up.
 */
#include "tutorial/guide.h"

#include "boosts/idle_reward_manager.h"
#include "core/by_type.h"
#include "foundation/text/localization.h"
#include "production/launch/is_launching.h"
#include "production/mission/objective_manager.h"
#include "tutorial/remote_settings.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/worlds/worlds.h"

#include <algorithm>
#include <limits>

namespace tutorial {

using engine::Routine;
using engine::Until;

namespace {

constexpr double SecondsToRead = 10;

/// Finding an element takes a while, so it is looked for now and then only.
Guide::Condition CanUse(const std::vector<Spot>& spots)
{
    constexpr double pause = 0.2;
    // The spots are held by reference, so they have to outlive the condition and its copies. Lead
    // and Remark keep them in their own parameters.
    return [&spots, next = 0.0, answer = false]() mutable {
        if (engine::Now() >= next) {
            next = engine::Now() + pause;
            answer = CanUseAny(spots);
        }
        return answer;
    };
}

/// What the crews have earned while he was away comes before any advice.
bool IsPayWaiting()
{
    const auto* rewards = core::Find<boosts::IdleRewardManager>();
    const boosts::IIdleRewardPopup* pay = rewards ? rewards->popup() : nullptr;
    return pay && pay->IsPending();
}

} // namespace

Routine Guide::TakeTurn(std::optional<Turn>& turn, Condition fits, Condition isOver) const
{
    const auto isGood = [&fits] { return fits() && !IsPayWaiting(); };
    while (!isOver()) {
        if (!isGood()) {
            co_await Until{[&] { return isGood() || isOver(); }};
            continue;
        }
        turn.emplace(companion, &step, IsMain());
        if (turn->HasCome()) {
            co_return;
        }
        co_await Until{[&] { return turn->HasCome() || isOver(); }};
        // The wait may have been long, so the moment is judged again. If it no longer suits, the
        // turn is dropped and the loop starts anew; if it is over, the caller finds turn empty.
        if (!isOver() && isGood()) {
            co_return;
        }
        turn.reset();
    }
}

Routine Guide::TakeTurn(std::optional<Turn>& turn, Condition isGood) const
{
    return TakeTurn(turn, std::move(isGood), [] { return false; });
}

Routine Guide::Say(std::string term, std::string portrait, std::optional<Spot> framed) const
{
    return Tell(std::move(term), std::move(portrait), Orrin, IsCalm, std::move(framed));
}

Routine Guide::SayHere(std::string term, std::string portrait, std::string speaker) const
{
    const auto always = [] { return true; };
    return Tell(std::move(term), std::move(portrait), std::move(speaker), always, {});
}

Routine Guide::Tell(std::string term, std::string portrait, std::string speaker, Condition isGood,
                    std::optional<Spot> framed) const
{
    const std::vector<std::string> names = Pages(foundation::Translate(speaker));
    std::optional<Turn> turn;
    std::shared_ptr<Pointer::Aim> frame;
    std::optional<Speech> speech;
    // The first page alone waits for a turn; later ones reuse panel and turn. Names go by shown
    // pages: with two names and three pages, the second name stands on the last two.
    for (std::size_t i = 0; const std::string& page : PagesOf(step.id, term)) {
        const Speech::Line line{page, portrait, names[std::min(i++, names.size() - 1)]};
        if (speech) {
            speech->Say(line);
        } else {
            co_await TakeTurn(turn, isGood);
            frame = framed ? PointAt({.targets = {*framed}, .framed = true}) : nullptr;
            speech.emplace(companion, line);
        }
        co_await Until{[&] { return speech->WasRead(); }};
    }
}

Routine Guide::Remark(Line line) const
{
    const auto isNeedless = [&line] { return line.needless && line.needless(); };
    const auto fits = [&line] {
        return (line.overChest || !production::IsLaunching()) && (!line.fits || line.fits());
    };
    const bool isTouched = !line.shown.targets.empty() && !line.shown.framed;
    // Whether the target can be used is asked for the start. Once the bubble is up, fits() alone
    // decides, so a target out of reach for a moment doesn't take it away.
    const auto isGood = [&, canUse = CanUse(line.shown.targets)] {
        return fits() && (!isTouched || canUse());
    };
    for (const std::string& page : PagesOf(step.id, line.term)) {
        // Whoever turned away too soon to read it gets a second chance. One who has at least noticed it gets
        // it soon or not at all.
        constexpr double aMoment = 0.7;
        constexpr double aGlance = 3;
        constexpr double soon = 15;
        double latest = std::numeric_limits<double>::max();
        for (int chances = 2; chances > 0; --chances) {
            std::optional<Turn> turn;
            co_await TakeTurn(turn, isGood, [&] { return isNeedless() || engine::Now() > latest; });
            // No turn can mean two things: no need any more ends the whole remark, a passed
            // deadline just this page.
            if (isNeedless()) {
                co_return;
            }
            if (!turn) {
                break;
            }
            const auto aim = line.shown.targets.empty() ? nullptr : PointAt(line.shown);
            const Speech speech(companion, {page, line.portrait, {}, line.overChest});
            double start = engine::Now();
            double seen = 0; // at a stretch
            co_await Until{[&] {
                if (companion.CanBeRead()) {
                    // The longest stretch counts, not the sum: 2 s, a break and another 1.5 s
                    // leave seen at 2.
                    seen = std::max(seen, engine::Now() - start);
                } else {
                    start = engine::Now();
                }
                return speech.WasRead() || isNeedless() || !fits() || seen > SecondsToRead ||
                       (seen > aGlance && (turn->IsWanted() || companion.HasLeft()));
            }};
            // Whatever passes this was cut short by fits() within three seconds. Seen for 2 s, it
            // has 15 s to find its second chance; seen for 0.5 s, it waits without a deadline.
            if (fits() || production::IsLaunching() || seen > aGlance) {
                break;
            }
            if (seen > aMoment) {
                latest = engine::Now() + soon;
            }
        }
    }
}

Routine Guide::Lead(Way way, Condition done) const
{
    // Who has other plans shall hear of other things, too, and isn't shown the same one all day.
    constexpr double patience = 60;
    constexpr double rest = 240;
    const Condition isPossible = CanUse(way.targets);
    // With told = 2, a saved substep of 2 or more keeps the term from being said again. With told
    // = 0 nothing is kept, and a new run says it again.
    bool isTold = way.term.empty() || (way.told > 0 && substep >= way.told);
    while (!done()) {
        std::optional<Turn> turn;
        co_await TakeTurn(turn, isPossible, done);
        if (!turn) {
            co_return;
        }
        if (way.look) {
            way.look();
        }
        auto aim = PointAt({.targets = way.targets, .look = way.look});
        if (!isTold) {
            isTold = true;
            co_await Remark(
                {.term = way.term, .needless = done, .portrait = way.portrait, .fits = isPossible});
            substep = std::max(substep, way.told); // who leaves the game before that hears it anew
        }
        // Counted from after the remark. A step that isn't main points for 60 s, then lets go of
        // hand and turn until 300 s have passed, unless done() comes first.
        const double end = engine::Now() + patience;
        const auto isTired = [&] { return !IsMain() && engine::Now() > end; };
        const auto givesWay = [&] {
            return turn->IsWanted() || isTired() || (turn->IsAwaited() && !isPossible());
        };
        if (!done()) {
            co_await Until{[&] { return done() || givesWay(); }};
        }
        if (isTired() && !done()) {
            aim.reset();
            turn.reset();
            co_await Until{[&] { return done() || engine::Now() > end + rest; }};
        }
    }
}

std::shared_ptr<Pointer::Aim> Guide::PointAt(Pointer::Aim aim) const
{
    // TakeTurn hands the same address to Turn, so aims can be matched with whose turn it is. The
    // pointer keeps just a weak reference: the hand goes when the caller drops the result.
    aim.owner = &step;
    return pointer.PointAt(std::move(aim));
}

bool Guide::IsCalm()
{
    const ui::CloseableUIManager* windows = ui::CloseableUIManager::Current();
    const ui::FeedbackManager* feedback = ui::FeedbackManager::Current();
    // Without a window manager or an objective manager it isn't calm; a missing feedback manager
    // doesn't stand in the way.
    return ui::Worlds::IsVisible(ui::Backdrop::Hangar) && windows && !windows->AnyCloseableOpen() &&
           !(feedback && feedback->ItemEarned().IsOpen()) && core::Find<production::ObjectiveManager>() &&
           !production::IsLaunching();
}

Routine Guide::Calm()
{
    if (!IsCalm()) {
        co_await Until{IsCalm};
    }
}

Routine Guide::Lasting(Condition holds, int seconds)
{
    // Looks once a second, so a break between two looks goes unnoticed. For three seconds, yes,
    // yes, no, yes, yes, yes ends with the sixth look.
    for (int held = 0; held < seconds; held = holds() ? held + 1 : 0) {
        co_await engine::Seconds{1};
    }
}

} // namespace tutorial

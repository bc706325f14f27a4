/*
 * Queues news of missions and achievements and shows it one piece at a time, when nothing more
 * important is on the screen. Connect listens to both managers, and Tell queues the news and
 * switches the object on. That starts ShowAll through OnEnable, which waits for a good moment,
 * plays each piece and switches the object off once the queue is empty.
 */
#include "screens/missions/mission_toast.h"

#include "core/by_type.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/localization.h"
#include "production/launch/is_launching.h"
#include "progression/achievements/achievement_manager.h"
#include "progression/missions/daily_mission_manager.h"
#include "screens/missions/mission_look.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/hud/news_place.h"
#include "ui/looks/item_picture.h"
#include "ui/worlds/worlds.h"

#include <algorithm>
#include <utility>

namespace ui {

REGISTER_COMPONENT(MissionToast);

using progression::DailyMissionManager;

namespace {

NewsPlace& Place()
{
    return *PersistentUI::Current()->Toasts().Get<NewsPlace>();
}

/// Nobody speaks, no prize lies over it, no page beneath whose first rows it would cover, no rocket stands
/// there ready, and none flies from which there is something to catch.
bool IsWelcome()
{
    // Asked before a toast appears and again while it stands, so any of these also cuts its stay
    // short.
    return !PersistentUI::Current()->IsNewsHeld() && !Place().IsKeptFree() &&
           !Worlds::IsVisible(Backdrop::Page) && !production::IsLaunching() &&
           !FeedbackManager::Current()->ItemEarned().IsOpen();
}

} // namespace

void MissionToast::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Plate", plate);
    parts.Bind("Icon", icon);
    parts.Bind("Title", title);
    parts.Bind("Progress", progress);
}

bool MissionToast::IsNews(int before, int now, int goal)
{
    // Rounded up, so that a goal of 1 to 3 doesn't give a quarter of 0 to divide by. A goal of 10
    // gives 3: a step from 2 to 3 is news, one from 3 to 5 isn't, and reaching 10 is in any case.
    const int quarter = (goal + 3) / 4;
    return now >= goal || before / quarter != now / quarter;
}

void MissionToast::Connect(PersistentUI&)
{
    // Subscribed here rather than in OnEnable, because news has to arrive while the toast is
    // switched off.
    subscriptions += core::Get<DailyMissionManager>().OnProgress.Subscribe(
        [this](const core::DefinedDailyMission& mission, int before) {
            if (IsNews(before, mission.progress, mission.objective)) {
                const progression::DailyMission& kind = *progression::FindDailyMission(mission.missionId);
                Tell({MissionPicture(kind), DifficultyStyle(kind.difficulty),
                      foundation::Translate(kind.missionName), before, mission.progress, mission.objective});
            }
        });
    subscriptions += core::Get<progression::AchievementManager>().OnReached.Subscribe(
        [this](const progression::Achievement& reached) {
            // Without numbers of its own an achievement keeps the defaults of 0, 1 and 1, so its
            // bar runs from 0.75 to full and turns green.
            Tell({AchievementPicture(reached), "yellowFace", reached.Name()});
        });
}

void MissionToast::Tell(News news)
{
    // News of the same title that still waits is brought up to date instead of queued twice. Its
    // start stays: 2 to 5 and then 5 to 8 is told as 2 to 8.
    const auto waiting = std::ranges::find(queue, news.title, &News::title);
    if (waiting != queue.end()) {
        waiting->now = news.now;
    } else {
        queue.push_back(std::move(news));
    }
    // If the toast is already on, the running ShowAll finds the new entry in its loop.
    Owner().SetActive(true);
}

void MissionToast::OnEnable()
{
    // It has to be active for the routine to run, but mustn't be seen while it waits for its
    // moment.
    Owner().rect->SetAlpha(0);
    Start(ShowAll());
}

engine::Routine MissionToast::ShowAll()
{
    while (!queue.empty()) {
        title->SetText(queue.front().title); // as high as it has lines
        // Room is asked for only once the moment is right, and both are tried again four times a
        // second.
        while (!IsWelcome() || !Place().MakeRoomFor(Owner())) {
            co_await engine::Seconds{0.25};
        }
        // Taken out of the queue before it is shown, so that Tell can't change it midway. Later
        // news of the same title then queues as a new entry.
        const News news = std::move(queue.front());
        queue.pop_front();
        co_await Show(news);
    }
    // Nothing is awaited between finding the queue empty and this, so no news slips in unseen. The
    // next Tell starts a new round.
    Owner().SetActive(false);
}

// By value, so that the news lives in the routine's own frame through every wait, and share can
// refer to it.
engine::Routine MissionToast::Show(News news)
{
    const auto share = [&news](int amount) {
        return static_cast<float>(amount) / static_cast<float>(news.goal);
    };
    engine::ui::ApplyStyle(*plate, news.style);
    icon->SetSource(news.picture);
    // The bar may still be green from the last finished piece.
    engine::ui::ApplyStyle(progress->Owner(), "orangeFace");
    // From a quarter before, so that there is something to see.
    progress->SetValue(std::max(share(news.before), share(news.now) - 0.25f), true);
    Owner().rect->SetAlpha(1);
    co_await engine::ui::Appear(Owner().rect);
    progress->SetValue(share(news.now));
    co_await engine::Seconds{0.6};
    if (news.now >= news.goal) {
        engine::ui::ApplyStyle(progress->Owner(), "greenFace");
        co_await engine::ui::Pop(plate->rect);
    }
    const double end = engine::Now() + 1.4;
    co_await engine::Until{[end] { return engine::Now() >= end || !IsWelcome(); }};
    co_await engine::ui::Fade(Owner().rect, 0, 0.25);
}

} // namespace ui

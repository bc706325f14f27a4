#include "screens/universe_map/unlock_feedback.h"

#include "core/session.h"
#include "production/leaders/collection_center.h"
#include "production/research/research_table.h"
#include "screens/universe_map/universe_map.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"

#include <algorithm>
#include <utility>

namespace ui {

UnlockFeedback::UnlockFeedback(core::GameSession& session, UniverseMap& map)
{
    subscriptions += session.OnHangarUnlocked.Subscribe([this](core::HangarId hangar) { Collect(hangar); });
    subscriptions += map.OnCinematicEnd.Subscribe([this] { Show(); });
}

void UnlockFeedback::Collect(core::HangarId hangar)
{
    if (hangar == core::HangarId::FirstHangar) {
        return;
    }
    if (std::ranges::count(production::ResearchTable::Instance().researches, hangar,
                           &production::ResearchRow::unlockAt) > 0) {
        OnResearchUnlocked();
        waiting.emplace_back([] { FeedbackManager::Current()->ItemEarned().ShowResearchUnlocked(); });
    }
    const auto& leaders = core::Get<production::CollectionCenter>().AllWorkers();
    const auto leader = std::ranges::find_if(leaders, [&](const production::SuperWorkerView& known) {
        return known.CurrentBalance().unlockAt == hangar;
    });
    if (leader != leaders.end() && !leader->IsAcquired()) {
        OnLeaderUnlocked(leader->Id());
        waiting.emplace_back(
            [id = leader->Id()] { FeedbackManager::Current()->ItemEarned().ShowLeaderUnlocked(id); });
    }
}

void UnlockFeedback::Show()
{
    for (const auto& show : std::exchange(waiting, {})) {
        show();
    }
}

} // namespace ui

#include "screens/universe_map/unlock_feedback.h"

#include "core/session.h"
#include "foundation/text/localization.h"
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
    std::string researches;
    for (const production::ResearchRow& row : production::ResearchTable::Instance().researches) {
        if (row.unlockAt == hangar) {
            foundation::AddToList(researches, foundation::Translate(row.title));
        }
    }
    if (!researches.empty()) {
        OnResearchUnlocked();
        waiting.emplace_back(
            [researches] { FeedbackManager::Current()->ItemEarned().ShowResearchUnlocked(researches); });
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

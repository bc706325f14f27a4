#include "production/research/research_center.h"

#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/hangar_models.h"
#include "core/session.h"
#include "economy/game_context.h"
#include "production/analytics.h"
#include "production/mission/mission.h"
#include "services/play_statistics.h"

namespace production {

using core::HangarId;

ResearchCenter::ResearchCenter(core::ResearchListModel& saved) : global(saved, HangarId::Invalid)
{
    Follow(global);
    subscriptions += core::GameSession::Current()->OnHangarUnlocked.Subscribe([this](HangarId) {
        global.Refresh();
        core::GameSession& session = *core::GameSession::Current();
        std::vector<HangarId> hangars = session.Model().availableHangars;
        if (const auto seasonal = economy::Context().seasonHangar()) {
            hangars.push_back(*seasonal);
        }
        for (const HangarId hangar : hangars) {
            if (core::GameInfo* info = session.Hangar(hangar)) {
                Hangar::Of(*info).researches->Refresh();
            }
        }
    });
}

std::shared_ptr<ResearchSet> ResearchCenter::MakeFor(core::GameInfo& hangar)
{
    auto set = std::make_shared<ResearchSet>(hangar.Model().hangarResearches, hangar.HangarId());
    Follow(*set);
    return set;
}

void ResearchCenter::Follow(ResearchSet& set)
{
    set.OnUpgrade.Always([this](const Research& research) { HandleUpgrade(research); });
}

void ResearchCenter::HandleUpgrade(const Research& research)
{
    if (!research.hangar.IsSeasonal()) {
        core::Get<services::PlayStatistics>().BuyResearches(1);
    }
    Analytics::ResearchBought(research.hangar, research.Id(), research.Level(),
                              research.row.maximumResearchAmount, research.Price().type);
    if (Mission* mission = core::Find<Mission>();
        mission && mission->objectives && research.Id() == core::ResearchId::Sponsoring) {
        mission->objectives->UpdateGoal();
    }
    OnResearchUpgraded(research);
}

float GlobalBonus(core::ResearchId id)
{
    ResearchCenter* center = core::Find<ResearchCenter>();
    return center ? center->Global().BonusOf(id) : 0;
}

} // namespace production

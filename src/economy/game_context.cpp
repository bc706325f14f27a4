#include "economy/game_context.h"

#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"

namespace economy {

using core::HangarId;

namespace {

class NoFeedback final : public IEarnedFeedback {
    void ShowCurrency(const Currency&) override {}
    void ShowPackage(std::string_view, int) override {}
    void ShowCatalogItem(std::string_view, int) override {}
    void ShowSuperWorker(std::string_view, int) override {}
    void ShowLootBox(std::string_view, const OpenedItems&) override {}
    void ShowSuperWorkerAsLootBox(const OpenedItems&) override {}
    void ShowMultiplier(std::string_view, float) override {}
} noFeedback;

const core::GameSessionModel& Session()
{
    static const core::GameSessionModel newGame;
    const core::GameSession* session = core::GameSession::Current();
    return session ? session->Model() : newGame;
}

} // namespace

GameContext::GameContext()
    : totalRocketsLaunched([] { return Session().totalRocketsLaunched; }),
      availableHangars([] { return Session().availableHangars; }),
      hangarOnScreen([] {
          const core::HangarSession* hangar = core::HangarSession::Current();
          return hangar ? std::optional(hangar->Info().HangarId()) : std::nullopt;
      }),
      productionPerSecond([](HangarId) { return foundation::Number::Zero; }),
      incomeMultiplier([] { return 1.0f; }),
      seasonAssets([] { return nullptr; }),
      seasonHangar([] { return std::nullopt; }),
      seasonLook([] { return nullptr; }),
      activateGlobalBoost([](const IncomeBoost&) { return false; }),
      feedback(&noFeedback),
      hardCurrencyEarned([](CurrencyEarnSource, int) {}),
      hardCurrencySpent([](HardCurrencySpentSource, int) {}),
      adCurrencyEarned([](AdSource, int) {}),
      itemEarned([](std::string_view, ItemSource) {}),
      itemConsumed([](std::string_view) {})
{
}

GameContext& Context()
{
    static GameContext context;
    return context;
}

} // namespace economy

#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/hangar_models.h"
#include "core/save/save_folder.h"
#include "economy/currency/currency.h"
#include "economy/player/player.h"
#include "engine/ui/inspect.h"
#include "engine/ui/text.h"
#include "game/open_hangars.h"
#include "game/running_game.h"
#include "production/mission/hangar.h"
#include "production/mission/mission.h"
#include "production/research/research_center.h"
#include "production/research/research_table.h"
#include "production/rocket/payload.h"

#include <doctest/doctest.h>

using namespace production;
using core::ResearchId;
using doctest::Approx;
using economy::Player;

namespace {

struct Laboratory {
    Laboratory()
    {
        game.Load();
        center = &core::Get<ResearchCenter>();
    }

    static production::Hangar& Hangar() { return production::Hangar::Current(); }
    static const Research& Find(const ResearchSet& set, ResearchId id)
    {
        return *std::ranges::find(set.Researches(), id, &Research::Id);
    }

    SaveFolder folder;
    RunningGame game{folder.path};
    ResearchCenter* center = nullptr;
};

} // namespace

TEST_CASE_FIXTURE(Laboratory, "Research is bought level by level and changes the hangar at once")
{
    ResearchSet& set = *Hangar().researches;
    const Research& teamwork = Find(set, ResearchId::Teamwork);
    const foundation::Number first = teamwork.Price().value;
    CHECK_FALSE(set.Upgrade(ResearchId::Teamwork)); // a new player can't pay
    CHECK(teamwork.Level() == 0);

    int told = 0;
    center->OnResearchUpgraded.Always([&](const Research&) { ++told; });
    Player::Current().softCurrencyWallet.EarnSilent(foundation::Number(1, 30),
                                                    economy::CurrencyEarnSource::Other);
    CHECK(set.Upgrade(ResearchId::Teamwork));
    CHECK(teamwork.Price().value / first == foundation::Number(teamwork.row.costIncreasePerLevel));
    CHECK(Hangar().modifiersManager->Modifiers().platformUpgradeCost ==
          Approx(1 - teamwork.row.bonusIncreasePerLevel));
    for (int i = 0; i < 100; ++i) {
        set.Upgrade(ResearchId::Teamwork);
    }
    CHECK(teamwork.Level() == teamwork.row.maximumResearchAmount);
    CHECK(told == teamwork.Level());
}

TEST_CASE_FIXTURE(Laboratory, "The present rocket and its payload become cheaper, not only the next ones")
{
    OpenAllHangars();
    Player::Current().softCurrencyWallet.EarnSilent(foundation::Number(1, 30),
                                                    economy::CurrencyEarnSource::RandomEventReward);
    Hangar().UpdateRocketBuildObjective(); // by the tables of later rockets
    const core::RocketBuildObjective& rocket = *Hangar().CurrentRocketBuildObjective();
    const foundation::Number before = rocket.goal;
    REQUIRE(Hangar().researches->Upgrade(ResearchId::Sponsoring));
    CHECK((rocket.goal / before).ToSingle() ==
          Approx(1 - Find(*Hangar().researches, ResearchId::Sponsoring).Bonus()));

    const Payload& payload = *core::Get<Mission>().payload;
    const foundation::Number price = payload.Cost();
    REQUIRE(Hangar().researches->Upgrade(ResearchId::CheaperMaterials));
    CHECK((payload.Cost() / price).ToSingle() ==
          Approx(1 - Find(*Hangar().researches, ResearchId::CheaperMaterials).Bonus()));
    const engine::Object& sign = *engine::ui::FindAll("PayloadUI/Buy/Price").front();
    CHECK(sign.Get<engine::ui::Text>()->Shown() == economy::CoinText(payload.Cost()));
}

TEST_CASE("The first level of a research costs what its table says, and each further one more")
{
    struct {
        core::CurrencyType currency;
        int increase;
        std::vector<int> prices;
    } const cases[] = {{core::CurrencyType::Soft, 3, {100, 300, 900}},
                       {core::CurrencyType::Hard, 30, {100, 130, 160}}};
    for (const auto& [currency, increase, prices] : cases) {
        CAPTURE(increase);
        ResearchRow row;
        row.currencyType = currency;
        row.baseCost = prices.front();
        row.costIncreasePerLevel = increase;
        for (int level = 0; level < 3; ++level) {
            const Research research(std::make_shared<core::ActiveResearchModel>(row.id, level), row,
                                    core::HangarId::Invalid);
            CHECK(research.Price().IntValue() == prices[level]);
        }
    }
}

TEST_CASE("Every level of a research shows more than the one before")
{
    for (const ResearchRow& row : ResearchTable::Instance().researches) {
        std::string before;
        for (int level = 0; level <= row.maximumResearchAmount; ++level) {
            const Research research(std::make_shared<core::ActiveResearchModel>(row.id, level), row,
                                    core::HangarId::Invalid);
            CAPTURE(row.title);
            CHECK(research.BonusText() != before);
            before = research.BonusText();
        }
    }
}

TEST_CASE_FIXTURE(Laboratory,
                  "A new hangar brings research to all of them; what the game has lost stays saved")
{
    core::GameSession& session = *core::GameSession::Current();
    auto& saved = Hangar().Model().hangarResearches.researches;
    saved.push_back(std::make_shared<core::ActiveResearchModel>(
        core::ActiveResearchModel{static_cast<ResearchId>(12), 3}));
    const std::size_t before = Hangar().researches->Researches().size();
    CHECK(center->Global().Researches().empty());
    session.LaunchRockets(7); // and the season opens
    const auto researchesOf = [&](core::HangarId id) {
        return production::Hangar::Of(*session.Hangar(id)).researches->Researches().size();
    };
    const core::HangarId seasonal(core::HangarId::SeasonalPlanet, 0);
    REQUIRE(session.Hangar(seasonal));

    OpenAllHangars();
    CHECK(researchesOf(seasonal) == Hangar().researches->Researches().size());
    CHECK(Hangar().researches->Researches().size() > before);
    CHECK(saved.size() == Hangar().researches->Researches().size() + 1);
    CHECK(researchesOf(core::HangarId::SecondHangar) == Hangar().researches->Researches().size());

    Player::Current().hardCurrencyWallet.Earn(10000, economy::CurrencyEarnSource::Other);
    CHECK(center->Global().Upgrade(ResearchId::OfflineEfficiency));
    CHECK(GlobalBonus(ResearchId::OfflineEfficiency) == doctest::Approx(0.1));
    CHECK(GlobalBonus(ResearchId::HighTorque) == 0);
}

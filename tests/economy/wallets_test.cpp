#include "economy/currency/currency.h"
#include "economy/game_fixture.h"
#include "economy/remote_settings.h"
#include "expected_errors.h"

#include <doctest/doctest.h>

#include <limits>

using namespace economy;
using core::CurrencyType;
using foundation::Number;

TEST_CASE("a wallet of whole numbers")
{
    const ExpectedErrors errors{"Refused to earn an impossible amount"};
    core::HardCurrencyModel model;
    IntWallet wallet(CurrencyType::Hard, model);
    int events = 0;
    const auto earned = wallet.OnEarn.Subscribe([&](auto...) { ++events; });
    const auto spent = wallet.OnSpend.Subscribe([&](auto...) { ++events; });

    wallet.Earn(0, CurrencyEarnSource::Other);
    wallet.Earn(-5, CurrencyEarnSource::Other);
    CHECK(wallet.Spend(0));
    CHECK_FALSE(wallet.Spend(-5));
    CHECK_FALSE(wallet.Spend(1));
    CHECK(events == 0);
    CHECK(wallet.Current() == 0);

    wallet.Earn(10, CurrencyEarnSource::Other);
    CHECK_FALSE(wallet.Spend(11));
    CHECK(wallet.Spend(10));
    CHECK(wallet.Current() == 0);
    CHECK(wallet.TotalEarned() == 10);
    CHECK(events == 2);
    wallet.Earn(std::numeric_limits<int>::max(), CurrencyEarnSource::Other);
    wallet.Earn(1, CurrencyEarnSource::Other);
    CHECK(wallet.Current() == std::numeric_limits<int>::max());
}

TEST_CASE("a wallet of big numbers")
{
    const ExpectedErrors errors{"Refused to earn an impossible amount"};
    core::SoftCurrencyModel model;
    NumberWallet wallet(CurrencyType::Soft, model);
    wallet.Earn(Number(100), CurrencyEarnSource::Engineer);
    wallet.Earn(Number(50), CurrencyEarnSource::Engineer);
    CHECK(wallet.Current() == Number(150));
    CHECK(wallet.TotalEarned() == Number(150));

    wallet.Earn(Number(-50), CurrencyEarnSource::IdleReward);
    wallet.Earn(Number::Infinity, CurrencyEarnSource::IdleReward);
    CHECK(wallet.Current() == Number(150));
    CHECK_FALSE(wallet.Spend(Number(-1)));

    // What looks enough is enough.
    wallet.ResetWallet();
    wallet.Earn(Number(1234.5), CurrencyEarnSource::Engineer);
    CHECK(wallet.Spend(Number(1234.9)));
    CHECK(wallet.Current() == Number::Zero);
    CHECK_FALSE(wallet.Spend(Number(1)));
}

TEST_CASE("handlers may spend what has just been earned")
{
    core::HardCurrencyModel model;
    IntWallet wallet(CurrencyType::Hard, model);
    const auto subscription = wallet.OnEarn.Subscribe([&](int value, auto...) { wallet.Spend(value); });
    wallet.Earn(10, CurrencyEarnSource::Other);
    CHECK(wallet.Current() == 0);
    CHECK(wallet.TotalEarned() == 10);
}

TEST_CASE("a currency finds its wallet, and seconds of production become an amount")
{
    GameFixture game;
    game.sessionModel.availableHangars = {{0, 0}, {0, 1}};
    Context().productionPerSecond = [](core::HangarId hangar) {
        return Number(hangar.IsSeasonal() ? 7 : hangar.hangar + 2);
    };
    CHECK(Currency(30, CurrencyType::Soft).AsAbsolute().value == Number(150));
    CHECK(Currency(30, CurrencyType::Hard).AsAbsolute().value == Number(30));
    CHECK(Currency(30, CurrencyType::SeasonSoft).AsAbsolute().value == Number::Zero);
    CHECK(Currency(30, CurrencyType::SeasonSoft).AsPrize().value == Number(100));
    CHECK(Currency(0, CurrencyType::Soft).AsPrize().value == Number::Zero);
    Context().seasonHangar = [] { return std::optional(core::HangarId(1000, 0)); };
    CHECK(Currency(30, CurrencyType::SeasonSoft).AsAbsolute().value == Number(210));

    Currency(5, CurrencyType::Skill).Earn(CurrencyEarnSource::Other);
    CHECK(game.owner.skillCurrencyWallet.Current() == 5);
    CHECK(Currency(5, CurrencyType::Skill).Spend());
    CHECK_FALSE(Currency(5, CurrencyType::Resource).Spend());
    CHECK(Currency(5, CurrencyType::Resource).ToFormattedString().empty());
    CHECK(Currency(1234567, CurrencyType::Hard).ToFormattedString() == "1 234 567");
    CHECK(Currency(1234567, CurrencyType::Soft).ToFormattedString() == "1.23M");
    // Whoever reads that he has as much as it costs can pay.
    CHECK(CoinText(Number(45.62)) == "45.6");
    CHECK(CoinText(Number(45.67)) == "45.6");
    game.owner.softCurrencyWallet.Earn(Number(45.62), CurrencyEarnSource::Other);
    CHECK(game.owner.softCurrencyWallet.CanSpend(Number(45.67)));

    CHECK(&game.owner.GetActiveSoftCurrencyWallet() == &game.owner.softCurrencyWallet);
    Context().hangarOnScreen = [] { return std::optional(core::HangarId(1000, 0)); };
    CHECK(&game.owner.GetActiveSoftCurrencyWallet() == &game.owner.seasonSoftCurrencyWallet);
}

TEST_CASE("an old save gains the resource wallets that it lacks, and keeps the richer of two")
{
    const ExpectedErrors errors{"The save holds resource 2 twice"};
    core::ArtifactResourcesModel model;
    const auto add = [&](core::ArtifactResource resource, int earned) {
        auto record = std::make_shared<core::ArtifactResourcesWalletModel>();
        record->resource = resource;
        record->totalEarned = record->current = earned;
        model.walletModels.push_back(record);
    };
    add(core::ArtifactResource::Metal, 3);
    add(core::ArtifactResource::Water, 5);
    add(core::ArtifactResource::Metal, 8);

    const ArtifactResourcesManager wallets(model);
    CHECK(model.walletModels.size() == 6);
    CHECK(wallets.GetWallet(core::ArtifactResource::Metal).Current() == 8);
    wallets.GetWallet(core::ArtifactResource::Tools).Earn(4, CurrencyEarnSource::Artifact);
    CHECK(model.walletModels[3]->current == 4);
}

TEST_CASE("the piggy bank keeps a share of what the player spends in sight")
{
    GameFixture game;
    PiggyBankManager& bank = game.owner.piggyBank;
    game.owner.hardCurrencyWallet.Earn(10000, CurrencyEarnSource::Other);
    CHECK(bank.CurrentReward() == 600);
    game.owner.hardCurrencyWallet.Spend(5);
    CHECK(bank.CurrentReward() == 602);
    game.owner.hardCurrencyWallet.SpendSilent(500);
    CHECK(bank.CurrentReward() == 602);
    bank.Earn(1);
    CHECK(bank.CurrentReward() == 603);

    int last = 0;
    const auto subscription = bank.OnRewardIncrease.Subscribe([&](int delta, auto...) { last = delta; });
    bank.Earn(9000);
    CHECK(bank.IsFull());
    CHECK(last == bank.CurrentLimit() - 603);
    game.playerModel.piggyBank.current = bank.CurrentLimit() + 200;
    bank.Earn(10);
    CHECK(bank.CurrentReward() == bank.CurrentLimit() + 200);

    CHECK(bank.Open() == 1200);
    CHECK(bank.CurrentReward() == 600);
    CHECK(bank.Level() == 1);
    game.playerModel.piggyBank.level = 99;
    CHECK(bank.CurrentLimit() > 0);
    game.playerModel.piggyBank.totalEarned = std::numeric_limits<int>::max(); // as an edited save may have it
    bank.Earn(10);
    bank.Open();
    CHECK(bank.TotalEarned() == std::numeric_limits<int>::max());
}

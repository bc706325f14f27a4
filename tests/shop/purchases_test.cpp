/*
 * Proves that a purchase survives a game killed at any of the noted steps. A Run is one start of
 * the game on a given Disk, which pairs the saved player model with the store's ledger. While it
 * runs it notes what a kill would leave at each step, and further Runs start from those pairs. A
 * payment goes through the ledger, the gift, the save and at last the confirmation, and whatever
 * is unconfirmed is taken up again at the next Start.
 */
#include "core/save/save_folder.h"
#include "economy/game_fixture.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "expected_errors.h"
#include "shop/bundles.h"
#include "shop/fulfillment.h"
#include "shop/iap_manager.h"
#include "shop/local_store.h"

#include <doctest/doctest.h>

#include <map>

namespace {

using shop::IAPSource;
using shop::PurchaseFailure;

// The products are addressed by the ids of the store; the pack's own is made of a common beginning
// and a number.
const std::string Pack = std::string(shop::ProductIds::HardCurrencyPack) + "1";
const std::string Bundle = "com.quorvane.cobaltline.bundle.value";
const std::string Lasting{shop::ProductIds::PermanentOfflineBoost};

/// What a killed game leaves behind.
struct Disk {
    // The player model as JSON. Empty means that nothing was ever saved, and the game starts with
    // a new model.
    std::string save;
    // Without a value there is no ledger file at all, which the tests take to mean that nothing
    // was paid.
    std::optional<std::string> ledger;
};

/// The game from its start on, as far as purchases go.
struct Run : GameFixture {
    // The order is vital: the ledger and the model must be in place before Initialize and Start,
    // which work from them. The fulfillers and subscriptions come earlier as well, because Start
    // may already hand out what an earlier run left unconfirmed.
    explicit Run(const Disk& found = {}) : disk(found)
    {
        if (disk.ledger) {
            engine::WriteFile(ledger, *disk.ledger);
        }
        if (!disk.save.empty()) {
            engine::FromJson(disk.save, playerModel);
        }
        Put(&statistics);
        shop::AddFulfillers(shop, bundles);
        // Answers at once with what the player decides, so Buy is over when it returns.
        store.ask = [this](const shop::Product&, const shop::LocalStore::Answer& answer) {
            Note("asked");
            answer(buys);
        };
        paying = store.OnPaid.Subscribe([this](const shop::Transaction&) { Note("paid"); });
        earning = owner.hardCurrencyWallet.OnEarn.Subscribe(
            [this](int, economy::CurrencyEarnSource, const economy::SourcePosition&) { Note("given"); });
        selling = shop.OnPaid.Subscribe(
            [this](const shop::Product&, bool isRestored) { ++(isRestored ? restored : sales); });
        store.Initialize();
        shop.Start();
    }

    // Reads the ledger as it is at this moment, but keeps the save as it was last written, which
    // is just what a kill would leave. A step that happens twice keeps its later state.
    void Note(const std::string& step)
    {
        disk.ledger = engine::ReadFile(ledger);
        steps[step] = disk;
    }
    // Steps through a save: at "saving" the ledger may be ahead of the save, at "saved" both are
    // on disk, and onDisk then lets the shop confirm the purchase. Calling it before the save is
    // written could lose a paid gift.
    void SaveNow(const std::function<void()>& onDisk)
    {
        Note("saving");
        disk.save = engine::ToJson(playerModel);
        Note("saved");
        onDisk();
        Note("confirmed");
    }
    /// Closed as a player closes it.
    Disk Now() const { return {engine::ToJson(playerModel), engine::ReadFile(ledger)}; }
    int Cash() const { return owner.hardCurrencyWallet.Current(); }
    // The history also holds attempts that came to nothing, so its size alone wouldn't do.
    int Bought() const
    {
        return static_cast<int>(std::ranges::count_if(
            playerModel.iapModel.purchaseHistory, [](const auto& entry) { return shop::IsBought(*entry); }));
    }

    SaveFolder folder;
    // Needs the folder above it, and the store below needs this path, so the three must stay in
    // this order.
    std::filesystem::path ledger = folder.path / "store.json";
    Disk disk;
    std::map<std::string, Disk> steps;
    bool buys = true;
    int sales = 0;
    int restored = 0;
    shop::LocalStore store{ledger};
    shop::BundleManager bundles{playerModel.bundles};
    shop::IAPManager shop{store, playerModel.iapModel,
                          [this](const std::function<void()>& onDisk) { SaveNow(onDisk); }};
    // Declared last, so the subscriptions end before the store and the shop are gone.
    engine::Subscription paying;
    engine::Subscription earning;
    engine::Subscription selling;
};

} // namespace

TEST_CASE("What is paid is given exactly once, at whatever moment the game is killed")
{
    for (const std::string& product : {Pack, Bundle}) {
        std::map<std::string, Disk> steps;
        int before = 0;
        int after = 0;
        {
            Run first;
            before = first.Cash();
            const std::string instance = product == Bundle ? "Shop-3-1" : ""; // not the one on offer now
            first.shop.Buy(product, {.source = IAPSource::OfferBadge, .bundle = instance});
            after = first.Cash();
            // Copied out, as the first run and its folder end with this block.
            steps = first.steps;
        }
        REQUIRE(after == before + (product == Bundle ? 400 : 100));

        for (const auto& [step, disk] : steps) {
            INFO(product << ", killed when " << step);
            Disk left = disk;
            const bool isPaid = left.ledger.has_value();
            // Each start continues from what the one before left. A gift handed out again, or a
            // purchase entered again, would show in the second or third.
            for (int start = 0; start < 3; ++start) {
                const Run next(left);
                CHECK(next.Cash() == (isPaid ? after : before));
                CHECK(next.Bought() == (isPaid ? 1 : 0));
                CHECK(next.playerModel.iapModel.purchaseHistory.size() == (isPaid ? 1 : 0));
                CHECK(next.store.Unconfirmed().empty());
                // The extra boost that comes with a purchase obeys the same rule: one use if it
                // was paid, none otherwise.
                const auto bonus = next.owner.inventory.FindByItemId("boost_income_local_30");
                CHECK((bonus ? bonus->remainingUses : 0) == (isPaid ? 1 : 0));
                left = next.Now();
            }
        }
    }
}

TEST_CASE("A bundle brings what the player was shown, though its offer has gone since")
{
    Run game;
    const int before = game.Cash();
    // The list has no such instance. It travels with the purchase as a property, and its 70 must
    // win over the 400 that this product brings elsewhere.
    const shop::BundleInstance shown{
        "Region-99-1",
        shop::BundleOfferType::Region,
        {.iapId = Bundle, .items = {{.currency = {core::CurrencyType::Hard, 70}}}}};
    shop::IAPManager::Details details{.bundle = shown.instanceId};
    details.properties.Set(shop::BundleInstance::Property, shown);
    game.shop.Buy(Bundle, details);
    CHECK(game.Cash() == before + 70);
    CHECK(game.bundles.HasConsumed("Region-99-1"));
}

TEST_CASE("Only the tapped attempt is touched by what becomes of it")
{
    Run game;
    const auto& history = game.playerModel.iapModel.purchaseHistory;
    game.shop.Buy(Pack, {});
    game.buys = false;
    game.shop.Buy(Pack, {});
    // The refused attempt leaves no entry, and the pack bought before it stays untouched.
    CHECK(history.size() == 1);
    CHECK_FALSE(game.shop.IsFirstPurchase());

    std::vector<PurchaseFailure> failures;
    game.shop.OnIAPFailed.Always(
        [&](const std::string&, PurchaseFailure reason) { failures.push_back(reason); });
    // Without anybody to ask, the store can't sell. Unlike a refusal, this is reported and written
    // into the history, and the product stays on sale.
    game.store.ask = nullptr;
    game.shop.Buy(Lasting, {});
    CHECK(failures == std::vector{PurchaseFailure::PurchasingUnavailable});
    CHECK(history.back()->result == "PurchasingUnavailable");
    CHECK(game.shop.IsOnSale(Lasting));

    // Keeps the answer for later, so that the purchase hangs between the tap and the payment.
    shop::LocalStore::Answer pay;
    game.store.ask = [&](const shop::Product&, const shop::LocalStore::Answer& answer) { pay = answer; };
    for (const bool pays : {false, true}) {
        game.shop.Buy(Lasting, {});
        CHECK_FALSE(game.shop.IsOnSale(Lasting)); // while the store waits for the money
        pay(pays);
        // A refusal puts the product back on sale. Payment takes it off, since it lasts and can't
        // be bought twice.
        CHECK(game.shop.IsOnSale(Lasting) != pays);
    }
}

TEST_CASE("A new save gets back what lasts, and nothing else")
{
    Disk left;
    int cash = 0;
    {
        Run old;
        cash = old.Cash();
        old.shop.Buy(Pack, {});
        old.shop.Buy(Lasting, {});
        CHECK(old.sales == 2);
        left = old.Now();
    }
    // The ledger is kept but the save is lost, as after a new installation.
    const Run fresh({{}, left.ledger});
    CHECK(fresh.sales == 0);
    // Only the lasting boost returns, and as restored instead of sold. The pack was used up with
    // its purchase, so neither its cash nor its extra boost comes again.
    CHECK(fresh.restored == 1);
    CHECK(fresh.owner.inventory.HasPermanentOfflineBoost());
    CHECK(fresh.Cash() == cash);
    CHECK_FALSE(fresh.owner.inventory.HasItem("boost_income_local_30"));
}

TEST_CASE("Damaged books are kept beside the new ones")
{
    const ExpectedErrors errors{"The books can't be read"};
    Run game({{}, "{torn"});
    game.shop.Buy(Pack, {});
    CHECK(game.Bought() == 1);
    // The unreadable text is kept unchanged under another name, while the shop goes on with new
    // books.
    CHECK(engine::ReadFile(game.ledger.string() + ".damaged") == "{torn");
}

TEST_CASE("What nobody can give stays paid until somebody can")
{
    const ExpectedErrors errors{"is paid, but can't be given now"};
    const std::string pass{shop::ProductIds::SeasonPass};
    Disk left;
    {
        Run old;
        old.shop.Buy(pass, {.bundle = "gold"});
        // The season pass has no fulfiller here. The payment stays open in the ledger and doesn't
        // count as bought.
        CHECK(old.store.Unconfirmed().size() == 1);
        CHECK(old.Bought() == 0);
        old.buys = false; // another one, which the player refuses to pay
        old.shop.Buy(pass, {.bundle = "silver"});
        left = old.Now();
    }
    // A whole run without a fulfiller must neither lose the payment nor confirm it.
    left = Run(left).Now();
    Run next(left);
    std::vector<std::string> passes;
    // A fulfiller returns the function that does the giving. That one reads the entry later, so
    // the entry must still exist by then.
    next.shop.SetFulfiller(pass, [&](const shop::Product&, core::IAPPurchaseHistory& entry) {
        return [&] { passes.push_back(entry.productInstanceId); };
    });
    // The constructor has called Start already, before there was a fulfiller. This second call
    // looks at the open payments again.
    next.shop.Start();
    // The refused attempt for silver must not have replaced the instance that was paid for.
    CHECK(passes == std::vector<std::string>{"gold"});
    CHECK(next.store.Unconfirmed().empty());
}

#!/usr/bin/env python3
"""Plays the real game for weeks as people do, by taps alone: three visits a day of twelve minutes. Prints for each day
what the player has and what he did, and leaves a picture and his save now and then. At the end it tells when each
place opened and how long its first rocket took, which days brought no rocket or nothing new, who paid how much Space
Cash, the longest stretch of the first hour without a decision, and how far the header's income was off at worst.

usage: weeks.py GAME FOLDER [--days 70] [--ads 3] [--visit 12] [--seed 1] [--since FOLDER/day_20]

He takes what is free, watches so many ads in each visit (0 for none, 99 for every one) and trades the gems that they
bring, trains whoever holds the others back, buys the next place as soon as he can, and spends a quarter of his time in
the season. --since goes on from a save, for a look at the later days alone. Each command waits for the game's data to
be on disk, so TMPDIR=/dev/shm makes it several times as fast."""
import argparse
import csv
import json
import re
import shutil
import sys
import tempfile
from collections import Counter
from pathlib import Path

ROOT = Path(__file__).resolve().parents[1]
sys.path.append(str(ROOT / "tests"))
from game_client import Game, Refused  # noqa: E402

SEASON = 3 * 60
BREAKS = [5 * 3600, 7 * 3600, 12 * 3600]  # after the visits of a day
REACTION = 0.7
WHEEL = 5  # rockets; then the guide shows it to newcomers
# They come by themselves and want a tap before anything else.
SHEETS = ["LeaderLevelUp/TouchArea", "LootBoxOpening/TouchArea", "EndGame/NextMission",
          "ItemEarned/CloseButton", "ItemEarned/TouchArea", "ItemEarned/Continue", "LastFlight/Touch",
          "SeasonEndGame/NextMission", "QuitGameUI/Cancel", "ConfirmationPopup/Cancel"]
SHEET_PARTS = {"idle_reward"}.union(*(sheet.split("/") for sheet in SHEETS))
LAYERS = {"Pages", "Popups", "Modals", "Overlays", "RocketUIPopups"}
# What makes a day worth coming back for.
NEWS = ["place", "leaders joined", "research", "season", "Supplies claims"]
# What a player does while he waits.
PASTIMES = ["skills used", "Pickup", "SpaceDog", "PrizeCrane"]
SAVED_DAYS = [1, 4, 10, 20, 30, 45, 60]
SUPPLIES = ["Water", "Rocks", "Metal", "Tools", "Stardust", "AlienPart"]


def amount(text):
    """What a number on the screen is worth: "1.7K", "42.1ac/s"; 0 for other texts."""
    found = re.match(r"[^\d]*(\d[\d. ]*)([KMBT]|[a-z]{2})?", text)
    if not found:
        return 0
    digits, unit = float(found[1].replace(" ", "")), found[2] or ""
    if len(unit) == 2:
        return digits * 1e3 ** (5 + (ord(unit[0]) - ord("a")) * 26 + ord(unit[1]) - ord("a"))
    return digits * 1e3 ** " KMBT".index(unit or " ")


def table_of(name):
    return json.loads((ROOT / f"assets/databases/{name}.json").read_text())


class Screen:
    """What a player sees and touches. Each tap takes its time."""

    def __init__(self, game, minutes):
        self.game = game
        self.did = Counter()
        self.visit_seconds = minutes * 60
        self.left = 0  # seconds of this visit
        self.played = self.decided = self.longest_lull = 0
        self.next_level = self.look_again = 0  # what he saves for, and when he looks whether that is still the best
        self.ads = 0  # that he still cares to watch in this visit

    def wait(self, seconds):
        self.game.advance(seconds)
        self.left -= seconds
        self.played += seconds
        if self.left < -self.visit_seconds:
            raise RuntimeError("he can't get on: " + " | ".join(e["text"] for _, e in self.elements() if e.get("text")))

    def tap(self, path, pause=REACTION):
        done = self.game.accepts("tap", path)
        if done:
            self.wait(pause)
        return done

    def reach(self, path, pause=REACTION):
        """Taps what may lie further up or down."""
        for way in [0] + [600] * 12 + [-600] * 24:
            if not self.game.has(path) and not self.game.has("UniverseUI"):  # the map shows what is in view
                return False
            if way:
                self.game.accepts("drag", 540, 960 + way // 2, 540, 960 - way // 2, 0.3)
                self.wait(0.5)
            if self.tap(path, pause):
                return True
        return False

    def read(self, path):
        try:
            return self.game.get(path)["text"]
        except Refused:
            return ""

    def has(self, counter):
        return amount(self.read(f"Header/Counters/{counter}"))

    def elements(self, root=""):
        """Paths from there on, and the elements."""
        try:
            objects = self.game.tree(root)["objects"] if root else self.game.tree()["objects"]
        except Refused:
            return
        path = []
        for element in objects:
            path = path[:element["depth"]] + [element["name"]]
            yield path, element

    def decide(self):
        """Something was bought, taken or sent on its way."""
        if self.played < 3600:
            self.longest_lull = max(self.longest_lull, self.played - self.decided)
        self.decided = self.played
        self.look_again = 0

    def take_what_comes(self, seen=SHEET_PARTS):
        if "idle_reward" in seen and self.game.can_use("idle_reward/Collect"):
            is_much = amount(self.read("idle_reward/IdleGain")) > self.has("Coins") / 20
            if self.ads > 0 and is_much and self.tap("idle_reward/AdBoost"):
                self.ads -= 1
                return True
            return self.tap("idle_reward/Collect")
        return any(seen.issuperset(sheet.split("/")) and self.game.can_use(sheet) and self.tap(sheet)
                   for sheet in SHEETS)

    def home(self):
        """Takes what is offered, and closes all that lies over the hangar."""
        for _ in range(300):
            seen = [path for path, _ in self.elements()]
            over = [path[-1] for path in seen
                    if path in (["UniverseUI"], ["SponsorCard"])
                    or len(path) == 3 and path[1] in LAYERS and path[2] != "Overlay"]
            if "SponsorCard" in over:
                self.wait(2)
            elif not self.take_what_comes({path[-1] for path in seen}):
                if not over:
                    return
                self.game.accepts("back")
                self.wait(REACTION)
        raise RuntimeError(f"no way back to the hangar from {over}")

    def open(self, tab):
        self.home()
        return self.tap(f"Footer/{tab}/Tab", 1)


class Player(Screen):
    def __init__(self, game, ads, minutes):
        super().__init__(game, minutes)
        self.ads_a_visit = ads
        self.place = self.places_before = self.skill_points = 0
        self.lessons = {}  # what each leader's next level costs
        self.came = None  # when he set to work in a new place, breaks left out; None after its first rocket
        self.first_rockets = []  # the seconds that they took
        self.launches = []  # their minutes of play
        with open(ROOT / "assets/balance/GameBaseValues.csv") as table:
            rows = list(csv.DictReader(table))[1:]
        self.places = [(row["hangarId"], int(row["rocketsToUnlock"]), float(row["unlockCost"])) for row in rows]
        # He knows by their colour what costs gems; in the control's answers a price is but a number.
        gems = 2
        packs = table_of("SuperWorkerOffersSettings")["offersPool"]
        costs = [pack["cost"] for pool in packs for pack in pool["options"]]
        self.gem_prices = {cost["value"] for cost in costs if cost["currencyType"] == gems}
        self.gem_prices |= {item["VirtualCurrencyPrices"].get("AD") for item in table_of("Catalog")["Catalog"]}
        exchanges = table_of("CurrencyExchangeSettings")["currencyExchanges"]
        self.exchanges = [f"Exchange/Cards/small_card[{i}]" for i, exchange in enumerate(exchanges, 1)
                          if exchange["priceType"] == gems]

    def go_on(self, folder):
        """After days that he has played before."""
        self.played = 3600
        self.places_before = len(self.saved(folder)["GameSessionModel"]["AvailableHangars"])
        self.place = self.places_before - 1

    def count(self, what, done=True):
        self.did[what] += bool(done)
        if done and what not in PASTIMES:
            self.decide()
        return done

    def visit(self, is_first):
        self.left, self.ads = self.visit_seconds, self.ads_a_visit
        begin, came, self.came = self.played, self.came, None
        self.wait(2)
        chores = [self.spin, self.claim, self.meet_leaders, self.research, self.charge]
        for chore in [self.take_daily_reward, self.trade_gems] * is_first + chores:
            self.home()
            chore()
        self.home()
        if self.tap("Offers/SeasonBadge", 2) and self.tap("SeasonUI/Enter", 5):
            self.play_season()
        self.came = came and came + self.played - begin
        self.look_again = 0
        while self.left > 0:
            self.build()
        self.home()

    def take_daily_reward(self):
        self.open("Shop")
        self.tap("DailyRewardsTab")
        for path, element in self.elements("Calendar"):
            if element.get("usable") and path[-1].startswith("Day"):
                self.count("daily rewards", self.reach(f"Calendar/{path[-1]}", 2))
                return

    def trade_gems(self):
        """For all that costs some: the day's cards and battery, and what is left over for coins and skill points."""
        goods = [f"{section}/Cards/small_card[{i}]" for section in ("Leaders", "Batteries") for i in (1, 2, 3)]
        for card in goods + self.exchanges:
            self.open("Shop")
            self.tap("PageTab")
            price = amount(self.read(f"{card}/Cost/Price"))
            if (price in self.gem_prices or card in self.exchanges) and 0 < price <= self.has("Gems"):
                self.reach(card)
                self.count("bought for gems", self.tap("ShopConfirmation/Confirm", 1))

    def spin(self):
        if self.rockets() < WHEEL or not self.tap("Roulette/Badge"):
            return
        while self.game.can_use("roulette/Spin") and (self.ads > 0 or "Free" in self.read("roulette/Spin")):
            self.ads -= "Free" not in self.read("roulette/Spin")
            self.count("spins", self.tap("roulette/Spin"))
            while not self.game.can_use("roulette/Leave"):
                self.tap("roulette/Stop")
                self.wait(0.5)
        self.tap("roulette/Leave", 1.5)

    def claim(self):
        for tab, cards in (("Daily", [f"Mission{i}/Card" for i in (1, 2, 3)]), ("Supplies", SUPPLIES)):
            self.open("Missions")
            self.tap(f"MissionCenter/Tabs/{tab}Tab")
            for card in cards:
                progress = re.search(r"(\S+) / (\S+)", self.read(card))
                if progress and amount(progress[1]) >= amount(progress[2]):
                    self.count(f"{tab} claims", self.reach(card, 2))
                    self.open("Missions")
        self.tap("MissionCenter/Tabs/DailyTab")
        if self.game.can_use("Daily/Column/Chest"):
            self.count("mission chests", self.tap("Daily/Column/Chest", 2))

    def level(self, leader):
        return int(re.sub(r"\D", "", self.read(f"Cards/{leader}/Level")) or 0)

    def pick(self, leader):
        self.open("Leaders")
        return self.reach(f"Cards/{leader}")

    def meet_leaders(self):
        """The best one leads here, the second best in the season, and they learn what can be paid."""
        self.home()
        best = 1 if self.is_in_season() else 0
        self.open("Leaders")
        while "Open" in self.read("Chests/OpenChest") and self.reach("Chests/OpenChest", 1.5):
            self.count("chests")
            self.open("Leaders")
        leaders = [path[-1] for path, _ in self.elements("Collection/Scroll/Column/Cards") if len(path) == 2]
        for leader in leaders:
            if "Ready" in self.read(f"Cards/{leader}/Level") and self.pick(leader):
                self.count("leaders joined", self.tap("SelectedCard/Unlock", 1))
                self.open("Leaders")
        leaders = sorted(filter(self.level, leaders), key=self.level, reverse=True)
        for leader in leaders[best:best + 1]:
            place = self.read("Active/HangarSelection/Row/HangarName")
            if place not in self.read(f"Cards/{leader}/Workplace/Hangar") and self.pick(leader):
                self.count("leaders sent", self.tap("SelectedCard/Assign", 1))
        for leader in leaders:
            can_learn = (self.game.has(f"Cards/{leader}/Bar/Full")
                         and self.has("Cash") >= self.lessons.get(leader, 0))
            if can_learn or leader == leaders[0] and self.has("Skill") > self.skill_points:
                self.teach(leader)
                self.open("Leaders")
        self.skill_points = self.has("Skill")  # too few for the next one

    def teach(self, leader):
        while self.pick(leader) and (self.tap("SelectedCard/Info", 1) or self.tap("SelectedCard/Upgrade", 1)):
            self.lessons[leader] = amount(self.read("Foot/LevelUp/Price"))
            if self.game.can_use("Foot/LevelUp") and self.lessons[leader] <= self.has("Cash"):
                self.tap("Foot/LevelUp", 1)
                if not self.count("leader levels", self.game.has("LeaderLevelUp")):
                    return
            elif not self.count("skill levels", self.train_skill()):
                return

    def train_skill(self):
        """The first one that his points pay."""
        points = self.has("Skill")
        for path, _ in self.elements("Sheet/Scroll/Column/Skills"):
            if path[-1] == "Train" and 0 < amount(self.read(f"{path[-2]}/Train/Price")) <= points:
                self.reach(f"{path[-2]}/Train", 1)
                self.tap("Confirm", 1)
                return self.has("Skill") < points
        return False

    def research(self):
        """All that costs less than a tenth of his coins, and what Space Cash and gems can pay."""
        self.open("Research")
        refused = set()
        while True:
            for path, element in self.elements("ResearchCenter/Scroll"):
                button = "/".join(path[-3:])
                if path[-1] != "Buy" or not element.get("usable") or button in refused:
                    continue
                price = amount(self.read(button))
                purse = "Gems" if "HighTorque" in path else "Cash"
                if price <= (self.has("Coins") / 10 if "Local" in path else self.has(purse)):
                    self.reach(button)
                    self.tap("DetailedConfirmationPopup/Row/Confirm", 1)
                    if not self.count("research", amount(self.read(button)) != price):
                        refused.add(button)
                        self.open("Research")
                    break
            else:
                return

    def charge(self):
        self.tap("boost_panel", 1)
        if self.tap("boost_hub/Scroll/Column/Batteries/battery"):
            self.count("batteries", self.tap("item_confirmation/Confirm", 1))

    def is_in_season(self):
        return self.read("TechGoal/Progress").startswith("This rocket")

    def play_season(self):
        end, self.look_again = self.left - SEASON, 0
        self.home()
        if self.game.has("ReadySign/ReadyToJoin"):
            self.meet_leaders()
            self.home()
        while self.left > end and self.is_in_season():
            self.build()
        self.home()
        if self.game.can_use("ObjectiveManagerUI/Launch"):  # then the header no longer tells that he is there
            self.launch()
        while self.is_in_season():  # unless it has sent him home after its last rocket
            self.did["season"] = self.read("TechGoal/Progress").removeprefix("This rocket: ")
            self.open("Map")
            self.reach(self.places[self.place][0], 3)
            self.home()

    def buy_place(self):
        place = self.places[self.place + 1][0]
        self.open("Map")
        if self.reach(f"{place}/Buy", 5):
            self.decide()
            self.place += 1
            self.did["place"] = place
            while not self.tap(f"{place}/Enter", 3):
                self.take_what_comes()  # the new place is still being shown
                self.wait(0.5)
            self.meet_leaders()
            self.came = self.played

    def build(self):
        """The next step towards the next rocket, or a moment of waiting."""
        self.home()
        if self.game.can_use("ObjectiveManagerUI/Launch"):
            return self.launch()
        self.welcome_visitors()
        coins, budget = self.has("Coins"), self.has("Coins")
        if not self.is_in_season() and self.place + 1 < len(self.places):
            _, rockets, price = self.places[self.place + 1]
            if int(self.game.option("TotalRocketsLaunched")["value"]) >= rockets:
                if coins > price * 1.05:
                    return self.buy_place()
                budget = min(budget, price * 0.03)
        if self.game.can_use("WorkAreaUI/Locked"):
            return self.count("hired", self.reach("WorkAreaUI/Locked"))
        if self.game.has("PayloadUI/Buy"):
            price = amount(self.read("PayloadUI/Buy"))
            built, _, goal = self.read("TechGoal/Progress").partition(" / ")
            rest = amount(goal) - amount(built)
            if rest <= price or price - coins >= rest * 0.8:  # until then his money works
                budget = coins * 0.03
                if coins >= price and self.reach("PayloadUI/Buy", 1):
                    return None
        if not self.train(budget):
            self.wait(3)
            self.did["seconds waited"] += 3
        return None

    def welcome_visitors(self):
        self.count("skills used", self.tap("LeaderBoost/Boost", 0.3))
        if self.ads > 0:
            self.tap("actor_indicator/Disc")  # shows who has come somewhere else in the hangar
        for visitor in ("Pickup", "SpaceDog", "PrizeCrane"):
            if self.count(visitor, self.tap(visitor, REACTION if visitor == "Pickup" else 2)):
                if self.ads > 0 and self.tap("Get", 1):
                    self.ads -= 1
                self.home()

    def train(self, budget):
        """Buys levels for whoever holds the others back, then for the floor that gives most for its price."""
        if budget < self.next_level and self.played < self.look_again:
            return False
        if not any(self.tap(f"WorkAreaUI[{i}]/Unlocked") for i in range(1, 18)):
            return False
        self.tap("Amounts/One", 0.3)
        first = self.look_at_crew()
        while self.turn("Previous") and self.look_at_crew()[0] != first[0]:
            pass
        crews = [self.look_at_crew()]  # name, production, price
        while self.turn("Next") and (crew := self.look_at_crew())[0] != crews[0][0]:
            crews.append(crew)
        here = [crew[0] for crew in crews].index(self.look_at_crew()[0])
        bought = price = 0
        while self.left > 0:
            floors = [i for i, crew in enumerate(crews) if crew[0].startswith("Floor")]
            target = min(set(range(len(crews))) - set(floors), key=lambda i: crews[i][1])
            if floors and crews[target][1] > sum(crews[i][1] for i in floors):
                target = max(floors, key=lambda i: crews[i][1] / (crews[i][2] or 1e300))
            price = crews[target][2]
            if not 0 < price <= min(budget, self.has("Coins")):
                break
            for _ in range(abs(target - here)):
                self.turn("Next" if target > here else "Previous")
            here = target
            many = budget > price * 40 and self.tap("Amounts/Ten", 0.3)
            if not self.tap("UpgradePanel/Buy", 0.25):
                break
            if many:
                self.tap("Amounts/One", 0.3)
            crews[here] = self.look_at_crew()
            bought += 1
        self.did["upgrades"] += bought
        if bought:
            self.decide()
        self.next_level, self.look_again = price, self.played + 60
        self.tap("UpgradePanel/Close", 0.5)
        return bought > 0

    def turn(self, way):
        return self.game.can_use(f"UpgradePanel/{way}") and self.tap(f"UpgradePanel/{way}", 0.3)

    def look_at_crew(self):
        texts = {"/".join(path[-2:]): element.get("text", "") for path, element in self.elements("UpgradePanel")}
        name, production, price = (texts.get(part, "") for part in ("Column/Name", "Production/Value", "Buy/Cost"))
        return name, amount(production), amount(price)

    def launch(self):
        self.decide()
        self.launches.append(round(self.played / 60))
        if self.came:
            self.did["seconds to the first rocket"] = round(self.played - self.came)
            self.first_rockets.append(self.did["seconds to the first rocket"])
            self.came = None
        self.tap("ObjectiveManagerUI/Launch")
        while not self.game.has("EndGame") and not self.game.has("SeasonEndGame"):
            self.game.accepts("tap", "RocketLaunchMinigame/collectible")
            self.wait(0.25)
        self.wait(3)
        self.home()
        if self.rockets() == WHEEL:
            self.spin()

    def saved(self, folder):
        self.game.save()
        return json.loads((folder / "GameSaves/ActiveSave.json").read_text())["model"]

    def watch(self, folder):
        """Looks on for three minutes. Gives what came in, by what the header showed. That leaves out a pile which the
        elevator works off, so then they aren't compared."""
        def look():
            save = self.saved(folder)
            wallet = save["PlayerModel"]["SeasonSoftCurrency" if self.is_in_season() else "SoftCurrency"]
            place = max(save["gameInfoModelsList"], key=lambda place: place["LastGameTime"])
            return [number["decimalValue"] * 1e3 ** number["powerValue"]
                    for number in (wallet["totalEarned"], place["Elevator"]["SourceWorkBenchLoad"])]

        began = self.played
        self.wait(80)  # until the dog's boost is over, and what the last levels add has reached the rocket
        (before, pile), shown = look(), 0
        for _ in range(180):  # in a single minute, one load more or less is a tenth of it
            shown += amount(self.read("Header/Income"))
            self.wait(1)
        self.decided += self.played - began  # looking on is no lull
        coins, rest = look()
        return (coins - before) / shown if shown and rest >= pile else 1

    def tell(self, folder):
        """What he has, of how much he ever had, and what he did today."""
        save = self.saved(folder)["PlayerModel"]
        wallets = {"cash": "HardCurrency", "gems": "AdCurrency", "skill points": "SkillCurrency"}
        money = [f"{name} {save[key]['current']} of {save[key]['totalEarned']}" for name, key in wallets.items()]
        deeds = [f"{what} {times}" for what, times in self.did.items() if times]
        has = [f"rocket {self.rockets()}", f"place {self.place + 1}", f"coins {self.read('Header/Counters/Coins')}",
               *money]
        return ", ".join(has) + " | " + ", ".join(deeds)

    def rockets(self):
        return int(self.game.option("TotalRocketsLaunched")["value"])


class Diary:
    """What is told at the end."""

    def __init__(self, player):
        self.places, self.quiet, self.dull = ["before"] * player.places_before, [], []
        self.rockets, self.season = player.rockets(), None
        self.ratios = {}  # by day, what came in by what the header showed
        self.cash, self.gems, self.seasons = Counter(), Counter(), []
        self.heard = 0  # the time of the last event

    def note(self, day, player, folder):
        self.ratios[day] = player.watch(folder)
        self.places += [day] * (player.place + 1 - len(self.places))
        if player.rockets() == self.rockets:
            self.quiet.append(day)
        self.rockets = player.rockets()
        season = player.did.get("season", self.season)
        if season == self.season and not any(player.did[news] for news in NEWS if news != "season"):
            self.dull.append(day)
        self.season = season
        files = sorted(folder.glob("events*.jsonl"), reverse=True)  # a full one has become "events.old.jsonl"
        lines = "".join(file.read_text() for file in files).splitlines()
        events = [event for event in map(json.loads, lines) if event["time"] > self.heard]
        self.heard = events[-1]["time"]
        for event in events:
            if event["event"] == "HardCurrencyEarned":
                self.cash[event["hc_source"]] += int(event["hc_earned"])
            elif event["event"] == "AdCurrencyEarned":
                self.gems[event["ad_source"]] += int(event["ad_currency_earned"])
            elif event["event"] == "LiveOpsStatusProgress" and event["status"] == "End":
                self.seasons.append(f"{float(event['time_played_since_started']) / 86400:.1f}")

    def tell(self, player):
        day, worst = max(self.ratios.items(), key=lambda entry: abs(entry[1] - 1))
        print("places opened on days:", *self.places)
        print("first rocket of each new place after seconds of work:", *player.first_rockets)
        print("days without a rocket:", *self.quiet or ["none"])
        print("days without news:", *self.dull or ["none"])
        print("days that a season took:", *self.seasons)
        for name, sources in (("Space Cash", self.cash), ("gems", self.gems)):
            print(f"{name}:", ", ".join(f"{source} {amount}" for source, amount in sources.most_common()))
        print("launches of the first two hours after minutes:", *filter(lambda minute: minute < 120, player.launches))
        print(f"longest stretch without a decision in the first hour: {player.longest_lull:.0f} s")
        print(f"what came in, by what the header showed: {worst:.2f} at worst, on day {day}")


def main():
    arguments = argparse.ArgumentParser()
    arguments.add_argument("game")
    arguments.add_argument("folder", type=Path)
    arguments.add_argument("--days", type=int, default=70)
    arguments.add_argument("--ads", type=int, default=3, help="in each visit")
    arguments.add_argument("--visit", type=float, default=12, help="minutes")
    arguments.add_argument("--seed", type=int, default=1)
    arguments.add_argument("--since", type=Path, help="a save of an earlier run, FOLDER/day_20")
    chosen = arguments.parse_args()
    chosen.folder.mkdir(parents=True, exist_ok=True)
    first = int(chosen.since.name.removeprefix("day_")) + 1 if chosen.since else 1
    with tempfile.TemporaryDirectory() as folder:
        if chosen.since:
            shutil.copytree(chosen.since, folder, dirs_exist_ok=True)
        with Game(chosen.game, folder, "--seed", str(chosen.seed)) as game:
            play(game, Path(folder), chosen, first)


def play(game, folder, chosen, first):
    player = Player(game, chosen.ads, chosen.visit)
    if first > 1:
        game.enter()
        player.go_on(folder)
        game.away(BREAKS[-1] - player.visit_seconds)
    else:
        game.skip_guide()
    diary = Diary(player)
    for day in range(first, chosen.days + 1):
        player.did.clear()
        for number, pause in enumerate(BREAKS):
            player.visit(is_first=number == 0)
            if pause == BREAKS[-1]:
                diary.note(day, player, folder)
                print(f"day {day}:", player.tell(folder), flush=True)
                if day in SAVED_DAYS:
                    game.shot(chosen.folder / f"day_{day:02}.png")
                    shutil.copytree(folder, chosen.folder / f"day_{day:02}", dirs_exist_ok=True)
            game.away(pause - player.visit_seconds)
    diary.tell(player)


if __name__ == "__main__":
    main()

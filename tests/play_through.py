#!/usr/bin/env python3
"""Plays the real game as a new player does, by taps alone: three missions, a night away, a battery from a chest.

usage: play_through.py GAME PICTURES

Each screen is looked at, and leaves its picture in the folder PICTURES."""
import sys
import tempfile
from pathlib import Path

from game_client import Game

REACTION = 0.7  # seconds from one tap to the next
PATIENCE = 15 * 60  # seconds that a player gives a mission
LAUNCHES = ["2 launches to Moonport", "1 launch to Moonport", "Moonport is in reach!"]


class Player:
    """Sees only what the screen shows."""

    def __init__(self, game, pictures, chapter):
        self.game = game
        self.pictures = pictures
        self.chapter = chapter
        self.played = 0

    def wait(self, seconds):
        self.game.advance(seconds)
        self.played += seconds

    def tap(self, path):
        self.game.tap(path)
        self.wait(REACTION)

    def go_back(self):
        self.game.back()
        self.wait(REACTION)

    def sees(self, path):
        return self.game.has(path)

    def read(self, path):
        """The texts on an element; none while it isn't there."""
        return self.game.get(path)["text"] if self.sees(path) else ""

    def can_press(self, path):
        if not self.sees(path):
            return False
        element = self.game.get(path)
        return element["usable"] and element.get("reachable", False)

    def look_for(self, path):
        """Drags the hangar until the button is clear of what lies at the screen's edges."""
        for _ in range(6):
            if not self.sees(path) or self.can_press(path):
                return
            button = self.game.get(path)
            if 300 < button["bottom"] and button["top"] < 1600:
                return  # it is in sight, and can't be paid
            heights = (600, 1100) if button["bottom"] < 960 else (1100, 600)
            self.game.drag(1060, heights[0], 1060, heights[1], 0.3)
            self.wait(1)

    def wait_for(self, path, patience=60):
        until = self.played + patience
        while not self.sees(path):
            assert self.played < until, f"{path} hasn't come within {patience} s: {self.screen()}"
            self.wait(0.25)

    def screen(self):
        return " | ".join(o["text"] for o in self.game.tree()["objects"] if o.get("text"))

    def picture(self, name):
        """Of the first look at a screen in each chapter."""
        if not list(self.pictures.glob(f"*-{self.chapter}-{name}.png")):
            number = len(list(self.pictures.iterdir())) + 1
            self.game.shot(self.pictures / f"{number:02}-{self.chapter}-{name}.png")


def amount(text):
    """What a number on the screen is worth: "1.7K"."""
    return float(text.rstrip("KMB")) * {"K": 1e3, "M": 1e6, "B": 1e9}.get(text[-1], 1)


def start(player):
    player.wait(0.5)
    player.picture("company")
    player.wait(1)
    player.picture("game")
    player.game.skip_guide()
    player.wait_for("WorkAreaUI/Locked")


def look_around(player):
    """Opens what a new player can open, and closes it again."""
    player.wait(5)  # the first rocket rolls in
    player.picture("first_crew")
    for name, path in (("not_enough_cash", "PayloadUI/Skip"), ("settings", "Settings")):
        player.tap(path)
        player.picture(name)
        player.go_back()
    player.go_back()
    player.picture("leave_the_game")
    player.go_back()
    assert player.can_press("WorkAreaUI/Unlocked"), f"something is still open: {player.screen()}"


def build_rocket(player):
    """Hires and trains crews, saves for the payload from half the way on, and builds until the rocket is ready."""
    until = player.played + PATIENCE
    player.picture("start")
    crews = {}  # what each work area produces a second, as its panel has told
    while not player.can_press("ObjectiveManagerUI/Launch"):
        assert player.played < until, f"no rocket within {PATIENCE} s: {player.screen()}"
        player.look_for("WorkAreaUI/Locked")
        if player.can_press("WorkAreaUI/Locked"):
            player.tap("WorkAreaUI/Locked")
            if player.chapter == "mission_1" and not player.sees("WorkAreaUI/Locked"):
                look_around(player)
        elif player.can_press("PayloadUI/Buy"):
            player.picture("payload")
            player.tap("PayloadUI/Buy")
        elif not is_saving(player) and (crew := weakest(player, crews)):
            train(player, crews, crew)
        else:
            player.wait(2)


def is_saving(player):
    if not player.sees("PayloadUI"):
        return False
    built, _, goal = player.read("TechGoal/Progress").partition(" / ")
    return not goal or amount(built) > amount(goal) / 2


def weakest(player, crews):
    """The work area that holds the others back, if its arrow says that a level can be paid."""
    while player.sees(f"WorkAreaUI[{len(crews) + 1}]"):
        train(player, crews, len(crews) + 1)
    delivery, elevator, *floors = crews
    crew = min(delivery, elevator, key=crews.get)
    if sum(crews[floor] for floor in floors) < crews[crew]:
        crew = min(floors, key=crews.get)
    return crew if player.sees(f"WorkAreaUI[{crew}]/Unlocked/Arrow") else None


def train(player, crews, crew):
    """Buys a level, if there is money for it, and looks at what the crew produces now."""
    player.look_for(f"WorkAreaUI[{crew}]/Unlocked")
    player.tap(f"WorkAreaUI[{crew}]/Unlocked")
    if player.can_press("UpgradePanel/Buy"):
        player.picture("upgrade")
        player.tap("UpgradePanel/Buy")
    crews[crew] = amount(player.read("UpgradePanel/Production/Value").removesuffix("/s"))
    player.tap("UpgradePanel/Close")


def launch(player):
    """Starts the rocket and taps every mishap away, until the end of the mission is told."""
    cash = amount(player.read("Cash"))
    player.picture("launch")
    player.tap("ObjectiveManagerUI/Launch")
    player.wait_for("RocketLaunchMinigame/collectible")
    player.picture("minigame")
    while not player.sees("EndGame"):
        if player.can_press("RocketLaunchMinigame/collectible"):
            player.game.tap("RocketLaunchMinigame/collectible")
        player.wait(0.1)
    player.wait_for("EndGame/Continue")
    player.picture("end_of_mission")
    return cash


def open_chest(player):
    player.tap("EndGame/NextMission")
    player.wait_for("LootBoxOpening/Continue")
    player.picture("chest")
    prize = player.read("LootBoxOpening/Note")
    while player.sees("LootBoxOpening"):
        player.wait_for("LootBoxOpening/Continue")
        player.tap("LootBoxOpening/TouchArea")
    return prize


def play_mission(player, number):
    """Returns what was in the chest."""
    player.chapter = f"mission_{number}"
    build_rocket(player)
    print(f"{player.played / 60:4.1f} minutes: rocket {number} is ready")
    assert player.read("ObjectiveManagerUI/Launch") == "Launch!"
    cash = launch(player)

    earned = amount(player.read("EndGame/CreditsAmount").removeprefix("+").removesuffix(" Space Cash"))
    assert earned >= 2, "the mended mishaps paid nothing"
    assert player.read("EndGame/Launches") == LAUNCHES[number - 1]
    prize = open_chest(player)

    assert amount(player.read("Cash")) == cash + earned, "the cash isn't what the end of the mission has told"
    built, _, goal = player.read("TechGoal/Progress").partition(" / ")
    assert amount(built) < amount(goal) / 10, f"the next mission starts at {built} of {goal}"
    return prize


def collect_idle_reward(player):
    player.wait_for("idle_reward/Collect")
    player.wait(1)
    player.picture("reward")
    assert "20h 00m" in player.read("idle_reward/IdleTime")
    gain = amount(player.read("idle_reward/IdleGain"))
    assert gain > 0
    player.tap("idle_reward/Collect")
    player.wait(2)
    assert amount(player.read("Coins")) >= gain, "the time away isn't paid"


def use_battery(player, battery):
    income = amount(player.read("Income").removesuffix("/s"))
    player.tap("boost_panel")
    player.picture("batteries")
    assert all(part in player.read("boost_hub/Batteries") for part in battery.split(" for "))
    player.tap("boost_hub/Batteries/battery")
    player.picture("battery")
    player.tap("item_confirmation/Confirm")
    player.tap("boost_hub/Close")
    player.wait(1)
    player.picture("boosted")
    boosted = amount(player.read("Income").removesuffix("/s"))
    assert abs(boosted / income - 2) < 0.01, f"the battery makes {boosted} of {income}"


def do_the_rounds(player):
    """Research, a mission to swap, and today's reward."""
    player.tap("Footer/Research/Tab")
    player.picture("research")
    price = "ResearchCenter/Local/Logistics/Buy"
    before = player.read(price)
    player.tap(price)
    assert amount(player.read(price)) > amount(before), f"no research for {before}"

    player.tap("Footer/Missions/Tab")
    player.picture("missions")
    mission = player.read("Mission1/Title") + player.read("Mission1/Progress")
    player.tap("Mission1/Card")
    player.picture("swap")
    player.tap("DetailedConfirmationPopup/Confirm")
    assert player.read("Mission1/Title") + player.read("Mission1/Progress") != mission, "the mission stays"
    player.tap("SuppliesTab")
    player.picture("supplies")

    player.tap("Footer/Shop/Tab")
    player.tap("DailyRewardsTab")
    player.picture("daily_rewards")
    cash = amount(player.read("Cash"))
    player.tap("Calendar/Day1")
    player.wait(2)
    player.tap("ItemEarned/CloseButton")
    player.wait(2)
    assert amount(player.read("Cash")) == cash + 10, "today's reward isn't paid"
    player.tap("Footer/Shop/Return")


def open_second_hangar(player):
    """Buys it on the map, hires its first crew with what is left, and comes back to the first one."""
    player.tap("Footer/Map/Tab")
    player.picture("map")
    assert player.can_press("P0H1/Buy"), f"Moonport can't be paid with {player.read('Coins')}"
    player.game.tap("P0H1/Buy")
    player.wait(5)
    player.picture("new_place")
    for _ in ("research", "leader"):
        player.wait_for("ItemEarned/Continue")
        player.go_back()
    player.wait(1)
    player.tap("P0H1/Enter")
    player.wait_for("WorkAreaUI/Locked")
    player.tap("WorkAreaUI/Locked")
    player.picture("moonport")
    player.tap("Footer/Map/Tab")
    player.tap("P0H0/Unlocked")
    assert player.sees("WorkAreaUI/Unlocked")


def leave_during_flight(player):
    """What is paid for the time away waits until the rocket and its chest have been seen."""
    build_rocket(player)
    player.tap("ObjectiveManagerUI/Launch")
    player.wait_for("RocketLaunchMinigame/collectible")
    player.game.away(2 * 3600)
    player.wait_for("EndGame/Continue")
    open_chest(player)
    player.wait_for("idle_reward/Collect", patience=2)
    assert "2h 00m" in player.read("idle_reward/IdleTime")


def main():
    binary, pictures = sys.argv[1], Path(sys.argv[2])
    pictures.mkdir(parents=True, exist_ok=True)
    for old in pictures.glob("*.png"):
        old.unlink()
    with tempfile.TemporaryDirectory() as folder:
        with Game(binary, folder) as game:
            player = Player(game, pictures, "start")
            start(player)
            prizes = [play_mission(player, number) for number in (1, 2, 3)]
            game.close()
        with Game(binary, folder) as game:
            player = Player(game, pictures, "next_day")
            game.away(20 * 3600)
            collect_idle_reward(player)
            use_battery(player, prizes[-1])
            do_the_rounds(player)
            open_second_hangar(player)
            leave_during_flight(player)
            game.close()


if __name__ == "__main__":
    main()

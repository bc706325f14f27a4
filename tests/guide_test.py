#!/usr/bin/env python3
"""Plays the real game as a newcomer who knows nothing and does what he is shown: he taps where the hand points, and
anywhere when Orrin speaks.

usage: guide_test.py GAME [--seeds N] [--size WxH] [--pictures FOLDER]

First without a slip, with a limit for every wait, to the eighth rocket and through the hints that come on the way: the
hand always rests on something that can be pressed, no tap there is refused, nobody hears the same line a third time, and
he can read why he hires whom. Then at leisure, to the end of the guide.
Once doing nothing else at all, for two rockets. Then, over several seeds, with restless players who tap anywhere, press
the back key, and lose their game in the middle of a step: they must get through all the same."""
import argparse
import json
import random
import tempfile
from collections import Counter
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from game_client import Game

SIZE = "540x960"
QUICK, SLOW = 0.7, 4  # seconds from one tap to the next
STEPS = 15
PATIENCE = 45 * 60  # seconds for the whole guide
ROCKETS = 8
# What everybody is told until then, by the names of the texts.
HINTS = ["missions_center_01", "missions_center_02", "upgrade_leader_01", "upgrade_leader_02", "gear_of_fortune_01",
         "gear_of_fortune_02", "resource_mission_01", "research_center_01", "research_center_02",
         "first_dynamic_event_01", "first_dynamic_event_02", "first_dynamic_event_03", "new_researches_01"]
REASONS = ["hire_elevator_01", "hire_engineer_01"]
TEXTS = json.loads((Path(__file__).parent.parent / "assets/texts/en.json").read_text())
# Restless players begin after so many launches, at a step, and play on to another one.
CHAPTERS = [(0, 0, 9), (1, 9, 11), (2, 11, 13), (3, 13, STEPS)]


class Newcomer:
    def __init__(self, binary, folder, seed=0, pictures=None, size=SIZE, reaction=QUICK):
        self.reaction = reaction
        self.binary = binary
        self.size = size
        width, height = map(int, size.split("x"))
        # Tall pictures show more above and below the canvas, wide ones beside it; its middle stays where it is.
        above, beside = max(0, 1080 * height / width - 1920) / 2, max(0, 1920 * width / height - 1080) / 2
        self.sight = (-beside, 1080 + beside), (-above, 1920 + above)
        self.folder = folder
        self.random = random.Random(seed)
        self.pictures = pictures
        self.game = None
        self.played = 0
        self.step = -1
        self.reached = {}  # when each step began
        self.line = None
        self.heard = Counter()
        self.stood = Counter()  # for how long he could read each line
        self.start()

    def start(self):
        self.game = Game(self.binary, self.folder, "--seed", str(self.random.randrange(1000)), "--size", self.size)
        self.game.enter()

    def lose_game(self):
        if self.random.random() < 0.5:
            self.game.save()
        self.game.__exit__()
        self.heard.clear()  # he is told anew what his save doesn't know of
        self.start()

    def wait(self, seconds=None):
        seconds = seconds or self.reaction
        self.game.advance(seconds)
        self.played += seconds
        self.stood[self.line] += seconds

    def note_step(self):
        step = int(self.game.option("TutorialStep")["value"])
        if step != self.step:
            self.step = step
            self.reached.setdefault(step, self.played)
            self.picture(f"step_{step:02}")
        return step

    def listen(self):
        """Fails on a line that comes a third time."""
        line = next((self.game.get(path)["text"] for path in ("Guide/Words", "Guide/Remark") if self.game.has(path)), None)
        if line and line != self.line:
            self.heard[line] += 1
            self.picture(f"line_{len(self.heard):02}_{self.heard[line]}")
            assert self.heard[line] < 3, f"for the third time: {line}"
        self.line = line

    def picture(self, name):
        if self.pictures:
            self.game.shot(self.pictures / f"{name}.png")

    def follow(self):
        """One tap, if he is shown where. Else he waits, and plays on by himself when that takes too long."""
        game = self.game
        self.listen()
        for everywhere in ("Talk/Anywhere", "EndGame/NextMission", "LootBoxOpening/TouchArea",
                           "LeaderLevelUp/TouchArea", "RocketLaunchMinigame/collectible", "idle_reward/Collect",
                           "ItemEarned/CloseButton"):
            if game.accepts("tap", everywhere):
                self.wait(0.2)
                return True
        if game.has("Guide/Ring"):
            ring = game.get("Guide/Ring")
            x, y = (ring["left"] + ring["right"]) / 2, (ring["bottom"] + ring["top"]) / 2
            for place, (least, most) in zip((x, y), self.sight):
                assert least <= place <= most, f"the hand points out of the screen: {x}, {y}"
            self.picture(f"hand_{self.step:02}")
            touched = game.tap(x, y)
            assert touched.get("usable"), f"the hand rests on what can't be pressed: {touched}"
            self.wait()
            assert not game.has("NoMoneyUI"), f"the hand has led to a refusal: {touched}, {self.screen()}"
            return True
        return False

    def play_on(self):
        """What a player finds out by himself: he trains whom he can pay, and launches what is ready."""
        game = self.game
        game.accepts("tap", "QuitGameUI/Cancel")
        for path in ("ConfirmationPopup/Cancel", "roulette/Leave", "ObjectiveManagerUI/Launch", "PayloadUI/Buy", "WorkAreaUI/Locked"):
            if game.can_use(path) and game.accepts("tap", path):
                break
        else:
            if game.has("Guide/Frame"):  # he saves for what is shown
                self.wait(3)
                return
            crew = self.random.randint(1, 4)
            if game.accepts("tap", f"WorkAreaUI[{crew}]/Unlocked"):
                self.wait(0.3)
                for _ in range(3):
                    game.accepts("tap", "UpgradePanel/Buy")
                game.accepts("tap", "UpgradePanel/Close")
            else:
                game.back()
        self.wait(3)

    def fidget(self):
        for _ in range(self.random.randint(1, 8)):
            if self.random.random() < 0.15:
                self.game.back()
                self.game.accepts("tap", "QuitGameUI/Cancel")
            else:
                self.game.accepts("tap", *(self.random.uniform(*side) for side in self.sight))
            try:
                self.wait(self.random.uniform(0.05, 1))
            except RuntimeError as end:
                if "ended with 0" not in str(end):
                    raise
                self.game.__exit__()
                self.start()  # he has left the game by its own question

    def screen(self):
        return " | ".join(o["text"] for o in self.game.tree()["objects"] if o.get("text"))

    def fly_on(self):
        """Until the last rocket and the last hint."""
        hints = {TEXTS[f"Main/tutorial_{hint}"]: hint for hint in HINTS}
        flown, since = 0, self.played
        while missing := [name for text, name in hints.items() if text not in self.heard]:
            rockets = int(self.game.option("TotalRocketsLaunched")["value"])
            assert rockets < ROCKETS + 2, f"nobody has told of {missing}"
            if rockets > flown:
                flown, since = rockets, self.played
                print(f"{self.played / 60:5.1f} minutes: rocket {rockets}")
            assert self.played < since + PATIENCE, f"stuck after {rockets} rockets: {self.screen()}"
            if not self.follow():
                self.play_on()

    def finish(self, last=STEPS, restless=False):
        while self.note_step() < last:
            if self.played > PATIENCE:
                self.game.shot(f"{tempfile.gettempdir()}/stuck.png")
                raise AssertionError(f"step {self.step} never ends, see stuck.png: {self.screen()}")
            if restless and self.random.random() < 0.1:
                self.fidget()
            if restless and self.random.random() < 0.02:
                self.lose_game()
            if not self.follow():
                self.play_on()


def follow_guide(binary, pictures, size, reaction):
    with tempfile.TemporaryDirectory() as folder:
        player = Newcomer(binary, folder, pictures=pictures, size=size, reaction=reaction)
        player.finish()
        for step, moment in sorted(player.reached.items()):
            print(f"{moment / 60:5.1f} minutes: step {step}")
        assert player.reached[7] < 45 + 20 * reaction, "a newcomer waits too long for his first coins"
        for reason in REASONS:
            assert player.stood[TEXTS[f"Main/tutorial_{reason}"]] >= 3, f"nobody can read {reason}"
        if reaction == QUICK:  # a fire isn't put out at leisure
            player.fly_on()
            print(f"{player.played / 60:5.1f} minutes: the last hint")
        player.game.close()


def be_obedient(binary, size):
    """Who does nothing but what he is shown still learns to fly."""
    with tempfile.TemporaryDirectory() as folder:
        player = Newcomer(binary, folder, size=size)
        while int(player.game.option("TotalRocketsLaunched")["value"]) < 2:
            assert player.played < 12 * 60, f"nobody shows how to go on: {player.screen()}"
            if not player.follow():
                player.wait()
        print(f"{player.played / 60:5.1f} minutes: two rockets by the hand alone")
        player.game.close()


def be_restless(binary, seed, size):
    with tempfile.TemporaryDirectory() as folder:
        player = Newcomer(binary, folder, seed, size=size)
        launches, first, last = CHAPTERS[seed % len(CHAPTERS)]
        try:
            if launches:
                player.game.option("SkipMissions", launches)
                player.game.option("TutorialStep", first)
                player.game.save()
            player.finish(last, restless=True)
        except Exception as error:
            raise AssertionError(f"seed {seed}: {error}") from error
        player.game.close()


def main():
    options = argparse.ArgumentParser()
    options.add_argument("game")
    options.add_argument("--seeds", type=int, default=len(CHAPTERS))
    options.add_argument("--first", type=int, default=1)
    options.add_argument("--size", default=SIZE)
    options.add_argument("--pictures", type=Path)
    options = options.parse_args()
    if options.pictures:
        options.pictures.mkdir(parents=True, exist_ok=True)
    with ThreadPoolExecutor(4) as pool:
        runs = [pool.submit(follow_guide, options.game, options.pictures, options.size, QUICK)]
        runs.append(pool.submit(follow_guide, options.game, None, options.size, SLOW))
        runs.append(pool.submit(be_obedient, options.game, options.size))
        runs += [pool.submit(be_restless, options.game, options.first + i, options.size) for i in range(options.seeds)]
        for run in runs:
            run.result()


if __name__ == "__main__":
    main()

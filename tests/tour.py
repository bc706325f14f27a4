#!/usr/bin/env python3
"""Plays the first missions as a new player would and saves a picture of each screen on the way."""
import argparse
import tempfile
from pathlib import Path

from game_client import Game

LIMIT = 3000  # seconds of the game's time that any one thing may take


class Tour:
    def __init__(self, game, pictures):
        self.game = game
        self.pictures = pictures
        self.count = 0

    def shot(self, name):
        self.count += 1
        self.game.shot(self.pictures / f"{self.count:02}-{name}.png")

    def until(self, done, step=0.5, meanwhile=lambda: None):
        """Lets time pass until `done()` is true."""
        for _ in range(int(LIMIT / step)):
            if done():
                return
            meanwhile()
            self.game.advance(step)
        raise AssertionError(f"nothing has come of it in {LIMIT} s")

    def tap_if_possible(self, path):
        return self.game.accepts("tap", path)

    def look_at(self, path, name):
        """Opens a screen by a tap, and closes it again."""
        self.game.tap(path)
        self.game.advance(1)
        self.shot(name)
        self.game.back()
        self.game.advance(1)

    def start(self):
        self.game.advance(0.5)
        self.shot("company-logo")
        self.game.advance(1)
        self.shot("game-logo")
        self.until(lambda: self.game.has("Locked"))
        self.game.advance(1)
        self.shot("new-game")

    def hire(self):
        while self.tap_if_possible("Locked"):
            self.game.advance(1)
        self.game.advance(20)
        self.shot("crews-at-work")

    def look_around(self):
        self.look_at("Unlocked", "upgrade-panel")
        self.look_at("PayloadUI/Skip", "not-enough-cash")
        self.look_at("boost_panel", "batteries")
        self.game.back()
        self.game.advance(1)
        self.shot("leave-the-game")
        self.game.back()
        self.game.advance(1)

    def build(self):
        def buy():
            for offer in ("PayloadUI/Buy", "Locked"):
                self.tap_if_possible(offer)
            crew = 1
            while self.game.has(f"Unlocked[{crew}]"):
                self.game.accepts("hold", f"Unlocked[{crew}]", 1)
                crew += 1

        self.until(lambda: self.game.can_use("Launch"), step=10, meanwhile=buy)
        self.shot("rocket-ready")

    def launch(self):
        self.game.tap("Launch")
        self.game.advance(3)
        self.shot("countdown")
        self.until(lambda: self.game.has("collectible"))
        self.shot("flight")
        self.until(lambda: self.game.has("EndGame"), step=0.1, meanwhile=lambda: self.tap_if_possible("collectible"))
        self.until(lambda: self.game.has("Continue"))
        self.shot("rewards")
        self.game.tap("NextMission")
        self.game.advance(1)
        self.shot("chest")
        self.until(lambda: not self.game.has("LootBoxOpening"), step=1,
                   meanwhile=lambda: self.tap_if_possible("LootBoxOpening/TouchArea"))
        self.game.advance(2)
        self.shot("next-mission")

    def come_back(self):
        self.game.away(4 * 3600)
        self.game.advance(2)
        self.shot("welcome-back")


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("binary", type=Path)
    parser.add_argument("pictures", type=Path, help="the folder for the pictures")
    options = parser.parse_args()
    options.pictures.mkdir(parents=True, exist_ok=True)
    for old in options.pictures.glob("*.png"):
        old.unlink()
    with tempfile.TemporaryDirectory() as folder, Game(options.binary, folder, "--size", "540x960") as game:
        tour = Tour(game, options.pictures)
        tour.start()
        tour.hire()
        tour.look_around()
        for _ in range(3):
            tour.build()
            tour.launch()
        tour.come_back()
        game.close()
    print(f"{tour.count} pictures are in {options.pictures}")


if __name__ == "__main__":
    main()

#!/usr/bin/env python3
"""Kills the real game at random moments of play and saving, several games at once, and starts it again each time.

What control mode has reported as saved must be there afterwards: whole, of the same player, and no older. Now and
then the disk is full, which the game must report instead.
"""
import argparse
import json
import random
import shutil
import sys
import tempfile
import threading
import time
from pathlib import Path

from game_client import Game, Refused


class Player:
    """One whose game keeps being killed."""

    def __init__(self, binary, folder, seed):
        self.binary = binary
        self.folder = folder
        self.save = folder / "GameSaves" / "ActiveSave.json"
        self.random = random.Random(seed)
        self.player = None  # the save's id, once one has been reported as saved
        self.played = 0     # seconds, at least

    def check(self, moment):
        damaged = list(self.save.parent.glob("*.damaged*"))
        assert not damaged, f"{moment}: the game found its own save damaged: {damaged}"
        if not self.save.exists():
            assert self.player is None, f"{moment}: the save is gone"
            return
        model = json.loads(self.save.read_text())["model"]
        played = model["AnalyticsModel"]["TotalTimePlayed"]
        assert self.player in (None, model["id"]), f"{moment}: another player's save"
        assert played >= self.played, f"{moment}: {played} s played, but {self.played} s had been saved"

    def fill_disk(self):
        """Lets the next write of the save find no space."""
        try:
            Path(f"{self.save}.tmp").symlink_to("/dev/full")
        except OSError:
            pass  # the game is writing just now, or hasn't made its folder yet

    def note_saved(self):
        model = json.loads(self.save.read_text())["model"]
        self.player = model["id"]
        self.played = max(self.played, model["AnalyticsModel"]["TotalTimePlayed"])

    def start(self):
        return Game(self.binary, self.folder, expected=["[Save] Disk full"])

    def play_and_kill(self):
        with self.start() as game:
            killer = threading.Timer(self.random.uniform(0, 0.8), game.process.kill)
            killer.start()
            try:
                self.play(game)
            except (RuntimeError, BrokenPipeError):
                pass  # it has been killed
            finally:
                killer.cancel()
        self.check("after the kill")

    def play(self, game):
        game.advance(8)  # loading takes some seconds of the game's own time
        for _ in range(200):
            game.advance(round(self.random.uniform(0, 3), 2))
            for _ in range(3):
                if self.random.random() < 0.1:
                    self.fill_disk()
                try:
                    game.save()
                    self.note_saved()
                except Refused as refusal:
                    assert "No space left" in str(refusal), refusal

    def play_and_close(self):
        with self.start() as game:
            game.advance(9)
            game.close()
        self.check("after the next start")
        self.note_saved()


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("binary", type=Path)
    parser.add_argument("--kills", type=int, default=300)
    parser.add_argument("--games", type=int, default=8, help="how many are played at once")
    parser.add_argument("--seed", type=int, default=int(time.time()))
    options = parser.parse_args()
    print(f"seed {options.seed}")

    failures = []
    kills = iter(range(options.kills))
    lock = threading.Lock()

    def run(number):
        folder = Path(tempfile.mkdtemp(prefix="cobaltline-kill-"))
        player = Player(options.binary, folder, options.seed + number)
        try:
            while not failures:
                with lock:
                    if next(kills, None) is None:
                        break
                player.play_and_kill()
                if player.random.random() < 0.3:
                    player.play_and_close()
            shutil.rmtree(folder)
        except Exception as error:  # every game reports its own, the folder stays for a look
            failures.append(f"{folder}: {type(error).__name__}: {error}")

    games = [threading.Thread(target=run, args=[number]) for number in range(options.games)]
    for game in games:
        game.start()
    for game in games:
        game.join()
    print("\n".join(failures) or f"{options.kills} kills, nothing lost")
    sys.exit(bool(failures))


if __name__ == "__main__":
    main()

#!/usr/bin/env python3
"""Kills the real game at random moments of play and saving, several games at once, and starts it again each time.

What control mode has reported as saved must be there afterwards: whole, of the same player, and no older. Now and
then the disk is full, which the game must report instead.
"""
import argparse
import json
import random
import shutil
import subprocess
import sys
import tempfile
import threading
import time
from pathlib import Path


class Game:
    """One player whose game keeps being killed."""

    def __init__(self, binary, folder, seed):
        self.binary = binary
        self.folder = folder
        self.save = folder / "GameSaves" / "ActiveSave.json"
        self.random = random.Random(seed)
        self.player = None  # the save's id, once one has been reported as saved
        self.played = 0     # seconds, at least

    def start(self):
        return subprocess.Popen([self.binary, "--control", "--headless", "--data", self.folder], text=True,
                                stdin=subprocess.PIPE, stdout=subprocess.PIPE, stderr=subprocess.DEVNULL)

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

    def play_and_kill(self):
        process = self.start()
        killer = threading.Timer(self.random.uniform(0, 0.8), process.kill)
        killer.start()
        try:
            # Loading takes some seconds of the game's own time.
            commands = ["advance 8"] + [f"advance {self.random.uniform(0, 3):.2f}", "save", "save", "save"] * 200
            for command in commands:
                if self.random.random() < 0.1:
                    self.fill_disk()
                process.stdin.write(command + "\n")
                process.stdin.flush()
                answer = process.stdout.readline()
                if not answer.endswith("\n"):
                    break
                answer = json.loads(answer)
                if command == "save" and answer["ok"]:
                    self.note_saved()
                else:
                    assert answer["ok"] or "No space left" in answer["error"], f"{command}: {answer}"
        except BrokenPipeError:
            pass
        finally:
            process.kill()
            process.wait()
            killer.cancel()
        self.check("after the kill")

    def play_and_close(self):
        process = self.start()
        process.communicate("advance 8\nadvance 1\nquit\n")
        assert process.returncode == 0, f"the game ended with {process.returncode}"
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
        game = Game(options.binary, folder, options.seed + number)
        try:
            while not failures:
                with lock:
                    if next(kills, None) is None:
                        break
                game.play_and_kill()
                if game.random.random() < 0.3:
                    game.play_and_close()
            shutil.rmtree(folder)
        except Exception as error:  # every game reports its own, the folder stays for a look
            failures.append(f"{folder}: {type(error).__name__}: {error}")

    players = [threading.Thread(target=run, args=[number]) for number in range(options.games)]
    for player in players:
        player.start()
    for player in players:
        player.join()
    print("\n".join(failures) or f"{options.kills} kills, nothing lost")
    sys.exit(bool(failures))


if __name__ == "__main__":
    main()

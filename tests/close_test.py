#!/usr/bin/env python3
"""Closes the real game in every way a player can. Each time the whole play must be in the save."""
import json
import signal
import subprocess
import sys
import tempfile
import time
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from game_client import Game

PLAYED = 20  # seconds


def end_by_signal(number):
    return lambda game: game.process.send_signal(number)


WAYS = {
    "quit": lambda game: game.quit(),
    "the end of the commands": lambda game: game.process.stdin.close(),
    "a signal to end": end_by_signal(signal.SIGTERM),
    "the keyboard": end_by_signal(signal.SIGINT),
    "a closed terminal": end_by_signal(signal.SIGHUP),
}


def read(folder):
    return json.loads((Path(folder) / "GameSaves" / "ActiveSave.json").read_text())["model"]


def play_and_close(binary, way):
    with tempfile.TemporaryDirectory() as folder:
        players = set()
        for run in (1, 2):
            with Game(binary, folder) as game:
                game.enter()
                game.advance(PLAYED)
                WAYS[way](game)
                assert game.process.wait(60) == 0, f"{way}: the game ended with {game.process.returncode}"
            save = read(folder)
            played = save["AnalyticsModel"]["TotalTimePlayed"]
            assert played >= run * (PLAYED - 1), f"{way}: {played} s are saved of {run * PLAYED}"
            players.add(save["id"])
        assert len(players) == 1, f"{way}: the second run has begun a new game"


def end_in_real_time(binary):
    """The same without control mode, where the clock runs by itself."""
    with tempfile.TemporaryDirectory() as folder:
        with subprocess.Popen([binary, "--headless", "--data", folder], stderr=subprocess.DEVNULL) as process:
            while not (Path(folder) / "GameSaves" / "ActiveSave.json").exists():
                assert process.poll() is None, f"the game ended by itself with {process.returncode}"
                time.sleep(0.1)
            time.sleep(3)
            process.terminate()
            assert process.wait(60) == 0, f"the game ended with {process.returncode}"
        assert read(folder)["AnalyticsModel"]["TotalTimePlayed"] >= 2, "the last seconds are lost"


def main():
    binary = sys.argv[1]
    with ThreadPoolExecutor() as pool:
        runs = [pool.submit(play_and_close, binary, way) for way in WAYS] + [pool.submit(end_in_real_time, binary)]
        for run in runs:
            run.result()


if __name__ == "__main__":
    main()

#!/usr/bin/env python3
"""Lets a machine sleep with the real game open, or wake with a wrong date: the crews' work of that time is paid."""
import json
import os
import shutil
import subprocess
import sys
import tempfile
import time
from datetime import datetime
from pathlib import Path

from game_client import Game

NIGHT = 8 * 3600
BEFORE_1980 = -50 * 365 * 24 * 3600


def read(save):
    return json.loads(save.read_text())["model"]


def leave_crews_at_work(binary, folder):
    (folder / "control-calendar").write_text(str(round((datetime.utcnow() - datetime.min).total_seconds()) * 10**7))
    with Game(binary, folder) as game:
        game.skip_guide()
        game.option("SkipMissions 8")
        game.option("OpenAllFloors")
        game.close()


def wait_for_save(game, save, before):
    """A busy disk may take seconds."""
    while save.stat().st_mtime_ns == before:
        assert game.poll() is None, f"the game ended by itself with {game.returncode}"
        time.sleep(0.1)


def run(binary, clock, shifts):
    """Plays in real time while the machine's date is so many seconds off, one after the other. Returns what is owed."""
    with tempfile.TemporaryDirectory() as name:
        folder = Path(name)
        leave_crews_at_work(binary, folder)
        save, shift = folder / "GameSaves" / "ActiveSave.json", folder / "shift"
        written = save.stat().st_mtime_ns
        shift.write_text(str(shifts[0]))
        preloaded = shutil.copy(clock, folder)  # the loader takes no path with a space
        environment = {**os.environ, "LD_PRELOAD": preloaded, "SHIFTED_CLOCK": str(shift)}
        with subprocess.Popen([binary, "--headless", "--logos-since", "1", "--data", folder], env=environment) as game:
            wait_for_save(game, save, written)  # until the game is there
            for seconds in shifts[1:]:
                time.sleep(1)
                written = save.stat().st_mtime_ns
                shift.write_text(str(seconds))
                wait_for_save(game, save, written)  # it saves before it counts what was missed
            time.sleep(1)
            game.terminate()
        owed = read(save)["gameInfoModelsList"][0].get("owedIdleReward")
        return owed and owed["seconds"]


def main():
    binary, clock = sys.argv[1:]
    slept = run(binary, clock, [0, NIGHT])
    assert slept and NIGHT <= slept < NIGHT + 300, f"{slept} s are owed for a night with the game open"
    corrected = run(binary, clock, [BEFORE_1980, NIGHT])
    assert corrected and corrected >= NIGHT, f"{corrected} s are owed after a start with a wrong date"


if __name__ == "__main__":
    main()

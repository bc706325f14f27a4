#!/usr/bin/env python3
"""Starts the real game with saves of which one value is odd, each in a process of its own, and plays a minute.

Whatever the value is, the player gets into a hangar and plays on: no crash, no endless wait, no memory without end.
Each odd value is named by its place, which --only repeats: odd_saves.py GAME --only "gameInfoModelsList.0.Level = -1".
"""
import argparse
import json
import random
import subprocess
import sys
import tempfile
import threading
import time
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

sys.path.append(str(Path(__file__).parent.parent / "tests"))
from game_client import Game, Refused  # noqa: E402

NUMBERS = [0, -1, 1, 7, 100, 2**31 - 1, -2**31, 2**63 - 1, -2**63, 0.5, 1e30, float("inf"), -float("inf")]
ODD = {
    bool: [7, "yes"],
    int: NUMBERS + ["many", []],
    float: NUMBERS + ["many", []],
    str: ["", "nonsense", "System.Int32|2147483647", "System.Int32|-1", 7],
    list: [[], [7], {}],
    dict: [{}, [], 7],
}
SEASON = 1000   # the planet of every season's hangars
PATIENCE = 120  # seconds for a whole run; a damaged save must not make the game slow either
MEMORY = 1500   # MB, with the sanitizers too


def save_file(folder):
    return Path(folder) / "GameSaves" / "ActiveSave.json"


def enter(game):
    """Until the player sees his hangar, or what his last launch has brought."""
    for _ in range(40):
        if game.has("PersistentUI") or game.has("EndGame"):
            return
        game.advance(0.25)
    raise RuntimeError("the player is asked what to do" if game.has("StartFailed") else "the logo stays for ever")


EVERYWHERE = """
SkipMissions 12, Coins 1e15, HardCurrency 5000, UnlockAllHangars, OpenAllFloors, LevelUpEverything 30, LeaderCards 50,
Batteries 3, BuyEveryResearch 2, CommonLootBox, CompleteDailyMissions, Water 500, FreeSpins, DropPickups 5,
StartIncident Fire, TriggerDynamicEvent, EnterSeason, BuildSeasonSteps 2, FinishSeasonHangars 1, BuildSeasonSteps 2,
UnlockSeasonPass
""".replace("\n", " ").split(",")


def rich_save(binary):
    """The save of a player who has been everywhere, the season before this one included."""
    with tempfile.TemporaryDirectory() as folder:
        with Game(binary, folder) as game:
            game.skip_guide()
            for option in EVERYWHERE:
                game.option(option.strip())
                game.advance(1)
            game.away(3000)
            game.advance(2)
            game.close()
        save = json.loads(save_file(folder).read_text())
    model = save["model"]
    session, season = model["GameSessionModel"], model["SeasonEventModel"]
    session["BoostRouletteModel"]["pendingRewards"] = [{"currency": {"type": 1, "amount": 5}}]
    season["history"] = [{**season["current"], "seasonId": "frost_first", "currentCurrency": {}, "totalCurrency": {}}]
    season["closed"] = json.loads(json.dumps({
        "season": {**season["current"], "seasonId": "frost_last"}, "coins": model["PlayerModel"]["SeasonSoftCurrency"],
        "hangars": [hangar for hangar in model["gameInfoModelsList"] if hangar["HangarId"]["planet"] == SEASON],
        "leader": "super_worker_01"}))
    # A season's hangar first, so that its values are tried as well as those of a usual one.
    model["gameInfoModelsList"].sort(key=lambda hangar: -hangar["HangarId"]["planet"])
    return save


def places(value, path=()):
    """Every value of the document; of long lists the first two entries."""
    if path:
        yield path, value
    entries = value.items() if isinstance(value, dict) else enumerate(value[:2]) if isinstance(value, list) else ()
    for key, entry in entries:
        yield from places(entry, (*path, key))


def change(save, path, value):
    """A copy with one other value."""
    copy = json.loads(json.dumps(save))
    record = copy["model"]
    for key in path[:-1]:
        record = record[key]
    record[path[-1]] = value
    return copy


def play(binary, save, log):
    with tempfile.TemporaryDirectory() as folder:
        save_file(folder).parent.mkdir()
        save_file(folder).write_text(json.dumps(save))
        with Game(binary, folder, log=log) as game:
            alarm = threading.Timer(PATIENCE, game.process.kill)
            alarm.start()
            try:
                enter(game)
                game.advance(20)
                game.away(7200)
                game.advance(20)
                game.accepts("tap", "idle_reward/Collect")
                game.advance(20)
                if game.accepts("option", "EnterSeason"):
                    game.advance(20)
                game.save()
                if (used := game.memory()["peakMB"]) > MEMORY:
                    raise RuntimeError(f"the game takes {used} MB")
                game.close()
            finally:
                alarm.cancel()


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("binary")
    parser.add_argument("--count", type=int, help="so many, drawn by chance; all without it")
    parser.add_argument("--seed", type=int, default=int(time.time()))
    parser.add_argument("--jobs", type=int, default=4)
    parser.add_argument("--only", help="those whose names begin so")
    parser.add_argument("--errors", action="store_true", help="show the log's errors too")
    options = parser.parse_args()
    print(f"seed {options.seed}")

    save = rich_save(options.binary)
    cases = {}
    for path, old in places(save["model"]):
        for odd in [not old] if isinstance(old, bool) else []:
            cases[f"{'.'.join(map(str, path))} = {json.dumps(odd)}"] = (path, odd)
        for odd in ODD[type(old)]:
            if odd != old:
                cases[f"{'.'.join(map(str, path))} = {json.dumps(odd)}"] = (path, odd)
    names = [name for name in cases if name.startswith(options.only or "")]
    if options.count:
        names = random.Random(options.seed).sample(names, min(options.count, len(names)))

    failures = []

    def run(name):
        with tempfile.TemporaryFile("w+") as log:
            problem = None
            try:
                play(options.binary, change(save, *cases[name]), log)
            except (RuntimeError, Refused, OSError) as error:
                problem = error
            log.seek(0)
            lines = log.read().splitlines()
            if problem:
                failures.append(name)
                print("\n    ".join([f"{name}: {problem}", *lines[-8:]]), flush=True)
            elif options.errors and (errors := [line for line in lines if "rror" in line]):
                print("\n    ".join([f"{name}:", *errors[:5]]), flush=True)

    with ThreadPoolExecutor(options.jobs) as pool:
        list(pool.map(run, names))
    print(f"{len(names)} saves, {len(failures)} of them harm")
    sys.exit(bool(failures))


if __name__ == "__main__":
    main()

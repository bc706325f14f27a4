#!/usr/bin/env python3
"""Taps at random through late states of the real game, leaves it for days, sets the clock, closes it and comes back.

Every other seed plays with a server that lies. Nothing of that may crash the game; with the sanitizers' build it also
tells of memory that is used wrongly. A run that fails prints the commands that led there, for control mode:
restless_player.py GAME [--first SEED] [--runs N] [--saves FOLDER...]
The folders are those of other players, such as bench/weeks.py leaves: each run goes on from one of them.
"""
import argparse
import contextlib
import random
import shutil
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

sys.path.append(str(Path(__file__).parent.parent / "tests"))
from game_client import Game  # noqa: E402
from lying_server import LyingServer  # noqa: E402

VISITS = 3
START = ["Coins 1e15", "HardCurrency 5000", "UnlockAllHangars"]
EVENTS = """
EnterSeason, ShowSeason, BuildSeasonSteps 2, FinishSeasonHangars 1, UnlockSeasonPass, NextSeason, SkipCurrentObjective,
SkipMissions 1, OpenAllFloors, LeaderCards 50, Boost, Batteries 3, BringDog, BringGift, DropPickups 5, FreeSpins,
StartIncident Fire, StartIncident Party, StartIncident Gravity, StartIncident BrokenElevator,
StartIncident ElectricalSurge, CommonLootBox, Epic1LootBox, EndDailyOffers, ResetOffers, AdvanceDailyRewards,
CompleteDailyMissions, EndMissionWaits, BuyEveryResearch 2, ShowAd, DeclineAd, Reload, SaveState 1, LoadState 1
""".replace("\n", " ").split(",")
HOURS = [-9000, -300, -24, -1, 1, 24, 300, 9000]  # what a clock may be off; a season takes 336


def buttons(game):
    """The paths of all that can be tapped, but for the question whether to leave."""
    path = []
    for element in game.tree()["objects"]:
        path = path[:element["depth"]] + [element["name"]]
        if element.get("usable") and "QuitGameUI" not in path:
            yield "/".join(path[-4:])


def act(game, chance):
    """One of the things that players do, and the moment until the next."""
    kind = chance.random()
    if kind < 0.1:
        yield "back"
    elif kind < 0.15:
        yield f"away {chance.choice([30, 600, 90000, 700000])}"
    elif kind < 0.17:
        yield f"option MoveClock {chance.choice(HOURS)}"
    elif kind < 0.3:
        yield f"option {chance.choice(EVENTS)}"
    elif within_reach := list(buttons(game)):
        yield f"tap {chance.choice(within_reach)}"
    yield f"advance {chance.choice([0.05, 0.1, 0.5, 1.5, 10])}"


def play(binary, seed, steps, saves):
    """What went wrong, or nothing."""
    chance = random.Random(seed)
    commands = []
    with (tempfile.TemporaryDirectory() as folder, tempfile.TemporaryFile("w+") as log,
          LyingServer(seed) if seed % 2 else contextlib.nullcontext() as server):
        options = ["--seed", str(seed), *(["--server", server.address] if server else [])]
        if saves:
            shutil.copytree(saves[seed % len(saves)], folder, dirs_exist_ok=True)
            commands.append(f"# from {saves[seed % len(saves)]}")
        try:
            for visit in range(VISITS):
                with Game(binary, folder, *options, log=log) as game:
                    commands.append(f"# visit {visit + 1}")
                    if visit == 0 and not saves:
                        game.skip_guide()
                        for option in [f"SkipMissions {chance.choice([2, 7, 11, 25])}", *START]:
                            game.option(option)
                    game.advance(3)
                    for _ in range(steps // VISITS):
                        for command in act(game, chance):
                            commands.append(command)
                            game.accepts(command)
                    if chance.random() < 0.8:
                        game.close()  # else it is killed
        except (RuntimeError, OSError) as error:
            log.seek(0)
            report = [line for line in log if not line.startswith(("warning:", "info:"))]
            return "\n".join([f"Seed {seed}: {error}", *commands[-30:], "".join(report[-60:])])
    return None


def main():
    arguments = argparse.ArgumentParser()
    arguments.add_argument("game")
    arguments.add_argument("--first", type=int, default=1, metavar="SEED")
    arguments.add_argument("--runs", type=int, default=4)
    arguments.add_argument("--steps", type=int, default=300)
    arguments.add_argument("--jobs", type=int, default=4)
    arguments.add_argument("--saves", nargs="*", default=[], metavar="FOLDER")
    chosen = arguments.parse_args()
    seeds = range(chosen.first, chosen.first + chosen.runs)
    with ThreadPoolExecutor(chosen.jobs) as pool:
        runs = pool.map(lambda seed: play(chosen.game, seed, chosen.steps, chosen.saves), seeds)
        failures = [one for one in runs if one]
    print("\n\n".join(failures) or f"{chosen.runs} restless players had their way.")
    sys.exit(bool(failures))


main()

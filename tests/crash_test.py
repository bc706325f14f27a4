#!/usr/bin/env python3
"""Crashes the real game. Each time a file must be left that says what happened, in what version, and where."""
import signal
import sys
import tempfile
from pathlib import Path

from game_client import Game

KEPT = 5


def crash(binary, folder, way):
    with Game(binary, folder) as game:
        game.enter()
        way(game)
        return game.process.wait(60)


def force(game):
    game.process.stdin.write("option ForceCrash\n")
    game.process.stdin.flush()


def main(binary):
    with tempfile.TemporaryDirectory() as folder:
        reports = Path(folder) / "crashes"
        reports.mkdir()
        for day in range(1, KEPT + 2):
            (reports / f"2020-01-0{day} 00.00.00.txt").write_text("an old one")
        ways = {
            "SIGABRT": (force, "devtools::"),
            "SIGSEGV": (lambda game: game.process.send_signal(signal.SIGSEGV), "engine::Application::"),
        }
        for name, (way, where) in ways.items():
            code = crash(binary, folder, way)
            assert code == -getattr(signal, name), f"the game ended with {code}, not by {name}"
            newest = max(reports.iterdir()).read_text()
            for expected in (name, "game_version: ", "loaded_version: ", "internet_connection: True", "build: ",
                             "The last lines of the log:", where, "main\n"):
                assert expected in newest, f"{name}: the report lacks {expected!r}:\n{newest}"
            assert len(list(reports.iterdir())) == KEPT, "old reports are kept"


main(sys.argv[1])

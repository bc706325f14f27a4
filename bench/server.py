#!/usr/bin/env python3
"""Prints how many saves and loads a second one and two servers over one database carry on this machine, and how often
players would call.

usage: bench/server.py GAME    (the game's program; ./serve --set-up comes first)"""

import concurrent.futures
import gzip
import http.client
import os
import secrets
import sys
import tempfile
import time
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parent.parent / "tests"))

from game_client import Game  # noqa: E402
from server_test import Database, Player, Service  # noqa: E402

PROCESSES = 8
CALLERS = 8  # in each
SECONDS = 6
CALLS_OF_A_PLAYER = 100  # more a minute aren't allowed
SAVE = gzip.compress(secrets.token_bytes(40 << 10))  # as large as that of a late game


def call_for_a_while(port):
    """Each call saves or loads for another player. Gives how many were answered in a second."""
    players = [Player(port=port) for _ in range(5)]
    connection = http.client.HTTPConnection("127.0.0.1", port, timeout=30)
    calls, begun = 0, time.monotonic()
    while time.monotonic() < begun + SECONDS and calls < len(players) * CALLS_OF_A_PLAYER:
        player = players[calls // 2 % len(players)]
        method, body = ("GET", None) if calls % 2 else ("PUT", SAVE)
        connection.request(method, player.save, body, {"X-Parse-Session-Token": player.session})
        answer = connection.getresponse()
        answer.read()
        assert answer.status == 200, answer.status
        calls += 1
    return calls / (time.monotonic() - begun)


def call_together(port):
    with concurrent.futures.ThreadPoolExecutor(CALLERS) as pool:
        return sum(pool.map(call_for_a_while, CALLERS * [port]))


def carried_by(count, folder):
    address = Database.make()
    services = [Service(f"{folder}/{count}{i}", DATABASE=address) for i in range(count)]
    with concurrent.futures.ProcessPoolExecutor(PROCESSES) as pool:
        rate = sum(pool.map(call_together, [services[i % count].port for i in range(PROCESSES)]))
    for service in services:
        service.stop()
    return rate


def calls_a_minute(program, folder):
    """Of somebody who plays and has friends. Its half an hour is over within the minute for which calls are counted."""
    minutes = 30
    service = Service(f"{folder}/played")
    with Game(program, f"{folder}/game", "--server", f"http://127.0.0.1:{service.port}") as game:
        game.skip_guide()
        game.option("JoinFriends", "Anna")
        for _ in range(minutes * 60):
            game.advance(1)
            time.sleep(0.005)
    counted = Database.ask(service.database, """select sum(amount) from game.spent
        where what like 'objects %' or what like '^functions_/ account %'""")
    service.stop()
    return int(counted) / minutes


def main(program):
    Database.start(keeps=True)
    try:
        with tempfile.TemporaryDirectory() as folder:
            os.chmod(folder, 0o711)
            for count, name in (1, "one server"), (2, "two servers"):
                print(f"{name}: {carried_by(count, folder):.0f} saves and loads a second")
            calls = calls_a_minute(program, folder)
            print(f"a player calls {calls:.1f} times a minute")
            for players in 1000, 10000, 100000:
                print(f"{players:,} who play at once: {players * calls / 60:,.0f} calls a second")
    finally:
        Database.stop()


if __name__ == "__main__":
    main(*sys.argv[1:])

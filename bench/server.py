#!/usr/bin/env python3
"""Prints how many saves and loads a second one and two servers over one database carry on this machine, and how often
players would call.

usage: bench/server.py GAME    (the game's program; ./serve --set-up comes first)"""

import concurrent.futures
import contextlib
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
CALLERS = 4  # in each
PLAYERS = 25  # for each
SECONDS = 5
CALLS_OF_A_PLAYER = 100  # more a minute aren't allowed
SAVE = gzip.compress(secrets.token_bytes(40 << 10))  # as large as that of a late game


def work_of(word):
    """The seconds of processor time of all programs with that word in their command."""
    ticks = 0
    for process in Path("/proc").glob("[0-9]*"):
        with contextlib.suppress(OSError):  # it has ended
            if word.encode() in (process / "cmdline").read_bytes():
                ticks += sum(map(int, (process / "stat").read_text().rsplit(")", 1)[1].split()[11:13]))
    return ticks / os.sysconf("SC_CLK_TCK")


def call_for_a_while(port, players):
    """Each call saves or loads for another player. Gives how many were answered, and how many of them in a second."""
    connection = http.client.HTTPConnection("127.0.0.1", port, timeout=30)
    calls, begun = 0, time.monotonic()
    while time.monotonic() < begun + SECONDS and calls < len(players) * CALLS_OF_A_PLAYER:
        save, session = players[calls // 2 % len(players)]
        method, body = ("GET", None) if calls % 2 else ("PUT", SAVE)
        connection.request(method, save, body, {"X-Parse-Session-Token": session})
        answer = connection.getresponse()
        answer.read()
        assert answer.status == 200, answer.status
        calls += 1
    return calls, calls / (time.monotonic() - begun)


def add(results):
    return [sum(numbers) for numbers in zip(*results)]


def call_together(port, players):
    with concurrent.futures.ThreadPoolExecutor(CALLERS) as pool:
        return add(pool.map(lambda i: call_for_a_while(port, players[i::CALLERS]), range(CALLERS)))


def sign_in(port):
    player = Player(port=port)
    return player.save, player.session


def carried_by(count, folder):
    address = Database.make()
    services = [Service(f"{folder}/{count}{i}", DATABASE=address) for i in range(count)]
    ports = [services[i % count].port for i in range(PROCESSES)]
    with concurrent.futures.ThreadPoolExecutor(CALLERS) as pool:
        players = list(pool.map(sign_in, PLAYERS * ports))
    programs = f"server.js\0{folder}", address.split("/")[3].split("?")[0]
    before = [work_of(program) for program in programs]
    with concurrent.futures.ProcessPoolExecutor(PROCESSES) as pool:
        calls, rate = add(pool.map(call_together, ports, [players[i::PROCESSES] for i in range(PROCESSES)]))
    own, databases = [(work_of(program) - begun) / calls * 1000 for program, begun in zip(programs, before)]
    for service in services:
        service.stop()
    return f"{rate:.0f} saves and loads a second; each takes {own:.1f} ms of a core, and the database's {databases:.1f} ms"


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
                print(f"{name}: {carried_by(count, folder)}")
            calls = calls_a_minute(program, folder)
            print(f"a player calls {calls:.1f} times a minute")
            for players in 1000, 10000, 100000:
                print(f"{players:,} who play at once: {players * calls / 60:,.0f} calls a second")
    finally:
        Database.stop()


if __name__ == "__main__":
    main(*sys.argv[1:])

#!/usr/bin/env python3
"""Starts the game's server in a folder of its own and attacks it: nobody reads or writes what isn't his, and nobody
stops it for the others. Then two devices play with it.

usage: server_test.py [GAME]    (the game's program; without it nobody plays)"""

import base64
import concurrent.futures
import contextlib
import gzip
import hashlib
import http.client
import json
import os
import secrets
import shutil
import signal
import socket
import subprocess
import sys
import tempfile
import time
import unittest
from pathlib import Path

from game_client import Game

HOUSE = Path(__file__).resolve().parent.parent
VERSION = hashlib.sha256((HOUSE / "server/package-lock.json").read_bytes()).hexdigest()[:12]
LIBRARIES = (Path("/var/cache/cobaltline-server") / VERSION if os.getuid() == 0 else HOUSE / "server") / "node_modules"

POSTGRES = max(Path("/usr/lib/postgresql").glob("*/bin"), default=None)
MEMORY = next((disk for disk in ["/dev/shm"] if os.access(disk, os.W_OK) and shutil.disk_usage(disk).free > 1 << 30), None)
AS_POSTGRES = ["setpriv", "--reuid=postgres", "--regid=postgres", "--clear-groups"] if os.getuid() == 0 else []


class Database:
    """One PostgreSQL for all tests, and in it a database for each server. Nothing has to last there, so it doesn't wait
    for the disk unless it is told to."""

    @classmethod
    def start(cls, keeps=False):
        cls.folder = tempfile.TemporaryDirectory(prefix="db")
        if AS_POSTGRES:
            shutil.chown(cls.folder.name, "postgres")
        cls.run("initdb", "-D", cls.folder.name, "-U", "game", "-A", "trust", "-E", "UTF8", "--no-sync", "--no-instructions")
        cls.control("start", "-l", f"{cls.folder.name}/log", "-o", f"{'' if keeps else '-F'} -c listen_addresses='' -k {cls.folder.name}")
        # No server's own database knows his name.
        cls.run("createuser", "-s", "-h", cls.folder.name, "-U", "game", "owner")

    @classmethod
    def stop(cls):
        cls.control("stop", "-m", "immediate")
        cls.folder.cleanup()

    @classmethod
    def control(cls, *command):
        cls.run("pg_ctl", "-D", cls.folder.name, "-w", "-s", *command)

    @staticmethod
    def run(program, *options):
        return subprocess.run([*AS_POSTGRES, POSTGRES / program, *options], check=True, stdout=subprocess.PIPE, text=True,
                              cwd="/").stdout

    @staticmethod
    def name_in(address):
        return address.split("/")[3].split("?")[0]

    @classmethod
    def make(cls):
        """Its address."""
        name = f"test{secrets.token_hex(4)}"
        cls.run("createdb", "-h", cls.folder.name, "-U", "game", name)
        return f"postgres://owner@localhost/{name}?host={cls.folder.name}"

    @classmethod
    def ask(cls, address, query):
        return cls.run("psql", "-At", "-h", cls.folder.name, "-U", "game", "-c", query,
                       cls.name_in(address)).strip()

    @classmethod
    def copy(cls, address):
        """The file."""
        file = f"{cls.folder.name}/{secrets.token_hex(4)}.dump"
        cls.run("pg_dump", "-Fc", "-h", cls.folder.name, "-U", "game", "-f", file, cls.name_in(address))
        return file

    @classmethod
    @contextlib.contextmanager
    def locked(cls, address, what):
        with subprocess.Popen([*AS_POSTGRES, POSTGRES / "psql", "-Atq", "-h", cls.folder.name, "-U", "game",
                               cls.name_in(address)], stdin=subprocess.PIPE, stdout=subprocess.PIPE,
                              text=True, cwd="/") as session:
            session.stdin.write(f"begin; lock table {what} mode; select 'held';\n")
            session.stdin.flush()
            assert session.stdout.readline() == "held\n"
            yield


def setUpModule(servers=2):
    Database.start()
    Server.start(servers)


def tearDownModule():
    for service in [Server.service, *Server.others]:
        service.stop()
    print(Server.read_log(), file=sys.stderr)
    Server.log.close()
    Server.folder.cleanup()
    Database.stop()


def free_port():
    """None of those that the system lends to calls, one of which may have it by the time the server starts."""
    while True:
        with socket.socket() as probe, contextlib.suppress(OSError):
            probe.bind(("127.0.0.1", 20000 + secrets.randbelow(12000)))
            return probe.getsockname()[1]


def call(method, path, body=None, session=None, port=None, **headers):
    """The status and the answer: JSON where it is some, else bytes."""
    connection = http.client.HTTPConnection("127.0.0.1", port or Server.service.port, timeout=30)
    sent = {"X-Parse-Application-Id": "cobaltline", **{name.replace("_", "-"): value for name, value in headers.items()}}
    if session:
        sent["X-Parse-Session-Token"] = session
    if isinstance(body, dict):
        body = json.dumps(body)
        sent["Content-Type"] = "application/json"
    connection.putrequest(method, path, skip_accept_encoding=True)
    data = (body or "").encode() if not isinstance(body, bytes) else body
    for name, value in {**sent, "Content-Length": str(len(data))}.items():
        connection.putheader(name, value)
    connection.endheaders(data)
    response = connection.getresponse()
    answer = response.read()
    connection.close()
    try:
        return response.status, json.loads(answer)
    except ValueError:
        return response.status, answer


class Player:
    def __init__(self, secret=None, **headers):
        self.secret = secret or secrets.token_hex(32)
        self.key = self.key_of(self.secret)
        self.status, answer = call("POST", "/services/users", {"authData": {"device": self.key}}, **headers)
        self.id, self.session = answer["objectId"], answer["sessionToken"]
        self.save = f"/objects/user/{self.id}/CloudSave_{self.id}.json.gzip"

    @staticmethod
    def key_of(secret):
        return {"id": hashlib.sha256(secret.encode()).hexdigest(), "secret": secret}

    def call(self, method, path, body=None, **headers):
        return call(method, path, body, self.session, **headers)

    def ask(self, function, **parameters):
        return self.call("POST", f"/services/functions/{function}", parameters)


def packed(text):
    return gzip.compress(text.encode())


def wait_for(condition, seconds=60):
    until = time.monotonic() + seconds
    while not (found := condition()):
        assert time.monotonic() < until, "it hasn't come"
        time.sleep(0.05)
    return found


class Service:
    """One run of ./serve, with a database of the tests unless it is told to use its own."""

    def __init__(self, data, own_database=False, log=None, port=None, **environment):
        self.port = port or free_port()
        if not own_database:
            environment.setdefault("DATABASE", Database.make())
        self.database = environment.get("DATABASE")
        self.process = subprocess.Popen([HOUSE / "serve", data, str(self.port)], stdout=subprocess.PIPE, stderr=log,
                                        text=True, env={**os.environ, **environment})
        if "ready" not in self.process.stdout.readline():
            self.process.communicate()
            raise RuntimeError(f"the server doesn't start: {log.seek(0) or log.read() if log else ''}")

    def stop(self):
        if self.process.stdout.closed:
            return
        self.process.send_signal(signal.SIGTERM)
        assert self.process.wait(30) == 0
        self.process.stdout.close()


class Server(unittest.TestCase):
    game = None  # the program

    @classmethod
    def start(cls, servers):
        """For all tests that don't need one of their own: side by side over one database."""
        cls.folder = tempfile.TemporaryDirectory()
        os.chmod(cls.folder.name, 0o711)  # the database runs as another user than root
        cls.data = Path(cls.folder.name) / "1"
        cls.log = tempfile.TemporaryFile("a+")
        database = Database.make()
        start = lambda proxy: Service(f"{cls.folder.name}/{proxy or 2}", log=cls.log,
                                      DATABASE=database, PROXY=proxy, EVENTS_MB="1", TRANSFER_SECONDS="2")
        with concurrent.futures.ThreadPoolExecutor(2) as pool:  # also in an empty database
            cls.service, *cls.others = pool.map(start, ["1", ""][:servers])
        cls.anna, cls.ben = Player(), Player()

    @classmethod
    def read_log(cls):
        cls.log.seek(0)
        return cls.log.read()

    def test_a_device_is_its_player(self):
        again = Player(self.anna.secret)
        self.assertEqual((again.status, again.id), (200, self.anna.id))
        self.assertNotEqual(self.ben.id, self.anna.id)
        forged = {"id": self.anna.key["id"], "secret": secrets.token_hex(32)}
        for sign_in in [{"authData": {"device": forged}}, {"authData": {"device": {"id": forged["id"]}}},
                        {"authData": {"anonymous": {"id": "x"}}}, {"username": "x", "password": "y"},
                        {"authData": {"device": Player.key_of(secrets.token_hex(32))}, "email": "x@example.com"}]:
            status, answer = call("POST", "/services/users", sign_in)
            self.assertGreaterEqual(status, 400, (sign_in, answer))

    def test_a_save_comes_back_with_all_that_is_known_of_it(self):
        keys = [["Device Id", "phone"], ["Upload", "1"]]
        player = Player()
        status, first = player.call("PUT", player.save, packed("one"), X_Expected="0",
                                    X_Keys=base64.b64encode(json.dumps(keys).encode()).decode())
        self.assertEqual((status, first["keys"]), (200, keys))
        self.assertEqual(player.call("GET", player.save, Accept="application/json"), (200, first))
        self.assertEqual(gzip.decompress(player.call("GET", player.save)[1]), b"one")
        self.assertEqual(player.call("DELETE", player.save)[0], 200)
        self.assertEqual(player.call("GET", player.save)[0], 404)
        # What is gone stays gone for whoever still knows it.
        self.assertEqual(player.call("PUT", player.save, packed("two"), X_Expected=str(first["updated"]))[0], 412)

    def test_of_those_who_write_at_once_one_wins(self):
        player = Player()
        expected = 0
        with concurrent.futures.ThreadPoolExecutor(4) as pool:
            for _ in range(10):
                write = lambda i: player.call("PUT", player.save, packed(str(i)), X_Expected=str(expected))
                answers = list(pool.map(write, range(4)))
                self.assertEqual(sorted(status for status, _ in answers), [200] + 3 * [412])
                updated = next(answer["updated"] for status, answer in answers if status == 200)
                self.assertGreater(updated, expected)
                expected = updated

    def test_what_is_not_his_does_not_exist_for_him(self):
        self.anna.call("PUT", self.anna.save, packed("anna's"))
        for session in [self.ben.session, None, "r:" + 32 * "0", "' or 1=1 --"]:
            for method in ["GET", "PUT", "DELETE"]:
                status, _ = call(method, self.anna.save, packed("ben's") if method == "PUT" else None, session)
                self.assertIn(status, [401, 404], (method, session))
        for path in [f"/objects/user/{self.ben.id}/../{self.anna.id}/CloudSave_{self.anna.id}.json.gzip",
                     f"/objects/user/{self.ben.id}/..%2f{self.anna.id}%2fCloudSave_{self.anna.id}.json.gzip",
                     f"/objects//user/{self.anna.id}/CloudSave_{self.anna.id}.json.gzip", "/objects/keys.json"]:
            self.assertEqual(self.ben.call("GET", path)[0], 404, path)
        self.assertEqual(gzip.decompress(self.anna.call("GET", self.anna.save)[1]), b"anna's")

    def test_bad_objects_are_refused(self):
        player = Player()
        zero = base64.b64encode(json.dumps([["\0", "x"]]).encode()).decode()
        for status, body, headers in [
                (400, b"no gzip", {}), (400, packed("x"), {"X_Expected": "soon"}), (400, packed("x"), {"X_Keys": "e30="}),
                (400, packed("x"), {"X_Keys": zero}), (413, b"\x1f\x8b" + bytes(1100 << 10), {})]:
            self.assertEqual(player.call("PUT", player.save, body, **headers)[0], status)
        with concurrent.futures.ThreadPoolExecutor(4) as pool:  # also when many end together
            answers = pool.map(lambda i: player.call("PUT", player.save.replace("CloudSave", f"Other{i}"), packed("x"))[0],
                               range(30))
            self.assertEqual(sorted(answers), 20 * [200] + 10 * [507])
        large = packed(secrets.token_hex(800 << 10))
        discards = [self.ben.call("PUT", self.ben.save.replace("CloudSave", f"Backup_ConflictDiscard_{i}_CloudSave"),
                                  packed("x"))[0] for i in range(25)]
        discards += [self.ben.call("PUT", self.ben.save.replace("CloudSave", f"Backup_ConflictDiscard_9{i}_CloudSave"),
                                   large)[0] for i in range(6)]
        self.assertEqual(discards, 31 * [200])  # the oldest make room

    def test_the_rest_of_the_server_is_closed(self):
        for method, path, body in [
                ("GET", "/services/users", None), ("GET", f"/services/users/{self.anna.id}", None),
                ("PUT", f"/services/users/{self.anna.id}", {"username": "mine"}),
                ("DELETE", f"/services/users/{self.anna.id}", None), ("GET", "/services/sessions", None),
                ("POST", "/services/classes/Thing", {"a": 1}), ("GET", "/services/classes/_User", None),
                ("GET", "/services/schemas", None), ("POST", "/services/roles", {"name": "admin", "ACL": {}}),
                ("POST", "/services/installations", {"deviceType": "android"}), ("GET", "/services/serverInfo", None),
                ("POST", "/services/files/x.txt", b"x"), ("PUT", "/services/config", {"params": {"a": 1}}),
                ("POST", "/services/batch", {"requests": [{"method": "GET", "path": "/services/users"}]}),
                ("POST", "/services/loginAs", {"userId": self.anna.id}), ("GET", "/services//users", None),
                ("GET", "/services/users/me/../", None), ("POST", "/services/functions/shareAccount", {"secret": "x"})]:
            status, answer = self.ben.call(method, path, body)
            self.assertGreaterEqual(status, 400, (method, path, answer))
            self.assertLess(status, 500, (method, path, answer))
        status, _ = call("GET", "/services/users", X_Parse_Master_Key=secrets.token_hex(32))
        self.assertGreaterEqual(status, 400)

    def test_a_file_that_the_page_lacks_harms_nobody(self):
        self.assertEqual(call("GET", "/nothing.js")[0], 404)
        self.assertEqual(call("GET", "/services/health")[0], 200)

    def test_a_word_hands_the_account_over_once(self):
        status, _ = self.ben.ask("shareAccount", secret=self.anna.secret)
        self.assertEqual(status, 404)
        word = self.anna.ask("shareAccount", secret=self.anna.secret)[1]["result"]["word"]
        self.assertEqual(call("POST", "/services/functions/takeAccount", {"word": "AAAAAAAA"})[0], 404)
        typed = f" {word[:4].lower()}-{word[4:]} "
        status, answer = call("POST", "/services/functions/takeAccount", {"word": typed})
        self.assertEqual((status, answer), (200, {"result": {"secret": self.anna.secret}}))
        self.assertEqual(call("POST", "/services/functions/takeAccount", {"word": word})[0], 404)

    def test_the_owner_changes_remote_values(self):
        headers = dict(line.split(": ") for line in (self.data / "owner").read_text().splitlines())
        status, _ = call("PUT", "/services/config", {"params": {"idleRewardCap": "3600"}}, **headers)
        self.assertEqual(status, 200)
        self.assertEqual(call("GET", "/services/config")[1]["params"], {"idleRewardCap": "3600"})

    def test_events_are_taken_from_players_alone(self):
        good = {"event": "Login", "time": 1, "user_id": self.anna.id}
        self.assertEqual(self.anna.ask("putEvents", player={"user_buyer": "False"}, events=200 * [good])[0], 200)
        for session, player, events in [
                (None, {}, [good]), (self.anna.session, {}, 201 * [good]), (self.anna.session, {}, "Login"),
                (self.anna.session, {}, [{"event": {"$ne": 1}}]), (self.anna.session, {}, [{**good, "x": "y" * 500}]),
                (self.anna.session, {"a": []}, [good])]:
            status, _ = call("POST", "/services/functions/putEvents", {"player": player, "events": events}, session)
            self.assertIn(status, [400, 403, 404], events[0])

    def test_events_leave_room_for_saves(self):
        flood = 200 * [{f"p{i}": "x" * 90 for i in range(9)} | {"event": "E"}]
        put = lambda player, events: player.call("POST", "/services/functions/putEvents", {"player": {}, "events": events})
        self.assertEqual(put(self.ben, 200 * [{f"p{i}": "x" * 400 for i in range(9)} | {"event": "E"}])[0], 413)
        for _ in range(4):
            player = Player()
            answers = [put(player, flood) for _ in range(8)]
            self.assertEqual([answer["result"]["isKept"] for _, answer in answers], 5 * [True] + 3 * [False])
            again = Player(player.secret)  # another session of the same account
            self.assertEqual([put(again, flood)[0] for _ in range(4)], 2 * [200] + 2 * [429])
        size = "select pg_total_relation_size('game.event') + pg_total_relation_size('game.event_before')"
        self.assertLess(int(Database.ask(Server.service.database, size)), 2 << 20)
        self.assertEqual(player.call("PUT", player.save, packed("x"))[0], 200)

        few = {"player": {}, "events": [{"event": "E", "x": 300 * "x"} for _ in range(50)]}
        kept = [Player().call("POST", "/services/functions/putEvents", few, X_Forwarded_For=network)[1]["result"]["isKept"]
                for network in ["2001:db8:5::1", "2001:db8:5:9::1", "2001:db8:6::1"]]
        self.assertEqual(kept, [True, False, True])  # nor does one network push out what the others report

    def test_a_copy_at_work_holds_nobody_up(self):
        database = Server.service.database
        player = Player()
        flood = {"player": {}, "events": [{"event": "E", "x": secrets.token_hex(190)} for _ in range(200)]}
        with Database.locked(database, "game.object, game.event, game.event_before in access share"):
            Database.ask(database, "set statement_timeout = '5s';" + (HOUSE / "server/tables.sql").read_text())  # a start
            for _ in range(8):  # fills the room of events
                self.assertEqual(player.ask("putEvents", **flood), (200, {"result": {"isKept": True}}))
            self.assertEqual(player.call("PUT", player.save, packed("x"))[0], 200)

    def test_whoever_never_ends_is_cut_off(self):
        size = 1000000
        brings = Player(), f"PUT %s HTTP/1.1\r\nContent-Length: {size}", bytes(size // 10)
        takes = Player(), "GET %s HTTP/1.1", b""
        status = lambda player: player.call("GET", player.save, Accept="application/json")[0]
        for player, line, body in brings, takes:
            self.assertEqual(player.call("PUT", player.save, b"\x1f\x8b" + secrets.token_bytes(size))[0], 200)
            head = f"{line}\r\nHost: x\r\nX-Parse-Session-Token: {player.session}\r\n\r\n" % player.save
            for _ in range(8):
                connection = self.enterContext(socket.socket())
                connection.setsockopt(socket.SOL_SOCKET, socket.SO_RCVBUF, 2048)
                connection.setsockopt(socket.IPPROTO_TCP, socket.TCP_MAXSEG, 536)  # else the system takes all at once
                connection.connect(("127.0.0.1", Server.service.port))
                connection.sendall(head.encode() + body)
            wait_for(lambda: status(player) == 429, 10)
        self.assertEqual(Player().call("GET", player.save)[0], 404)  # others don't feel it
        for player, _, _ in brings, takes:
            wait_for(lambda: status(player) == 200, 10)

    def test_limits_hold_for_whole_networks(self):
        household = lambda i: {"X_Forwarded_For": f"2001:db8:1:2:{i:x}::{i:x}"}
        sign_in = {"authData": {"device": self.anna.key}}
        answers = [call("POST", "/services/users", sign_in, **household(i))[0] for i in range(1, 33)]
        self.assertEqual(answers, 30 * [200] + 2 * [429])
        for path in "/services//Users/", "/services/user%73":  # however it is written
            self.assertEqual(call("POST", path, sign_in, **household(99))[0], 429)
        self.assertEqual(call("POST", "/services/users", sign_in, X_Forwarded_For="2001:db8:1:3::1")[0], 200)
        Database.ask(Server.service.database, "update game.spent set ends = ends + interval '1 year'")  # a clock was ahead
        self.assertEqual(call("POST", "/services/users", sign_in, **household(99))[0], 200)
        self.assertIn("without X-Forwarded-For", self.read_log())  # as others have called

    def test_only_what_is_kept_uses_up_the_uploads_of_a_network(self):
        spend = lambda who, size: Database.ask(Server.service.database, f"select game.spend('uploads {who}', 86400, {size})")
        spend("2001:db8:7", (1 << 31) - 1)
        head = f"PUT {self.anna.save} HTTP/1.1\r\nHost: x\r\nX-Parse-Session-Token: {self.anna.session}\r\n" \
            "X-Forwarded-For: 2001:db8:7::1\r\nContent-Length: 1000000\r\nX-Keys: none\r\n\r\n"
        with socket.create_connection(("127.0.0.1", Server.service.port)) as connection:
            connection.sendall(head.encode())
            self.assertIn(b" 400 ", connection.recv(100))
        eve = Player()
        spend(eve.id, (1 << 28) - 10)  # of his own; what is refused counts there
        rubbish = [eve.call("PUT", eve.save, b"rubbish", X_Forwarded_For="2001:db8:7::1")[0] for _ in range(2)]
        self.assertEqual(rubbish, [400, 429])
        for status, address in (200, "2001:db8:7:8::1"), (429, "2001:db8:7:9::1"), (200, "2001:db8:8::1"):
            self.assertEqual(self.ben.call("PUT", self.ben.save, packed("x"), X_Forwarded_For=address)[0], status)

    def test_players_do_not_notice_which_server_answers(self):
        first, second = [service.port for service in [Server.service, *Server.others]]
        player = Player(port=first)
        self.assertEqual(player.call("PUT", player.save, packed("one"), port=second, X_Expected="0")[0], 200)
        self.assertEqual(gzip.decompress(player.call("GET", player.save, port=first)[1]), b"one")
        self.assertEqual(player.call("PUT", player.save, packed("two"), port=first, X_Expected="0")[0], 412)
        code = player.call("POST", "/services/functions/shareAccount", {"secret": player.secret}, port=first)[1]["result"]
        self.assertEqual(call("POST", "/services/functions/takeAccount", code, port=second)[0], 200)
        join = lambda i: player.call("POST", "/services/functions/joinFriends", {"firstName": "A"}, port=[first, second][i % 2])
        self.assertEqual([join(i)[0] for i in range(12)], 10 * [200] + 2 * [429])
        self.assertEqual(player.call("POST", "/services/logout", {}, port=first)[0], 200)
        self.assertEqual(player.call("GET", player.save, port=second)[0], 401)

        call("GET", "/services/health", port=second, X_Forwarded_For="1.2.3.4")
        self.assertIn("PROXY=1", self.read_log())

    def test_no_call_reads_all_sessions(self):
        plan = """set enable_seqscan = off; explain select 1 from "_Session" where "sessionToken" = 'x'"""
        self.assertIn("Index Cond", Database.ask(Server.service.database, plan))

    def test_the_server_knows_the_same_seasons_as_the_game(self):
        script = """const {seasonAt} = require(process.argv[1] + '/server/seasons.js');
            const schedule = require(process.argv[1] + '/assets/databases/SeasonSchedule.json');
            const cases = require(process.argv[1] + '/tests/progression/season_cases.json');
            console.log(JSON.stringify(cases.map(test => ({...test, ...seasonAt(schedule, test.now, test.next)}))));"""
        node = next(LIBRARIES.glob("node-linux-*/bin/node"))
        answers = json.loads(subprocess.run([node, "-e", script, HOUSE], capture_output=True, check=True).stdout)
        for expected, answer in zip(json.loads((HOUSE / "tests/progression/season_cases.json").read_text()), answers):
            self.assertEqual(answer, {**answer, **expected})
        _, answer = call("POST", "/services/functions/getSeasonInfo", {"next": 1})
        self.assertGreater(answer["result"]["startTimeUtc"], time.time())

    def test_signing_out_ends_the_session(self):
        player = Player()
        self.assertEqual(player.call("POST", "/services/logout", {})[0], 200)
        self.assertEqual(player.call("GET", player.save)[0], 401)


    def test_a_removed_player_leaves_nothing(self):
        player = Player()
        player.call("PUT", player.save, packed("x"))
        player.ask("joinFriends", firstName="Anna")
        player.ask("putEvents", player={}, events=[{"event": "Login"}])
        database = Server.service.database
        events = f"select event from game.reports() where account = '{player.id}'"
        self.assertEqual(Database.ask(database, events), '{"event": "Login"}')
        Database.ask(database, f"select game.forget('{player.id}')")
        self.assertEqual(player.call("GET", player.save)[0], 401)
        self.assertNotIn(player.id, Database.run("pg_dump", "-h", Database.folder.name, "-U", "game", Database.name_in(database)))


class Operators(unittest.TestCase):
    def setUp(self):
        self.folder = self.enterContext(tempfile.TemporaryDirectory(dir=MEMORY))
        os.chmod(self.folder, 0o711)

    def test_a_server_says_what_it_lacks(self):
        log = self.enterContext(tempfile.TemporaryFile("a+"))
        service = Service(f"{self.folder}/1", log=log)
        self.addCleanup(service.stop)
        with self.assertRaises(RuntimeError):
            Service(f"{self.folder}/2", log=log, port=service.port)
        Database.run("dropdb", "--force", "-h", Database.folder.name, "-U", "game", Database.name_in(service.database))
        self.assertEqual({call("GET", "/services/health", port=service.port)[0] for _ in range(100)}, {503})
        log.seek(0)
        lines = [line for line in log if "does not exist" in line]
        self.assertEqual(len(lines), 1, lines)
        self.assertRegex(lines[0], r"^20\d\d-\d\d-\d\dT\d\d:\d\d")

    def test_a_folder_that_holds_something_else_stays_as_it_is(self):
        orders = Path(self.folder) / "shop/db/orders"
        orders.parent.mkdir(parents=True)
        orders.touch()
        with self.assertRaises(RuntimeError):
            Service(f"{self.folder}/shop", own_database=True)
        self.assertTrue(orders.exists())

    def test_a_killed_server_leaves_its_place_to_the_next(self):
        service = Service(f"{self.folder}/1", own_database=True)
        service.process.kill()
        service.process.wait()
        service.process.stdout.close()
        service = Service(f"{self.folder}/1", own_database=True, port=service.port)
        self.addCleanup(service.stop)
        self.assertEqual(Player(port=service.port).status, 201)


class Copies(unittest.TestCase):
    def start(self, data, **environment):
        service = Service(data, own_database=True, **environment)
        self.addCleanup(service.stop)
        return service

    def test_a_copy_brings_back_what_was_there(self):
        folder = self.enterContext(tempfile.TemporaryDirectory(dir=MEMORY))
        os.chmod(folder, 0o711)
        data = Path(folder) / "data"
        (data / "copies").mkdir(parents=True)
        for date, made in [*((f"2020-01-{day}", 0) for day in range(10, 20)), ("2099-01-01", 4e9)]:  # a clock was ahead
            old = data / f"copies/{date}.dump"
            old.touch()
            os.utime(old, (made, made))
        if os.getuid() == 0:
            shutil.chown(data / "copies", "postgres")
        player = Player()
        player.call("PUT", player.save, packed("before"))
        service = self.start(data, RESTORE=Database.copy(Server.service.database))  # from another machine
        load = lambda: player.call("GET", player.save, port=service.port)
        self.assertEqual(gzip.decompress(load()[1]), b"before")
        copy = wait_for(lambda: max(data.glob("copies/202[1-9]*.dump"), default=None))
        self.assertEqual(copy.stat().st_mode & 0o777, 0o600)
        wait_for(lambda: len(list(data.glob("copies/*"))) == 7)

        os.kill(int((data / "db/postmaster.pid").read_text().split()[0]), signal.SIGKILL)
        after = packed("after")
        # The database comes back by itself; until it is there, nothing counts as saved.
        wait_for(lambda: player.call("PUT", player.save, after, port=service.port)[0] == 200)
        service.stop()
        service = self.start(data, RESTORE=str(copy), RESERVE_MB="1e9")  # as if the disk were full
        player = Player(player.secret, port=service.port)
        self.assertEqual(gzip.decompress(player.call("GET", player.save, port=service.port)[1]), b"before")
        other = player.save.replace("CloudSave", "Other")
        large = packed(secrets.token_hex(600 << 10))
        answers = [player.call("PUT", path, data, port=service.port)[0]
                   for path, data in [(player.save, packed("x")), (other, packed("x")), (player.save, large)]]
        self.assertEqual(answers, [200, 507, 507])  # who already plays goes on, with a save and no more
        with self.assertRaises(KeyError):
            Player(port=service.port)
        service.stop()
        replaced, = data.glob("copies/replaced-*")
        self.assertEqual(replaced.stat().st_mode & 0o777, 0o600)
        self.assertIn(after.hex(), Database.run("pg_restore", "-f", "-", "-t", "object", replaced))


class Devices(unittest.TestCase):
    """Two devices of one player."""

    def setUp(self):
        if not Server.game:
            self.skipTest("no game was named")
        self.folder = self.enterContext(tempfile.TemporaryDirectory())
        self.player = Player()
        key = Path(self.folder) / "phone/account.key"
        key.parent.mkdir()
        key.write_text(self.player.secret)

    def start(self, device):
        game = Game(Server.game, f"{self.folder}/{device}", "--server", f"http://127.0.0.1:{Server.service.port}")
        game.device = device
        self.addCleanup(game.__exit__)
        self.wait_in(game, lambda: game.has("PersistentUI"))
        game.advance(1)
        return game

    def wait_in(self, game, condition):
        def passes():
            game.advance(0.5)
            return condition()
        wait_for(passes)

    def rockets(self, game):
        """As they were last saved."""
        save = json.loads((Path(self.folder) / game.device / "GameSaves/ActiveSave.json").read_text())
        return save["model"]["GameSessionModel"]["TotalRocketsLaunched"]

    def rockets_in_cloud(self):
        save = Database.ask(Server.service.database, f"""select encode(data, 'hex') from game.object
            where path = 'user/{self.player.id}/CloudSave_{self.player.id}.json.gzip'""")
        return json.loads(gzip.decompress(bytes.fromhex(save)))["GameSessionModel"]["TotalRocketsLaunched"] if save else None

    def play(self, game, rockets):
        game.option("TotalRocketsLaunched", rockets)
        game.away(1)  # else it is sent every three minutes
        self.wait_in(game, lambda: self.rockets_in_cloud() == rockets)

    def goes_on_at(self, game, rockets):
        """The game has come from the other device, and nobody was asked."""
        def has_come():
            self.assertFalse(game.has("SaveChoiceUI"))
            return game.has("PersistentUI") and self.rockets(game) == rockets
        self.wait_in(game, has_come)
        game.advance(1)

    def open_cloud_save(self, game):
        game.advance(2)
        game.tap("Settings")
        game.advance(1)
        game.tap("SettingsUI/CloudSave")
        self.wait_in(game, lambda: game.can_use("CloudSaveUI/Take"))

    def go_back(self, game):
        game.tap("CloudSaveUI/Back")
        game.advance(1)
        game.tap("ConfirmationPopup/Confirm")

    def begin(self):
        """His game on the phone, whose save has reached the cloud."""
        phone = self.start("phone")
        phone.option("SkipTutorial")
        self.play(phone, 3)
        return phone

    def copy_to(self, device):
        """Another device with the same account and, so far, the same save."""
        shutil.copytree(Path(self.folder) / "phone", Path(self.folder) / device,
                        ignore=shutil.ignore_patterns("device-id", "*lock*"))

    def test_one_player_on_two_devices(self):
        phone = self.begin()
        phone.process.send_signal(signal.SIGABRT)
        phone.process.wait()
        for report in (Path(self.folder) / "phone/crashes").glob("*.txt"):  # the sanitizers leave none
            self.assertIn(f"user_id: {self.player.id}\n", report.read_text())
        phone = self.start("phone")
        self.play(phone, 4)  # crashed and started again, it isn't asked about its own save
        self.open_cloud_save(phone)
        phone.tap("CloudSaveUI/Show")
        self.wait_in(phone, lambda: phone.has("CloudSaveUI/Word"))
        code = phone.get("CloudSaveUI/Word")["text"]
        phone.close()

        tablet = self.start("tablet")
        tablet.option("SkipTutorial")
        tablet.option("TotalRocketsLaunched", 1)
        self.open_cloud_save(tablet)
        tablet.tap("CloudSaveUI/Typed")
        tablet.type(code)
        tablet.tap("CloudSaveUI/Take")
        tablet.advance(1)
        tablet.tap("ConfirmationPopup/Confirm")
        self.goes_on_at(tablet, 4)
        self.play(tablet, 5)

        for rockets in range(6, 12):  # by turns, one of them never closed
            if rockets % 2 == 0:
                phone = self.start("phone")
                self.goes_on_at(phone, rockets - 1)
                phone.option("TotalRocketsLaunched", rockets)
                phone.close()
            else:
                tablet.away(3600)
                self.goes_on_at(tablet, rockets - 1)
                self.play(tablet, rockets)

        self.open_cloud_save(tablet)
        # It leaves no game behind that the cloud hasn't got yet.
        with Database.locked(Server.service.database, "game.object in access exclusive"):
            tablet.option("TotalRocketsLaunched", 12)
            self.go_back(tablet)
            tablet.advance(12)
            self.assertTrue(tablet.has("CloudSaveUI/Problem"))
        self.wait_in(tablet, lambda: self.rockets_in_cloud() == 12 and tablet.can_use("CloudSaveUI/Back"))
        self.go_back(tablet)
        self.goes_on_at(tablet, 1)

    def test_a_player_who_went_on_twice_chooses_and_loses_neither(self):
        phone = self.begin()
        self.copy_to("tablet")
        tablet = self.start("tablet")
        self.play(tablet, 77)
        phone.option("TotalRocketsLaunched", 4)
        phone.away(1)
        self.wait_in(phone, lambda: phone.has("SaveChoiceUI"))
        phone.advance(1)
        phone.tap("SaveChoiceUI/Here")
        phone.advance(1)
        phone.tap("ConfirmationPopup/Confirm")
        phone.advance(1)
        phone.option("TotalRocketsLaunched", 5)
        phone.close()
        self.assertEqual(self.rockets_in_cloud(), 5)
        copies = Database.ask(Server.service.database, "select path from game.object where path like '%ConflictDiscard%'")
        self.assertEqual(len(copies.splitlines()), 1)

    def test_a_game_older_than_the_save_says_why_it_keeps_its_own(self):
        phone = self.begin()
        save = json.loads(gzip.decompress(self.player.call("GET", self.player.save)[1]))
        save["Version"]["versionText"] = "99.0.0"
        self.assertEqual(self.player.call("PUT", self.player.save, packed(json.dumps(save)))[0], 200)
        phone.away(1)
        phone.advance(1)
        phone.tap("Settings")
        phone.advance(1)
        phone.tap("SettingsUI/CloudSave")
        self.wait_in(phone, lambda: "newer version" in phone.get("CloudSaveUI/State/Text")["text"])
        self.assertFalse(phone.can_use("CloudSaveUI/Take"))  # what is played here would stay nowhere

    def coins(self, game):
        """All that were ever earned, as they were last saved."""
        save = json.loads((Path(self.folder) / game.device / "GameSaves/ActiveSave.json").read_text())
        earned = save["model"]["PlayerModel"]["SoftCurrency"]["totalEarned"]
        return earned["decimalValue"] * 1000 ** earned["powerValue"]

    def test_hours_of_watching_move_with_the_player(self):
        phone = self.start("phone")
        phone.option("SkipTutorial")
        phone.option("OpenAllFloors")
        self.play(phone, 3)
        phone.close()
        self.copy_to("tablet")
        earned, rockets = 0, 3
        for device in ["phone", "tablet", "phone", "tablet"]:
            game = self.start(device)
            self.wait_in(game, lambda: game.has("PersistentUI") and self.coins(game) >= earned)
            self.assertFalse(game.has("SaveChoiceUI"))
            if device == "tablet":  # there he also does something
                rockets += 1
                game.option("TotalRocketsLaunched", rockets)
            game.advance(3600)
            game.close()
            self.assertGreater(self.coins(game), earned + 5000)
            earned = self.coins(game)
            self.assertEqual(self.rockets(game), rockets)

    def test_whoever_leaves_a_window_open_finds_all_on_his_phone_and_back_again(self):
        phone = self.begin()
        phone.close()
        self.copy_to("desktop")
        desktop = self.start("desktop")
        desktop.option("Coins", 1e6)
        for rockets in 4, 6:
            desktop.tap("WorkAreaUI/Locked")
            desktop.option("TotalRocketsLaunched", rockets)
            desktop.advance(16)
            wait_for(lambda: desktop.advance(0.1) and self.rockets_in_cloud() == rockets)
            phone = self.start("phone")
            self.goes_on_at(phone, rockets)
            phone.option("TotalRocketsLaunched", rockets + 1)
            phone.close()
            desktop.advance(20)
            desktop.tap("WorkAreaUI/Locked")  # before he can know of the other save
            desktop.option("HardCurrency", 5)
            self.goes_on_at(desktop, rockets + 1)

    def test_what_is_done_before_the_server_answers_needs_no_question(self):
        phone = self.begin()
        phone.close()
        self.copy_to("tablet")
        tablet = self.start("tablet")
        self.play(tablet, 7)
        tablet.close()
        with Database.locked(Server.service.database, "game.object in access exclusive"):
            phone = self.start("phone")
            phone.option("HardCurrency", 5)
            phone.advance(1)
        self.goes_on_at(phone, 7)

    def test_a_restored_copy_leads_to_no_question(self):
        phone = self.begin()
        own = f"where path like 'user/{self.player.id}/%'"
        Database.ask(Server.service.database, f"create table copied as select * from game.object {own}")
        self.addCleanup(Database.ask, Server.service.database, "drop table copied")
        self.play(phone, 5)
        phone.close()
        self.copy_to("tablet")
        phone = self.start("phone")
        self.play(phone, 7)
        phone.close()
        Database.ask(Server.service.database, f"delete from game.object {own}; insert into game.object select * from copied")
        for device, rockets in [("tablet", 5), ("phone", 7), ("tablet", 7)]:
            game = self.start(device)
            self.goes_on_at(game, rockets)
            game.away(1)
            self.wait_in(game, lambda: self.rockets_in_cloud() == rockets)
            game.close()

    def test_whoever_signs_out_stays_out_until_he_signs_in(self):
        phone = self.begin()
        self.open_cloud_save(phone)
        phone.tap("CloudSaveUI/SignOut")
        phone.advance(1)
        phone.tap("ConfirmationPopup/Confirm")
        phone.advance(1)
        phone.option("TotalRocketsLaunched", 4)
        phone.close()
        phone = self.start("phone")
        phone.advance(300)
        self.assertEqual(self.rockets_in_cloud(), 3)
        phone.tap("Settings")
        phone.advance(1)
        phone.tap("SettingsUI/CloudSave")
        phone.advance(1)
        phone.tap("CloudSaveUI/SignIn")
        self.wait_in(phone, lambda: self.rockets_in_cloud() == 4)
        self.assertFalse(phone.has("CloudSaveUI/SignIn"))


def main():
    """Runs the tests of the script that was started."""
    if len(sys.argv) > 1 and Path(sys.argv[1]).is_file():
        Server.game = Path(sys.argv.pop(1)).resolve()
    if not (LIBRARIES / ".installed").exists():
        sys.exit("Skipped: the server isn't set up here; ./serve does it.")
    unittest.main()


if __name__ == "__main__":
    main()

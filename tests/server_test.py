#!/usr/bin/env python3
"""Starts the game's server in a folder of its own and attacks it: nobody reads or writes what isn't his."""

import base64
import concurrent.futures
import gzip
import hashlib
import http.client
import json
import os
import secrets
import signal
import socket
import subprocess
import sys
import tempfile
import unittest
from pathlib import Path

HOUSE = Path(__file__).resolve().parent.parent
CODE = Path("/var/cache/cobaltline-server") if os.getuid() == 0 else HOUSE / "server"


def free_port():
    with socket.socket() as probe:
        probe.bind(("127.0.0.1", 0))
        return probe.getsockname()[1]


def call(method, path, body=None, session=None, **headers):
    """The status and the answer: JSON where it is some, else bytes."""
    connection = http.client.HTTPConnection("127.0.0.1", Server.port, timeout=30)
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
    def __init__(self, secret=None):
        self.secret = secret or secrets.token_hex(32)
        self.key = {"id": hashlib.sha256(self.secret.encode()).hexdigest(), "secret": self.secret}
        self.status, answer = call("POST", "/services/users", {"authData": {"device": self.key}})
        self.id, self.session = answer["objectId"], answer["sessionToken"]
        self.save = f"/objects/user/{self.id}/CloudSave_{self.id}.json.gzip"

    def call(self, method, path, body=None, **headers):
        return call(method, path, body, self.session, **headers)

    def ask(self, function, **parameters):
        return self.call("POST", f"/services/functions/{function}", parameters)


def packed(text):
    return gzip.compress(text.encode())


class Server(unittest.TestCase):
    @classmethod
    def setUpClass(cls):
        cls.folder = tempfile.TemporaryDirectory()
        os.chmod(cls.folder.name, 0o711)  # the database runs as another user than root
        Server.port = free_port()
        cls.process = subprocess.Popen([HOUSE / "serve", f"{cls.folder.name}/data", str(Server.port)],
                                       stdout=subprocess.PIPE, text=True)
        assert "ready" in cls.process.stdout.readline(), "the server doesn't start"
        cls.anna, cls.ben = Player(), Player()

    @classmethod
    def tearDownClass(cls):
        cls.process.send_signal(signal.SIGTERM)
        cls.process.wait(30)
        cls.process.stdout.close()
        cls.folder.cleanup()

    def test_a_device_is_its_player(self):
        again = Player(self.anna.secret)
        self.assertEqual((again.status, again.id), (200, self.anna.id))
        self.assertNotEqual(self.ben.id, self.anna.id)
        forged = {"id": self.anna.key["id"], "secret": secrets.token_hex(32)}
        for sign_in in [{"authData": {"device": forged}}, {"authData": {"device": {"id": forged["id"]}}},
                        {"authData": {"anonymous": {"id": "x"}}}, {"username": "x", "password": "y"}]:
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
        with concurrent.futures.ThreadPoolExecutor(12) as pool:
            for _ in range(5):
                write = lambda i: player.call("PUT", player.save, packed(str(i)), X_Expected=str(expected))
                answers = list(pool.map(write, range(12)))
                self.assertEqual(sorted(status for status, _ in answers), [200] + 11 * [412])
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
        for status, body, headers in [
                (400, b"no gzip", {}), (400, packed("x"), {"X_Expected": "soon"}), (400, packed("x"), {"X_Keys": "e30="}),
                (413, b"\x1f\x8b" + bytes(5 << 20), {})]:
            self.assertEqual(player.call("PUT", player.save, body, **headers)[0], status)
        answers = [player.call("PUT", player.save.replace("CloudSave", f"Other{i}"), packed("x"))[0] for i in range(21)]
        self.assertEqual(answers, 20 * [200] + [507])
        discards = [self.ben.call("PUT", self.ben.save.replace("CloudSave", f"Backup_ConflictDiscard_{i}_CloudSave"),
                                  packed("x"))[0] for i in range(25)]
        self.assertEqual(discards, 25 * [200])  # the oldest make room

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

    def test_a_word_hands_the_account_over_once(self):
        status, _ = self.ben.ask("shareAccount", secret=self.anna.secret)
        self.assertEqual(status, 404)
        word = self.anna.ask("shareAccount", secret=self.anna.secret)[1]["result"]["word"]
        self.assertEqual(call("POST", "/services/functions/takeAccount", {"word": "AAAAAAAA"})[0], 404)
        typed = f" {word[:4].lower()}-{word[4:]} "
        status, answer = call("POST", "/services/functions/takeAccount", {"word": typed})
        self.assertEqual((status, answer), (200, {"result": {"secret": self.anna.secret}}))
        self.assertEqual(call("POST", "/services/functions/takeAccount", {"word": word})[0], 404)

    def test_signing_out_ends_the_session(self):
        player = Player()
        self.assertEqual(player.call("POST", "/services/logout", {})[0], 200)
        self.assertEqual(player.call("GET", player.save)[0], 401)


if __name__ == "__main__":
    if not (CODE / "node_modules/.installed").exists():
        print("Skipped: the server isn't set up here; ./serve does it.")
        sys.exit(0)
    unittest.main()

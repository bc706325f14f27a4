"""A server that is sometimes honest: it keeps what it is given, and knows the seasons of a wrong clock.

Else it falls silent, hangs up, refuses, or answers with one odd value.
"""
import base64
import gzip
import http.server
import json
import random
import re
import threading
import time
from pathlib import Path

ODD = [None, True, -1, 0, 7, 0.5, 1e30, 2**31, -2**63, 2**63 - 1, "", "nonsense", "../frost", [], {}, [[]] * 50]
SOURCES = Path(__file__).parent.parent / "src"
REMOTE_VALUE = re.compile(r'RemoteConfigObject<[^;{]*\{\s*"(\w+)"')


def remote_values():
    files = [*SOURCES.rglob("*.h"), *SOURCES.rglob("*.cpp")]
    return sorted({name for file in files for name in REMOTE_VALUE.findall(file.read_text())})


def spoil(value, chance):
    """The same with one odd value anywhere in it."""
    if not isinstance(value, (dict, list)) or not value or chance.random() < 0.1:
        return chance.choice(ODD)
    key = chance.choice(list(value) if isinstance(value, dict) else range(len(value)))
    copy = value.copy()
    copy[key] = spoil(value[key], chance)
    return copy


class LyingServer:
    def __init__(self, seed):
        self.chance = random.Random(seed)
        self.objects = {}
        self.names = remote_values()
        server = self

        class Handler(http.server.BaseHTTPRequestHandler):
            def answer(self):
                body = self.rfile.read(int(self.headers.get("Content-Length", 0)))
                server.answer(self, body)

            do_GET = do_POST = do_PUT = answer

            def log_message(self, *_):
                pass

        self.http = http.server.ThreadingHTTPServer(("127.0.0.1", 0), Handler)
        self.http.daemon_threads = True
        self.http.handle_error = lambda *_: None  # the game has hung up
        self.address = f"http://127.0.0.1:{self.http.server_port}"

    def __enter__(self):
        threading.Thread(target=self.http.serve_forever, daemon=True).start()
        return self

    def __exit__(self, *_):
        self.http.shutdown()
        self.http.server_close()

    def season(self):
        """Around the day on which control mode begins, or far from it."""
        start = 1767225600 + 86400 * self.chance.choice([-400, -16, -4, 0, 0, 0, 4, 16, 400])
        return {"seasonId": self.chance.choice(["frost_0", "frost_0", "grove_1", "frost_2", "new", ""]),
                "bundleId": self.chance.choice(["frost", "frost", "grove", "unknown"]), "seasonPassId": "",
                "active": self.chance.random() < 0.7, "startTimeUtc": start, "endTimeUtc": start + 14 * 86400,
                "minAppVersion": self.chance.choice(["1.0.0", "1.0.0", "99.0.0"])}

    def truth(self, place):
        """What an honest server might answer there."""
        if place.endswith("/users"):
            return {"objectId": "player", "sessionToken": "session"}
        if place.endswith("/config"):
            return {"params": {self.chance.choice(self.names): self.chance.choice(ODD) for _ in range(3)}}
        if place.endswith("/getSeasonInfo"):
            return {"result": self.season()}
        if place.endswith("/getAchievements"):
            return {"result": [{"id": "one", "ids": [0, 1, 99]}]}
        if place.endswith(("Profile", "Friends")):
            return {"result": {"joined": True, "firstName": "Ada", "word": "0123 4567",
                               "friends": [{"id": "one", "firstName": "Bo", "version": 1}]}}
        if place.endswith("Account"):
            return {"result": {"word": "0123", "secret": "0" * 64}}
        return {"result": {}}

    def about(self, path, keys="W10="):
        return {"name": path.split("/")[-1], "created": 1, "updated": self.objects[path][1],
                "keys": json.loads(base64.b64decode(keys))}

    def stored(self, path, odd):
        data = self.objects[path][0]
        if not odd:
            return data
        if self.chance.random() < 0.2:
            return data[:len(data) // 2]
        return gzip.compress(json.dumps(spoil(json.loads(gzip.decompress(data)), self.chance)).encode())

    def answer(self, call, body):
        path = call.path.removeprefix("/objects/")
        mood = self.chance.random()
        if mood < 0.03:
            time.sleep(3)
        if mood < 0.08:
            call.connection.close()
            return
        status, about, data = 200, None, b""
        odd = mood < 0.4
        if mood < 0.12:
            status = self.chance.choice([302, 400, 401, 404, 412, 429, 500, 507])
        elif not call.path.startswith("/objects/"):
            truth = self.truth(call.path)
            data = json.dumps(spoil(truth, self.chance) if odd else truth).encode()
        elif call.command == "PUT":
            self.objects[path] = body, int(time.time() * 1000)
            about = self.about(path, call.headers.get("X-Keys", "W10="))
            data = json.dumps(spoil(about, self.chance) if odd else about).encode()
        elif path not in self.objects:
            status = 404
        elif call.headers.get("Accept") == "application/json":
            data = json.dumps(self.about(path)).encode()
        else:
            about = self.about(path)
            data = self.stored(path, odd)
        call.send_response(status)
        if about:
            call.send_header("X-Object", base64.b64encode(json.dumps(about).encode()).decode())
        call.send_header("Content-Length", str(len(data)))
        call.end_headers()
        call.wfile.write(data)

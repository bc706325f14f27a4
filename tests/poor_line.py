"""Shows the page as a phone gets it: over a line of so many megabits a second, which answers late and may fall silent."""
import functools
import http.server
import sys
import threading
import time
from pathlib import Path

sys.path.append(str(Path(__file__).parent.parent / "web"))
from show import Handler  # noqa: E402


class Line:
    """Everything that the browser asks for shares it, whichever of its threads asks."""

    def __init__(self, folder, megabits=10_000, latency=0):
        self.bytes_a_second = megabits * 1e6 / 8
        self.latency = latency
        self.lets_through = [""]  # packs whose names begin so; others are never answered
        self.breaks_off = []  # once, in the midst of a file whose name begins so
        self.is_cut = False  # every request fails
        self.received = 0  # bytes
        self.free_from = 0
        self.lock = threading.Lock()
        handler = functools.partial(LineHandler, self, directory=str(folder))
        self.server = http.server.ThreadingHTTPServer(("127.0.0.1", 0), handler)
        self.server.daemon_threads = True
        self.server.handle_error = lambda *_: None  # the browser has hung up
        threading.Thread(target=self.server.serve_forever, daemon=True).start()
        self.address = f"http://localhost:{self.server.server_port}/"

    def passes(self, path):
        return not path.endswith(".pack") or path.lstrip("/").startswith(("program-", "runtime-", *self.lets_through))

    def holds(self, path):
        broken = [name for name in self.breaks_off if path.lstrip("/").startswith(name)]
        self.breaks_off = [name for name in self.breaks_off if name not in broken]
        return not broken

    def carry(self, size):
        with self.lock:
            self.received += size
            self.free_from = max(self.free_from, time.monotonic()) + size / self.bytes_a_second
            until = self.free_from
        time.sleep(max(0, until - time.monotonic()))

    def close(self):
        self.is_cut = True  # for those who hold a connection, too
        self.server.shutdown()
        self.server.server_close()


class LineHandler(Handler):
    def __init__(self, line, *request, **options):
        self.line = line
        super().__init__(*request, **options)

    def do_GET(self):
        time.sleep(self.line.latency)
        while not self.line.passes(self.path) and not self.line.is_cut:
            time.sleep(0.05)
        if self.line.is_cut:
            self.close_connection = True
        else:
            super().do_GET()

    def copyfile(self, source, outputfile):
        while piece := source.read(16_384):
            self.line.carry(len(piece))
            outputfile.write(piece)
            if not self.line.holds(self.path):
                raise ConnectionResetError

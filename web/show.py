#!/usr/bin/env python3
"""Shows the built page to this machine and to phones in the same network.

usage: show.py FOLDER [PORT]"""
import functools
import http.server
import socket
import sys
from pathlib import Path


class Handler(http.server.SimpleHTTPRequestHandler):
    extensions_map = http.server.SimpleHTTPRequestHandler.extensions_map | {
        ".wasm": "application/wasm", ".js": "text/javascript", ".webmanifest": "application/manifest+json"}
    protocol_version = "HTTP/1.1"

    def send_head(self):
        """Hands out the compressed copy where there is one."""
        plain = self.translate_path(self.path)
        self.packed = "gzip" in self.headers.get("Accept-Encoding", "") and Path(plain + ".gz").is_file()
        if self.packed:
            self.type = self.guess_type(plain)
            self.path = self.path.split("?")[0].split("#")[0] + ".gz"
        return super().send_head()

    def guess_type(self, path):
        return self.type if getattr(self, "packed", False) and str(path).endswith(".gz") else super().guess_type(path)

    def end_headers(self):
        if getattr(self, "packed", False):
            self.send_header("Content-Encoding", "gzip")
        self.send_header("Cache-Control", "no-cache")  # kept, but asked about
        super().end_headers()

    def log_message(self, *_):
        pass


def address():
    """This machine's in its network."""
    with socket.socket(socket.AF_INET, socket.SOCK_DGRAM) as probe:
        try:
            probe.connect(("192.0.2.1", 9))  # sends nothing
            return probe.getsockname()[0]
        except OSError:
            return "localhost"


def main(folder, port=8080):
    handler = functools.partial(Handler, directory=folder)
    with http.server.ThreadingHTTPServer(("", int(port)), handler) as server:
        print(f"The game is at http://{address()}:{server.server_port}/ (on this machine also http://localhost:"
              f"{server.server_port}/). Ctrl+C ends it.", flush=True)
        try:
            server.serve_forever()
        except KeyboardInterrupt:
            pass


if __name__ == "__main__":
    main(*sys.argv[1:])

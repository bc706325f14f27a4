#!/usr/bin/env python3
"""Shows the built page to this machine and to phones in the same network.

usage: show.py FOLDER [PORT]"""
import functools
import http.server
import socket
import sys
from pathlib import Path

PACKINGS = {"br": ".br", "gzip": ".gz"}


class Handler(http.server.SimpleHTTPRequestHandler):
    extensions_map = http.server.SimpleHTTPRequestHandler.extensions_map | {
        ".wasm": "application/wasm", ".js": "text/javascript", ".webmanifest": "application/manifest+json"}
    protocol_version = "HTTP/1.1"
    packing = None
    version = ""

    def send_head(self):
        """Hands out the compressed copy where there is one."""
        plain, self.version = self.path.split("#")[0].partition("?")[::2]
        plain += "index.html" if plain.endswith("/") else ""
        self.type = super().guess_type(plain)
        accepted = self.headers.get("Accept-Encoding", "")
        self.packing = next((name for name, ending in PACKINGS.items()
                             if name in accepted and Path(self.translate_path(plain) + ending).is_file()), None)
        self.path = plain + PACKINGS.get(self.packing, "")
        return super().send_head()

    def guess_type(self, path):
        return self.type  # of what the compressed copy holds

    def end_headers(self):
        if self.packing:
            self.send_header("Content-Encoding", self.packing)
        # What is asked for by its version never changes; the rest is kept, but asked about.
        self.send_header("Cache-Control", "max-age=31536000, immutable" if self.version else "no-cache")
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

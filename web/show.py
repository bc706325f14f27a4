#!/usr/bin/env python3
"""Shows the built page to this machine and to phones in the same network.

usage: show.py FOLDER [PORT]"""
import functools
import http.server
import json
import re
import socket
import sys
from pathlib import Path


class Handler(http.server.SimpleHTTPRequestHandler):
    extensions_map = http.server.SimpleHTTPRequestHandler.extensions_map | {
        ".js": "text/javascript", ".webmanifest": "application/manifest+json"}
    protocol_version = "HTTP/1.1"

    def end_headers(self):
        headers = {}
        for names, wanted in json.loads((Path(self.directory) / "headers.json").read_text()):
            if re.search(names, self.path):
                headers |= wanted
        for name, value in headers.items():
            self.send_header(name, value)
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
    try:
        server = http.server.ThreadingHTTPServer(("", int(port)), handler)
    except OSError as error:
        sys.exit(f"Port {port} can't be had: {error.strerror}. For another one: web/show.py {folder} PORT")
    with server:
        print(f"The game is at http://{address()}:{server.server_port}/ (on this machine also http://localhost:"
              f"{server.server_port}/). Ctrl+C ends it.", flush=True)
        try:
            server.serve_forever()
        except KeyboardInterrupt:
            pass


if __name__ == "__main__":
    main(*sys.argv[1:])

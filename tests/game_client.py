"""Plays the real game in control mode, for the scripts beside this file."""
import contextlib
import json
import os
import subprocess
import sys
import tempfile
from pathlib import Path

# What a sanitized game may leave behind; others don't read it.
KNOWN_LEAKS = f"suppressions={Path(__file__).resolve().parent.parent / 'tools/sanitize-leaks.txt'}:print_suppressions=0"


class Refused(Exception):
    """The game has answered a command with an error."""


class Game:
    """One run of the game. Commands are methods: game.advance(5), game.tap("Buy"), game.tree()["objects"].

    An error in its log fails the test, unless it contains one of the expected texts. Whoever gives a file for the log
    judges it himself.
    """

    def __init__(self, binary, folder, *options, expected=(), log=None):
        self.expected = expected
        self.own_log = None if log else tempfile.TemporaryFile("w+", errors="replace")
        self.process = subprocess.Popen([binary, "--control", "--headless", "--data", folder, *options], text=True,
                                        stdin=subprocess.PIPE, stdout=subprocess.PIPE, stderr=log or self.own_log,
                                        env={"LSAN_OPTIONS": KNOWN_LEAKS, **os.environ})

    def __enter__(self):
        return self

    def __exit__(self, failure=None, *details):
        self.process.kill()
        self.process.wait()
        with contextlib.suppress(BrokenPipeError):  # a command that nobody reads any more
            self.process.stdin.close()
        self.process.stdout.close()
        self.check_log(failure)

    def check_log(self, failure=None):
        """Only tells of errors where the test fails anyway."""
        if not self.own_log or self.own_log.closed:
            return
        with self.own_log as log:
            log.seek(0)
            errors = [line for line in log if line.startswith("error: ")
                      and not any(text in line for text in self.expected)]
        if errors and failure:
            print("The game's log:\n" + "".join(errors), file=sys.stderr)
        elif errors:
            raise RuntimeError("the game's log has errors:\n" + "".join(errors))

    def command(self, *words):
        line = " ".join(str(word) for word in words)
        self.process.stdin.write(line + "\n")
        self.process.stdin.flush()
        answer = self.process.stdout.readline()
        if not answer.endswith("\n"):
            raise RuntimeError(f"{line}: the game ended with {self.process.wait()}")
        answer = json.loads(answer)
        if not answer["ok"]:
            raise Refused(f"{line}: {answer['error']}")
        return answer

    def __getattr__(self, name):
        return lambda *words: self.command(name, *words)

    def accepts(self, *words):
        """Gives a command that may be refused, such as a tap on what may be hidden."""
        try:
            self.command(*words)
            return True
        except Refused:
            return False

    def has(self, path):
        """Whether the player sees an element of that path."""
        return self.accepts("get", path)

    def can_use(self, path):
        try:
            return self.get(path)["usable"]
        except Refused:
            return False

    def enter(self):
        """Waits for the end of the logos."""
        self.advance(0.25)
        while self.has("Loading"):
            self.advance(0.25)

    def skip_guide(self):
        """Plays on as somebody who knows the game; for a new one."""
        self.enter()
        self.option("SkipTutorial")
        self.advance(0.3)  # until the hangar has come out of the dark

    def close(self):
        self.quit()
        self.process.stdin.close()
        if code := self.process.wait():
            raise RuntimeError(f"the game ended with {code}")
        self.check_log()

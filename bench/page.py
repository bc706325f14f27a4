#!/usr/bin/env python3
"""How fast the page is on a phone: from the tap on its link to the first crew, the frames of some screens, and the longest
one when a screen opens for the first time.

usage: page.py FOLDER [start | frames | openings]...    (the folder that ./page --build makes)

Starts are told by the clock, which only a quiet machine keeps right; frames by what the page's thread has worked."""
import contextlib
import os
import signal
import statistics
import sys
import tempfile
import threading
import time
from pathlib import Path

TESTS = Path(__file__).parent.parent / "tests"
sys.path.append(str(TESTS))
from browser import NO_DRAWING, Browser  # noqa: E402
from page_test import PageGame  # noqa: E402
from poor_line import Line  # noqa: E402

NEWCOMER = TESTS / "newcomer.js"
SLOWER = 6
FEW_PIXELS = 0.1  # for each point: a phone's chip puts the browser's own picture together, too


class Traced(Browser):
    """Notes what the page's thread does."""

    def read(self):
        message = super().read()
        if message.get("method") == "Tracing.dataCollected":
            self.trace += message["params"]["value"]
        self.ended = self.ended or message.get("method") == "Tracing.tracingComplete"
        return message

    def begin(self):
        self.trace, self.ended = [], False
        self.call("Tracing.start", transferMode="ReportEvents", traceConfig={
            "includedCategories": ["devtools.timeline", "v8"], "excludedCategories": ["*"]})

    def end(self):
        self.call("Tracing.end")
        while not self.ended:
            self.read()
        return self.trace

    trace, ended = (), False


@contextlib.contextmanager
def slowed(browser, times):
    """The whole browser, with all its threads, works only a part of the time."""
    group = os.getpgid(browser.process.pid)
    is_over = threading.Event()

    def hold_back():
        part = 0.003
        while not is_over.wait(part):
            os.killpg(group, signal.SIGSTOP)
            time.sleep(part * (times - 1))
            os.killpg(group, signal.SIGCONT)
    thread = threading.Thread(target=hold_back)
    thread.start()
    try:
        yield
    finally:
        is_over.set()
        thread.join()


def leave(browser, address):
    """For a page of another site, from where a link leads to the game: the end of a game before would hold up the next."""
    browser.call("Page.navigate", url=address.replace("localhost", "127.0.0.1") + "server.txt")
    time.sleep(5)  # the browser has its own start behind it


def start(browser, address, until):
    browser.call("Page.navigate", url=address)
    PageGame(browser, address).wait_until(f"typeof newcomer !== 'undefined' && {until}")
    return browser.evaluate("({...newcomer.moments, longest: newcomer.longest})")


def measure_start(folder, megabits, slower):
    """A newcomer's first ten minutes, and the way back into the game late in it."""
    line = Line(folder, megabits, latency=0.04)
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as profile, \
            Traced(profile, Path(profile) / "failure.png") as browser:
        browser.resize(360, 640, FEW_PIXELS)
        leave(browser, line.address)
        for script in (NO_DRAWING, NEWCOMER.read_text()):
            browser.call("Page.addScriptToEvaluateOnNewDocument", source=script)
        with slowed(browser, slower):
            first = start(browser, line.address, "newcomer.played > 600")
        game = PageGame(browser, line.address)
        game.wait_until("navigator.serviceWorker.ready.then(() => true)")
        game.option("SkipTutorial")
        fill_hangar(game)
        game.save()
        leave(browser, line.address)
        with slowed(browser, slower):
            later = start(browser, line.address, "newcomer.moments['first tap']")
    line.close()
    print(f"{megabits} Mbit/s, 1/{slower} of the processor: first tap that counts after {first['first tap'] / 1000:.1f} s, "
          f"first hire {first['first hire'] / 1000:.1f} s, longest standstill in ten minutes {first['longest']:.0f} ms; "
          f"a returning player's first tap {later['first tap'] / 1000:.1f} s", flush=True)


def fill_hangar(game):
    while not game.accepts("option", "SkipMissions", 11):
        time.sleep(0.5)  # the newcomer still sees a rocket off
    game.advance(3)
    game.option("OpenAllFloors")
    game.option("LevelUpEverything", 40)


def launch(game):
    game.tap("Footer/Shop/Return")
    for _ in range(2):
        game.option("SkipCurrentObjective")
        game.advance(3)
    game.tap("ObjectiveManagerUI/Launch")


# What brings each picture, one after the other.
SCENES = {
    "first hangar": lambda game: game.skip_guide(),
    "full hangar": fill_hangar,
    "map": lambda game: game.tap("Footer/Map/Tab"),
    "shop": lambda game: game.tap("Footer/Shop/Tab"),
    "launch": launch,
}


# Without a graphics chip the pixels would cost more than all the rest: one has to do.
ONE_PIXEL = """
    GLctx.enable(GLctx.SCISSOR_TEST);
    GLctx.scissor(0, 0, 1, 1);
    GLctx.scissor = () => {};
    GLctx.disable = (what) => { if (what !== GLctx.SCISSOR_TEST) WebGL2RenderingContext.prototype.disable.call(GLctx, what); };
"""
FRAMES = """new Promise((done) => {
    let left = COUNT;
    const chip = new MessageChannel();
    const frame = () => { call("FrameNow"); chip.port2.postMessage(null); };
    chip.port1.onmessage = () => { // waits for the drawing, which else would hold up a later frame
        GLctx.readPixels(0, 0, 1, 1, GLctx.RGBA, GLctx.UNSIGNED_BYTE, new Uint8Array(4));
        --left ? setTimeout(frame) : done();
    };
    frame();
})"""


def frames_of(browser, count=120):
    """What each costs a processor so many times slower, in milliseconds."""
    browser.evaluate(FRAMES.replace("COUNT", str(count)))  # the browser makes faster code of what runs often
    browser.begin()
    browser.evaluate(FRAMES.replace("COUNT", str(count)))
    timers = sorted(event["tdur"] / 1000 * SLOWER for event in browser.end()
                    if event.get("name") == "TimerFire" and "tdur" in event)
    return timers[1 - count:]  # the others, which look after the sound, are shorter


def measure_frames(address):
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as profile, \
            Traced(profile, Path(profile) / "failure.png") as browser:
        game = PageGame(browser, address, time_passes=True)
        game.open()
        browser.evaluate(ONE_PIXEL)
        for name, show in SCENES.items():
            show(game)
            game.advance(2)
            frames = frames_of(browser)
            print(f"{name}: {statistics.median(frames):.1f} ms a frame, 95 % under {frames[len(frames) * 95 // 100]:.1f} ms")


OPENINGS = {name: f"Footer/{name}/Tab" for name in ("Shop", "Missions", "Leaders", "Research", "Map")}
# A tap, and two seconds of what follows.
OPENING = """new Promise((done) => {
    const chip = new MessageChannel();
    const touch = (name) => canvas.dispatchEvent(new TouchEvent(name, {cancelable: true,
        changedTouches: [new Touch({identifier: 1, target: canvas, clientX: AT_X, clientY: AT_Y})]}));
    const finger = ["touchstart", "touchend"];
    const end = performance.now() + 2000;
    const frame = () => { finger.length && touch(finger.shift()); call("FrameNow"); chip.port2.postMessage(null); };
    chip.port1.onmessage = () => {
        GLctx.readPixels(0, 0, 1, 1, GLctx.RGBA, GLctx.UNSIGNED_BYTE, new Uint8Array(4));
        performance.now() < end ? setTimeout(frame, 8) : done();
    };
    frame();
})"""


def measure_openings(address):
    """At once, and when the player has been in the hangar for a while."""
    for wait in (0, 45):
        with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as profile, \
                Traced(profile, Path(profile) / "failure.png") as browser:
            game = PageGame(browser, address, time_passes=True)
            browser.call("Page.addScriptToEvaluateOnNewDocument", source=NO_DRAWING)
            game.open()
            game.skip_guide()
            game.option("SkipMissions", 12)
            game.advance(3)
            time.sleep(5 + wait)  # the rest of the pictures comes
            longest = []
            for name, tab in OPENINGS.items():
                place = game.get(tab)
                browser.begin()
                browser.evaluate(OPENING.replace("AT_X", str(place["x"] / 3)).replace("AT_Y", str((1920 - place["y"]) / 3)))
                frames = [event["tdur"] / 1000 * SLOWER for event in browser.end()
                          if event.get("name") in ("TimerFire", "FireAnimationFrame", "EvaluateScript") and "tdur" in event]
                longest.append(f"{name} {max(frames):.0f}")
                if name != "Map":
                    game.tap(f"Footer/{name}/Return")
                    game.advance(1)
            print(f"longest frame of the first opening after {wait} s:", ", ".join(longest), "ms")


def main(folder, *parts):
    if not parts or "start" in parts:
        for megabits in (50, 5):
            for slower in (4, 6):
                measure_start(folder, megabits, slower)
    address = Line(folder).address
    if not parts or "frames" in parts:
        measure_frames(address)
    if not parts or "openings" in parts:
        measure_openings(address)


if __name__ == "__main__":
    main(*sys.argv[1:])

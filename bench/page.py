#!/usr/bin/env python3
"""How fast the page is on a phone: from the tap on its link to the first crew, the frames of some screens, and the longest
one when a screen opens for the first time.

usage: page.py FOLDER [start | frames | openings]...    (the folder that ./page --build makes)

The line has 50 Mbit/s and answers after 40 ms, the processor is up to 6 times slower. Starts are told by the clock, which
only a quiet machine keeps right; frames by what the page's thread has worked."""
import functools
import http.server
import statistics
import sys
import tempfile
import threading
import time
from pathlib import Path

sys.path += [str(Path(__file__).parent.parent / folder) for folder in ("tests", "web")]
from browser import Browser  # noqa: E402
from page_test import PageGame  # noqa: E402
from show import Handler  # noqa: E402

LINE = {"offline": False, "latency": 40, "downloadThroughput": 50e6 / 8, "uploadThroughput": 10e6 / 8}
SLOWER = 6

# Plays as a newcomer who taps at once what he is shown, until the first crew is there.
NEWCOMER = """
const newcomer = {moments: [], last: ""};
(() => {
    const note = (name) => {
        if (newcomer.last !== name) {
            newcomer.moments.push([name, performance.now()]);
            newcomer.last = name;
        }
    };
    const instantiate = WebAssembly.instantiate;
    WebAssembly.instantiate = (...program) => { note("compiled"); return instantiate(...program); };
    const ask = (line) => JSON.parse(Module.ccall("Ask", "string", ["string"], [line]));
    const tap = (x, y) => {
        const touch = new Touch({identifier: 1, target: canvas,
                                 clientX: x * innerWidth / 1080, clientY: (1920 - y) * innerHeight / 1920});
        for (const name of ["touchstart", "touchend"])
            canvas.dispatchEvent(new TouchEvent(name, {cancelable: true, changedTouches: [touch]}));
    };
    const look = setInterval(() => {
        if (document.readyState !== "complete" || !isPlaying) return;
        if (newcomer.moments.length < 2) note("first frame");
        const talk = ask("get Talk/Anywhere");
        const ring = ask("get Guide/Ring");
        if (talk.ok && talk.reachable) {
            note("greeting");
            tap(540, 960);
        } else if (ring.ok) {
            const canHire = ask("get WorkAreaUI/Locked").ok;
            note(canHire ? "first hire" : "map");
            if (canHire) clearInterval(look);
            tap((ring.left + ring.right) / 2, (ring.bottom + ring.top) / 2);
        }
    }, 50);
})();
"""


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


# A phone's chip draws beside the script; without one, it would hold up everything.
NO_DRAWING = """for (const name of ["drawElements", "drawArrays", "drawElementsInstanced", "drawArraysInstanced", "clear",
        "blitFramebuffer", "generateMipmap"])
    WebGL2RenderingContext.prototype[name] = () => {};"""


def start(browser, address, name):
    browser.call("Page.navigate", url=address)
    PageGame(browser, address).wait_until("typeof newcomer !== 'undefined' && newcomer.last === 'first hire'")
    moments = browser.evaluate("""[...newcomer.moments, ...performance.getEntriesByType("resource")
        .filter((file) => file.transferSize > 1e5 && !file.name.includes("/assets/"))
        .map((file) => [file.name.split("/").at(-1).split("?")[0], file.responseEnd])].sort((a, b) => a[1] - b[1])""")
    work = {m["name"]: m["value"] for m in browser.call("Performance.getMetrics")["metrics"]}
    print(f"{name}:", ", ".join(f"{moment} {at / 1000:.2f}" for moment, at in moments),
          f"s; worked {work['TaskDuration']:.2f} s, script {work['ScriptDuration']:.2f} s")


def measure_start(address, slower):
    """The first start, and the next ones from the browser's own store."""
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as profile, \
            Traced(profile, Path(profile) / "failure.png") as browser:
        time.sleep(2)  # the browser has its own start behind it
        browser.call("Network.enable")
        browser.call("Network.emulateNetworkConditions", **LINE)
        browser.call("Performance.enable", timeDomain="threadTicks")
        for script in (NO_DRAWING, NEWCOMER):
            browser.call("Page.addScriptToEvaluateOnNewDocument", source=script)
        browser.call("Emulation.setCPUThrottlingRate", rate=slower)
        start(browser, address, f"processor {slower} times slower, first start")
        browser.call("Emulation.setCPUThrottlingRate", rate=1)
        PageGame(browser, address).wait_until("navigator.serviceWorker.ready.then(() => true)")
        browser.call("Emulation.setCPUThrottlingRate", rate=slower)
        start(browser, address, "  next start")
        browser.call("Network.emulateNetworkConditions", **LINE | {"offline": True})
        start(browser, address, "  without a connection")


def fill_hangar(game):
    game.option("SkipMissions", 11)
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
        game = PageGame(browser, address)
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
            game = PageGame(browser, address)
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
    server = http.server.ThreadingHTTPServer(("127.0.0.1", 0), functools.partial(Handler, directory=folder))
    server.handle_error = lambda *_: None  # the browser has hung up
    threading.Thread(target=server.serve_forever, daemon=True).start()
    address = f"http://localhost:{server.server_port}/"
    if not parts or "start" in parts:
        for slower in (1, SLOWER):
            measure_start(address, slower)
    if not parts or "frames" in parts:
        measure_frames(address)
    if not parts or "openings" in parts:
        measure_openings(address)


if __name__ == "__main__":
    main(*sys.argv[1:])

#!/usr/bin/env python3
"""Plays the game as a page on a phone: by touch, through its first mission, and through all that a browser does to it.

usage: page_test.py FOLDER PICTURES    (the folder that ./page --build makes)"""
import json
import re
import shutil
import sys
import tempfile
import time
from pathlib import Path

from browser import NO_DRAWING, PATIENCE, Browser, PageGone
from game_client import Game, Refused
from play_through import Player, build_rocket, launch, open_chest
from poor_line import Line

MOST_BEFORE_PLAY = 4.5e6  # bytes, from a server that packs nothing itself
IS_SHOWN = "typeof isPlaying !== 'undefined' && isPlaying && document.getElementById('status').hidden"

# Chance is the same in every run, and so is what the player meets.
SAME_CHANCE = "addEventListener('DOMContentLoaded', () => window.Module?.arguments.push('--seed', '1'));"
# A busy machine may take longer to save than a page waits for the one before it, which may have been killed.
PATIENT = """{
    const begin = setTimeout;
    window.setTimeout = (call, time, ...more) =>
        begin(call, typeof isPlaying !== "undefined" && !isPlaying && time === 1000 ? 60_000 : time, ...more);
}"""
# Time passes by frames, however long each of them takes.
TIME_BY_FRAMES = """{
    let frames = 0;
    const [requested, begin] = [requestAnimationFrame, Date.now()];
    window.requestAnimationFrame = (draw) => requested((time) => { ++frames; draw(time); });
    performance.now = () => frames * 1000 / 60;
    Date.now = () => begin + performance.now();
}"""
# Time passes by the test's commands alone, as in control mode; frames go on without it.
TIME_BY_COMMANDS = """{
    const [now, date] = [performance.now(), Date.now()];
    performance.now = () => now;
    Date.now = () => date;
}"""
# A finger's events, each in a frame of the usual length: the browser's own take so long without a graphics chip that a tap
# would last as long as a hold.
TAP = """(clientX, clientY, end) => {
    const touch = new Touch({identifier: 1, target: canvas, clientX, clientY});
    for (const name of ["touchstart", end]) {
        canvas.dispatchEvent(new TouchEvent(name, {cancelable: true, changedTouches: [touch]}));
        Module.ccall("Ask", "string", ["string"], ["advance 0.01"]);
    }
}"""


class PageGame(Game):
    """The game in a browser. Fingers and the back key are the browser's, waiting is sped up."""

    def __init__(self, browser, address, time_passes=False):
        self.browser = browser
        self.address = address
        self.time_passes = time_passes  # by itself, too

    def open(self):
        self.visit()
        self.see()
        self.touch()

    def visit(self):
        self.leave()
        self.browser.call("Page.navigate", url=self.address)

    def leave(self, script=""):
        """What follows belongs to another page."""
        self.browser.evaluate(f"window.isLeft = true; setTimeout(() => {{ {script} }}, 100); 0")

    def see(self):
        """Waits until the player sees the game."""
        self.wait_until("typeof isLeft === 'undefined' && " + IS_SHOWN)
        if not self.time_passes:
            self.option("TargetFps", 1000)
            self.browser.evaluate(TIME_BY_COMMANDS)
        self.wait_for("PersistentUI")

    def touch(self):
        """A browser gives the back key only to a page that has been touched."""
        self.browser.touch(180, 130)
        self.wait_until("back.below() === back.spare")

    def wait_until(self, condition, progress="0"):
        """It may take any time, as long as there is progress."""
        seen, until = None, time.monotonic() + PATIENCE
        while not self.evaluate(condition):
            now = self.evaluate(progress)
            if now != seen:
                seen, until = now, time.monotonic() + PATIENCE
            assert time.monotonic() < until, f"{condition} hasn't come: {self.browser.errors}"
            time.sleep(0.1)

    def evaluate(self, script):
        """Nothing while a page makes way for the next."""
        try:
            return self.browser.evaluate(script)
        except PageGone:
            return None

    def wait_for(self, path):
        until = time.monotonic() + PATIENCE
        while not self.has(path):
            assert time.monotonic() < until, f"{path} hasn't come: {self.browser.errors}"
            self.advance(0.1)

    def command(self, *words):
        line = " ".join(str(word) for word in words)
        answer = json.loads(self.browser.evaluate(f"Module.ccall('Ask', 'string', ['string'], [{json.dumps(line)}])"))
        if not answer["ok"]:
            raise Refused(f"{line}: {answer['error']}")
        return answer

    def tap(self, path, end="touchend"):
        place = self.get(path)
        if not place.get("reachable"):
            raise Refused(f"{path} can't be touched: {place.get('obstacle')}")
        # The canvas of the interface is 1080 × 1920, of the phone's own shape.
        x, y = place["x"] / 3, (1920 - place["y"]) / 3
        self.browser.evaluate(f"({TAP})({x}, {y}, '{end}')")

    def frames(self, count):
        self.browser.evaluate(f"for (let i = 0; i < {count}; ++i) call('FrameNow')")

    def back(self):
        self.browser.evaluate("new Promise((done) => { addEventListener('popstate', done); history.back(); })")
        self.frames(2)
        self.advance(0.5)  # a window slides away

    def shot(self, file):
        self.browser.frames(2)
        self.browser.picture(file)


# As from the app in whose window the page was opened.
FOREIGN_ERROR = """new Promise((done) => {
    addEventListener("error", () => setTimeout(done), {once: true});
    setTimeout(() => { throw new Error("of another app"); });
})"""


def play_on_poor_line(folder, failure):
    """The line breaks off at first. It falls silent as soon as the game has what it waits for, and again after the next
    packs, for ten minutes of a newcomer's play: nothing stops, and nothing of what he sees or hears is missing."""
    line = Line(folder)
    line.lets_through = []
    line.breaks_off = ["runtime-", "start-"]
    newcomer = (Path(__file__).parent / "newcomer.js").read_text()
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as profile, \
            Browser(profile, failure, NO_DRAWING, SAME_CHANCE, newcomer + "newcomer.until = 0;", TIME_BY_FRAMES) as browser:
        game = PageGame(browser, line.address)
        game.visit()
        game.wait_until("document.body?.innerText.includes('Loading')")
        assert browser.evaluate("getComputedStyle(canvas).visibility") == "hidden", "the wait is black"
        browser.evaluate(FOREIGN_ERROR)
        assert "Loading" in browser.evaluate("document.body.innerText"), "an error of another app has ended the start"
        browser.errors.clear()
        for heading, chapter, seconds in (("start", ["start-", "scene-"], 60), ("first rockets", ["first_rockets"], 600)):
            line.lets_through += chapter
            game.wait_until(f"gameAssets.areHere && !gameAssets.packs.some(({{name}}) => name.startsWith('{heading}'))")
            browser.evaluate(f"newcomer.until = {seconds}")
            game.wait_until("newcomer.played >= newcomer.until", progress="newcomer.played")
            missing = browser.evaluate("[...gameAssets.late]")
            assert not missing, f"web/order.txt must name under its {heading}: " + " ".join(sorted(missing))
            if heading == "start":
                assert not line.breaks_off, "the line hasn't broken off"
                assert line.received < MOST_BEFORE_PLAY, f"{line.received / 1e6:.1f} MB have to come before the game"
        # The rest comes by itself as soon as the line is back.
        line.is_cut = True
        time.sleep(0.2)
        line.is_cut = False
        line.lets_through.append("")
        game.wait_until("gameAssets.awaited.size === 0", progress="gameAssets.awaited.size")
        assert not browser.errors, browser.errors
    line.close()


def start(game):
    begun = time.monotonic()
    game.open()
    print(f"{time.monotonic() - begun:.1f} s to the game")
    game.skip_guide()
    game.advance(1)


def play_mission(game, pictures):
    player = Player(game, pictures, "page")
    build_rocket(player)
    launch(player)
    open_chest(player)


def upgrade(game):
    """Trains the first crew by one level; returns what its sign says then."""
    game.tap("WorkAreaUI/Unlocked")
    game.advance(0.5)
    game.tap("UpgradePanel/Buy")
    level = game.get("UpgradePanel/Level")["text"]
    game.back()
    return level


def read_level(game):
    game.tap("WorkAreaUI/Unlocked")
    game.advance(0.5)
    level = game.get("UpgradePanel/Level")["text"]
    game.back()
    return level


def check_system_gesture(game):
    """The phone takes the finger over, as when its notifications are pulled down."""
    game.tap("Settings", end="touchcancel")
    game.advance(0.5)
    assert not game.has("SettingsUI"), "a finger that the system took over has tapped"


def check_reload(game):
    level = upgrade(game)
    game.open()
    assert read_level(game) == level, "what the player did just before is lost"


def check_crash(game):
    """The player is told, and finds a report that he can send."""
    game.browser.evaluate("try { Module.ccall('Ask', 'string', ['string'], ['option ForceCrash']); } catch (crash) {} 0")
    game.wait_until("hasEnded")
    file = "/data/crashes/" + game.browser.evaluate("document.getElementById('report').download")
    game.open()
    text = game.browser.evaluate(f"FS.readFile({json.dumps(file)}, {{encoding: 'utf8'}})")
    for expected in ("game_version: ", "build: ", "The last lines of the log:", "wasm"):
        assert expected in text, f"the report lacks {expected!r}:\n{text}"


def check_other_sizes(game):
    """The phone is turned, and turned back."""
    for width, height in ((640, 360), (360, 740), (360, 640)):
        game.browser.resize(width, height)
        shape = f"{min(width, height * 3 // 4)},{height}"
        game.wait_until(f"[canvas.clientWidth, canvas.clientHeight, canvas.width, canvas.height].join() === '{shape},{shape}'")


def check_keyboard(game):
    """A field brings up the phone's own, which corrects what it has written."""
    game.option("ShowTemplate", "dev/controls")
    game.tap("Controls/Name")
    assert game.browser.evaluate("document.activeElement === keyboard")
    game.browser.call("Input.insertText", text="Zoë")
    accept = {"type": "keyDown", "key": "Enter", "windowsVirtualKeyCode": 229}  # a suggestion of the phone's
    game.browser.call("Input.dispatchKeyEvent", **accept)
    game.browser.call("Input.dispatchKeyEvent", **accept | {"type": "keyUp", "windowsVirtualKeyCode": 13})
    assert game.browser.evaluate("document.activeElement === keyboard"), "an accepted suggestion has ended the writing"
    assert "Zoë" in game.get("Controls/Name")["text"], game.get("Controls/Name")["text"]
    game.browser.evaluate("keyboard.value = 'Zoe'; keyboard.dispatchEvent(new Event('input'))")
    game.browser.call("Input.dispatchKeyEvent", type="keyDown", key="Enter", windowsVirtualKeyCode=13)
    assert not game.browser.evaluate("document.activeElement === keyboard"), "the enter key doesn't end the writing"
    assert game.get("Controls/Name")["text"] == "Zoe"
    game.open()


def check_calm(game):
    """Who has asked his phone for less motion is spared shakes and flashes, at once."""
    game.browser.evaluate("Module._PreferCalm = (calm) => { window.isCalm = calm; }; 0")
    for value, calm in (("reduce", 1), ("no-preference", 0)):
        game.browser.call("Emulation.setEmulatedMedia", features=[{"name": "prefers-reduced-motion", "value": value}])
        game.wait_until(f"window.isCalm === {calm}")


def check_sound(game):
    """It begins with the first touch, and is silent while nobody sees the game."""
    state = "Object.values(AL.contexts).map(({audioCtx}) => audioCtx.state).join()"
    game.wait_until(f"{state} === 'running'")
    seen = 'document.dispatchEvent(new Event("visibilitychange"))'
    game.browser.evaluate("""for (const [name, value] of [["hidden", true], ["visibilityState", "hidden"]])
        Object.defineProperty(document, name, {value, configurable: true});""" + seen)
    game.wait_until(f"{state} === 'suspended'")
    game.browser.evaluate("delete document.hidden; delete document.visibilityState;" + seen)
    game.wait_until(f"{state} === 'running'")


def check_lost_picture(game):
    """The phone has needed its graphics chip for something else, or had put the whole page away."""
    for event in ("GLctx.getExtension('WEBGL_lose_context').loseContext()",
                  "browserStore.set('player', 'another.'); dispatchEvent(new PageTransitionEvent('pageshow', {persisted: true}))"):
        level = upgrade(game)
        if "pageshow" in event:
            game.save()  # as it was when the page left the screen
        game.leave(event)
        game.see()
        game.touch()
        assert read_level(game) == level, f"{event} has cost the player something"


def check_full_room(game):
    """The player is told when the browser has no more room for his game."""
    game.browser.evaluate("""for (let size = 1 << 22; size > 0; size >>= 1)
        try { localStorage["filling" + size] = "x".repeat(size); } catch (full) {}""")
    game.option("LeaderCards", 5)  # a longer save than the one that lies there
    assert not game.accepts("save")
    game.wait_for("ConfirmationPopup")
    assert "No room left" in game.get("ConfirmationPopup")["text"]
    game.back()
    game.browser.evaluate("""for (const key of Object.keys(localStorage).filter((name) => name.startsWith("filling")))
        localStorage.removeItem(key);""")


def check_no_room(address, failure):
    """Some players forbid all keeping: they are told, and play on."""
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as profile, Browser(profile, failure) as browser:
        browser.call("Page.addScriptToEvaluateOnNewDocument", source="""for (const name of ["localStorage", "indexedDB"])
            Object.defineProperty(window, name, {get() { throw new DOMException("forbidden", "SecurityError"); }});""")
        game = PageGame(browser, address)
        game.visit()
        game.see()
        game.wait_for("ConfirmationPopup")
        assert "No room" not in game.get("ConfirmationPopup")["text"]
        browser.touch(180, 130)  # beside it, which closes it
        game.skip_guide()
        game.advance(1)
        game.tap("WorkAreaUI/Locked")


def check_second_tab(game):
    """The page that was opened last goes on with what has been played in the one before, which keeps its hands off."""
    level = upgrade(game)
    first = game.browser.open_tab()
    game.open()
    assert read_level(game) == level, "the second tab has begun with an older save"
    second = game.browser.switch_to(first)
    game.wait_until("document.body.innerText.includes('another tab')")
    game.browser.evaluate("savedData.keep('/data/late', 't')")
    assert game.browser.evaluate("browserStore.get('/data/late')") is None, "a page that has handed over goes on saving"
    game.browser.switch_to(second)


def check_back_gestures(game):
    """Several in a row, without a touch between them, stay in the game."""
    game.touch()
    for _ in range(4):
        game.back()
    assert game.browser.evaluate("isPlaying && back.below()") == 0
    game.touch()


def check_failed_frame(game):
    """The player is told, and keeps what he has done."""
    level = upgrade(game)
    game.browser.evaluate("GLctx.clear = () => { throw new Error('the chip is gone'); }; 0")
    game.wait_until("!isPlaying")
    assert "Something went wrong" in game.browser.evaluate("document.body.innerText")
    game.open()
    assert read_level(game) == level


def check_clock(game):
    """The newest save holds, whatever the phone's clock says."""
    game.browser.evaluate("Date.now = () => 1e12; 0")
    check_reload(game)


def check_failed_start(address, failure):
    """Whoever can't play is told why."""
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as profile, Browser(profile, failure) as browser:
        for fault, words in (
                ("delete window.WebAssembly", "Please update it"),
                ("delete window.DecompressionStream", "Please update it"),
                ("HTMLCanvasElement.prototype.getContext = () => null", "Please update it"),  # there is no WebGL 2
                ("WebGL2RenderingContext.prototype.createShader = () => { throw new Error('no memory'); }",
                 "Something went wrong"),
                ("window.fetch = () => Promise.reject(new TypeError('no connection'))", "can't be reached")):
            script = browser.call("Page.addScriptToEvaluateOnNewDocument", source=fault)
            game = PageGame(browser, address)
            game.visit()
            game.wait_until(f"typeof isLeft === 'undefined' && document.body?.innerText.includes({json.dumps(words)})")
            browser.call("Page.removeScriptToEvaluateOnNewDocument", identifier=script["identifier"])


def copy_next_version(folder, target):
    """The same game, but for one of its files."""
    shutil.copytree(folder, target)
    picture = next(target.glob("logo-*.png"))
    changed = f"logo-{'0' * 12}.png"
    picture.rename(target / changed)
    for name in ("index.html", "worker.js"):
        text = (target / name).read_text().replace(picture.name, changed)
        (target / name).write_text(re.sub('version = "\\w+"', 'version = "next"', text))


def check_versions(folder, failure):
    """A new version comes on the very first visit and leaves the one that is played alone; the next start shows it, also
    beside a tab that has ended. Another copy on the same host is a game of its own."""
    with tempfile.TemporaryDirectory() as host, tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as profile, \
            Browser(profile, failure, SAME_CHANCE, PATIENT) as browser:
        host = Path(host)
        copy_next_version(folder, host / "next")
        shutil.copy(folder / "headers.json", host)
        (host / "game").symlink_to(folder.resolve())
        line = Line(host)
        game = PageGame(browser, line.address + "game/")
        start(game)
        game.tap("WorkAreaUI/Locked")
        game.option("Coins", "1e6")
        level = upgrade(game)
        known = "navigator.serviceWorker.getRegistration().then((known) => {})"
        game.wait_until(known.format("!!known?.active"))

        browser.open_tab()
        other = PageGame(browser, line.address + "next/")
        other.open()
        other.skip_guide()
        other.advance(1)
        assert other.has("WorkAreaUI/Locked"), "another copy on the same host has taken this one's save"
        other.wait_until(known.format("!!known?.active"))

        game.open()
        (host / "game").unlink()
        (host / "game").symlink_to(host / "next")
        bring = """known.update().then(({installing}) => new Promise((done) => {
            installing.onstatechange = () => done(installing.state);
        }))"""
        index = host / "next/index.html"
        text = index.read_text()
        shutil.copy2(folder / "index.html", index)
        assert browser.evaluate(known.format(bring)) == "redundant", "a host's old page counts as the new version"
        index.write_text(text)
        assert browser.evaluate(known.format(bring)) == "installed"
        is_next = "document.images[1].src.includes('-0000')"
        assert not browser.evaluate(is_next), "a new version has taken the place of the one that is played"
        line.close()
        game.open()
        assert browser.evaluate(is_next), "the next start shows the old version"
        assert read_level(game) == level
        assert not browser.errors, browser.errors


def main():
    folder, pictures = Path(sys.argv[1]), Path(sys.argv[2])
    pictures.mkdir(parents=True, exist_ok=True)
    for old in pictures.glob("*.png"):
        old.unlink()
    play_on_poor_line(folder, pictures / "failure.png")
    line = Line(folder)
    address = line.address
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as profile:
        with Browser(profile, pictures / "failure.png", SAME_CHANCE, PATIENT) as browser:
            game = PageGame(browser, address)
            start(game)
            play_mission(game, pictures)
            game.option("Coins", "1e6")
            check_keyboard(game)
            check_system_gesture(game)
            check_calm(game)
            check_sound(game)
            check_reload(game)
            check_clock(game)
            check_back_gestures(game)
            check_lost_picture(game)
            check_failed_frame(game)
            check_crash(game)
            check_other_sizes(game)
            check_full_room(game)
            game.wait_until("navigator.serviceWorker.ready.then(() => true)")
            check_second_tab(game)
            level = upgrade(game)
            game.option("HardCurrency", 5)  # what costs money is kept at once
            game.wait_until("saved.cash === call('SpaceCash')")
            browser.evaluate("savedData.readDatabase().then(() => 0)")  # has to wait until all is written
        check_no_room(address, pictures / "failure.png")
        check_failed_start(address, pictures / "failure.png")
        # The browser has been killed, and the phone has no connection any more.
        line.close()
        with Browser(profile, pictures / "failure.png") as browser:
            game = PageGame(browser, address)
            game.open()
            assert read_level(game) == level, "a killed browser has lost what was saved"
    check_versions(folder, pictures / "failure.png")


if __name__ == "__main__":
    main()

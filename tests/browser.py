"""A phone's browser for tests: chromium without a window, led through its developer protocol."""
import base64
import fcntl
import json
import os
import re
import shutil
import subprocess
import threading
import time

OPTIONS = ["--headless=new", "--remote-debugging-pipe", "--no-first-run", "--disable-background-networking",
           "--disable-component-update", "--disable-sync", "--disable-quic", "--disable-dev-shm-usage", "--mute-audio",
           "--autoplay-policy=no-user-gesture-required", "--use-gl=angle", "--use-angle=swiftshader",
           "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist", "--disable-gpu-watchdog"]
PATIENCE = 600  # seconds for an answer; the machine may be busy, and draws without a graphics chip
# A phone's chip draws beside the script, and has its memory at hand; without one, it would hold up everything.
NO_DRAWING = """{
    const chip = WebGL2RenderingContext.prototype;
    for (const name of ["drawElements", "drawArrays", "drawElementsInstanced", "drawArraysInstanced", "clear",
                        "blitFramebuffer", "generateMipmap", "copyTexSubImage3D"])
        chip[name] = () => {};
    const make = chip.texStorage3D;
    chip.texStorage3D = function(target, levels, format) { make.call(this, target, levels, format, 8, 8, 1); };
}"""


def high(descriptor):
    """The same pipe under a number that isn't one of those the browser reads and writes."""
    return fcntl.fcntl(descriptor, fcntl.F_DUPFD, 10)


class PageGone(RuntimeError):
    """It has taken the answer along."""


class Browser:
    """One page, as on a phone of 360 × 640 points. What it shows when a test fails goes to `failure`; each of its pages
    begins with the scripts."""

    def __init__(self, profile, failure, *scripts):
        ours, theirs = zip(*[[high(end) for end in pair[::step]] for pair, step in ((os.pipe(), -1), (os.pipe(), 1))])
        program = shutil.which("chromium") or shutil.which("chromium-browser") or "google-chrome"
        root = ["--no-sandbox"] if os.geteuid() == 0 else []
        self.process = subprocess.Popen(
            [program, *OPTIONS, *root, f"--user-data-dir={profile}", "about:blank"], pass_fds=(3, 4),
            preexec_fn=lambda: (os.dup2(theirs[0], 3), os.dup2(theirs[1], 4)), stdout=subprocess.PIPE,
            stderr=subprocess.DEVNULL, start_new_session=True,
            env=os.environ | {"TMPDIR": str(profile)})  # killed, it clears nothing away
        for descriptor in theirs:
            os.close(descriptor)
        self.to, self.answers = os.fdopen(ours[0], "wb", 0), os.fdopen(ours[1], "rb")
        self.last = 0
        self.session = None
        self.errors = []
        self.failure = failure
        self.scripts = scripts
        while not (pages := [t for t in self.call("Target.getTargets")["targetInfos"] if t["type"] == "page"]):
            time.sleep(0.1)  # it answers before it has opened one
        self.attach(pages[0]["targetId"])

    def attach(self, target):
        self.session = self.call("Target.attachToTarget", targetId=target, flatten=True)["sessionId"]
        for domain in ("Runtime", "Page"):
            self.call(f"{domain}.enable")
        for script in self.scripts:
            self.call("Page.addScriptToEvaluateOnNewDocument", source=script)
        self.call("Emulation.setTouchEmulationEnabled", enabled=True)
        self.resize(360, 640)

    def open_tab(self):
        """What follows goes to a new one. Returns what leads back to the one before."""
        before = self.switch_to(None)
        self.attach(self.call("Target.createTarget", url="about:blank")["targetId"])
        return before

    def switch_to(self, session):
        before, self.session = self.session, session
        return before

    def __enter__(self):
        return self

    def __exit__(self, error, *_):
        try:
            if error:
                self.picture(self.failure)
        finally:
            self.process.kill()
            self.process.communicate()  # ends with the last of its processes, which till then hold the profile

    def call(self, method, **parameters):
        return self.wait(self.send(method, **parameters))

    def send(self, method, **parameters):
        self.last += 1
        message = {"id": self.last, "method": method, "params": parameters}
        if self.session:
            message["sessionId"] = self.session
        self.to.write(json.dumps(message).encode() + b"\0")
        return self.last

    def wait(self, number):
        watch = threading.Timer(PATIENCE, self.process.kill)
        watch.start()
        try:
            while (answer := self.read()).get("id") != number:
                pass
        finally:
            watch.cancel()
        if "error" in answer:
            message = answer["error"]["message"]
            raise (PageGone if re.search("navigated|context|collected", message) else RuntimeError)(message)
        return answer["result"]

    def read(self):
        letters = bytearray()
        while not letters.endswith(b"\0"):
            more = self.answers.read(1)
            if not more:
                raise RuntimeError(f"the browser has ended with {self.process.wait()}")
            letters += more
        message = json.loads(letters[:-1])
        event, details = message.get("method"), message.get("params", {})
        if event == "Runtime.exceptionThrown":
            self.errors.append(details["exceptionDetails"].get("exception", {}).get("description", "an exception"))
        elif event == "Runtime.consoleAPICalled" and details["type"] == "error":
            self.errors.append(" ".join(str(a.get("value", a.get("description"))) for a in details["args"]))
        return message

    def evaluate(self, script):
        result = self.call("Runtime.evaluate", expression=script, awaitPromise=True, returnByValue=True,
                           userGesture=False)
        if "exceptionDetails" in result:
            raise RuntimeError(result["exceptionDetails"].get("exception", {}).get("description", script))
        return result["result"].get("value")

    def resize(self, width, height, fineness=1):
        self.call("Emulation.setDeviceMetricsOverride", width=width, height=height, deviceScaleFactor=fineness, mobile=True)

    def touch(self, x, y):
        """A quick tap, however busy the browser is."""
        self.send("Input.dispatchTouchEvent", type="touchStart", touchPoints=[{"x": x, "y": y}])
        self.call("Input.dispatchTouchEvent", type="touchEnd", touchPoints=[])

    def frames(self, count):
        """Lets the page draw that often."""
        for _ in range(count):
            self.evaluate("new Promise((done) => requestAnimationFrame(done))")

    def picture(self, file):
        file.write_bytes(base64.b64decode(self.call("Page.captureScreenshot")["data"]))

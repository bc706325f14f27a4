// What surrounds the game in a browser.

let isPlaying = false;
const call = (name, ...values) => isPlaying &&
  Module.ccall(name, null, values.map((value) => typeof value === "string" ? "string" : "number"), values);
const save = () => call("Ask", "save");

// A phone may end a page for its memory, also one that is seen.
const saved = {at: Date.now(), cash: 0};
function saveOften() {
  const cash = call("SpaceCash");
  if (cash !== saved.cash || Math.abs(Date.now() - saved.at) > 20_000) {
    Object.assign(saved, {at: Date.now(), cash});
    save();
  }
}

function fitEdges() {
  const {paddingTop, paddingBottom} = getComputedStyle(document.getElementById("edges"));
  call("CoverEdges", parseFloat(paddingTop) / innerHeight, parseFloat(paddingBottom) / innerHeight);
}

turn.onLoss(save, () => end(texts.elsewhere));
addEventListener("pageshow", ({persisted}) => {
  if (persisted && !turn.goOn()) { // the browser had put the page away, and kept the news from it
    location.reload();
  }
});

Object.assign(Module, {
  assets: gameAssets,

  requests: {
    all: new Map(),
    last: 0,
    send(method, url, headers, body, seconds) {
      const request = new XMLHttpRequest();
      request.open(method, url);
      request.responseType = "arraybuffer";
      request.timeout = seconds * 1000;
      for (const line of headers.split("\n").filter(Boolean)) {
        const end = line.indexOf(": ");
        request.setRequestHeader(line.slice(0, end), line.slice(end + 2));
      }
      request.send(method == "GET" ? null : body);
      this.all.set(++this.last, request);
      return this.last;
    },
    get(number) {
      return this.all.get(number);
    },
    forget(number) {
      this.get(number).abort();
      this.all.delete(number);
    },
  },

  onPlay() {
    isPlaying = true;
    fitEdges();
    addEventListener("resize", fitEdges);
    const calm = matchMedia("(prefers-reduced-motion: reduce)");
    const calmDown = () => call("PreferCalm", Number(calm.matches));
    calmDown();
    calm.addEventListener("change", calmDown);
    stayAwake();
    canvas.addEventListener("touchend", stayAwake); // some browsers want that first
    document.addEventListener("visibilitychange", followVisibility); // after the game's own ear for it
    // Only while a finger's event lasts may a page show the keyboard, open another page or begin to sound.
    canvas.addEventListener("touchend", () => call("FrameNow"));
    setInterval(saveOften, 1000);
    // By then the game is worth it to the player, whom some browsers ask.
    setTimeout(() => navigator.storage?.persist?.(), 5 * 60_000);
  },
  /** The game draws, and takes the place of the page's own picture. */
  onShow() {
    clearInterval(progressing);
    show("");
    scenePack.then(() => gameAssets.loadRest()).then(() => newVersion.register());
  },
  onLeave: () => end(texts.left),
});

function followVisibility() {
  call("FrameNow"); // a hidden page gets no more, perhaps for ever; the game pauses and saves in this one
  if (document.hidden) {
    turn.rest();
  } else if (isPlaying && !turn.goOn()) {
    end(texts.elsewhere);
  } else {
    stayAwake();
  }
}

// The crews work on while nobody touches the phone: it mustn't go to sleep over them. Hiding the page ends that.
let wakefulness = null;
async function stayAwake() {
  if (isPlaying && !document.hidden && (wakefulness?.released ?? true)) {
    wakefulness = await navigator.wakeLock?.request("screen").catch(() => null);
  }
}

// Browsers hold sounds back until the first touch, and after a call some wait for another one. To open the loudspeakers
// takes its time, in which a player who has just begun to tap mustn't wait.
let soundBegins = 0;
for (const name of ["touchend", "pointerup", "keydown"]) {
  addEventListener(name, () => {
    if (isPlaying) {
      soundBegins ||= setTimeout(() => call("AllowSound"), 1000);
    }
    if (isPlaying && !AL.paused) {
      for (const {audioCtx} of Object.values(AL.contexts)) {
        if (audioCtx.state !== "running") {
          audioCtx.resume();
        }
      }
    }
  }, true);
}

// The system has taken the finger over, for a gesture of its own: that's no tap.
addEventListener("touchcancel", (event) => {
  event.stopPropagation();
  for (const touch of event.changedTouches) {
    call("CancelFinger", touch.identifier);
  }
}, true);

// Phones take the graphics chip away from pages that have been hidden for long; the game begins anew from its save.
canvas.addEventListener("webglcontextlost", () => {
  if (document.hidden) {
    document.addEventListener("visibilitychange", () => location.reload(), {once: true});
  } else {
    save();
    location.reload();
  }
});

canvas.addEventListener("contextmenu", (event) => event.preventDefault());
addEventListener("gesturestart", (event) => event.preventDefault()); // two fingers would enlarge the page

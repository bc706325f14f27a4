// What surrounds the game in a browser.
const canvas = document.getElementById("canvas");
const statusLine = document.getElementById("status");
const keyboard = document.getElementById("keyboard");

const show = (text) => {
  statusLine.lastChild.textContent = text;
  statusLine.hidden = text === "";
};
let isPlaying = false;
const call = (name, ...values) => isPlaying &&
  Module.ccall(name, null, values.map((value) => typeof value === "string" ? "string" : "number"), values);

function end(text) {
  isPlaying = false;
  Module.pauseMainLoop?.();
  canvas.remove();
  show(text);
  document.body.onclick = () => location.reload();
}

function fitEdges() {
  const {paddingTop, paddingBottom} = getComputedStyle(document.getElementById("edges"));
  call("CoverEdges", parseFloat(paddingTop) / innerHeight, parseFloat(paddingBottom) / innerHeight);
}

// The back key. Browsers count an entry of the history only when the player has touched the page before it was made.
const back = {
  isReady: false,
  prepare() {
    if (isPlaying && !this.isReady) {
      history.pushState("game", "");
      this.isReady = true;
    }
  },
  press() {
    this.isReady = false;
    call("GoBack");
    this.prepare();
  },
};

/** The file is empty, unless the game's own server shows the page: then it says where that is from here. */
async function findServer() {
  const place = await fetch("server.txt").then((answer) => answer.ok ? answer.text() : "");
  if (place) {
    Module.arguments.push("--server", new URL(place, location).href);
  }
}

var Module = {
  canvas,
  arguments: ["--data", dataFolder],
  preRun: [() => {
    addRunDependency("files");
    Promise.all([savedData.load(), gameAssets.load(), findServer()]).then(() => removeRunDependency("files"), (error) => {
      console.error(error);
      end("The game can't be reached.\nTap to try again.");
    });
  }],
  onAbort: () => end("Something went wrong; all that was saved is safe.\nTap to play on."),

  assets: gameAssets,

  keyboard: {
    show(text, longest, numbers) {
      keyboard.value = text;
      keyboard.maxLength = longest;
      keyboard.inputMode = numbers ? "decimal" : "text";
      keyboard.focus({preventScroll: true});
    },
    hide() {
      keyboard.blur();
    },
  },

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

  /** The first frame is there. */
  onPlay() {
    isPlaying = true;
    show("");
    fitEdges();
    addEventListener("resize", fitEdges);
    // A hidden page gets no more frames, perhaps for ever; the game pauses and saves in this one.
    document.addEventListener("visibilitychange", () => call("FrameNow"));
    // Only while a finger's event lasts may a page show the keyboard, open another page or begin to sound.
    canvas.addEventListener("touchend", () => call("FrameNow"));
    gameAssets.loadRest().then(() => navigator.serviceWorker?.register("worker.js"));
  },
  onLeave: () => end("See you soon!\nTap to play on."),
};

addEventListener("popstate", () => back.press());
addEventListener("pointerup", () => back.prepare());
canvas.addEventListener("contextmenu", (event) => event.preventDefault());

for (const name of ["keydown", "keyup", "keypress"]) {
  keyboard.addEventListener(name, (event) => {
    event.stopPropagation(); // the game hears of what was written, not of the keys
    if (event.key === "Enter") {
      call("EndWriting");
    }
  });
}
keyboard.addEventListener("input", () => call("Write", keyboard.value));
keyboard.addEventListener("blur", () => call("EndWriting"));
// The field that is being written in may lie where the keyboard comes up.
let lastTouch = 0;
canvas.addEventListener("touchstart", (event) => { lastTouch = event.changedTouches[0].clientY; });
visualViewport?.addEventListener("resize", () => {
  const seen = visualViewport.height;
  canvas.style.translate = document.activeElement === keyboard && lastTouch > seen * 0.8 ?
    `0 ${seen / 2 - lastTouch}px` : "";
});

savedData.claim(() => end("The game goes on in another tab.\nTap to play here."));

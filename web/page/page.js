// What surrounds the game in a browser.
const canvas = document.getElementById("canvas");
const statusLine = document.getElementById("status");
const keyboard = document.getElementById("keyboard");

const texts = navigator.language.startsWith("ja") ? {
  loading: "読み込み中…",
  unreachable: "ゲームにつながりません。\nタップしてもう一度お試しください。",
  tooOld: "このブラウザではゲームを表示できません。\n更新するか、別のブラウザをお試しください。",
  failed: "問題が起きましたが、セーブデータは無事です。\nタップして続けましょう。",
  elsewhere: "ゲームは別のタブで続いています。\nタップするとここで遊べます。",
  left: "またお会いしましょう！\nタップして続けましょう。",
} : {
  loading: "Loading…",
  unreachable: "The game can't be reached.\nTap to try again.",
  tooOld: "This browser can't show the game.\nPlease update it, or try another one.",
  failed: "Something went wrong; all that was saved is safe.\nTap to play on.",
  elsewhere: "The game goes on in another tab.\nTap to play here.",
  left: "See you soon!\nTap to play on.",
};

const show = (text) => {
  statusLine.lastChild.textContent = text;
  statusLine.hidden = text === "";
};
show(texts.loading);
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

function giveUp(error) {
  console.error(error);
  const isTooOld = typeof WebGL2RenderingContext === "undefined" || error instanceof WebAssembly.CompileError;
  end(isTooOld ? texts.tooOld : texts.unreachable);
}

/** The old way, for browsers that don't compile beside the page, and for servers that don't call the file by its name. */
async function compile() {
  const file = await fetch(programAddress);
  if (!file.ok) {
    throw new Error(`${file.url}: ${file.status}`);
  }
  return WebAssembly.compile(await file.arrayBuffer());
}
const program = compiled.then((module) => module ?? compile());
program.finally(() => compiler.terminate());
const firstPack = gameAssets.read(assetsFile);
// The game finds it ready; it has to be of the same kind.
canvas.getContext("webgl2", {alpha: false, antialias: false, depth: false});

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

/** All is here: the game shows its logos only to whom the page hasn't. */
function begin() {
  if (document.getElementById("company").getAnimations().every((leaving) => leaving.playState === "finished")) {
    Module.arguments.push("--logos-were-seen");
  }
  removeRunDependency("files");
}

var Module = {
  canvas,
  arguments: ["--data", dataFolder],
  instantiateWasm(imports, receive) {
    program.then((module) => WebAssembly.instantiate(module, imports)).then(receive).catch(giveUp);
    return {};
  },
  preRun: [() => {
    addRunDependency("files");
    Promise.all([savedData.load(), gameAssets.load(firstPack), serverFound]).then(begin, giveUp);
  }],
  onAbort: () => end(texts.failed),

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
    stayAwake();
    document.addEventListener("visibilitychange", stayAwake);
    canvas.addEventListener("touchend", stayAwake); // some browsers want that first
    // A hidden page gets no more frames, perhaps for ever; the game pauses and saves in this one.
    document.addEventListener("visibilitychange", () => call("FrameNow"));
    // Only while a finger's event lasts may a page show the keyboard, open another page or begin to sound.
    canvas.addEventListener("touchend", () => call("FrameNow"));
    setTimeout(() => gameAssets.loadRest().then(() => newVersion.register()), 3000); // the first crew goes first
    // By then the game is worth it to the player, whom some browsers ask.
    setTimeout(() => navigator.storage?.persist?.(), 5 * 60_000);
  },
  onFailure: () => end(texts.tooOld),
  onLeave: () => end(texts.left),
};
const serverFound = findServer();

// The crews work on while nobody touches the phone: it mustn't go to sleep over them. Hiding the page ends that.
let wakefulness = null;
async function stayAwake() {
  if (!document.hidden && (wakefulness?.released ?? true)) {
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
    location.reload();
  }
});

// A phone may keep the page for weeks. A new version waits until the player comes back from elsewhere.
const newVersion = {
  awayFor: 10 * 60_000,
  hiddenAt: Infinity,
  register() {
    navigator.serviceWorker?.register("worker.js").catch(() => {}); // not at an address without https
    document.addEventListener("visibilitychange", () => this.look());
  },
  async look() {
    if (document.hidden) {
      this.hiddenAt = Date.now();
    } else if (Date.now() - this.hiddenAt > this.awayFor) {
      const known = await navigator.serviceWorker?.getRegistration();
      if (known?.waiting) {
        location.reload();
      } else {
        known?.update();
      }
    }
  },
};

addEventListener("popstate", () => back.press());
addEventListener("pointerup", () => back.prepare());
canvas.addEventListener("contextmenu", (event) => event.preventDefault());
addEventListener("gesturestart", (event) => event.preventDefault()); // two fingers would enlarge the page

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

savedData.claim(() => end(texts.elsewhere));

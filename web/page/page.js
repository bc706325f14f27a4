// What surrounds the game in a browser.

const texts = navigator.language.startsWith("ja") ? {
  loading: "読み込み中…",
  unreachable: "ゲームにつながりません。\nタップしてもう一度お試しください。",
  tooOld: "このブラウザではゲームを表示できません。\n更新するか、別のブラウザをお試しください。",
  failed: "問題が起きましたが、セーブデータは無事です。\nタップして続けましょう。",
  elsewhere: "ゲームは別のタブで続いています。\nタップするとここで遊べます。",
  left: "またお会いしましょう！\nタップして続けましょう。",
  report: "サポート用のレポートを保存",
} : {
  loading: "Loading…",
  unreachable: "The game can't be reached.\nTap to try again.",
  tooOld: "This browser can't show the game.\nPlease update it, or try another one.",
  failed: "Something went wrong; all that was saved is safe.\nTap to play on.",
  elsewhere: "The game goes on in another tab.\nTap to play here.",
  left: "See you soon!\nTap to play on.",
  report: "Save a report for the support",
};
document.documentElement.lang = texts.loading === "Loading…" ? "en" : "ja";

const show = (text) => {
  document.getElementById("message").textContent = text;
  document.getElementById("status").hidden = text === "";
};
show(texts.loading);
const shownSince = Date.now() / 1000;

const progress = document.getElementById("progress");
const progressing = setInterval(() => {
  const sum = ({program, start, scene}) => program + start + scene;
  progress.value = sum(come) / sum(sizes);
  progress.hidden = progress.value === 0; // nothing has to come for who has played before
}, 250);

let isPlaying = false;
let hasEnded = false;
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

function end(text) {
  isPlaying = false;
  hasEnded = true;
  clearInterval(progressing);
  progress.hidden = true;
  Module.pauseMainLoop?.();
  canvas.remove();
  show(text);
  back.end();
  document.body.onclick = () => location.reload();
}

function giveUp(error) {
  console.error(error);
  const isTooOld = [typeof WebAssembly, typeof WebGL2RenderingContext, typeof DecompressionStream].includes("undefined") ||
    String(error).startsWith("CompileError");
  end(isTooOld ? texts.tooOld : texts.unreachable);
}

/** Stays in the data folder, and the player may take it along. */
function report(error) {
  const stack = error?.stack ?? new Error().stack;
  const file = Module.ccall("ReportCrash", "string", ["string", "string"], [String(error || "aborted"), stack]);
  const link = document.getElementById("report");
  link.href = URL.createObjectURL(new Blob([FS.readFile(file)], {type: "text/plain"}));
  link.download = file.slice(file.lastIndexOf("/") + 1);
  link.textContent = texts.report;
  link.onclick = (event) => event.stopPropagation(); // a tap elsewhere goes on
}

/** The game can't go on, but what it knows can be kept. */
function fail(error) {
  if (hasEnded) {
    return;
  }
  for (const keep of [save, () => report(error)]) {
    try {
      keep();
    } catch (lost) {
      console.error(lost); // what was saved before has to do
    }
  }
  end(texts.failed);
}
// What the game doesn't notice itself, such as a lack of memory, leaves it in the midst of its start or of a frame.
addEventListener("error", ({error}) => (!isPlaying || call("IsInsideFrame")) && fail(error));

function fitEdges() {
  const {paddingTop, paddingBottom} = getComputedStyle(document.getElementById("edges"));
  call("CoverEdges", parseFloat(paddingTop) / innerHeight, parseFloat(paddingBottom) / innerHeight);
}

/** The file is empty, unless the game's own server shows the page: then it says where that is from here. */
async function findServer() {
  const place = await fetch("server.txt").then((answer) => answer.ok ? answer.text() : "");
  if (place) {
    Module.arguments.push("--server", new URL(place, location).href);
  }
}

const myTurn = turn.take();
turn.onLoss(save, () => end(texts.elsewhere));
addEventListener("pageshow", ({persisted}) => {
  if (persisted && !turn.goOn()) { // the browser had put the page away, and kept the news from it
    location.reload();
  }
});

var Module = {
  canvas,
  arguments: ["--data", dataFolder, "--logos-since", `${shownSince}`],
  instantiateWasm(imports, receive) {
    program.then((module) => WebAssembly.instantiate(module, imports)).then(receive).catch(giveUp);
    return {};
  },
  preRun: [() => {
    addRunDependency("server");
    serverFound.then(() => removeRunDependency("server"), giveUp);
    FS.mkdirTree("/assets/GameData");
    FS.writeFile("/assets/GameData/VersionInfo.json", JSON.stringify(versionInfo));
    // The game opens its window without them.
    Promise.all([firstPack, myTurn.then(() => savedData.load())]).then(([pack]) => {
      gameAssets.load(pack);
      Module.calledRun && Module._FrameNow();
      return scenePack;
    }).then((pack) => gameAssets.loadScene(pack)).catch(giveUp);
  }],
  onAbort: fail,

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
  onFailure: () => end(texts.tooOld),
  onLeave: () => end(texts.left),
};
const serverFound = findServer();
// The graphics chip takes long to get ready, and holds the page up meanwhile: so only when the program is on its way.
helper.addEventListener("message", () => {
  canvas.getContext("webgl2", {alpha: false, antialias: false, depth: false}); // of the kind that the game asks for
}, {once: true});
runtime.then((text) => {
  if (typeof WebAssembly === "undefined") {
    throw new Error("this browser has no WebAssembly");
  }
  const script = document.createElement("script");
  script.textContent = text;
  document.body.append(script);
}).catch(giveUp);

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

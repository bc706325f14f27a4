// The way from the link into the game, and what the player is told where it ends.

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

let hasEnded = false;
function end(text) {
  if (hasEnded) {
    return;
  }
  isPlaying = false;
  hasEnded = true;
  gameAssets.areHere = false; // a game that is still to begin doesn't
  clearInterval(progressing);
  progress.hidden = true;
  Module.pauseMainLoop?.();
  canvas.remove();
  show(text);
  back.end();
  document.body.onclick = () => location.reload();
}

/** What the start needs doesn't come, or is of no use to this browser. */
function giveUp(error) {
  console.error(error);
  end(isBeyondBrowser(error) ? texts.tooOld : texts.unreachable);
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
  console.error(error);
  for (const keep of [save, () => report(error)]) {
    try {
      keep();
    } catch (lost) {
      console.error(lost); // what was saved before has to do
    }
  }
  end(texts.failed);
}
// What the game doesn't notice itself, such as a lack of memory, leaves it in the midst of a frame. Any other error that is
// heard here comes from a script of somebody else: apps that open links in a window of their own put some into the page.
addEventListener("error", ({error}) => Module.calledRun && Module._IsInsideFrame() && fail(error));

/** The file is empty, unless the game's own server shows the page: then it says where that is from here. */
async function findServer() {
  const place = await fetch("server.txt").then((answer) => answer.ok ? answer.text() : "");
  if (place) {
    Module.arguments.push("--server", new URL(place, location).href);
  }
}
const serverFound = insist(findServer);
for (const coming of [serverFound, runtime, program, firstPack, scenePack]) {
  coming.catch(giveUp);
}

const myTurn = turn.take();
async function loadAssets() {
  const [pack] = await Promise.all([firstPack, myTurn.then(() => savedData.load())]);
  gameAssets.load(pack);
  gameAssets.areHere = !hasEnded; // the player may have opened the game in another tab meanwhile
  Module.calledRun && Module._FrameNow();
  gameAssets.loadScene(await scenePack);
}

var Module = {
  canvas,
  arguments: ["--data", dataFolder, "--logos-since", `${shownSince}`],
  instantiateWasm(imports, receive) {
    program.then((module) => WebAssembly.instantiate(module, imports)).then(receive).catch(fail);
    return {};
  },
  preRun: [() => {
    addRunDependency("server");
    serverFound.then(() => removeRunDependency("server")).catch(fail);
    FS.mkdirTree("/assets/GameData");
    FS.writeFile("/assets/GameData/VersionInfo.json", JSON.stringify(versionInfo));
    loadAssets().catch(fail); // the game opens its window without them
  }],
  onAbort: fail,
  onFailure: () => end(texts.failed),
};

// The graphics chip takes long to get ready, and holds the page up meanwhile: so only when the program is on its way.
helper.addEventListener("message", () => {
  const wanted = {alpha: false, antialias: false, depth: false}; // as the game asks for it
  if (!canvas.getContext("webgl2", wanted)) {
    end(texts.tooOld);
  }
}, {once: true});
runtime.then((text) => {
  if (typeof WebAssembly === "undefined") {
    return end(texts.tooOld);
  }
  const script = document.createElement("script");
  script.textContent = text;
  const hear = ({error}) => fail(error);
  addEventListener("error", hear);
  document.body.append(script); // and runs at once
  removeEventListener("error", hear);
}).catch(fail);

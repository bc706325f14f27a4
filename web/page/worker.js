// Keeps the whole game in the browser, so that it starts without a connection. A new version comes while the old one is
// played, and takes its place as a whole at the next start. The build adds the list of files, whose names change with
// what they hold, and what stands for the version of the page itself:
// const files = ["cobaltline-….wasm", …], version = "…";
const home = new URL("./", location);
const store = `game ${home.pathname}`; // other copies on this host have their own
const keyOf = (file) => files.includes(file) ? file : `${file}?${version}`;
const all = [...files, "server.txt", "index.html"];

async function bring() {
  const cache = await caches.open(store);
  for (const file of all) {
    if (!await cache.match(keyOf(file))) {
      // What the page has brought already comes from the browser.
      const answer = await fetch(file, {cache: files.includes(file) ? "default" : "no-cache"});
      if (!answer.ok) {
        throw new Error(`${file}: ${answer.status}`);
      }
      if (file === "index.html" && !await isOfThisVersion(answer.clone())) {
        throw new Error("the page of another version"); // the next visit tries again
      }
      await cache.put(keyOf(file), file.endsWith(".pack") ? unpack(file, answer) : answer);
    }
  }
}

/** Some hosts hand out the page before for a while, whose files are gone. */
async function isOfThisVersion(page) {
  const text = await page.text();
  return files.filter((file) => /^(start|scene|program|runtime|logo)-/.test(file)).every((file) => text.includes(file));
}

/** The next start has less to do; and what the browser has compiled of the program, it keeps beside it. */
function unpack(file, answer) {
  const isUnpacked = answer.headers.has("Content-Encoding");
  return new Response(isUnpacked ? answer.body : answer.body.pipeThrough(new DecompressionStream("gzip")), {headers: {
    "Content-Encoding": "identity",
    "Content-Type": file.startsWith("program") ? "application/wasm" : "application/octet-stream",
  }});
}

async function dropOld() {
  const cache = await caches.open(store);
  const wanted = new Set(all.map((file) => new URL(keyOf(file), home).href));
  for (const request of await cache.keys()) {
    if (!wanted.has(request.url)) {
      await cache.delete(request);
    }
  }
}

// Shown for a moment: waits until the new version answers in place of this one.
const change = `<!doctype html><body style="background: #0b1020"><script>
  navigator.serviceWorker.getRegistration().then(({waiting}) => {
    if (!waiting) {
      return location.reload();
    }
    waiting.onstatechange = () => waiting.state === "activating" || location.reload();
    waiting.postMessage("take over");
  });
</script>`;

/** A new version takes over when the game is opened, which ends it in every other tab: never while it runs. */
async function begin(request) {
  if (registration.waiting) {
    return new Response(change, {headers: {"Content-Type": "text/html"}});
  }
  return answer(request, "index.html");
}

async function answer(request, file) {
  const cache = await caches.open(store);
  return await cache.match(keyOf(file)) ?? fetch(request);
}

addEventListener("message", () => skipWaiting());
addEventListener("install", (event) => event.waitUntil(bring()));
// The page of the very first visit belongs to it, too, so that the next version waits for that one.
addEventListener("activate", (event) => event.waitUntil(dropOld().then(() => clients.claim())));
addEventListener("fetch", (event) => {
  const {request} = event;
  const file = request.url.startsWith(home.href) ? request.url.slice(home.href.length).split(/[?#]/)[0] : null;
  if (request.method !== "GET") {
    return;
  }
  if (file === "" || file === "index.html") {
    event.respondWith(begin(request));
  } else if (all.includes(file)) {
    event.respondWith(answer(request, file));
  }
});

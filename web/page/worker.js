// Keeps the whole game in the browser, so that it starts without a connection. A new version comes while the old one is
// played, and takes its place as a whole at the next start. The build adds the list of files with their sums:
// const files = {"index.html": "…", …};
const store = "game";
const keyOf = (path) => `${path}?${files[path]}`;

async function bring() {
  const cache = await caches.open(store);
  for (const path of Object.keys(files)) {
    if (!await cache.match(keyOf(path))) {
      // What the page has brought already comes from the browser.
      const answer = await fetch(keyOf(path), {cache: path === "index.html" ? "no-cache" : "default"});
      if (!answer.ok) {
        throw new Error(`${path}: ${answer.status}`);
      }
      await cache.put(keyOf(path), answer);
    }
  }
}

async function dropOld() {
  const cache = await caches.open(store);
  const wanted = new Set(Object.keys(files).map((path) => new URL(keyOf(path), location).href));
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

/** A new version takes over when the game is opened and nobody plays: never while it runs. */
async function begin(request) {
  if (registration.waiting && (await clients.matchAll()).length < 2) {
    return new Response(change, {headers: {"Content-Type": "text/html"}});
  }
  return answer(request, "index.html");
}

async function answer(request, name) {
  const cache = await caches.open(store);
  return await cache.match(keyOf(name)) ?? fetch(request);
}

addEventListener("message", () => skipWaiting());
addEventListener("install", (event) => event.waitUntil(bring()));
addEventListener("activate", (event) => event.waitUntil(dropOld()));
addEventListener("fetch", (event) => {
  const home = new URL("./", location).href;
  const path = event.request.url.startsWith(home) ? event.request.url.slice(home.length).split(/[?#]/)[0] : null;
  const name = path === "" ? "index.html" : path;
  if (event.request.method === "GET" && name in files) {
    event.respondWith(name === "index.html" ? begin(event.request) : answer(event.request, name));
  }
});

// The game's assets. One pack comes with the program and holds what a newcomer needs until his first crew is at work;
// another what he may open soon after; the rest comes file by file while the game is played.
const gameAssets = {
  sums: new Map(), // of what isn't part of the first pack
  awaited: new Set(),
  folders: new Set(),
  soon: null,
  wanted: new Set(), // by the game's first seconds: the next start brings it before the game begins

  async load(firstPack) {
    const index = this.unpack(await firstPack);
    this.soon = index.soon;
    this.sums = new Map(Object.entries(index.rest));
    this.awaited = new Set(this.sums.keys());
    const wanted = (browserStore.wanted ?? "").split("\n").filter((path) => this.awaited.has(path));
    if (wanted.length > 0) {
      await this.loadSoon();
      await Promise.all(wanted.map((path) => this.bring(path)));
    }
  },

  unpack(pack) {
    const indexSize = new DataView(pack.buffer).getUint32(0, true);
    const index = JSON.parse(new TextDecoder().decode(pack.subarray(4, 4 + indexSize)));
    let at = 4 + indexSize;
    for (const [path, size] of index.files) {
      this.put(path, pack.subarray(at, at += size));
    }
    return index;
  },
  async read(answer) {
    const file = await answer;
    if (!file.ok) {
      throw new Error(`${file.url}: ${file.status}`);
    }
    return new Uint8Array(await file.arrayBuffer());
  },

  put(path, bytes) {
    const file = "/assets/" + path;
    const folder = file.slice(0, file.lastIndexOf("/"));
    if (!this.folders.has(folder)) {
      FS.mkdirTree(folder);
      this.folders.add(folder);
    }
    FS.writeFile(file, bytes, {canOwn: true});
    this.awaited.delete(path);
  },

  addressOf(path) {
    return `assets/${path}?${this.sums.get(path)}`;
  },
  async loadSoon() {
    if (this.soon) {
      await this.read(fetch(this.soon)).then((pack) => this.unpack(pack), () => {}); // without it they come one by one
      this.soon = null;
    }
  },
  async bring(path) {
    try {
      const bytes = await this.read(fetch(this.addressOf(path)));
      if (this.awaited.has(path)) {
        this.put(path, bytes);
      }
      return true;
    } catch (offline) {
      return false;
    }
  },

  /** Brings the rest, what the game has asked for before anything else. */
  async loadRest() {
    setTimeout(() => this.keepWanted(), 10_000);
    await this.loadSoon();
    while (this.awaited.size > 0) {
      const [path] = this.awaited;
      if (!await this.bring(path)) {
        await new Promise((done) => setTimeout(done, 5000));
      }
    }
  },

  keepWanted() {
    try {
      browserStore.wanted = [...this.wanted].join("\n");
    } catch (full) {
      // The next start has to wait for them as this one did.
    }
  },

  isOnItsWay(path) {
    if (!this.awaited.has(path)) {
      return false;
    }
    this.awaited = new Set([path, ...this.awaited]);
    return true;
  },

  /** The game reads the file now; if it isn't here yet, the frame waits for it. */
  need(path) {
    if (this.sums.has(path) && !path.startsWith("sounds/")) { // sounds may come late
      this.wanted.add(path);
    }
    if (!this.awaited.has(path)) {
      return;
    }
    const request = new XMLHttpRequest();
    request.open("GET", this.addressOf(path), false);
    request.overrideMimeType("text/plain; charset=x-user-defined"); // bytes as they are
    try {
      request.send();
      if (request.status === 200) {
        this.put(path, Uint8Array.from(request.responseText, (letter) => letter.charCodeAt(0) & 255));
      }
    } catch (offline) {
      console.error(`${path} can't be had without a connection`);
    }
  },
};

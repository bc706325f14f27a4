// The game's assets: one pack with what the first minutes need, the rest file by file while the game is played.
const gameAssets = {
  awaited: new Set(),

  async load(onProgress) {
    const answer = await fetch("assets.pack");
    if (!answer.ok) {
      throw new Error(`assets.pack: ${answer.status}`);
    }
    const pack = new Uint8Array(await answer.arrayBuffer());
    const indexSize = new DataView(pack.buffer).getUint32(0, true);
    const index = JSON.parse(new TextDecoder().decode(pack.subarray(4, 4 + indexSize)));
    let at = 4 + indexSize;
    for (const [path, size] of index.first) {
      this.put(path, pack.subarray(at, at += size));
    }
    this.awaited = new Set(index.later);
  },

  put(path, bytes) {
    const file = "/assets/" + path;
    FS.mkdirTree(file.slice(0, file.lastIndexOf("/")));
    FS.writeFile(file, bytes);
    this.awaited.delete(path);
  },

  /** Brings the rest, what the game has asked for before anything else. */
  async loadRest() {
    while (this.awaited.size > 0) {
      const [path] = this.awaited;
      try {
        const answer = await fetch("assets/" + path);
        if (!answer.ok) {
          throw new Error(`${path}: ${answer.status}`);
        }
        const bytes = new Uint8Array(await answer.arrayBuffer());
        if (this.awaited.has(path)) {
          this.put(path, bytes);
        }
      } catch (offline) {
        await new Promise((done) => setTimeout(done, 5000));
      }
    }
  },

  isOnItsWay(path) {
    if (!this.awaited.has(path)) {
      return false;
    }
    this.awaited = new Set([path, ...this.awaited]);
    return true;
  },

  /** The frame waits for it. */
  fetchNow(path) {
    const request = new XMLHttpRequest();
    request.open("GET", "assets/" + path, false);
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

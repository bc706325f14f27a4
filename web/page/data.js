// The data folder: files in memory, and copies in the browser of each that the game has written whole (beside it and then
// renamed). localStorage takes what is written while the page is being closed, but brings it to the disk seconds later;
// the database has it there at once, but forgets what a page begins as it closes. The newest copy holds.
const dataFolder = "/data";

// Some players forbid it; then nothing can be kept, and the game tells them when it first tries.
const browserStore = (() => {
  try {
    return localStorage;
  } catch (forbidden) {
    return new Proxy({removeItem() {}}, {set() { throw forbidden; }});
  }
})();

const savedData = {
  database: null,
  isElsewhere: false,

  async load() {
    this.database = await this.openDatabase().catch(() => null); // some browsers have none in private tabs
    const copies = new Map();
    const add = (path, copy) => {
      if (parseInt(copy) >= parseInt(copies.get(path) ?? 0)) {
        copies.set(path, copy);
      }
    };
    for (const path of Object.keys(browserStore).filter((key) => key.startsWith(dataFolder + "/"))) {
      add(path, browserStore[path]);
    }
    for (const [path, copy] of await this.readDatabase()) {
      add(path, copy);
    }
    FS.mkdirTree(dataFolder);
    for (const [path, copy] of copies) {
      const content = this.decode(copy);
      if (content !== null) {
        FS.mkdirTree(path.slice(0, path.lastIndexOf("/")));
        FS.writeFile(path, content);
      }
    }
    this.watch(MEMFS.ops_table.dir.node);
  },

  watch(folders) {
    const {rename, unlink} = folders;
    folders.rename = (file, folder, name) => {
      const from = FS.getPath(file);
      const to = FS.getPath(folder) + "/" + name;
      const isKept = from in browserStore;
      if (to.startsWith(dataFolder) && (from.endsWith(".tmp") || isKept)) {
        const {buffer, byteOffset, length} = MEMFS.getFileDataAsTypedArray(file);
        this.keep(to, this.encode(new Uint8Array(buffer, byteOffset, length)));
      }
      rename(file, folder, name);
      if (isKept) {
        this.forget(from);
      }
    };
    folders.unlink = (folder, name) => {
      unlink(folder, name);
      const path = FS.getPath(folder) + "/" + name;
      if (path in browserStore) {
        this.forget(path);
      }
    };
  },

  keep(path, content) {
    if (this.isElsewhere) {
      return;
    }
    const copy = `${Date.now()} ${content}`;
    try {
      browserStore[path] = copy;
    } catch (error) {
      const noSpaceOnDevice = 51;
      const permissionDenied = 2;
      throw new FS.ErrnoError(error.name === "SecurityError" ? permissionDenied : noSpaceOnDevice);
    }
    try {
      this.database?.transaction("files", "readwrite", {durability: "strict"}).objectStore("files").put(copy, path);
    } catch (closing) {
      // The first copy has to do.
    }
  },
  forget(path) {
    this.keep(path, "");
  },

  // Texts stay as they are, which costs the least time and room.
  encode(bytes) {
    try {
      return "t" + new TextDecoder("utf-8", {fatal: true, ignoreBOM: true}).decode(bytes);
    } catch (notText) {
      let letters = "";
      for (let at = 0; at < bytes.length; at += 8192) {
        letters += String.fromCharCode(...bytes.subarray(at, at + 8192));
      }
      return "b" + btoa(letters);
    }
  },
  /** Nothing for a file that is gone. */
  decode(copy) {
    const at = copy.indexOf(" ") + 1;
    const content = copy.slice(at + 1);
    switch (copy[at]) {
    case "t": return content;
    case "b": return Uint8Array.from(atob(content), (letter) => letter.charCodeAt(0));
    default: return null;
    }
  },

  openDatabase() {
    return new Promise((done, fail) => {
      const request = indexedDB.open("data", 1);
      request.onupgradeneeded = () => request.result.createObjectStore("files");
      request.onsuccess = () => done(request.result);
      request.onerror = fail;
    });
  },
  readDatabase() {
    return new Promise((done) => {
      const copies = [];
      if (!this.database) {
        return done(copies);
      }
      const reading = this.database.transaction("files").objectStore("files").openCursor();
      reading.onsuccess = () => {
        const at = reading.result;
        if (at) {
          copies.push([at.key, at.value]);
          at.continue();
        } else {
          done(copies);
        }
      };
      reading.onerror = () => done(copies);
    });
  },

  /** One page at a time: the one that was opened last goes on with the data, and the one before it ends. */
  claim(onTakenOver) {
    addEventListener("storage", (event) => {
      if (event.key === "player") {
        this.isElsewhere = true;
        onTakenOver();
      }
    });
    const player = String(Math.random());
    addEventListener("pageshow", ({persisted}) => {
      if (persisted && (browserStore.player ?? player) !== player) { // the browser had put the page away, and kept the news from it
        this.isElsewhere = true;
        location.reload();
      }
    });
    try {
      browserStore.player = player;
    } catch (full) {
      browserStore.removeItem("player"); // tells the other pages as well
    }
  },
};

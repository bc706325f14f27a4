// The data folder: files in memory, and copies in the browser of each that the game has written whole (beside it and then
// renamed). localStorage takes what is written while the page is being closed, but brings it to the disk seconds later;
// the database has it there at once, but forgets what a page begins as it closes. The copy with the highest number holds.
const dataFolder = "/data";

// Two copies of the game on one host, such as one to try things out in, know nothing of each other.
const copyName = (() => {
  const folder = new URL("./", location).pathname;
  return folder === "/" ? "" : `${folder} `;
})();

// Some players forbid it; then nothing can be kept, and the game tells them when it first tries.
const browserStore = {
  get(name) {
    try {
      return localStorage.getItem(copyName + name);
    } catch (forbidden) {
      return null;
    }
  },
  set(name, value) {
    localStorage.setItem(copyName + name, value);
  },
  tryToSet(name, value) {
    try {
      this.set(name, value);
      return true;
    } catch (fullOrForbidden) {
      return false;
    }
  },
  remove(name) {
    try {
      localStorage.removeItem(copyName + name);
    } catch (forbidden) {
      // There is nothing.
    }
  },
  names() {
    try {
      return Object.keys(localStorage).filter((key) => key.startsWith(copyName)).map((key) => key.slice(copyName.length));
    } catch (forbidden) {
      return [];
    }
  },
};

const savedData = {
  database: null,
  isElsewhere: false,
  last: 0, // the number of the newest copy

  async load() {
    this.database = await this.opening;
    const copies = new Map();
    const add = (path, copy) => {
      const number = parseInt(copy);
      this.last = Math.max(this.last, number);
      if (number >= parseInt(copies.get(path) ?? 0)) {
        copies.set(path, copy);
      }
    };
    for (const path of browserStore.names().filter((name) => name.startsWith(dataFolder + "/"))) {
      add(path, browserStore.get(path));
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
      const isKept = browserStore.get(from) !== null;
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
      if (browserStore.get(path) !== null) {
        this.forget(path);
      }
    };
  },

  keep(path, content) {
    if (this.isElsewhere) {
      return;
    }
    const copy = `${++this.last} ${content}`;
    try {
      browserStore.set(path, copy);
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

  /** Nothing where some browsers have none, as in private tabs. */
  opening: new Promise((done, fail) => {
    const request = indexedDB.open(copyName + "data", 1);
    request.onupgradeneeded = () => request.result.createObjectStore("files");
    request.onsuccess = () => done(request.result);
    request.onerror = fail;
  }).catch(() => null),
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
};

// One page at a time has the data: the one that was opened last, once the one before has saved. The browser's store tells
// who: "name" while he plays, "name." after he has saved and rests, "name?" from a page that asks for its turn.
const turn = {
  name: `${Math.random()}`.slice(2),

  /** Comes back when this page may read the data. */
  async take() {
    const before = browserStore.get("player");
    if (before && !before.endsWith(".") && browserStore.tryToSet("player", this.name + "?")) {
      await new Promise((given) => {
        addEventListener("storage", ({key, newValue}) =>
          key === copyName + "player" && (newValue === this.name || newValue?.endsWith(".")) && given());
        setTimeout(given, 1000); // he has been killed
      });
    }
    if (!browserStore.tryToSet("player", this.name)) {
      browserStore.remove("player"); // tells the other pages as well
    }
  },
  /** The one who loses it saves first, unless he has come too late for that. */
  onLoss(save, leave) {
    addEventListener("storage", ({key}) => {
      const now = browserStore.get("player"); // what the event tells may be older
      if (key === copyName + "player" && !now?.startsWith(this.name) && !savedData.isElsewhere) {
        const isAwaited = now?.endsWith("?");
        if (isAwaited) {
          save();
        }
        savedData.isElsewhere = true;
        if (isAwaited) {
          browserStore.tryToSet("player", now.slice(0, -1));
        }
        leave();
      }
    });
  },
  /** Gives it away, also to a page that has just asked: this one may be gone before it hears of that. */
  rest() {
    const now = browserStore.get("player");
    if (now === this.name || (now?.endsWith("?") && !savedData.isElsewhere)) {
      browserStore.tryToSet("player", this.name + ".");
    }
  },
  /** False when another page has played since. */
  goOn() {
    const isMine = (browserStore.get("player") ?? this.name).startsWith(this.name);
    savedData.isElsewhere ||= !isMine;
    return isMine && (browserStore.tryToSet("player", this.name), true);
  },
};

// The game's assets come in packs, in the order of play: the first one with the program, the first scene while the game is
// being built, and the others while it is played. Of what is still on its way the game has the outline, so that nothing has
// to wait for the line.
const gameAssets = {
  packs: [], // that are still to come: their files and what they hold
  awaited: new Map(), // from each file to its pack
  late: new Set(), // what the game has wanted before it was here
  files: new Map(), // and their folders, as the file system knows them
  areHere: false, // those that the game begins with
  isSceneHere: false, // what the player sees and hears first

  load(firstPack) {
    const {packs, scene} = this.unpack(firstPack);
    this.packs = packs;
    for (const pack of [scene, ...packs]) {
      for (const path of pack.holds) {
        this.awaited.set(path, pack);
      }
    }
    // What this player has needed the last time comes next.
    const before = new Set((browserStore.get("packs") ?? "").split("\n"));
    this.packs.sort((a, b) => before.has(b.name) - before.has(a.name));
  },
  loadScene(pack) {
    this.unpack(pack);
    this.isSceneHere = true;
  },

  unpack(bytes) {
    const indexSize = new DataView(bytes).getUint32(0, true);
    const index = JSON.parse(new TextDecoder().decode(new Uint8Array(bytes, 4, indexSize)));
    let at = 4 + indexSize;
    for (const [path, size] of index.files) {
      this.put(path, new Uint8Array(bytes, at, size));
      at += size;
    }
    return index;
  },
  /** FS.writeFile and FS.mkdir would look for a way through the folders with each of so many, which holds up the start. */
  put(path, bytes) {
    if (!this.files.has(path)) {
      const end = path.lastIndexOf("/") + 1;
      this.files.set(path, MEMFS.createNode(this.folder(path.slice(0, end)), path.slice(end), 0o100644, 0));
    }
    Object.assign(this.files.get(path), {contents: bytes, usedBytes: bytes.length});
    this.awaited.delete(path);
  },
  contentOf(path) {
    return this.files.get(path).contents;
  },
  /** -1 when there is no such file. */
  sizeOf(path) {
    return this.files.get(path)?.usedBytes ?? -1;
  },
  folder(path) {
    if (!this.files.has(path)) {
      const end = path.lastIndexOf("/", path.length - 2) + 1;
      this.files.set(path, path === "" ? FS.lookupPath("/assets").node :
        MEMFS.createNode(this.folder(path.slice(0, end)), path.slice(end, -1), 0o40777, 0));
    }
    return this.files.get(path);
  },

  async loadRest() {
    while (this.packs.length > 0) {
      const pack = this.packs[0];
      try {
        this.unpack(await (await bring(pack.file)).arrayBuffer());
        this.packs.splice(this.packs.indexOf(pack), 1);
      } catch (lost) {
        await lineMayBeBack();
      }
    }
  },

  /** The player should see or hear it by now. */
  hurry(path) {
    const hasTime = path.startsWith("sounds/music_");
    const pack = this.awaited.get(path);
    if (!this.late.has(path) && !hasTime && this.packs.includes(pack)) {
      this.late.add(path);
      this.packs.sort((a, b) => (b === pack) - (a === pack));
      const packs = new Set([pack.name, ...(browserStore.get("packs") ?? "").split("\n")]);
      browserStore.tryToSet("packs", [...packs].slice(0, 6).join("\n"));
    }
  },
};

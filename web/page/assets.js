// The game's assets come in packs, in the order of play: the first one with the program, the others while the game is
// played. Of what is still on its way the game has the outline, so that nothing has to wait for the line.
const gameAssets = {
  packs: [], // that are still to come: their files and what they hold
  awaited: new Map(), // from each file to its pack
  late: new Set(), // what the game has wanted before it was here
  folders: new Set(),

  load(firstPack) {
    this.packs = this.unpack(firstPack).packs;
    for (const pack of this.packs) {
      for (const path of pack.holds) {
        this.awaited.set(path, pack);
      }
    }
    // What this player has needed the last time comes next.
    const before = new Set((browserStore.get("packs") ?? "").split("\n"));
    this.packs.sort((a, b) => before.has(b.name) - before.has(a.name));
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

  async loadRest() {
    while (this.packs.length > 0) {
      const pack = this.packs[0];
      try {
        this.unpack(await new Response(await bring(pack.file)).arrayBuffer());
        this.packs.splice(this.packs.indexOf(pack), 1);
      } catch (lost) {
        await new Promise((again) => {
          addEventListener("online", again, {once: true});
          setTimeout(again, 5000);
        });
      }
    }
  },

  /** The player should see or hear it by now. */
  hurry(path) {
    const hasTime = path.startsWith("sounds/music_");
    if (!this.late.has(path) && !hasTime) {
      this.late.add(path);
      const pack = this.awaited.get(path);
      this.packs.sort((a, b) => (b === pack) - (a === pack));
      const packs = new Set([pack.name, ...(browserStore.get("packs") ?? "").split("\n")]);
      browserStore.tryToSet("packs", [...packs].slice(0, 6).join("\n"));
    }
  },
};

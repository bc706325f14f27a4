// Plays in the page as a newcomer who taps at once what he is shown, and then builds his rocket. While he waits, time is
// sped up. Notes what he had to wait for.
const newcomer = {
  moments: {}, // when something could first be tapped
  longest: 0, // that a frame has held up the page, since the first one
  played: 0, // seconds of the game
  until: Infinity, // then everything stands still
  area: 1,

  ask: (line) => JSON.parse(Module.ccall("Ask", "string", ["string"], [line])),
  tap(x, y) {
    const touch = new Touch({identifier: 1, target: canvas,
                             clientX: x * innerWidth / 1080, clientY: (1920 - y) * innerHeight / 1920});
    for (const name of ["touchstart", "touchend"]) {
      canvas.dispatchEvent(new TouchEvent(name, {cancelable: true, changedTouches: [touch]}));
      this.ask("advance 0.01");
    }
  },
  note(moment) {
    this.moments[moment] ??= performance.now();
  },
  wait(seconds) {
    this.ask(`advance ${seconds}`);
    this.played += seconds;
  },

  press(path) {
    const seen = this.ask(`get ${path}`);
    const isPressed = seen.ok && seen.usable && seen.reachable;
    if (isPressed) {
      this.tap(seen.x, seen.y);
    }
    return isPressed;
  },
  /** Where a tap anywhere goes on. */
  goOn() {
    const waits = ["LeaderLevelUp", "LootBoxOpening", "ItemEarned"].some((screen) => this.ask(`get ${screen}/Continue`).ok);
    if (waits) {
      this.tap(540, 300);
    }
    return waits;
  },
  followRing() {
    const ring = this.ask("get Guide/Ring");
    if (ring.ok) {
      this.tap((ring.left + ring.right) / 2, (ring.bottom + ring.top) / 2);
    }
    return ring.ok;
  },
  /** The next one with an arrow, which tells that it can be afforded. */
  train() {
    this.area = this.ask(`get WorkAreaUI[${this.area + 1}]/Unlocked`).ok ? this.area + 1 : 1;
    return this.ask(`get WorkAreaUI[${this.area}]/Unlocked/Arrow`).ok && this.press(`WorkAreaUI[${this.area}]/Unlocked`);
  },

  look() {
    if (this.moments["first hire"]) {
      this.wait(0.3); // the guide's ring is still on its way from the last tap
    }
    if (this.ask("get Footer/Shop/Tab").reachable) {
      this.note("first tap");
    }
    if (this.press("Talk/Anywhere")) {
      this.note("first tap");
    } else if (this.ask("get WorkAreaUI/Locked").reachable && (this.followRing() || this.press("WorkAreaUI/Locked"))) {
      this.note("first tap");
      this.note("first hire");
    } else if (!this.goOn() && !this.followRing() && !this.next.some((path) => this.press(path)) && !this.train() && this.moments["first hire"]) {
      this.wait(1);
    }
  },
  next: ["RocketLaunchMinigame/collectible", "EndGame/NextMission", "UpgradePanel/Buy", "UpgradePanel/Close",
         "ObjectiveManagerUI/Launch", "PayloadUI/Buy"],

  /** Frames go on while he plays; he looks up between them. */
  play() {
    const requested = requestAnimationFrame;
    const request = (draw) => requested((time) => {
      if (this.played >= this.until) {
        request(draw);
        return;
      }
      const begin = performance.now();
      draw(time);
      const now = performance.now();
      if (this.moments["first hire"]) {
        this.longest = Math.max(this.longest, now - begin);
      }
      if (typeof isPlaying !== "undefined" && isPlaying && now >= this.nextLook) {
        this.nextLook = now + 50;
        this.note("first frame");
        this.played += (now - (this.seenAt ?? now)) / 1000; // on a slow machine the game gets on meanwhile
        this.seenAt = now;
        if (document.getElementById("status").hidden) { // beneath the page's logos there is nothing to be tapped
          this.look();
        }
      }
    });
    window.requestAnimationFrame = request;
  },
  nextLook: 0,
};
newcomer.play();

// A phone may keep the page for weeks. A new version waits until the player comes back from elsewhere.
const newVersion = {
  awayFor: 10 * 60_000,
  hiddenAt: Infinity,
  register() {
    navigator.serviceWorker?.register("worker.js").catch(() => {}); // not at an address without https
    document.addEventListener("visibilitychange", () => this.look());
  },
  async look() {
    if (document.hidden) {
      this.hiddenAt = Date.now();
    } else if (Date.now() - this.hiddenAt > this.awayFor) {
      const known = await navigator.serviceWorker?.getRegistration();
      if (known?.waiting) {
        location.reload();
      } else {
        known?.update();
      }
    }
  },
};

// The back key. Browsers skip entries of the history that were made without a touch, so there are always some to spare for
// the next presses. Each entry knows how many of ours lie below it.
const back = {
  spare: 4,
  below: () => Number(history.state) || 0,
  prepare() {
    while (isPlaying && this.below() < this.spare) {
      history.pushState(this.below() + 1, "");
    }
  },
  /** The game has ended: the next press leaves the page. */
  end() {
    if (this.below() > 0) {
      history.go(-this.below());
    }
  },
};

addEventListener("popstate", () => call("GoBack"));
addEventListener("pointerdown", () => back.prepare());

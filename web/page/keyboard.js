// The phone's keyboard, which corrects what it has written.
const keyboard = document.getElementById("keyboard");

Module.keyboard = {
  show(text, longest, numbers) {
    keyboard.value = text;
    keyboard.maxLength = longest;
    keyboard.inputMode = numbers ? "decimal" : "text";
    keyboard.focus({preventScroll: true});
  },
  hide() {
    keyboard.blur();
  },
};

for (const name of ["keydown", "keyup", "keypress"]) {
  keyboard.addEventListener(name, (event) => {
    event.stopPropagation(); // the game hears of what was written, not of the keys
    const isTaken = event.keyCode === 229; // by an input method, whose suggestion it accepts
    if (name === "keydown" && event.key === "Enter" && !isTaken) {
      call("EndWriting");
    }
  });
}
keyboard.addEventListener("input", () => call("Write", keyboard.value));
keyboard.addEventListener("blur", () => call("EndWriting"));

// The field that is being written in may lie where the keyboard comes up.
let lastTouch = 0;
canvas.addEventListener("touchstart", (event) => { lastTouch = event.changedTouches[0].clientY; });
visualViewport?.addEventListener("resize", () => {
  const seen = visualViewport.height;
  canvas.style.translate = document.activeElement === keyboard && lastTouch > seen * 0.8 ?
    `0 ${seen / 2 - lastTouch}px` : "";
});

'use strict';
// What whoever runs the server has to know: each line with its time. What comes again and again is counted, and told
// every ten minutes.
const Pause = 10 * 60000;

const repeated = new Map(); // since its last line

const write = text => console.error(`${new Date().toISOString()} ${text}`);

module.exports = text => {
  if (repeated.has(text)) {
    repeated.set(text, repeated.get(text) + 1);
    return;
  }
  repeated.set(text, 0);
  write(text);
  const timer = setInterval(() => {
    const times = repeated.get(text);
    if (times) {
      repeated.set(text, 0);
      write(`${text} (${times} more times)`);
    } else {
      repeated.delete(text);
      clearInterval(timer);
    }
  }, Pause);
  timer.unref();
};

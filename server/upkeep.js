'use strict';
// What the server does by itself: it forgets what is too old, and copies everything each night.
const { spawn } = require('child_process');
const fs = require('fs');
const path = require('path');

const KeptCopies = 7;
const Hour = 3600000;

const outdated = [
  'delete from game.word where ends < now()',
  `delete from game.event where received < now() - interval '90 days'`,
  `delete from game.event_before where received < now() - interval '90 days'`,
  'delete from game.spent where ends < now()',
  'delete from "_Session" where "expiresAt" < now()',
];

/** Not those that ./serve made before it put another one in their place. */
const nightly = folder => fs.readdirSync(folder).filter(name => /^\d.*\.dump$/.test(name));

/** Puts the whole database into a file that only its owner can read: it holds the players' sessions. */
async function copy(folder) {
  fs.mkdirSync(folder, { recursive: true, mode: 0o700 });
  const file = path.join(folder, `${new Date().toISOString().slice(0, 10)}.dump`);
  const output = fs.openSync(`${file}.part`, 'w', 0o600);
  try {
    const dump = spawn('pg_dump', ['-Fc'], { stdio: ['ignore', output, 'inherit'] });
    const code = await new Promise((done, fail) => dump.on('close', done).on('error', fail));
    if (code !== 0) throw new Error(`pg_dump ended with ${code}`);
  } catch (error) {
    fs.rmSync(`${file}.part`); // it may have filled the disk
    throw error;
  } finally {
    fs.closeSync(output);
  }
  fs.renameSync(`${file}.part`, file);
  const copies = nightly(folder).sort();
  for (const old of copies.slice(0, -KeptCopies)) fs.rmSync(path.join(folder, old));
}

/** At night, or as soon as the last copy is older than a day. */
function isCopyDue(folder) {
  const copies = fs.existsSync(folder) ? nightly(folder) : [];
  const age = Date.now() - Math.max(0, ...copies.map(name => fs.statSync(path.join(folder, name)).mtimeMs));
  return age > 25 * Hour || (age > 12 * Hour && new Date().getHours() === 3);
}

module.exports = (store, folder) => {
  const work = async () => {
    for (const text of outdated) {
      await store.rows(text).catch(error => console.error('upkeep:', error.message));
    }
    if (isCopyDue(folder)) await copy(folder).catch(error => console.error('upkeep:', error.message));
  };
  setInterval(work, Hour / 2).unref();
  return work();
};

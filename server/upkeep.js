'use strict';
// What the server does by itself: it forgets what is too old, and copies everything each night.
const { spawn } = require('child_process');
const fs = require('fs');
const path = require('path');
const consumers = require('stream/consumers');
const log = require('./log');

const KeptCopies = 7;
const MostDevices = 20; // of one account
const Hour = 3600000;

const outdated = [
  'delete from game.word where ends < now()',
  `delete from game.event where received < now() - interval '90 days'`,
  `delete from game.event_before where received < now() - interval '90 days'`,
  'delete from game.spent where ends < now()',
  'delete from "_Session" where "expiresAt" < now()',
  `delete from "_Session" where "objectId" in (select "objectId" from (
     select "objectId", row_number() over (partition by "user" order by "updatedAt" desc) as place from "_Session") as session
   where place > ${MostDevices})`,
];

/** Those of that kind, from the oldest on. What a clock that was ahead has dated counts as the oldest. */
function copiesIn(folder, kind) {
  const names = fs.existsSync(folder) ? fs.readdirSync(folder).filter(name => kind.test(name)).sort() : [];
  return names.map(name => {
    const file = path.join(folder, name);
    const { size, mtimeMs } = fs.statSync(file);
    return { file, size, time: mtimeMs > Date.now() + 24 * Hour ? 0 : mtimeMs };
  }).sort((one, other) => one.time - other.time);
}

const nightly = folder => copiesIn(folder, /^\d.*\.dump$/);

/** On a small disk there are fewer copies, so that the next one has room, and the saves before all. What RESTORE has
 *  replaced goes with the nightly copies of its time. */
function removeOld(folder, disk) {
  const copies = nightly(folder);
  while (copies.length > KeptCopies || (copies.length > 1 && disk.spare() < 2 * copies.at(-1).size)) {
    fs.rmSync(copies.shift().file);
  }
  for (const { file, time } of copiesIn(folder, /^replaced-.*\.dump$/)) {
    if (copies.length && time < copies[0].time) fs.rmSync(file);
  }
}

/** Puts the whole database into a file that only its owner can read: it holds the players' sessions. */
async function copy(folder, disk) {
  fs.mkdirSync(folder, { recursive: true, mode: 0o700 });
  const file = path.join(folder, `${new Date().toISOString().slice(0, 10)}.dump`);
  const output = fs.openSync(`${file}.part`, 'w', 0o600);
  try {
    const dump = spawn('prlimit', [`--fsize=${disk.spare()}`, 'pg_dump', '-Fc', '-Z1'], { stdio: ['ignore', output, 'pipe'] });
    const problem = consumers.text(dump.stderr);
    const end = await new Promise((done, fail) => {
      dump.on('close', (code, signal) => done(code ?? signal)).on('error', fail);
    });
    if (end !== 0) throw new Error(`There is no copy of today, since pg_dump ended with ${end}. ${(await problem).trim()}`);
  } catch (error) {
    fs.rmSync(`${file}.part`);
    throw error;
  } finally {
    fs.closeSync(output);
  }
  fs.renameSync(`${file}.part`, file);
}

/** At night, or as soon as the last copy is older than a day. */
function isCopyDue(folder) {
  const age = Date.now() - (nightly(folder).at(-1)?.time ?? 0);
  return age > 25 * Hour || (age > 12 * Hour && new Date().getHours() === 3);
}

module.exports = (store, disk, folder) => {
  const jobs = [
    ...outdated.map(text => () => store.rows(text)),
    () => isCopyDue(folder) && copy(folder, disk),
    () => removeOld(folder, disk),
    disk.isNearlyFull, // which tells the log
  ];
  const work = async () => {
    for (const job of jobs) {
      try {
        await job();
      } catch (error) {
        log(`upkeep: ${error.message}`);
      }
    }
    setTimeout(work, Hour / 2).unref(); // a copy may take longer than that
  };
  return work();
};

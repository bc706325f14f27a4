'use strict';
// The disk of a server with its own database. The last of it is for the saves of those who already play, and the very
// last for the database, which ends when it can't write.
const fs = require('fs');
const { isShared } = require('./database');
const log = require('./log');

const MostReserved = 1 << 30;
const ForDatabase = 64 << 20;

module.exports = folder => {
  const free = () => {
    const { bavail, bsize } = fs.statfsSync(folder);
    return bavail * bsize;
  };
  /** That much, or a tenth of a small disk. */
  const share = wanted => {
    if (isShared) return wanted;
    const { blocks, bsize } = fs.statfsSync(folder);
    return Math.min(wanted, Math.floor(blocks * bsize / 10));
  };
  const reserve = ForDatabase + (process.env.RESERVE_MB ? process.env.RESERVE_MB * (1 << 20) : share(MostReserved));
  return {
    share,
    /** For copies, wherever the database is. */
    spare: () => Math.max(0, free() - reserve),
    // Whoever runs a shared database sees to its disk.
    isNearlyFull: () => {
      const isNearly = !isShared && free() < reserve;
      if (isNearly) log('The disk is nearly full: new players have to wait until it has room, and soon saves as well.');
      return isNearly;
    },
    isFull: () => !isShared && free() < ForDatabase,
  };
};

'use strict';
// The disk of a server with its own database. The last of it is for the saves of those who already play.
const fs = require('fs');
const { isShared } = require('./database');

const MostReserved = 1 << 30;

module.exports = folder => {
  /** That much, or a tenth of a small disk. */
  const share = wanted => {
    if (isShared) return wanted;
    const { blocks, bsize } = fs.statfsSync(folder);
    return Math.min(wanted, Math.floor(blocks * bsize / 10));
  };
  const reserve = process.env.RESERVE_MB ? process.env.RESERVE_MB * (1 << 20) : share(MostReserved);
  const isNearlyFull = () => {
    if (isShared) return false; // whoever runs that database sees to it
    const { bavail, bsize } = fs.statfsSync(folder);
    return bavail * bsize < reserve;
  };
  return { share, isNearlyFull };
};

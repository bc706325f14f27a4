'use strict';
// Which season is when, by the schedule that also ships with the game.
const Day = 86400;

/** The season of that moment, or the one that comes next; the one after it when `next` is set. Times are whole
 *  seconds since 1970. */
function seasonAt(schedule, now, next) {
  const startOf = number => schedule.firstStart + number * (schedule.days + schedule.pauseDays) * Day;
  const endOf = number => startOf(number) + schedule.days * Day;
  let number = Math.max(0, Math.floor((now - startOf(0)) / (startOf(1) - startOf(0))));
  if (now >= endOf(number)) number += 1;
  if (next) number += 1;
  const bundleId = schedule.bundleIds[number % schedule.bundleIds.length];
  return {
    active: startOf(number) <= now,
    seasonId: `${bundleId}_${number}`,
    bundleId,
    seasonPassId: schedule.seasonPassId,
    startTimeUtc: startOf(number),
    endTimeUtc: endOf(number),
    minAppVersion: schedule.minAppVersion,
  };
}

function define(Parse, schedule) {
  Parse.Cloud.define('getSeasonInfo', ({ params }) => seasonAt(schedule, Math.floor(Date.now() / 1000), params.next === 1));
}

module.exports = { seasonAt, define };

'use strict';
// What the players' games report, many events a call: one row each, for the owner to count. They have a room of their
// own, of which each account and each network fill little a day: whatever is reported, there is room for saves, and for
// what the others report.
const limits = require('./limits');
const Store = require('./store');

const MostAtOnce = 200;
const LargestCall = 200 << 10;
const MostADay = 1 << 20; // of one account
const Day = 86400;
const MostKept = 1 << 30;
const ShareOfNetwork = 1 / 50;
const LongestText = 400; // a hundred characters, some of which take four bytes

const isText = value => Store.isText(value) && value.length <= LongestText;
const isRecord = (value, isValue) => value !== null && typeof value === 'object' && !Array.isArray(value) &&
  Object.entries(value).every(([name, member]) => isText(name) && name.length <= 64 && isValue(member));

function define(Parse, store, disk) {
  const room = process.env.EVENTS_MB ? process.env.EVENTS_MB * (1 << 20) : disk.share(MostKept);
  Parse.Cloud.define('putEvents', async ({ params: { player, events }, user, ip }) => {
    const isEvent = event => isRecord(event, value => isText(value) || Number.isSafeInteger(value)) && isText(event.event);
    const text = JSON.stringify(events);
    const about = JSON.stringify(player);
    const size = text.length + about.length;
    if (events.length > MostAtOnce || size > LargestCall || !events.every(isEvent) || !isRecord(player, isText)) {
      throw new Parse.Error(142, 'no events');
    }
    const isWithin = async (who, most) =>
      (await store.row('select game.spend($1, $2, $3) as today', [`events ${who}`, Day, size])).today <= most;
    const isKept = !disk.isNearlyFull() && await isWithin(user.id, MostADay) &&
      (limits.isHere(ip) || await isWithin(limits.networkOf(ip, 3), room * ShareOfNetwork));
    if (isKept) await store.rows('select game.keep_events($1, $2, $3, $4)', [user.id, about, text, room]);
    return { isKept };
  }, { requireUser: true, fields: { player: { type: Object, required: true }, events: { type: Array, required: true } } });
}

module.exports = { define };

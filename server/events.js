'use strict';
// What the players' games report, many events a call: one row each, for the owner to count.
const MostAtOnce = 200;
const LongestText = 400; // a hundred characters, some of which take four bytes

const isRecord = (value, isValue) => value !== null && typeof value === 'object' && !Array.isArray(value) &&
  Object.entries(value).every(([name, member]) => name.length <= 64 && isValue(member));
const isText = value => typeof value === 'string' && value.length <= LongestText;

function define(Parse, store) {
  Parse.Cloud.define('putEvents', async ({ params: { player, events }, user }) => {
    const isEvent = event => isRecord(event, value => isText(value) || Number.isSafeInteger(value)) && isText(event.event);
    if (events.length > MostAtOnce || !events.every(isEvent) || !isRecord(player, isText)) {
      throw new Parse.Error(142, 'no events');
    }
    await store.rows('insert into game.event (account, player, events) values ($1, $2, $3)',
      [user.id, JSON.stringify(player), JSON.stringify(events)]);
    return {};
  }, { requireUser: true, fields: { player: { type: Object, required: true }, events: { type: Array, required: true } } });
}

module.exports = { define };

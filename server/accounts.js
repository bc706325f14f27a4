'use strict';
// A player is known by a secret that his device made; here lies only its fingerprint. A word, shown by one device
// and typed on another, hands the secret over: once, within ten minutes.
const crypto = require('crypto');

const Letters = 'ABCDEFGHJKMNPQRSTUVWXYZ23456789'; // none that look alike
const WordLength = 8;

const hash = text => crypto.createHash('sha256').update(text).digest('hex');

const isSecret = secret => typeof secret === 'string' && /^[0-9a-f]{64}$/.test(secret);

/** Hides the secret behind the word, which isn't kept; done twice it gives the secret back. */
function seal(secret, word) {
  const cover = Buffer.from(hash(`seal ${word}`), 'hex');
  return Buffer.from(secret, 'hex').map((byte, i) => byte ^ cover[i]).toString('hex');
}

/** Lets Parse sign players in by { id, secret }. */
const device = Parse => ({
  async validateAuthData({ id, secret }) {
    if (!isSecret(secret) || hash(secret) !== id) throw new Parse.Error(101, 'unknown device');
    return { save: { id } };
  },
  async validateAppId() {},
});

function define(Parse, store, disk) {
  const text = { type: String, required: true };

  Parse.Cloud.beforeSave(Parse.User, ({ object, master }) => {
    const isByDevice = object.dirtyKeys().join() === 'authData' && object.get('authData')?.device;
    if (!master && !isByDevice) throw new Parse.Error(119, 'sign-in needs a device, and nothing else');
    if (object.isNew() && disk.isNearlyFull()) throw new Parse.Error(1, 'no room for new players');
  });

  Parse.Cloud.define('shareAccount', async ({ params: { secret }, user }) => {
    const own = isSecret(secret) && await store.row(
      `select 1 from "_User" where "objectId" = $1 and "authData"->'device'->>'id' = $2`, [user.id, hash(secret)]);
    if (!own) throw new Parse.Error(101, 'unknown device');
    const word = Array.from({ length: WordLength }, () => Letters[crypto.randomInt(Letters.length)]).join('');
    await store.rows(
      `insert into game.word values ($1, $2, $3, now() + interval '10 minutes') on conflict (account) do update
       set word = excluded.word, sealed = excluded.sealed, ends = excluded.ends`,
      [user.id, hash(word), seal(secret, word)]);
    return { word };
  }, { requireUser: true, fields: { secret: text } });

  Parse.Cloud.define('takeAccount', async ({ params }) => {
    const word = params.word.toUpperCase().replace(/[^A-Z0-9]/g, '');
    const found = await store.row(
      'delete from game.word where word = $1 returning sealed, ends > now() as valid', [hash(word)]);
    if (!found || !found.valid) throw new Parse.Error(101, 'unknown word');
    return { secret: seal(found.sealed, word) };
  }, { fields: { word: text } });
}

module.exports = { device, define };

'use strict';
// A player's saves as plain bytes: PUT, GET and DELETE /objects/user/ID/NAME.json.gzip, with his session in the
// usual header. GET with "Accept: application/json" tells only what is known about the object. What friends see of
// his progress lies in /objects/socialUser/ID.json.gzip.
const people = require('./people');

const MaxSize = 1 << 20; // a save of many weeks has a twentieth of it
const MaxShown = 4 << 10; // of what friends see
const MaxObjects = 20;
const MaxTotal = 4 << 20;
const KeptDiscards = 8; // saves given up in a conflict: the oldest make room
const CallsAMinute = 120;
const MostUploads = 4; // of one player at a time
const LongestUpload = (process.env.UPLOAD_SECONDS || 30) * 1000;
const MostHeld = 256 << 20; // of all uploads together

const allow = {
  'Access-Control-Allow-Origin': '*', // the game as a page may come from another address; there are no cookies
  'Access-Control-Allow-Methods': 'GET, PUT, DELETE',
  'Access-Control-Allow-Headers': 'X-Parse-Application-Id, X-Parse-Session-Token, X-Expected, X-Keys, Content-Type',
  'Access-Control-Expose-Headers': 'X-Object',
};

/** Pairs of texts, such as [["Device Id", "…"]], as JSON in Base64. */
function readKeys(header) {
  const keys = JSON.parse(Buffer.from(header || 'W10=', 'base64'));
  const isText = text => typeof text === 'string' && text.length < 256;
  if (!Array.isArray(keys) || keys.length > 16 ||
      !keys.every(pair => Array.isArray(pair) && pair.length === 2 && pair.every(isText))) {
    throw new Error('bad keys');
  }
  return keys;
}

/** The uploads that this server holds in its memory. */
class Uploads {
  constructor() {
    this.all = new Set(); // the first has taken longest
    this.held = 0;
  }

  isBusy(player) {
    return [...this.all].filter(upload => upload.player === player).length >= MostUploads;
  }

  /** Reads the body and does the work with it, or with nothing when it is too large. */
  async take(request, player, limit, work) {
    const upload = { player, request, size: 0 };
    const deadline = setTimeout(() => request.destroy(), LongestUpload);
    this.all.add(upload);
    try {
      const parts = [];
      for await (const part of request) {
        parts.push(part);
        upload.size += part.length;
        this.held += part.length;
        if (upload.size > limit) return await work(null);
        if (this.held > MostHeld) [...this.all][0].request.destroy();
      }
      clearTimeout(deadline);
      return await work(Buffer.concat(parts));
    } finally {
      clearTimeout(deadline);
      this.all.delete(upload);
      this.held -= upload.size;
    }
  }
}

module.exports = (store, disk) => {
  const uploads = new Uploads();
  const describe = (path, object) => ({
    name: path.split('/').pop(), created: Number(object.created), updated: Number(object.updated), keys: object.keys,
  });

  async function put(request, response, path, player) {
    let keys, expected;
    try {
      keys = readKeys(request.headers['x-keys']);
      expected = request.headers['x-expected'] === undefined ? undefined : Number(request.headers['x-expected']);
      if (expected !== undefined && !(Number.isSafeInteger(expected) && expected >= 0)) throw new Error('bad time');
    } catch {
      return response.status(400).end();
    }
    if (uploads.isBusy(player)) return response.status(429).set('Connection', 'close').end();
    return uploads.take(request, player, path.startsWith('user/') ? MaxSize : MaxShown, async data => {
      if (!data) return response.status(413).set('Connection', 'close').end();
      if (data[0] !== 0x1f || data[1] !== 0x8b) return response.status(400).end();
      const { outcome, ...times } = await store.row('select * from game.put($1, $2, $3, $4, $5, $6, $7, $8, $9)',
        [path, player, data, JSON.stringify(keys), Date.now(), expected, disk.isNearlyFull() ? 0 : MaxObjects, MaxTotal, KeptDiscards]);
      if (outcome === 'written') return response.json(describe(path, { ...times, keys }));
      return response.status(outcome === 'full' ? 507 : 412).end();
    });
  }

  async function get(request, response, path) {
    const onlyAbout = request.headers.accept === 'application/json';
    const object = await store.row(
      `select ${onlyAbout ? '' : 'data,'} keys, created, updated from game.object where path = $1`, [path]);
    if (!object) return response.status(404).end();
    const about = describe(path, object);
    if (onlyAbout) return response.json(about);
    return response.set('X-Object', Buffer.from(JSON.stringify(about)).toString('base64')).type('application/octet-stream')
      .send(object.data);
  }

  return async (request, response, next) => {
    if (!request.url.startsWith('/objects/')) return next();
    response.set(allow);
    if (request.method === 'OPTIONS') return response.status(204).end();
    try {
      const session = await store.row(
        `select "user" as player, game.spend('objects ' || "user", 60, 1) as calls from "_Session"
         where "sessionToken" = $1 and "expiresAt" > now()`,
        [request.headers['x-parse-session-token'] || '']);
      if (!session) return response.status(401).end();
      if (session.calls > CallsAMinute) return response.status(429).end();
      const path = request.url.slice('/objects/'.length);
      const [, owner] = /^user\/([A-Za-z0-9]+)\/[A-Za-z0-9_]{1,120}\.json\.gzip$/.exec(path) || [];
      if (owner !== session.player && !await people.mayUse(store, session.player, request.method, path)) {
        return response.status(404).end(); // what isn't his doesn't exist for him
      }
      switch (request.method) {
        case 'PUT': return await put(request, response, path, session.player);
        case 'GET': return await get(request, response, path);
        case 'DELETE': {
          const gone = await store.row('delete from game.object where path = $1 returning 1', [path]);
          return response.status(gone ? 200 : 404).end();
        }
        default: return response.status(405).end();
      }
    } catch (error) {
      if (request.destroyed && !request.complete) return undefined; // he has gone, or was too slow
      console.error('objects:', error.message);
      return response.headersSent ? response.destroy() : response.status(500).end();
    }
  };
};

'use strict';
// A player's saves as plain bytes: PUT, GET and DELETE /objects/user/ID/NAME.json.gzip, with his session in the
// usual header. GET with "Accept: application/json" tells only what is known about the object. What friends see of
// his progress lies in /objects/socialUser/ID.json.gzip.
const people = require('./people');

const MaxSize = 4 << 20;
const MaxShown = 4 << 10; // of what friends see
const MaxObjects = 20;
const MaxTotal = 16 << 20;
const KeptDiscards = 8; // saves given up in a conflict: the oldest make room
const CallsAMinute = 120;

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

async function readBody(request, limit) {
  const parts = [];
  let size = 0;
  for await (const part of request) {
    size += part.length;
    if (size > limit) return null;
    parts.push(part);
  }
  return Buffer.concat(parts);
}

module.exports = store => {
  const calls = new Map();
  setInterval(() => calls.clear(), 60000).unref();
  const isTooBusy = player => {
    calls.set(player, (calls.get(player) || 0) + 1);
    return calls.get(player) > CallsAMinute;
  };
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
    const data = await readBody(request, path.startsWith('user/') ? MaxSize : MaxShown);
    if (!data) return response.status(413).set('Connection', 'close').end();
    if (data[0] !== 0x1f || data[1] !== 0x8b) return response.status(400).end();
    if (path.includes('/Backup_ConflictDiscard_')) {
      await store.rows(
        `delete from game.object where path in (select path from game.object
         where owner = $1 and path like '%/Backup\\_ConflictDiscard\\_%' and path <> $2
         order by updated desc offset $3)`, [player, path, KeptDiscards - 1]);
    }
    const others = await store.row(
      `select count(*)::int as count, coalesce(sum(length(data)), 0)::int as size from game.object
       where owner = $1 and path <> $2`, [player, path]);
    if (others.count >= MaxObjects || others.size + data.length > MaxTotal) return response.status(507).end();
    const written = await store.put(path, player, data, keys, expected);
    return written ? response.json(describe(path, { ...written, keys })) : response.status(412).end();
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
        'select "user" as player from "_Session" where "sessionToken" = $1 and "expiresAt" > now()',
        [request.headers['x-parse-session-token'] || '']);
      if (!session) return response.status(401).end();
      if (isTooBusy(session.player)) return response.status(429).end();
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
      console.error('objects:', error.message);
      return response.headersSent ? response.destroy() : response.status(500).end();
    }
  };
};

'use strict';
// A player's saves as plain bytes: PUT, GET and DELETE /objects/user/ID/NAME.json.gzip, with his session in the
// usual header. GET with "Accept: application/json" tells only what is known about the object. What friends see of
// his progress lies in /objects/socialUser/ID.json.gzip.
const limits = require('./limits');
const log = require('./log');
const people = require('./people');
const Store = require('./store');

const MaxSize = 1 << 20; // a save of many weeks has a twentieth of it
const MaxShown = 4 << 10; // of what friends see
const MaxObjects = 20;
const MaxTotal = 4 << 20;
const LastTotal = 256 << 10; // when the disk is nearly full; who has more keeps it
const KeptDiscards = 8; // saves given up in a conflict: the oldest make room
const CallsAMinute = 120;
const Day = 86400;
const MostADay = 2 ** 31; // that is kept from one network
const ShareOfPlayer = 1 / 8; // for whatever he sends, also if it is refused
const MostTransfers = 4; // of one player at a time
const LongestTransfer = (process.env.TRANSFER_SECONDS || 30) * 1000; // the game waits no longer
const MostHeld = 256 << 20; // of all transfers together

const allow = {
  'Access-Control-Allow-Origin': '*', // the game as a page may come from another address; there are no cookies
  'Access-Control-Allow-Methods': 'GET, PUT, DELETE',
  'Access-Control-Allow-Headers': 'X-Parse-Application-Id, X-Parse-Session-Token, X-Expected, X-Keys, Content-Type',
  'Access-Control-Expose-Headers': 'X-Object',
};

/** Pairs of texts, such as [["Device Id", "…"]], as JSON in Base64. */
function readKeys(header) {
  const keys = JSON.parse(Buffer.from(header || 'W10=', 'base64'));
  const isShort = text => Store.isText(text) && text.length < 256;
  if (!Array.isArray(keys) || keys.length > 16 ||
      !keys.every(pair => Array.isArray(pair) && pair.length === 2 && pair.every(isShort))) {
    throw new Error('bad keys');
  }
  return keys;
}

/** What this server holds in its memory on the way to and from players. */
class Transfers {
  constructor() {
    this.all = new Set(); // the first has taken longest
    this.held = 0;
  }

  isBusy(player) {
    return [...this.all].filter(transfer => transfer.player === player).length >= MostTransfers;
  }

  /** Lasts until the answer has arrived or the player has gone. Whoever is too slow is cut off. */
  begin({ socket }, response, player) {
    const transfer = { player, socket, size: 0 };
    const deadline = setTimeout(() => socket.destroy(), LongestTransfer);
    this.all.add(transfer);
    response.on('close', () => {
      clearTimeout(deadline);
      this.all.delete(transfer);
      this.held -= transfer.size;
    });
    return transfer;
  }

  hold(transfer, bytes) {
    transfer.size += bytes.length;
    this.held += bytes.length;
    if (this.held > MostHeld) [...this.all][0].socket.destroy();
  }
}

module.exports = (store, disk) => {
  const transfers = new Transfers();
  const mostADay = disk.share(MostADay);
  const describe = (path, object) => ({
    name: path.split('/').pop(), created: Number(object.created), updated: Number(object.updated), keys: object.keys,
  });

  async function put(request, response, path, player, transfer, uploads) {
    let keys, expected;
    try {
      keys = readKeys(request.headers['x-keys']);
      expected = request.headers['x-expected'] === undefined ? undefined : Number(request.headers['x-expected']);
      if (expected !== undefined && !(Number.isSafeInteger(expected) && expected >= 0)) throw new Error('bad time');
    } catch {
      return response.status(400).end();
    }
    const parts = [];
    for await (const part of request) {
      transfers.hold(transfer, part);
      parts.push(part);
    }
    const data = Buffer.concat(parts);
    if (data[0] !== 0x1f || data[1] !== 0x8b) return response.status(400).end();
    if (disk.isFull()) return response.status(507).end();
    const [mostObjects, mostBytes] = disk.isNearlyFull() ? [0, LastTotal] : [MaxObjects, MaxTotal];
    const { outcome, ...times } = await store.row('select * from game.put($1, $2, $3, $4, $5, $6, $7, $8, $9)',
      [path, player, data, JSON.stringify(keys), Date.now(), expected, mostObjects, mostBytes, KeptDiscards]);
    if (outcome !== 'written') return response.status(outcome === 'full' ? 507 : 412).end();
    if (uploads) await store.rows(`select game.spend($1, ${Day}, $2)`, [uploads, data.length]);
    return response.json(describe(path, { ...times, keys }));
  }

  async function get(request, response, path, transfer) {
    const onlyAbout = request.headers.accept === 'application/json';
    const object = await store.row(
      `select ${onlyAbout ? '' : 'data,'} keys, created, updated from game.object where path = $1`, [path]);
    if (!object) return response.status(404).end();
    const about = describe(path, object);
    if (onlyAbout) return response.json(about);
    transfers.hold(transfer, object.data);
    return response.set('X-Object', Buffer.from(JSON.stringify(about)).toString('base64')).type('application/octet-stream')
      .send(object.data);
  }

  return async (request, response, next) => {
    if (!request.url.startsWith('/objects/')) return next();
    response.set(allow);
    if (request.method === 'OPTIONS') return response.status(204).end();
    const path = request.url.slice('/objects/'.length);
    const size = request.method === 'PUT' ? Number(request.headers['content-length']) : 0;
    const mostBytes = path.startsWith('user/') ? MaxSize : MaxShown;
    if (!(size <= mostBytes)) return response.status(413).end(); // also when he doesn't tell it
    const uploads = request.method === 'PUT' && !limits.isHere(request.ip) ? `uploads ${limits.networkOf(request.ip, 3)}` : null;
    try {
      const caller = await store.row(
        `select "user" as player, game.spend('objects ' || "user", 60, 1) as calls,
           case when $2::text is null then 0 else game.spend('uploads ' || "user", ${Day}, $3) end as sent,
           case when $2::text is null then 0 else game.spend($2, ${Day}, 0) end as kept
         from "_Session" where "sessionToken" = $1 and "expiresAt" > now()`,
        [request.headers['x-parse-session-token'] || '', uploads, size]);
      if (!caller) return response.status(401).end();
      const { player } = caller;
      if (caller.calls > CallsAMinute || caller.sent > mostADay * ShareOfPlayer || caller.kept > mostADay ||
          transfers.isBusy(player)) {
        return response.status(429).end();
      }
      const transfer = transfers.begin(request, response, player);
      const [, owner] = /^user\/([A-Za-z0-9]+)\/[A-Za-z0-9_]{1,120}\.json\.gzip$/.exec(path) || [];
      if (owner !== player && !await people.mayUse(store, player, request.method, path)) {
        return response.status(404).end(); // what isn't his doesn't exist for him
      }
      switch (request.method) {
        case 'PUT': return await put(request, response, path, player, transfer, uploads);
        case 'GET': return await get(request, response, path, transfer);
        case 'DELETE': {
          const gone = await store.row('delete from game.object where path = $1 returning 1', [path]);
          return response.status(gone ? 200 : 404).end();
        }
        default: return response.status(405).end();
      }
    } catch (error) {
      if (request.socket.destroyed) return undefined; // he has gone, or was too slow
      log(`objects: ${error.message}`);
      return response.headersSent ? response.destroy() : response.status(500).end();
    }
  };
};

'use strict';
// How often somebody may call. Counted in the database, so that the limits hold for all servers that share one.
const log = require('./log');

const Minute = 60;
const Hour = 3600;
const MostSent = 4 << 10; // with a call, but for reports: to read more holds everybody up

// By network or by account; who has none counts with his network. Where only failures count, a call that succeeds is given back.
const Rules = [
  { path: /^users$/, by: 'network', seconds: Minute, most: 30 },
  { path: /^users$/, by: 'provider', seconds: Minute, most: 300 }, // he gives some people thousands of networks
  { path: /^functions\/takeaccount$/, by: 'network', seconds: Minute, most: 10, onlyFailures: true },
  { path: /^functions\/joinfriends$/, by: 'network', seconds: Hour, most: 30, onlyFailures: true },
  { path: /^functions\/joinfriends$/, by: 'account', seconds: Hour, most: 10 },
  { path: /^functions\/putevents$/, by: 'account', seconds: Minute, most: 10 },
  { path: /^functions\//, by: 'account', seconds: Minute, most: 300 },
];

const Groups = { network: 4, provider: 3 }; // of an IPv6 address

/** A household has one IPv4 address, but endless ones of IPv6: there its first half counts, or fewer of its groups. */
function networkOf(address, size = 4) {
  const plain = address.replace(/^::ffff:(?=\d+\.)/i, '').replace(/%.*/, '');
  if (!plain.includes(':')) return plain;
  const [start, end] = plain.split('::').map(part => part.split(':').filter(Boolean));
  const groups = end ? [...start, ...Array(Math.max(0, 8 - start.length - end.length)).fill('0'), ...end] : start;
  return groups.slice(0, size).map(group => parseInt(group, 16).toString(16)).join(':');
}

const isHere = address => /^(::ffff:)?127\.|^::1$/.test(address);

/** The path as the functions behind it understand it, however it is written. */
function readPath(url) {
  try {
    return decodeURIComponent(url.split('?')[0]).toLowerCase().split('/').filter(Boolean);
  } catch {
    return null;
  }
}

module.exports = (store, isBehindProxy) => {
  let hasWarned = false;
  /** Whoever can't be told from the proxy counts as one with everybody, or as this machine, which has no limits. */
  const warn = text => {
    if (!hasWarned) log(`${text}: until then no limit holds for networks.`);
    hasWarned = true;
  };

  return async (request, response, next) => {
    const path = readPath(request.url);
    if (!path) return response.status(400).end();
    const { 'x-forwarded-for': caller, forwarded } = request.headers;
    if (!isBehindProxy && (caller || forwarded)) warn('A proxy stands before this server, which PROXY=1 has to tell');
    if (path.shift() !== 'services') return next();
    const name = path.join('/');
    const size = request.headers['transfer-encoding'] ? Infinity : Number(request.headers['content-length'] || 0);
    if (size > MostSent && name !== 'functions/putevents' && !isHere(request.ip)) return response.status(413).end();
    const token = request.headers['x-parse-session-token'] || '';
    try {
      for (const { path: wanted, by, seconds, most, onlyFailures } of Rules) {
        if (!wanted.test(name)) continue;
        if (by !== 'account' && isBehindProxy && !caller) warn('A player came without X-Forwarded-For, which the proxy has to send');
        if (by !== 'account' && isHere(request.ip)) continue;
        const { who, amount } = await store.row(
          `select who, game.spend(who, $4, 1) as amount from (select $1 || ' ' || coalesce(
             (select "user" from "_Session" where "sessionToken" = $2), $3) as who) as caller`,
          [`${wanted.source} ${by}`, by === 'account' ? token : '', networkOf(request.ip, Groups[by]), seconds]);
        if (Number(amount) > most) return response.status(429).json({ code: 155, error: 'too many calls' });
        if (onlyFailures) {
          response.on('finish', () => {
            if (response.statusCode >= 400) return;
            store.row('select game.spend($1, $2, -1)', [who, seconds])
              .catch(error => log(`limits: ${error.message}`));
          });
        }
      }
      return next();
    } catch (error) {
      log(`limits: ${error.message}`);
      return response.status(500).end();
    }
  };
};
Object.assign(module.exports, { networkOf, isHere });

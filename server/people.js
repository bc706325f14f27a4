'use strict';
// Friends are players with the same invitation, whose number the server makes. They see each other's first names,
// progress, scores and achievements; nobody else does. The number itself isn't kept, and whoever leaves takes with him
// all that they saw.
const crypto = require('crypto');
const { promisify } = require('util');

const Digits = 12; // nobody guesses them, and they are the same in all languages
const LongestName = 20;
const MostFriends = 50; // a number that so many people know is no secret
const Boards = ['workstationLevels'];
const MostAchievements = 200;

const scrypt = promisify(crypto.scrypt);

/** One line of visible characters, or nothing. */
const readName = text => {
  const name = Array.from(text.normalize('NFC').replace(/[\p{C}\p{Z}<>]+/gu, ' ').trim())
    .slice(0, LongestName).join('').trim();
  return /[^\p{Z}\p{M}\p{DI}\u2800]/u.test(name) ? name : ''; // \u2800 is a picture of no dots
};

/** However it is typed, a number stays the same. */
const readNumber = text => text.normalize('NFKC').replace(/[\p{C}\p{Z}\p{P}]/gu, '');
const makeNumber = () => Array.from({ length: Digits }, () => crypto.randomInt(10)).join('');

const pathOf = player => `socialUser/${player}.json.gzip`;

/** Whether the path is that of a friend's progress, to read it, or of the player's own. */
async function mayUse(store, player, method, path) {
  const [, owner] = /^socialUser\/([A-Za-z0-9]+)\.json\.gzip$/.exec(path) || [];
  if (!owner || (owner !== player && method !== 'GET')) return false;
  return !!await store.row(
    'select 1 from game.member me join game.member other using (word) where me.player = $1 and other.player = $2',
    [player, owner]);
}

async function define(Parse, store) {
  await store.rows('insert into game.salt (salt) values ($1) on conflict do nothing',
    [crypto.randomBytes(16).toString('hex')]);
  const { salt } = await store.row('select salt from game.salt');

  const profileOf = async player => {
    const circle = await store.rows(
      `select other.player as id, other.name as "firstName", coalesce(updated, 0)::float8 as version
       from game.member me join game.member other using (word)
       left join game.object on path = 'socialUser/' || other.player || '.json.gzip'
       where me.player = $1 order by other.since, other.player`, [player]);
    const me = circle.find(({ id }) => id === player);
    return me ? { joined: true, firstName: me.firstName, friends: circle.filter(other => other !== me) } : { joined: false };
  };
  const forPlayers = (name, fields, work) => Parse.Cloud.define(
    name, ({ params, user }) => work(user.id, params), { requireUser: true, fields });
  const text = { type: String, required: true };

  forPlayers('getProfile', {}, profileOf);

  // Without a number the player begins a group.
  forPlayers('joinFriends', { firstName: text, word: { type: String } }, async (player, params) => {
    const name = readName(params.firstName);
    const isNew = !params.word;
    const number = isNew ? makeNumber() : readNumber(params.word);
    if (!name || number.length !== Digits) throw new Parse.Error(101, 'no such invitation');
    const joined = await store.row(
      `insert into game.member (player, name, word) select $1, $2, $3
       where $5 or (select count(*) filter (where player <> $1) < $4 and count(*) > 0 from game.member where word = $3)
       on conflict (player) do update set name = excluded.name, word = excluded.word,
       since = case when member.word = excluded.word then member.since else excluded.since end returning 1`,
      [player, name, (await scrypt(number, salt, 32)).toString('hex'), MostFriends, isNew]);
    if (!joined) throw new Parse.Error(101, 'no such invitation');
    return { ...await profileOf(player), word: number.match(/.{4}/g).join(' ') };
  });

  forPlayers('leaveFriends', {}, async player => {
    await store.rows('delete from game.member where player = $1', [player]);
    await store.rows('delete from game.object where path = $1', [pathOf(player)]);
    return { joined: false };
  });

  const board = { type: String, required: true, options: Boards };
  const count = { type: Number, required: true, options: value => Number.isSafeInteger(value) && value >= 0 };

  forPlayers('reportScore', { board, score: count }, async (player, params) => {
    await store.rows(
      `insert into game.score select player, $2, $3::bigint from game.member where player = $1
       on conflict (player, board) do update set score = greatest(score.score, excluded.score)`,
      [player, params.board, params.score]);
    return {};
  });

  forPlayers('getScores', { board }, (player, params) => store.rows(
    `select other.player as id, other.name as "firstName", score::float8
     from game.member me join game.member other using (word) join game.score on score.player = other.player
     where me.player = $1 and board = $2 order by score desc, other.since`, [player, params.board]));

  const ids = { type: Array, required: true, options: list =>
    list.length <= MostAchievements && list.every(id => Number.isInteger(id) && id >= 0 && id < MostAchievements) };

  forPlayers('reportAchievement', { ids }, async (player, params) => {
    await store.rows(
      `insert into game.achievement select player, unnest($2::smallint[]) from game.member where player = $1
       on conflict do nothing`, [player, params.ids]);
    return {};
  });

  forPlayers('getAchievements', {}, player => store.rows(
    `select other.player as id, array_agg(achievement.id order by achievement.id) as ids
     from game.member me join game.member other using (word) join game.achievement on achievement.player = other.player
     where me.player = $1 group by other.player, other.since order by other.since`, [player]));
}

module.exports = { define, mayUse };

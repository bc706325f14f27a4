'use strict';
const { Pool } = require('pg');

const tables = `
  create schema if not exists game;
  create table if not exists game.object (
    path text primary key, owner text not null, data bytea not null,
    keys jsonb not null, created bigint not null, updated bigint not null);
  alter table game.object alter column data set storage external;
  create index if not exists object_owner on game.object (owner);
  create table if not exists game.word (
    account text primary key, word text not null unique, sealed text not null, ends timestamptz not null);
  create table if not exists game.event (
    received timestamptz not null default now(), account text not null, player jsonb not null, events jsonb not null);
  create index if not exists event_received on game.event (received);`;

/** What the players' devices keep here. Each write is one statement, so several servers can share a database. */
class Store {
  constructor(options) {
    this.pool = new Pool(options);
    this.pool.on('error', error => console.error('database:', error.message));
  }

  /** Makes the tables, then calls `start`: one server at a time, since two at once fail in an empty database. */
  async prepare(start) {
    const client = await this.pool.connect();
    try {
      await client.query('select pg_advisory_lock(1)');
      await client.query(tables);
      await start();
      await client.query('select pg_advisory_unlock(1)');
    } finally {
      client.release();
    }
  }

  async rows(text, values) {
    return (await this.pool.query(text, values)).rows;
  }

  async row(text, values) {
    return (await this.rows(text, values))[0];
  }

  /**
   * Writes an object and gives its times; nothing when it isn't as the writer last knew it. `expected` is the
   * update time that he knows, 0 for "there is none yet", undefined for "whatever is there". Update times only
   * ever grow, also when the clock is set back.
   */
  put(path, owner, data, keys, expected) {
    const values = [path, owner, data, JSON.stringify(keys), Date.now()];
    if (expected > 0) {
      return this.row(
        `update game.object set data = $3, keys = $4, updated = greatest($5::bigint, updated + 1)
         where path = $1 and owner = $2 and updated = $6 returning created, updated`, [...values, expected]);
    }
    return this.row(
      `insert into game.object as old values ($1, $2, $3, $4, $5, $5)
       on conflict (path) do update
       set data = excluded.data, keys = excluded.keys, updated = greatest(excluded.updated, old.updated + 1)
       where old.owner = excluded.owner and ${expected === undefined} returning created, updated`, values);
  }
}

module.exports = Store;

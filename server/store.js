'use strict';
const fs = require('fs');
const path = require('path');
const { Pool } = require('pg');
const log = require('./log');

const tables = fs.readFileSync(path.join(__dirname, 'tables.sql'), 'utf8');

/** What the players' devices keep here. Each write is one statement, and what is counted is counted here: several
 *  servers can share a database. */
class Store {
  /** Whole characters, and none that is zero: JSON may have others, which no column takes. */
  static isText(value) {
    return typeof value === 'string' && value.isWellFormed() && !value.includes('\0');
  }

  constructor(options) {
    this.pool = new Pool(options);
    this.pool.on('error', error => log(`database: ${error.message}`));
    this.names = new Map(); // of statements with values, so that the database plans each once
  }

  /** Makes the tables, then calls `start`: one server at a time, since two at once fail in an empty database. */
  async prepare(start) {
    const client = await this.pool.connect();
    try {
      const ask = text => client.query({ text, query_timeout: 600000 }); // the others may take long to start
      await ask('select pg_advisory_lock(1)');
      await ask(tables);
      const started = await start();
      // Every call looks for its session; in an empty database Parse has only now made their table.
      await ask('create index if not exists session_token on "_Session" ("sessionToken")');
      await ask('select pg_advisory_unlock(1)');
      return started;
    } finally {
      client.release();
    }
  }

  async rows(text, values) {
    if (values && !this.names.has(text)) this.names.set(text, `statement ${this.names.size}`);
    return (await this.pool.query({ name: this.names.get(text), text, values })).rows;
  }

  async row(text, values) {
    return (await this.rows(text, values))[0];
  }
}

module.exports = Store;

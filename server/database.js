'use strict';
// Where the players' things are kept: DATABASE=postgres://… names a PostgreSQL that several servers may share, else it
// is the one that ./serve has started. Told by PostgreSQL's own variables, which its programs read as well.
const { DATABASE } = process.env;

if (DATABASE) {
  const { hostname, port, username, password, pathname, searchParams } = new URL(DATABASE);
  const told = {
    PGHOST: searchParams.get('host') || hostname,
    PGPORT: port,
    PGUSER: username,
    PGPASSWORD: password,
    PGDATABASE: pathname.slice(1),
    PGSSLMODE: searchParams.get('sslmode'),
  };
  for (const [name, value] of Object.entries(told)) {
    if (value) process.env[name] = decodeURIComponent(value);
  }
}

const { PGHOST, PGPORT, PGUSER, PGPASSWORD, PGDATABASE } = process.env;

module.exports = {
  isShared: Boolean(DATABASE),
  options: {
    host: PGHOST, port: Number(PGPORT) || 5432, user: PGUSER, password: PGPASSWORD, database: PGDATABASE, max: 10,
    // A connection may have died without a word, as when another machine takes over.
    connectionTimeoutMillis: 30000, query_timeout: 30000, maxLifetimeSeconds: 60,
  },
};

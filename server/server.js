'use strict';
// node server.js DATA PORT, with the built page in PAGE; ./serve starts all.
// HOST opens it to others, PROXY=1 says that a proxy for https stands in front.
const crypto = require('crypto');
const fs = require('fs');
const path = require('path');
const { ParseServer } = require('parse-server');
const Parse = require('parse/node');
const Postgres = require('parse-server/lib/Adapters/Storage/Postgres/PostgresStorageAdapter').default;
const accounts = require('./accounts');
const database = require('./database');
const disk = require('./disk');
const events = require('./events');
const limits = require('./limits');
const log = require('./log');
const objects = require('./objects');
const page = require('./page');
const people = require('./people');
const seasons = require('./seasons');
const schedule = require('./SeasonSchedule.json');
const Store = require('./store');
const upkeep = require('./upkeep');

const here = ['127.0.0.1', '::1'];

const off = async () => { throw new Error('no files are kept here'); };
const noFiles = {
  createFile: off, deleteFile: off, getFileData: off, getFileLocation: () => '', validateFilename: () => null,
};

/** Only who works on this machine can read them. The game has none: a key that ships is no secret. */
function readKeys(file) {
  if (!fs.existsSync(file)) {
    const key = () => crypto.randomBytes(32).toString('hex');
    fs.writeFileSync(file, JSON.stringify({ masterKey: key(), maintenanceKey: key() }), { mode: 0o600 });
  }
  return JSON.parse(fs.readFileSync(file));
}

/** For the owner's own calls: curl -H @DATA/owner … */
function writeOwnerHeaders(file, { masterKey }) {
  const headers = { 'X-Parse-Application-Id': 'cobaltline', 'X-Parse-Master-Key': masterKey, 'Content-Type': 'application/json' };
  fs.writeFileSync(file, Object.entries(headers).map(([name, value]) => `${name}: ${value}\n`).join(''), { mode: 0o600 });
}

/** Parse's own answer is good also without a database, and on a full disk. */
const health = (store, disk) => async (request, response, next) => {
  if (request.path !== '/services/health') return next();
  try {
    await store.rows('select');
    if (disk.isFull()) throw new Error('the disk is full');
    return next();
  } catch (error) {
    log(`health: ${error.message}`);
    return response.status(503).json({ status: 'no save arrives' });
  }
};

async function main([data, port]) {
  const host = process.env.HOST || '127.0.0.1';
  const isBehindProxy = process.env.PROXY === '1';
  const store = new Store(database.options);
  const room = disk(data);
  const keys = readKeys(path.join(data, 'keys.json'));
  writeOwnerHeaders(path.join(data, 'owner'), keys);
  const steps = [health(store, room), limits(store, isBehindProxy), objects(store, room), page(process.env.PAGE)];
  const closed = { find: {}, count: {}, get: {}, create: {}, update: {}, delete: {}, addField: {}, protectedFields: {} };

  const { server, expressApp } = await store.prepare(() => ParseServer.startApp({
    appId: 'cobaltline',
    ...keys,
    masterKeyIps: here,
    readOnlyMasterKeyIps: here,
    maintenanceKeyIps: here,
    host,
    port: Number(port),
    mountPath: '/services',
    serverURL: `http://127.0.0.1:${port}/services`,
    verifyServerUrl: false,
    trustProxy: isBehindProxy ? 1 : false,
    databaseAdapter: new Postgres({ uri: 'postgres://game@localhost/game', databaseOptions: database.options }),
    filesAdapter: noFiles,
    middleware: steps.reduceRight(
      (after, step) => (request, response, next) => step(request, response, () => after(request, response, next)),
      (request, response, next) => next()),
    cloud: async () => {
      accounts.define(Parse, store, room);
      events.define(Parse, store, room);
      await people.define(Parse, store);
      seasons.define(Parse, schedule);
    },
    serverCloseComplete: () => process.exit(),

    // Players sign in by their device and reach nothing but what is listed.
    auth: { device: { module: accounts.device(Parse) } },
    enableAnonymousUsers: false,
    allowClientClassCreation: false,
    allowCustomObjectId: false,
    enforcePrivateUsers: true,
    routeAllowList: ['users', 'users/me', 'logout', 'config', 'health', 'functions/\\w+'],
    schema: {
      definitions: [{
        className: '_User',
        classLevelPermissions: { ...closed, get: { requiresAuthentication: true }, create: { '*': true } },
      }],
      lockSchemas: true,
      strict: false,
    },
    fileUpload: {
      enableForPublic: false,
      enableForAnonymousUser: false,
      enableForAuthenticatedUser: false,
      allowedFileUrlDomains: [],
    },
    sessionLength: 90 * 86400,
    extendSessionOnUse: true,
    maxUploadSize: '256kb',
    requestComplexity: {
      includeDepth: 2,
      includeCount: 10,
      subqueryDepth: 1,
      queryDepth: 5,
      graphQLDepth: 1,
      graphQLFields: 1,
      batchRequestLimit: 10,
    },
    enableSanitizedErrorResponse: true,
    allowAggregationForReadOnlyMasterKey: false,
    protectedFieldsOwnerExempt: false,
    protectedFieldsTriggerExempt: true,
    protectedFieldsSaveResponseExempt: false,
    pages: { encodePageParamHeaders: true },
    enableLiveQueryClassLevelPermissionRoles: true,
    installation: { duplicateDeviceTokenActionEnforceAuth: true },

    logsFolder: null,
    silent: !process.env.LOUD,
    logLevel: 'warn',
  }));
  // Parse goes on also when it can't listen; a second try tells why.
  if (!server.listening) await new Promise((done, fail) => server.once('error', fail).listen(port, host, done));
  // Else strangers' mistakes would fill the log, and be answered with the places in our code.
  expressApp.use((error, request, response, next) => {
    const status = error instanceof RangeError ? 400 : error.status || 500; // JSON may be too deep for the stack
    if (status >= 500) log(error.stack);
    if (!response.headersSent) response.status(status).end();
  });
  // Who is slower than that holds memory for nothing.
  server.headersTimeout = 10000;
  server.requestTimeout = 30000;
  server.timeout = 60000; // of silence
  upkeep(store, room, path.join(data, 'copies'));
  console.log(`The server is ready: http://${host}:${port}`);
}

main(process.argv.slice(2)).catch(error => {
  console.error(error.code === 'EADDRINUSE' ? `Another program has the port: ${error.message}` : error);
  process.exit(1);
});

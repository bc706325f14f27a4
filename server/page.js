'use strict';
// The game as a page, as ./page builds it.
const fs = require('fs');
const path = require('path');

module.exports = folder => (request, response, next) => {
  const isHere = ['GET', 'HEAD'].includes(request.method) && !request.path.startsWith('/services/');
  if (!isHere || !folder || !fs.existsSync(folder)) return next();
  const name = request.path === '/' ? '/index.html' : request.path;
  const rules = JSON.parse(fs.readFileSync(path.join(folder, 'headers.json')));
  const headers = Object.assign({}, ...rules.filter(([names]) => RegExp(names).test(name)).map(([, wanted]) => wanted));
  response.removeHeader('X-Powered-By');
  if (name === '/server.txt') return response.set(headers).type('txt').send('.'); // the page plays with the server it came from
  response.type(path.extname(name)).set('Vary', 'Accept-Encoding');
  const isBetterPacked = /\bbr\b/.test(request.headers['accept-encoding']) && fs.existsSync(path.join(folder, `${name}.br`));
  if (isBetterPacked) headers['Content-Encoding'] = 'br';
  return response.sendFile(isBetterPacked ? `${name}.br` : name, { root: folder, cacheControl: false, headers }, error => {
    if (error && !response.headersSent) response.status(404).end();
  });
};

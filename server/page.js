'use strict';
// The game as a page, as ./page builds it.
const fs = require('fs');
const path = require('path');

module.exports = folder => (request, response, next) => {
  const isHere = ['GET', 'HEAD'].includes(request.method) && !request.path.startsWith('/services/');
  if (!isHere || !folder || !fs.existsSync(folder)) return next();
  response.set('Cache-Control', 'no-cache'); // kept, but asked about
  const name = request.path === '/' ? '/index.html' : request.path;
  if (name === '/server.txt') return response.type('txt').send('.'); // the page plays with the server it came from
  const isPacked = /\bgzip\b/.test(request.headers['accept-encoding']) && fs.existsSync(path.join(folder, `${name}.gz`));
  response.type(path.extname(name)).set('Vary', 'Accept-Encoding');
  if (isPacked) response.set('Content-Encoding', 'gzip');
  return response.sendFile(isPacked ? `${name}.gz` : name, { root: folder, cacheControl: false }, error => {
    if (error && !response.headersSent) response.removeHeader('Content-Encoding').status(404).end();
  });
};

'use strict';
// The game as a page, as ./page builds it.
const fs = require('fs');
const path = require('path');

const Packings = [['br', '.br'], ['gzip', '.gz']];

module.exports = folder => (request, response, next) => {
  const isHere = ['GET', 'HEAD'].includes(request.method) && !request.path.startsWith('/services/');
  if (!isHere || !folder || !fs.existsSync(folder)) return next();
  // What is asked for by its version never changes; the rest is kept, but asked about.
  response.set('Cache-Control', request.url.includes('?') ? 'max-age=31536000, immutable' : 'no-cache');
  const name = request.path === '/' ? '/index.html' : request.path;
  if (name === '/server.txt') return response.type('txt').send('.'); // the page plays with the server it came from
  const accepted = (request.headers['accept-encoding'] || '').split(/[\s,;]+/);
  const [packing, ending] = Packings.find(
    ([known, end]) => accepted.includes(known) && fs.existsSync(path.join(folder, name + end))) || [];
  response.type(path.extname(name)).set('Vary', 'Accept-Encoding');
  if (packing) response.set('Content-Encoding', packing);
  return response.sendFile(name + (ending || ''), { root: folder, cacheControl: false }, error => {
    if (!error || response.headersSent) return;
    for (const header of ['Content-Encoding', 'Cache-Control']) response.removeHeader(header);
    response.status(404).end();
  });
};

/*
 * A small static file server for the built app, which returns its address and a way to stop it.
 */
import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join } from 'node:path';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.png': 'image/png',
  '.ttf': 'font/ttf',
};

/** Serves the app as it is built for the browser; every path without a file is a page of the app. */
export async function serveApp(folder: string) {
  const server = createServer(async (request, response) => {
    const path = decodeURIComponent(new URL(request.url!, 'http://app').pathname);
    // Only an extension listed above makes a path a file: /gradebook/appeals gives index.html,
    // while a missing /main.js gives a 404.
    const file = extname(path) in TYPES ? path : '/index.html';
    try {
      const content = await readFile(join(folder, file));
      response
        .writeHead(200, { 'Content-Type': TYPES[extname(file)], 'Cache-Control': 'no-store' })
        .end(content);
    } catch {
      response.writeHead(404).end();
    }
  });
  // Port 0 lets the system pick a free port. It is known only once the server listens, so the
  // address is read after this wait.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    stop: () => {
      // Closing alone would wait for connections that are still busy, so they are cut first.
      server.closeAllConnections();
      server.close();
    },
  };
}

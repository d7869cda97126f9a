// Starts the demo school and the app in the browser; stopping it stops both.
import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { installPackages, root } from './run.mjs';

await installPackages();

/** The wished port, or the next one that nobody uses. */
const freePort = wish =>
  new Promise(resolve => {
    const probe = createServer()
      .once('error', () => resolve(freePort(wish + 1)))
      .once('listening', () => probe.close(() => resolve(wish)))
      .listen(wish);
  });

const children = [];
function start(command, args, env) {
  const child = spawn(`${root}node_modules/.bin/${command}`, args, {
    cwd: root,
    env: { ...process.env, ...env },
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  child.on('exit', code => stop(code ?? 0));
  children.push(child);
}

let stopping = false;
function stop(code) {
  if (stopping) return;
  stopping = true;
  for (const child of children) child.kill('SIGTERM');
  process.exitCode = code;
}
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => stop(0));

// npm may be stopped without passing the signal on.
const npm = process.ppid;
setInterval(() => process.ppid !== npm && stop(0), 1000).unref();

const appPort = await freePort(8081);
let server = process.env.EXPO_PUBLIC_SERVER;
if (!server) {
  const port = await freePort(4600);
  server = `http://localhost:${port}`;
  start('tsx', ['demo-school/start.ts', String(port), `http://localhost:${appPort}`]);
}
start('expo', ['start', '--web', '--port', String(appPort)], {
  EXPO_PUBLIC_SERVER: server,
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  EXPO_NO_TYPESCRIPT_SETUP: '1',
});

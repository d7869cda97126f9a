// Starts the demo school and the app in the browser; stopping it stops both.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { connect } from 'node:net';
import { createInterface } from 'node:readline';
import { installPackages, makeLoader, root } from './run.mjs';

await installPackages();

/** The wished port, or the next one where nobody answers. A browser may take "localhost" for either address. */
const freePort = wish =>
  Promise.any(
    ['127.0.0.1', '::1'].map(async host => {
      const probe = connect(wish, host);
      await once(probe, 'connect');
      probe.destroy();
    }),
  ).then(
    () => freePort(wish + 1),
    () => wish,
  );

let server = process.env.EXPO_PUBLIC_SERVER;
let people = '';
if (!server) {
  const { openSchool } = makeLoader()('../demo-school/start.ts');
  ({ url: server, people } = await openSchool(await freePort(4600)));
}

// With 0 it looks for a free port by itself, from 8081 on.
const options = ['start', '--web', '--port', '0'];
const app = spawn(process.execPath, [`${root}node_modules/expo/bin/cli`, ...options], {
  cwd: root,
  env: {
    ...process.env,
    EXPO_PUBLIC_SERVER: server,
    EXPO_OFFLINE: '1',
    EXPO_NO_TELEMETRY: '1',
    EXPO_NO_TYPESCRIPT_SETUP: '1',
    // Else it announces itself to the whole network, and fetches a debugger for phones.
    EXPO_UNSTABLE_HEADLESS: '1',
  },
  // On a terminal it would end where it can open no browser, offer keys that don't reach it, and show a code for another
  // app, which finds no school.
  stdio: ['ignore', 'pipe', 'inherit'],
});
app.on('exit', code => process.exit(code ?? 0));
process.on('exit', () => app.kill());
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => app.kill());

// npm may be stopped without passing the signal on.
const npm = process.ppid;
setInterval(() => process.ppid !== npm && app.kill(), 1000);

function welcome(address) {
  console.log(`${people}\nThe app is at ${address} (its first page takes a minute to be built)\n`);
  // Where no page opens by itself, the address is enough.
  const opener = process.platform === 'darwin' ? 'open' : 'xdg-open';
  spawn(opener, [address], { detached: true, stdio: 'ignore' })
    .on('error', () => {})
    .unref();
}

// All that it says would soon push the people off the screen. Only what fails to be built is passed on: of that, the
// browser shows nothing.
let isFailure = false;
createInterface({ input: app.stdout }).on('line', line => {
  const [, address] = /^Waiting on .*?(http:[^\s\x1b]+)/.exec(line) ?? [];
  if (address) welcome(address);
  if (line.startsWith('Web ')) isFailure = line.startsWith('Web Bundling failed');
  if (isFailure) console.log(line);
});

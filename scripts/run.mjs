import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

/**
 * Runs a command in the project's folder; gives its exit code, and its output when that is kept back. After `limit`
 * milliseconds the command is ended, and has failed.
 */
export function run(command, args, { cwd = root, quiet = false, env = {}, limit } = {}) {
  return new Promise((resolve, reject) => {
    const child = spawn(command, args, {
      cwd,
      env: { ...process.env, ...(quiet && { NO_COLOR: '1' }), ...env },
      stdio: quiet ? ['ignore', 'pipe', 'pipe'] : ['ignore', 'inherit', 'inherit'],
      timeout: limit,
      killSignal: 'SIGKILL',
    });
    let output = '';
    child.stdout?.on('data', text => (output += text));
    child.stderr?.on('data', text => (output += text));
    child.on('error', reject);
    child.on('close', code => resolve({ code: code ?? 1, output }));
  });
}

/** Runs a script of an installed package. What npm puts into .bin would not start on every system. */
export const runTool = (script, args, options) =>
  run(process.execPath, [`${root}node_modules/${script}`, ...args], options);

/** Ends with a reason; where in these scripts it came up would only bury it. */
export function giveUp({ message }) {
  console.error(message);
  process.exit(1);
}

const read = file => JSON.parse(readFileSync(`${root}${file}`, 'utf8'));

/** What the lock file asks for against what npm has written down as installed. */
function isInstalled() {
  try {
    const installed = read('node_modules/.package-lock.json').packages;
    return Object.entries(read('package-lock.json').packages).every(
      ([path, entry]) => !path || entry.optional || installed[path]?.version === entry.version,
    );
  } catch {
    return false;
  }
}

/** The packages that could read any range of versions are not there yet: this takes `engines` as it is written now. */
function checkNode() {
  const [older, newer] = read('package.json').engines.node.match(/[\d.]+/g);
  const present = process.versions.node;
  const isFrom = version => present.localeCompare(version, 'en', { numeric: true }) >= 0;
  const isOlderLine = parseInt(present) === parseInt(older);
  if (isFrom(newer) || (isOlderLine && isFrom(older))) return;
  giveUp(new Error(`The app needs Node.js ${older}, or ${newer} and newer. This is ${present}.`));
}

export async function installPackages() {
  checkNode();
  if (isInstalled()) return;
  console.log('Fetching the packages that the app is built with, some 250 MB from the network …');
  const npm = spawn('npm', ['ci', '--no-fund', '--no-audit'], {
    cwd: root,
    stdio: ['ignore', 'inherit', 'inherit'],
    shell: process.platform === 'win32',
  });
  // By itself it would first undo its work, for minutes where there is no network.
  const stop = () => npm.kill('SIGKILL');
  process.once('SIGINT', stop);
  const [code] = await once(npm, 'exit');
  process.off('SIGINT', stop);
  if (code !== 0) process.exit(code ?? 130);
}

/** Gives a `require` that also reads the project's TypeScript. It needs the packages, so no import can do it. */
export function makeLoader() {
  const load = createRequire(import.meta.url);
  load('tsx/cjs/api').register();
  return load;
}

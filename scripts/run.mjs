import { spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';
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
      env: {
        ...process.env,
        ...(quiet && { NO_COLOR: '1' }),
        PATH: `${root}node_modules/.bin:${process.env.PATH}`,
        ...env,
      },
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

/** What the lock file asks for against what npm has written down as installed. */
function isInstalled() {
  try {
    const read = file => JSON.parse(readFileSync(`${root}${file}`, 'utf8')).packages;
    const installed = read('node_modules/.package-lock.json');
    return Object.entries(read('package-lock.json')).every(
      ([path, entry]) => !path || entry.optional || installed[path]?.version === entry.version,
    );
  } catch {
    return false;
  }
}

export async function installPackages() {
  if (isInstalled()) return;
  console.log('Installing the packages that the lock file names …');
  const { code } = await run('npm', ['ci', '--no-fund', '--no-audit']);
  if (code) process.exit(code);
}

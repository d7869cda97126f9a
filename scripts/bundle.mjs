import { existsSync, mkdirSync, readdirSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { digest, projectFiles } from './passed.mjs';
import { run, root } from './run.mjs';

/** Builds the app, or the one in another folder, for one platform and without a network; says where it lies. */
export async function bundle(
  platform,
  { project = root, folder = `.cache/${platform}`, workers = availableParallelism(), env = {} } = {},
) {
  const output = root + folder;
  const options = ['--platform', platform, '--output-dir', output, '--max-workers', workers];
  const result = await run('expo', ['export', ...options], {
    cwd: project,
    quiet: true,
    env: { CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...env },
  });
  if (result.code) throw new Error(result.output);
  return output;
}

/** What the app for the browser is made of. */
const SOURCES = /^(src\/(?!.*\.test\.ts)|assets\/|\.env|app\.json|metro\.config\.js|package(-lock)?\.json)/;
const BUILDS = `${root}.cache/web/`;
const KEPT_BUILDS = 3;

/** The app for the browser as the code stands, in a folder of its own; built only where no earlier build fits. */
export async function currentWebApp() {
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
  const sources = [...projectFiles()].filter(([path]) => SOURCES.test(path));
  const name = digest([...settings, ...sources].sort().join());
  const folder = BUILDS + name;
  if (!existsSync(folder)) {
    mkdirSync(BUILDS, { recursive: true });
    // After a first build little is left to translate: less than it takes to start helpers.
    const workers = readdirSync(BUILDS).length ? 1 : undefined;
    const unfinished = await bundle('web', {
      folder: `.cache/web/${name}.${process.pid}`,
      workers,
      env: { FOR_JOURNEYS: '1' },
    });
    if (existsSync(folder)) rmSync(unfinished, { recursive: true });
    else renameSync(unfinished, folder);
  }
  utimesSync(folder, new Date(), new Date());
  const age = build => -statSync(BUILDS + build).mtimeMs;
  const builds = readdirSync(BUILDS).sort((a, b) => age(a) - age(b));
  for (const old of builds.slice(KEPT_BUILDS)) rmSync(BUILDS + old, { recursive: true, force: true });
  return folder;
}

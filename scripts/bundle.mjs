import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { digest, projectFiles } from './passed.mjs';
import { root, runTool } from './run.mjs';

/**
 * Builds the app, or the one in another folder, for one platform and without a network; says where it lies. It takes
 * all processors, or a few `workers`, which do the same with less work: each has to load and warm up the compilers.
 */
export async function bundle(
  platform,
  { project = root, folder = `.cache/${platform}`, env = {}, workers } = {},
) {
  const output = root + folder;
  const options = ['--platform', platform, '--output-dir', output];
  if (workers) options.push('--max-workers', String(workers));
  const result = await runTool('expo/bin/cli', ['export', ...options], {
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
const KEPT_BUILDS = 6;
const FOR_JOURNEYS = { FOR_JOURNEYS: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };

const wait = ms => new Promise(resolve => setTimeout(resolve, ms));

/** Sends a line to whoever listens there and gives the answer; null when nobody does. */
const ask = (socket, question) =>
  new Promise(resolve => {
    let answer = '';
    connect(socket, function send() {
      this.write(question);
    })
      .on('data', text => (answer += text))
      .on('error', () => resolve(null))
      .on('close', () => resolve(answer));
  });

/**
 * Has the bundler that is kept for this working copy build the app. It replaces inner parts of Expo's tool: where another
 * version has none of them, this gives false, and one sees only that each look and journey takes longer to begin.
 */
async function buildWithKept(folder, settings) {
  const socket = `${tmpdir()}/bundler-${digest(root + settings).slice(0, 12)}.sock`;
  let answer = await ask(socket, folder);
  if (answer === null) {
    rmSync(socket, { force: true });
    const options = { cwd: root, detached: true, stdio: 'ignore', env: { ...process.env, ...FOR_JOURNEYS } };
    spawn(process.execPath, ['scripts/keptBundler.mjs', socket], options).unref();
    for (let tries = 0; answer === null && tries < 100; tries++) {
      await wait(100);
      answer = await ask(socket, folder);
    }
  }
  if (answer && answer !== 'built') throw new Error(answer);
  return answer === 'built';
}

/** The app for the browser as the code stands, in a folder of its own; built only where no earlier build fits. */
export async function currentWebApp() {
  const sources = [...projectFiles()].filter(([path]) => SOURCES.test(path));
  const settings = [
    ...Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')),
    ...sources.filter(([path]) => !/^(src|assets)\//.test(path)),
  ].join();
  const name = digest(settings + sources.join());
  const folder = BUILDS + name;
  if (!existsSync(folder)) {
    mkdirSync(BUILDS, { recursive: true });
    const unfinished = `.cache/web/${name}.${process.pid}`;
    // The first build has everything to translate, which takes all processors.
    const isFirst = !!process.env.CI || !readdirSync(BUILDS).length;
    if (isFirst || !(await buildWithKept(unfinished, settings))) {
      await bundle('web', { folder: unfinished, env: FOR_JOURNEYS });
    }
    if (existsSync(folder)) rmSync(root + unfinished, { recursive: true });
    else renameSync(root + unfinished, folder);
  }
  utimesSync(folder, new Date(), new Date());
  const age = build => -statSync(BUILDS + build).mtimeMs;
  const builds = readdirSync(BUILDS).sort((a, b) => age(a) - age(b));
  for (const old of builds.slice(KEPT_BUILDS)) rmSync(BUILDS + old, { recursive: true, force: true });
  return folder;
}

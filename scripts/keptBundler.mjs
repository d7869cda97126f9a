// Builds the app for the browser again and again. The bundler stays in memory and knows which files have changed, so
// a build takes a second in place of ten. Started by bundle.mjs; ends by itself when nobody has asked for a while.
import { rmSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { createServer } from 'node:net';
import { dirname } from 'node:path';
import { root } from './run.mjs';

const IDLE_MS = 5 * 60_000;
/** The bundler watches this place, and git ignores it. */
const MARK = `${root}node_modules/.mark.json`;

const [socket] = process.argv.slice(2);
const ofProject = createRequire(`${root}package.json`);
const ofExpo = createRequire(ofProject.resolve('expo/package.json'));
const inCli = file => `${dirname(ofExpo.resolve('@expo/cli/package.json'))}/build/src/${file}.js`;

// An export starts a bundler that doesn't watch the files, and stops it at its end. This one watches, and stays.
const serverFile = inCli('start/server/metro/runServer-fork');
const { runServer } = ofExpo(serverFile);
ofExpo.cache[serverFile].exports = {
  runServer: (bundler, config, options, more) =>
    runServer(bundler, config, { ...options, watch: true }, more),
};
const { DevServerManager } = ofExpo(inCli('start/server/DevServerManager'));
const { exportAppAsync } = ofExpo(inCli('export/exportApp'));

/** What the last build stumbled over in the code. */
let problem;
let kept;

const start = DevServerManager.startMetroAsync.bind(DevServerManager);
async function startOnce(...request) {
  const manager = await start(...request);
  manager.stopAsync = async () => {};
  const server = manager.getDefaultDevServer();
  const build = server.nativeExportBundleAsync.bind(server);
  server.nativeExportBundleAsync = (...options) =>
    build(...options).catch(error => {
      problem = error;
      throw error;
    });
  return manager;
}
DevServerManager.startMetroAsync = (...request) => (kept ??= startOnce(...request));

const exit = process.exit.bind(process);
process.exit = () => {
  throw problem ?? new Error('The build was given up.');
};

/** Waits until the bundler has heard of every change up to now: it hears of them in their order. */
async function hearChanges() {
  const { metro } = (await kept).getDefaultDevServer();
  const watcher = metro.getBundler().getBundler().getWatcher();
  await new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('The bundler hears of no changes.')), 10_000);
    watcher.on('change', function hear({ changes }) {
      const paths = [...changes.addedFiles, ...changes.modifiedFiles].map(([path]) => path);
      if (!paths.some(path => MARK.endsWith(path))) return;
      watcher.off('change', hear);
      clearTimeout(timer);
      resolve();
    });
    writeFileSync(MARK, String(Date.now()));
  });
}

async function build(folder) {
  problem = undefined;
  if (kept) await hearChanges();
  const options = { platforms: ['web'], outputDir: folder, minify: true, bytecode: true, maxWorkers: 1 };
  await exportAppAsync(root, options);
}

const idle = setTimeout(() => {
  rmSync(socket, { force: true });
  exit();
}, IDLE_MS);

/** Asked for a folder, it says "built", or what is wrong with the code; nothing when it has failed itself, and ends. */
async function answer(folder) {
  try {
    await build(folder);
    return 'built';
  } catch {
    if (!problem) setImmediate(exit);
    return problem ? problem.message : '';
  } finally {
    idle.refresh();
  }
}

let queue = Promise.resolve();
createServer(client => {
  client.on('error', () => {});
  client.once('data', folder => {
    queue = queue.then(async () => client.end(await answer(String(folder))));
  });
})
  .on('error', () => exit())
  .listen(socket);

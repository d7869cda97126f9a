import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './run.mjs';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome'];
const APPS = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
];

/** The browser that the journeys run in: the one named in CHROMIUM, else the first one on this machine. */
export function findChromium() {
  const places = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap(folder => NAMES.map(name => join(folder, name)));
  return [process.env.CHROMIUM, ...places, ...APPS].find(file => {
    try {
      accessSync(file, constants.X_OK);
      return true;
    } catch {
      return false;
    }
  });
}

/** Finds Chromium or installs the system's package; where neither is possible, says what to install and ends. */
export async function provideChromium() {
  const found = findChromium();
  if (found) return found;
  const install = async (...command) => (await run(command[0], command.slice(1), { quiet: true })).code === 0;
  const asRoot = process.getuid?.() === 0 ? [] : ['sudo', '-n'];
  console.log('Installing Chromium …');
  try {
    await install(...asRoot, 'apt-get', 'update', '-qq');
    await install(...asRoot, 'apt-get', 'install', '-y', '-qq', 'chromium');
  } catch {
    // No such package manager here.
  }
  const installed = findChromium();
  if (installed) return installed;
  console.error('The journeys need Chromium or Chrome. Install it, or name its program in CHROMIUM.');
  process.exit(1);
}

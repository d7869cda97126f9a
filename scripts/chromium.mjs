import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './run.mjs';

/** The one without windows comes first: it takes half the processor's time. */
const NAMES = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
  'chrome',
];
const APPS = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
];

/** The browser that the journeys run in: the one named in CHROMIUM, else the first one on this machine. */
export function findChromium() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const places = NAMES.flatMap(name => folders.map(folder => join(folder, name)));
  return [process.env.CHROMIUM, ...places, ...APPS].find(file => {
    try {
      accessSync(file, constants.X_OK);
      return true;
    } catch {
      return false;
    }
  });
}

/** Whether a font has the letters of Amharic and Tigrinya; without one they are boxes, and all widths are wrong. */
async function hasEthiopicFont() {
  if (process.platform !== 'linux') return true;
  const { output } = await run('fc-list', [':lang=am'], { quiet: true }).catch(() => ({ output: '' }));
  return output.trim() !== '';
}

async function install(...packages) {
  const asRoot = process.getuid?.() === 0 ? [] : ['sudo', '-n'];
  const apt = (...args) => {
    const [command, ...rest] = [...asRoot, 'apt-get', ...args];
    return run(command, rest, { quiet: true });
  };
  console.log(`Installing ${packages.join(', ')} …`);
  try {
    await apt('update', '-qq');
    await apt('install', '-y', '-qq', ...packages);
  } catch {
    // No such package manager here.
  }
}

/**
 * Finds Chromium and an Ethiopic font, or installs the system's packages. Where there is no way to a browser, it fails
 * and says what to install.
 */
export async function provideChromium() {
  const missing = [
    ...(findChromium() ? [] : ['chromium-headless-shell', 'fontconfig']),
    ...((await hasEthiopicFont()) ? [] : ['fonts-sil-abyssinica', 'fonts-noto-core']),
  ];
  if (missing.length) await install(...missing);
  // Not every system has the one without windows.
  if (!findChromium()) await install('chromium');
  const found = findChromium();
  if (found) return found;
  throw new Error('The journeys need Chromium or Chrome. Install it, or name its program in CHROMIUM.');
}

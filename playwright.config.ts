import { defineConfig } from '@playwright/test';

/** Started by scripts/journey.mjs and scripts/test.mjs, which build the app and name the browser. */
export default defineConfig({
  testDir: 'e2e',
  outputDir: '.cache/journeys',
  fullyParallel: true,
  // Beside other work; `npm test` takes every processor.
  workers: 4,
  forbidOnly: !!process.env.CI,
  // A computer on which others build too is slow at times.
  timeout: 90_000,
  expect: { timeout: 20_000 },
  // And a busy one now and then misses a press. What fails twice is a fault.
  retries: 1,
  reporter: [
    ['list'],
    ['./scripts/secondTries.mjs'],
    ...(process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? ([['json']] as ['json'][]) : []),
  ],
  use: {
    // A press that finds nothing to press says so long before the whole journey has run out of time.
    actionTimeout: 40_000,
    viewport: { width: 412, height: 915 },
    hasTouch: true,
    locale: 'en-GB',
    timezoneId: 'Africa/Addis_Ababa',
    screenshot: 'only-on-failure',
    trace: 'off',
    // What moves would take most of the time that a journey needs.
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: {
      executablePath: process.env.CHROMIUM,
      // A page of a journey is gone before it would gain anything by code that was compiled for speed. Compiling it
      // while it arrives takes more work in all; to turn that off replaces the runner's own list of features.
      args: [
        '--disable-background-networking',
        '--js-flags=--no-opt,--no-maglev',
        '--disable-features=ScriptStreaming',
      ],
    },
  },
});

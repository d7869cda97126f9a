import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

const ALL = '{src,demo-school,scripts}/**/*.test.ts';
/** These replace or reload modules, or count what is loaded. All others share processes, and what one has loaded. */
const APART = [
  'src/{client,i18n}/**/*.test.ts',
  'src/schemas/index.test.ts',
  'src/ui/{tokens,useTurns}.test.ts',
  'demo-school/**/*.test.ts',
];

export default defineConfig({
  cacheDir: '.cache/vite',
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  test: {
    // A computer on which others build too is slow at times.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    maxWorkers: 4,
    projects: [
      { extends: true, test: { name: 'together', include: [ALL], exclude: APART, isolate: false } },
      { extends: true, test: { name: 'apart', include: APART } },
    ],
  },
});

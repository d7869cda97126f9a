/*
 * Checks how the stored appearance becomes a colour scheme, and which levels cast a shadow. The
 * device modules are mocked, so each test decides what the store gives and sees what the app is
 * told.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { overrideColourScheme } from '@/device/colourScheme';
import { secureStorage } from '@/device/store';
import { elevation, light, restoreAppearance } from './tokens';

vi.mock('@/device/colourScheme', () => ({ overrideColourScheme: vi.fn(), useColourScheme: () => 'light' }));
vi.mock('@/device/store', () => ({ secureStorage: { get: vi.fn() } }));
beforeEach(() => vi.clearAllMocks());

// `null` as a scheme stands for following the phone. Nothing stored, or a word that is no theme,
// ends as light.
test.each([
  ['dark', 'dark'],
  ['system', null],
  [null, 'light'],
  ['sepia', 'light'],
])('the stored appearance %s makes the app %s', async (stored, scheme) => {
  vi.mocked(secureStorage.get).mockResolvedValue(stored);
  await restoreAppearance();
  expect(overrideColourScheme).toHaveBeenCalledExactlyOnceWith(scheme);
});

test('a store that cannot be read leaves the app light', async () => {
  vi.mocked(secureStorage.get).mockRejectedValue(new Error('locked'));
  await restoreAppearance();
  expect(overrideColourScheme).toHaveBeenCalledExactlyOnceWith('light');
});

test('only what moves or floats has a shadow', () => {
  // A missing level counts as 1, and whatever is neither 1 nor 2 gets the shadow of 3.
  expect([undefined, 1, 2, 3, 5].map(level => elevation(light, level).elevation)).toEqual([
    undefined,
    undefined,
    3,
    8,
    8,
  ]);
});

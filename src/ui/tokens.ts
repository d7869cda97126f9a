import type { TextStyle, ViewStyle } from 'react-native';
import { useEffect, useState } from 'react';
import { overrideColourScheme, useColourScheme } from '@/device/colourScheme';
import { shadow } from '@/device/shadow';
import { secureStorage } from '@/device/store';

export type Palette = {
  canvas: string;
  surface: string;
  surfaceRaised: string;
  surfaceMuted: string;
  fill: string;
  label: string;
  secondaryLabel: string;
  tertiaryLabel: string;
  separator: string;
  accent: string;
  accentSoft: string;
  onAccent: string;
  action: string;
  onAction: string;
  positive: string;
  positiveSoft: string;
  caution: string;
  cautionSoft: string;
  critical: string;
  criticalSoft: string;
  brand: readonly [string, string, string];
  shadow: string;
};

export const light: Palette = {
  canvas: '#FFFFFF',
  surface: '#F4F6F2',
  surfaceRaised: '#FFFFFF',
  surfaceMuted: '#EAEDE8',
  fill: 'rgba(20, 33, 27, 0.06)',
  label: '#14211B',
  secondaryLabel: '#55625B',
  tertiaryLabel: '#8B968F',
  separator: '#DFE4DE',
  accent: '#1F5A45',
  accentSoft: 'rgba(31, 90, 69, 0.10)',
  onAccent: '#FFFFFF',
  action: '#9E2A35',
  onAction: '#FFFFFF',
  positive: '#24744A',
  positiveSoft: 'rgba(36, 116, 74, 0.12)',
  caution: '#87590C',
  cautionSoft: 'rgba(199, 154, 59, 0.18)',
  critical: '#BF3318',
  criticalSoft: 'rgba(191, 51, 24, 0.10)',
  brand: ['#1F5A45', '#1F5A45', '#1F5A45'],
  shadow: '#14211B',
};

export const dark: Palette = {
  canvas: '#0F1613',
  surface: '#17211C',
  surfaceRaised: '#1E2A24',
  surfaceMuted: '#24312A',
  fill: 'rgba(236, 242, 237, 0.08)',
  label: '#EEF2EE',
  secondaryLabel: '#A9B5AE',
  tertiaryLabel: '#6F7C75',
  separator: '#33413A',
  accent: '#3E9C78',
  accentSoft: 'rgba(62, 156, 120, 0.20)',
  onAccent: '#FFFFFF',
  action: '#B23A46',
  onAction: '#FFFFFF',
  positive: '#6FC794',
  positiveSoft: 'rgba(111, 199, 148, 0.16)',
  caution: '#DCB155',
  cautionSoft: 'rgba(220, 177, 85, 0.16)',
  critical: '#F0866F',
  criticalSoft: 'rgba(240, 134, 111, 0.16)',
  brand: ['#3E9C78', '#3E9C78', '#3E9C78'],
  shadow: '#000000',
};

/** Colours that mark a category: a feature, a kind of record. The same in light and dark. */
export const HUES = {
  blue: ['#2B6A86', '#2B6A86'],
  indigo: ['#4B5A8C', '#4B5A8C'],
  violet: ['#75558F', '#75558F'],
  pink: ['#A8476A', '#A8476A'],
  rose: ['#A63340', '#A63340'],
  orange: ['#B4632B', '#B4632B'],
  amber: ['#A87B25', '#A87B25'],
  green: ['#2F7D55', '#2F7D55'],
  teal: ['#2A7A72', '#2A7A72'],
  cyan: ['#357A8C', '#357A8C'],
  sky: ['#4A84A0', '#4A84A0'],
  slate: ['#66736C', '#66736C'],
} as const;
export type HueName = keyof typeof HUES;

export const SERIF = 'EBGaramond';

const serif = (fontSize: number, lineHeight: number): TextStyle => ({
  fontFamily: SERIF,
  fontSize,
  lineHeight,
  fontWeight: '400',
  letterSpacing: -0.4,
});

const system = (
  fontSize: number,
  lineHeight: number,
  fontWeight: '400' | '600',
  letterSpacing: number,
): TextStyle => ({ fontSize, lineHeight, fontWeight, letterSpacing });

export const type = {
  display: serif(40, 44),
  largeTitle: serif(37, 42),
  title1: serif(32, 37),
  title2: serif(25, 30),
  title3: system(20, 25, '600', -0.35),
  headline: system(17, 22, '600', -0.4),
  body: system(17, 22, '400', -0.4),
  callout: system(16, 21, '400', -0.3),
  subhead: system(15, 20, '400', -0.2),
  footnote: system(13, 18, '400', -0.08),
  caption: system(12, 16, '400', 0),
  eyebrow: system(13, 18, '600', 0.2),
  number: { ...serif(34, 38), fontVariant: ['lining-nums', 'tabular-nums'] },
} satisfies Record<string, TextStyle>;
export type TypeVariant = keyof typeof type;

/** With letters larger than that, next to the usual ones, two things seldom fit side by side. */
export const LARGE = 1.15;

/** Letters that are large already, or stand in a small box, grow with the phone's up to here. */
export const LARGEST = 1.3;

/** The name of a page in the header bar, which neither breaks nor shrinks it by itself. */
export const headerTitle = (color: string, isLong = false) => ({
  color,
  fontWeight: '600' as const,
  fontSize: isLong ? 13 : 17,
});

export const space = { xs: 4, sm: 8, md: 12, lg: 16, xl: 20, xxl: 28, xxxl: 40 } as const;

export const radius = { sm: 10, md: 12, lg: 16, xl: 26, pill: 999 } as const;

/** The margin between a screen's content and its sides. */
export const gutter = 16;

/** Level 1 lies on the page, 2 is a control that moves over its track, 3 floats above everything. */
export const elevation = (palette: Palette, level = 1): ViewStyle =>
  level === 1 ? {} : shadow(level === 2 ? 3 : 8, palette.shadow);

export const useIsDark = () => useColourScheme() === 'dark';

export const usePalette = () => (useIsDark() ? dark : light);

export type ThemePreference = 'light' | 'dark' | 'system';

const THEME_KEY = 'vorl.theme';

const readTheme = async (): Promise<ThemePreference> => {
  const stored = await secureStorage.get(THEME_KEY).catch(() => null);
  return stored === 'dark' || stored === 'system' ? stored : 'light';
};

const applyTheme = (theme: ThemePreference) => overrideColourScheme(theme === 'system' ? null : theme);

/** Light from the very first frame, until the stored preference is read. */
export const primeAppearance = () => overrideColourScheme('light');

export const restoreAppearance = async () => applyTheme(await readTheme());

/** The person's own choice, for the page where they change it. */
export function useTheme() {
  const [theme, setShown] = useState<ThemePreference>();
  useEffect(() => {
    // A choice made while the stored one is still being read stands.
    readTheme().then(stored => setShown(chosen => chosen ?? stored));
  }, []);

  const setTheme = (next: ThemePreference) => {
    setShown(next);
    applyTheme(next);
    const written = next === 'light' ? secureStorage.remove(THEME_KEY) : secureStorage.set(THEME_KEY, next);
    written.catch(() => {});
  };
  return { theme: theme ?? ('light' as const), setTheme };
}

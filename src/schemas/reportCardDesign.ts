/*
 * Defines how a report card may look and reads designs from input or storage. The lists of names
 * feed both the enums and the types, and the presets must cover every theme. Parsing fills in
 * whatever is missing, so a design that has been read is complete.
 */
import type { output } from 'zod';
import { lazy, upTo, yesNo, z } from './fields';

export const REPORT_CARD_THEMES = ['CLASSIC', 'HERITAGE', 'MODERN', 'ROYAL', 'MINIMAL'] as const;
export const REPORT_CARD_FRAMES = ['NONE', 'THIN', 'DOUBLE', 'ORNATE', 'TIBEB'] as const;
export const REPORT_CARD_PAPERS = ['WHITE', 'CREAM', 'GUILLOCHE', 'DOTS', 'CREST'] as const;
export const REPORT_CARD_HEADERS = ['CENTERED', 'BANNER', 'LEFT'] as const;
export const REPORT_CARD_FONTS = ['SANS', 'SERIF'] as const;

/**
 * Taken from the list, so a theme added there fails to compile until it has a preset.
 */
type Theme = (typeof REPORT_CARD_THEMES)[number];
/**
 * Theme and wording are left out, so laying a preset over a design keeps the school's own motto
 * and footer note.
 */
type Look = Omit<ReportCardDesign, 'theme' | 'motto' | 'footerNote'>;

/** What choosing a theme lays over a design. */
export const REPORT_CARD_THEME_PRESETS: { readonly [Name in Theme]: Readonly<Look> } = {
  CLASSIC: {
    primary: '#111111',
    accent: '#8a6d1d',
    frame: 'NONE',
    paper: 'WHITE',
    header: 'CENTERED',
    font: 'SANS',
    tintedTable: false,
    zebraRows: false,
  },
  HERITAGE: {
    primary: '#1f5a45',
    accent: '#b8862b',
    frame: 'TIBEB',
    paper: 'CREAM',
    header: 'CENTERED',
    font: 'SERIF',
    tintedTable: true,
    zebraRows: false,
  },
  MODERN: {
    primary: '#1d4ed8',
    accent: '#0ea5e9',
    frame: 'NONE',
    paper: 'WHITE',
    header: 'BANNER',
    font: 'SANS',
    tintedTable: true,
    zebraRows: true,
  },
  ROYAL: {
    primary: '#3b1f6b',
    accent: '#b8862b',
    frame: 'ORNATE',
    paper: 'GUILLOCHE',
    header: 'CENTERED',
    font: 'SERIF',
    tintedTable: true,
    zebraRows: false,
  },
  MINIMAL: {
    primary: '#222222',
    accent: '#888888',
    frame: 'THIN',
    paper: 'WHITE',
    header: 'LEFT',
    font: 'SANS',
    tintedTable: false,
    zebraRows: true,
  },
};

/**
 * Either case passes and is kept as typed. Nothing is trimmed, so ' #abcdef' is refused.
 */
const colour = lazy(() => z.string().regex(/^#[0-9a-f]{6}$/i, 'A colour such as #1f5a45'));

/**
 * The defaults repeat the CLASSIC preset and have to change along with it. A theme alone does not
 * bring its preset: { theme: 'HERITAGE' } comes out with primary '#111111' and frame 'NONE'.
 */
export const reportCardDesignSchema = lazy(() =>
  z.object({
    theme: z.enum(REPORT_CARD_THEMES).default('CLASSIC'),
    primary: colour.default('#111111'),
    accent: colour.default('#8a6d1d'),
    frame: z.enum(REPORT_CARD_FRAMES).default('NONE'),
    paper: z.enum(REPORT_CARD_PAPERS).default('WHITE'),
    header: z.enum(REPORT_CARD_HEADERS).default('CENTERED'),
    font: z.enum(REPORT_CARD_FONTS).default('SANS'),
    motto: upTo(120).nullable().default(null),
    footerNote: upTo(200).nullable().default(null),
    tintedTable: yesNo.default(false),
    zebraRows: yesNo.default(false),
  }),
);
export type ReportCardDesign = output<typeof reportCardDesignSchema>;

export const DEFAULT_REPORT_CARD_DESIGN: Readonly<ReportCardDesign> = {
  theme: 'CLASSIC',
  ...REPORT_CARD_THEME_PRESETS.CLASSIC,
  motto: null,
  footerNote: null,
};

/** The whole design of a stored one, which may be missing, partial or damaged. */
export function readReportCardDesign(stored: unknown): ReportCardDesign {
  // Null and undefined become {}, which the schema fills with defaults. A failed parse has no
  // data, so one bad field gives up the whole stored design. The fallback is a copy, so a caller
  // that changes its result leaves the shared default alone.
  return reportCardDesignSchema.safeParse(stored ?? {}).data ?? { ...DEFAULT_REPORT_CARD_DESIGN };
}

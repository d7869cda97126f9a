import { perSchool } from './perSchool';

export type AiPreferences = {
  reportSummaryOn: boolean;
  includePosition: boolean;
  includeClassMean: boolean;
  autoGenerate: boolean;
  language: string;
  studentVersionBands: string[];
  marksScanOn: boolean;
  imageRetentionDays: number;
};

/** The ages that a school can write to, each up to its last grade. */
export const AGE_BANDS = [
  ['kg', 0],
  ['lower_primary', 4],
  ['upper_primary', 8],
  ['secondary', 12],
] as const;

/** Which helpers the school uses, and how. */
export const aiSettingsOf = perSchool(({ now }) => ({
  preferences: {
    reportSummaryOn: true,
    includePosition: true,
    includeClassMean: false,
    autoGenerate: false,
    language: 'en',
    studentVersionBands: ['secondary'],
    marksScanOn: true,
    imageRetentionDays: 90,
  } as AiPreferences,
  notice: {
    confirmedAt: new Date(now().getTime() - 40 * 24 * 3_600_000).toISOString() as string | null,
    confirmedBy: 'Abebe Kebede' as string | null,
  },
  /** What the school has asked of the service today. */
  requests: 3,
}));

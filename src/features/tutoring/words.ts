import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { localTime } from '@/device/clock';
import { platformLocale } from '@/ui/calendar';
import { formatDateShort, shortDate } from '@/ui/dates';
import { grouped } from '@/ui/numbers';
import type { Tone } from '@/ui/tone';

/** A booking in one of these is over: nothing can be paid any more. */
export const CLOSED_BOOKING_STATUSES = ['ENDED', 'DECLINED', 'REJECTED', 'CANCELLED'];

export const TUTORING_DAYS = ['MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT', 'SUN'] as const;

type Code = string | null | undefined;

/** The words for the codes that the school sends. One that the app doesn't know yet shows as it is. */
export function useTutoringWords() {
  const t = useWebT('tutoring');
  const wordsOf = (group: string) => (code: Code) => {
    const key = `${group}.${code}`;
    return code ? (t.has(key) ? t(key) : code) : '';
  };
  const day = wordsOf('day');
  const part = wordsOf('part');
  return {
    subject: wordsOf('subject'),
    grade: wordsOf('grade'),
    language: wordsOf('language'),
    day,
    dayShort: wordsOf('dayShort'),
    part,
    qualification: wordsOf('qualification'),
    mode: wordsOf('mode'),
    method: wordsOf('method'),
    bookingStatus: wordsOf('bookingStatus'),
    lessonStatus: wordsOf('lessonStatus'),
    packageStatus: wordsOf('packageStatus'),
    profileStatus: wordsOf('profileStatus'),
    missing: wordsOf('missing'),
    /** "MON_EVENING" as "Monday · evening". */
    availability: (code: string) => {
      const [dayCode, partCode] = code.split('_');
      return `${day(dayCode)} · ${part(partCode).toLowerCase()}`;
    },
  };
}

/** Dates and times in the language of the app. */
export function useTutoringDates() {
  const { locale } = useI18n();
  return {
    /** "3 Mar 2026" */
    date: (text: string) => formatDateShort(text, platformLocale(locale)),
    /** "Tue 3 Mar, 17:00" */
    moment: (instant: string) => `${shortDate(instant, locale)}, ${localTime(new Date(instant))}`,
  };
}

const toneFrom =
  (tones: Record<string, Tone>, otherwise: Tone = 'neutral') =>
  (status: string): Tone =>
    Object.hasOwn(tones, status) ? tones[status]! : otherwise;

export const bookingTone = toneFrom({
  REQUESTED: 'accent',
  APPROVED: 'accent',
  ACCEPTED: 'caution',
  ACTIVE: 'positive',
});
export const lessonTone = toneFrom({ DONE: 'accent', CONFIRMED: 'positive', DISPUTED: 'critical' });
export const packageTone = toneFrom({
  AWAITING_PAYMENT: 'caution',
  SUBMITTED: 'accent',
  PAID: 'positive',
  REJECTED: 'critical',
});
export const profileTone = toneFrom(
  { DRAFT: 'caution', APPROVED: 'positive', REJECTED: 'critical', SUSPENDED: 'critical' },
  'accent',
);

/** An amount without a currency, which the texts name: "1,250", or "1,250.50" where it is not whole. */
export function birr(amount: number | null | undefined): string {
  if (amount === null || amount === undefined) return '—';
  return grouped(amount, Math.round(amount * 100) % 100 ? 2 : 0);
}

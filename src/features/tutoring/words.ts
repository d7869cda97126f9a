import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { localTime, presentMoment } from '@/device/clock';
import { DEFAULT_SCHOOL_TIMEZONE, schoolClock } from '@/domain/schoolClock';
import { platformLocale } from '@/ui/calendar';
import { formatDateShort, shortDate } from '@/ui/dates';
import { grouped } from '@/ui/numbers';
import type { Tone } from '@/ui/tone';
import { dotted } from '@/ui/words';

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

const clockInEthiopia = (moment: Date) => schoolClock(DEFAULT_SCHOOL_TIMEZONE, moment);

/** Says whose hours are shown on a phone whose clock is not Ethiopia's: lessons are agreed by that one. */
export function useEthiopianTime() {
  const { t } = useI18n();
  const { dayShort } = useTutoringWords();
  const isOurs = (moment: Date) => clockInEthiopia(moment).hhmm === localTime(moment);
  const marked = (hours: string) => dotted(hours, t('tutoring.ethiopianTime'));
  return {
    /** Marks hours, or what asks for them, as Ethiopia's. */
    mark: (hours: string) => (isOurs(presentMoment()) ? hours : marked(hours)),
    /** What a clock there shows at a moment, "Mon 17:00"; nothing where this phone shows the same. */
    of: (instant: string) => {
      const moment = new Date(instant);
      const { isoDay, hhmm } = clockInEthiopia(moment);
      return isOurs(moment) ? undefined : marked(`${dayShort(TUTORING_DAYS[isoDay - 1])} ${hhmm}`);
    },
  };
}

/** An amount without a currency, which the texts name: "1,250", or "1,250.50" where it is not whole. */
export function birr(amount: number | null | undefined): string {
  if (amount === null || amount === undefined) return '—';
  return grouped(amount, Math.round(amount * 100) % 100 ? 2 : 0);
}

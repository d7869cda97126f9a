/*
 * Writes an instant as a day or as a day with its time in the reader's locale, with a dash for
 * text that is no date.
 */
import { dateInLocale, platformLocale } from '@/ui/calendar';
import { formatDateTime } from '@/ui/dates';

const written = (instant: string, locale: string, fields: 'short' | 'moment') => {
  const date = new Date(instant);
  // Must come before formatting, since an invalid date has no fields to write.
  if (Number.isNaN(date.getTime())) return '—';
  return dateInLocale(date, platformLocale(locale), fields) ?? formatDateTime(date);
};

/** "24 Nov 2026" */
export const dayOf = (instant: string, locale: string) => written(instant, locale, 'short');
/** "24 Nov, 09:30" */
export const momentOf = (instant: string, locale: string) => written(instant, locale, 'moment');

/*
 * Holds the formatters of `@/ui/format` to their exact texts, in three groups: dates, numbers and
 * words. Missing or unreadable input mostly ends in a dash, and each group has rows for it. Dates
 * depend on zone, clock and `Intl`, so tests replace these where they matter, and the hook
 * restores them after each test. Numbers and words depend on their input alone.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import {
  classLabel,
  formatBirr,
  formatBirrCompact,
  formatClock,
  formatDate,
  formatDateShort,
  formatDateTime,
  formatEthiopian,
  formatMoney,
  formatNumber,
  formatPercent,
  formatRelative,
  formatTimeOfDay,
  fullName,
  greeting,
  humanise,
  messagePreview,
  plural,
} from '@/ui/format';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

describe('dates', () => {
  it('writes a dash where there is no date', () => {
    for (const write of [
      formatDate,
      formatDateShort,
      formatDateTime,
      formatTimeOfDay,
      formatEthiopian,
      formatRelative,
    ]) {
      // "soon" makes an invalid `Date`, which has to end in the same dash as a missing one.
      expect([null, undefined, '', 'soon'].map(input => write(input))).toEqual(['—', '—', '—', '—']);
    }
  });

  it('writes day and time on the clock of the phone', () => {
    const moment = new Date(2025, 2, 3, 14, 5);
    expect(formatDate(moment)).toBe('3 March 2025');
    expect(formatDateShort(moment.toISOString())).toBe('3 Mar 2025');
    // A number is taken as milliseconds since 1970.
    expect(formatDateTime(moment.getTime())).toBe('3 Mar 2025, 14:05');
    expect(formatTimeOfDay(moment)).toBe('14:05');
  });

  it('keeps a due date on its day west of Greenwich', () => {
    vi.stubEnv('TZ', 'America/New_York');
    expect(formatDate('2025-03-03')).toBe('3 March 2025');
    expect(formatDateShort('2025-03-03')).toBe('3 Mar 2025');
    // Goes by the UTC day and so needs no reading of the local day.
    expect(formatEthiopian('2024-09-11')).toBe('Meskerem 1, 2017 E.C.');
  });

  it('writes Ethiopian dates by the day in UTC', () => {
    expect(formatEthiopian('2024-09-11', 'ethiopic')).toBe('መስከረም 1, 2017 E.C.');
    expect(formatEthiopian('2024-09-11T01:00:00+03:00')).toBe('Pagume 5, 2016 E.C.');
  });

  const MINUTE = 60;
  const DAY = 86_400;
  // The longest unit that fits is chosen first and the count rounded after: 13 days hold one week,
  // 13 / 7 is about 1.86, and the text says 2 weeks.
  it.each([
    [-30, 'now'],
    [-1.5 * MINUTE, '1 minute ago'],
    [1.5 * MINUTE, 'in 2 minutes'],
    [-1.5 * DAY, 'yesterday'],
    [1.5 * DAY, 'in 2 days'],
    [-13 * DAY, '2 weeks ago'],
    [-364 * DAY, '12 months ago'],
    [-365 * DAY, 'last year'],
  ])('says %s seconds from now as "%s"', (seconds, words) => {
    // Stops the clock, so that the formatter measures from the same present as the line below.
    vi.useFakeTimers({ now: new Date('2025-03-03T12:00:00Z') });
    expect(formatRelative(Date.now() + seconds * 1000)).toBe(words);
  });

  it('gives date and time on a phone without words for relative times', () => {
    vi.stubGlobal('Intl', { DateTimeFormat: Intl.DateTimeFormat });
    expect(formatRelative(new Date(2025, 2, 3, 14, 5))).toBe('3 Mar 2025, 14:05');
  });

  // Hours 0 and 12 both read 12; a text that lacks a colon comes back unchanged.
  it.each([
    ['07:30', '7:30 AM'],
    ['13:05:00', '1:05 PM'],
    ['00:15', '12:15 AM'],
    ['12:00', '12:00 PM'],
    ['noon', 'noon'],
    ['7', '7'],
  ])('writes %s on the 12-hour clock as %s', (time, text) => expect(formatClock(time)).toBe(text));

  it('greets in English', () => {
    // This greeting takes only a moment and has its own limits, 12 and 17.
    expect([11, 12, 16, 17].map(hour => greeting(new Date(2025, 2, 3, hour)))).toEqual([
      'Good morning',
      'Good afternoon',
      'Good afternoon',
      'Good evening',
    ]);
  });
});

describe('numbers', () => {
  // The whole text must be a number, so "12 birr" gives a dash, though spaces around a figure do
  // no harm. The minus stays with the figure, after the currency.
  it.each([
    [1234, 'ETB 1,234.00'],
    [-1234, 'ETB -1,234.00'],
    [' 12 ', 'ETB 12.00'],
    [1.005, 'ETB 1.00'],
    ['12 birr', '—'],
    [' ', '—'],
    [null, '—'],
    [Infinity, '—'],
  ])('writes %s birr as %s', (amount, text) => expect(formatBirr(amount)).toBe(text));

  // Short forms begin at 10,000 on either side of zero. The form is chosen before rounding:
  // 999,999 is below a million, so it is divided by 1000 and 999.999 rounds to "1,000K".
  it.each([
    [9999.5, 'ETB 9,999.50'],
    [10_000, 'ETB 10K'],
    ['12500', 'ETB 12.5K'],
    [-15_000, 'ETB -15K'],
    [999_999, 'ETB 1,000K'],
    [2_500_000, 'ETB 2.5M'],
    [3_000_000_000, 'ETB 3B'],
    ['', '—'],
  ])('shortens %s birr to %s', (amount, text) => expect(formatBirrCompact(amount)).toBe(text));

  it('groups, counts and rounds', () => {
    expect(formatNumber(1234567.8916)).toBe('1,234,567.892');
    // Only zeros after the point are dropped, never those of the whole number.
    expect(formatNumber(100)).toBe('100');
    expect(formatNumber(null)).toBe('—');
    expect(formatMoney(1500, 'USD')).toBe('USD 1,500.00');
    // Takes a fraction, not a percentage: 0.1234 is 12.34 per cent.
    expect([formatPercent(0.1234), formatPercent(0.1234, 1)]).toEqual(['12%', '12.3%']);
    // Only 1 takes the singular, so 0 reads as a plural. Without a third argument the plural is
    // the word with an "s".
    expect([plural(1, 'quiz', 'quizzes'), plural(0, 'quiz', 'quizzes'), plural(1500, 'mark')]).toEqual([
      '1 quiz',
      '0 quizzes',
      '1,500 marks',
    ]);
  });
});

describe('words', () => {
  it('puts codes, names and classes into words', () => {
    // "__" is not missing, but nothing is left of it once the separators become spaces and are
    // trimmed, so it gives an empty text and no dash.
    expect(['VICE_PRINCIPAL', 'in-progress', '__', '', null].map(humanise)).toEqual([
      'Vice principal',
      'In progress',
      '',
      '—',
      '—',
    ]);
    // An empty middle name is left out before joining, so no double space remains.
    expect(fullName({ firstName: 'Almaz', middleName: '', lastName: 'Bekele' })).toBe('Almaz Bekele');
    expect(classLabel('Grade 9', 'B')).toBe('Grade 9 B');
    // The section already begins with the grade, whatever its capitals, so the grade is not said
    // twice.
    expect(classLabel('Grade 9', 'grade 9B')).toBe('grade 9B');
    expect([classLabel(null, 'B'), classLabel('Grade 9'), classLabel()]).toEqual(['B', 'Grade 9', '—']);
  });

  // A salutation goes only if a comma ends it on the same line. The last of several paragraphs
  // counts as a sign-off when it has no closing mark: "The office" goes, "Bring a pen." stays. The
  // title is cut regardless of capitals, but not when a letter follows it, in Amharic as in Latin
  // script.
  it.each([
    [
      'leaves out salutation, title and sign-off',
      'Dear parents,\n\nSports day moves to Friday.\n\nThe office',
      'Sports day',
      'moves to Friday.',
    ],
    [
      'keeps a last paragraph that is a sentence',
      'Hello all, see below.\r\n\r\nBring a pen.',
      '',
      'see below. Bring a pen.',
    ],
    ['keeps a salutation without a comma', 'Hi all\nCome, please.', '', 'Hi all Come, please.'],
    ['keeps a word that only begins like a salutation', 'History, today.', '', 'History, today.'],
    ['takes the title off with its colon', 'EXAM: bring a pen.', 'Exam', 'bring a pen.'],
    ['keeps a word that only begins like the title', 'Exams start Monday.', 'Exam', 'Exams start Monday.'],
    ['keeps an Amharic word that only begins like the title', 'ፈተናዎች ሰኞ ይጀምራሉ።', 'ፈተና', 'ፈተናዎች ሰኞ ይጀምራሉ።'],
  ])('%s', (_what, body, title, preview) => expect(messagePreview(body, title)).toBe(preview));

  it('keeps a last paragraph too long for a sign-off', () => {
    // One character over the limit of 80; without a closing mark, the length alone saves this
    // paragraph.
    const long = 'x'.repeat(81);
    expect(messagePreview(`One.\n\n${long}`)).toBe(`One. ${long}`);
  });
});

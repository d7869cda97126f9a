import { EthiopianRegion } from '@/domain/peopleAndPlaces';
import {
  ethiopianToGregorian,
  isValidEthiopianDate,
  parseEthiopianDate,
} from '@/domain/calculations/ethiopianCalendar';
import {
  email,
  lazy,
  matching,
  numberFromText,
  page,
  readInstant,
  text,
  untrimmed,
  upTo,
  whole,
  withRules,
  z,
} from './fields';

export const ETHIOPIAN_REGIONS = Object.values(EthiopianRegion);

/** An identifier with a message of its own. Fields that keep the library's message take `id`. */
export const uuidSchema = lazy(() => z.string().uuid('Must be a valid identifier'));

export const bulkIdsSchema = (limit: number) =>
  z.array(uuidSchema).min(1, 'Choose at least one').max(limit, `Do no more than ${limit} at a time`);

/** The students of a step that is taken for several at once. */
export const studentIdsSchema = (limit: number) =>
  z.array(uuidSchema).min(1, 'Choose at least one student').max(limit, `No more than ${limit} at once`);

/** Takes a mobile number as people write it and hands it on as "+251" and nine digits. */
export const ethiopianPhoneSchema = lazy(() =>
  z
    .string()
    .trim()
    .overwrite(typed => typed.replace(/[\s()-]/g, ''))
    .regex(/^(\+?251|0)?[79]\d{8}$/, 'Enter a valid Ethiopian mobile number, for example 0912 345 678')
    .transform(digits => `+251${digits.slice(-9)}`),
);

export const emailSchema = lazy(() => email('Enter a valid email address'));

export const personNameSchema = lazy(() =>
  text(2, 80, 'Must be at least 2 characters', 'Must be 80 characters or fewer').regex(
    /^[\p{L}\p{M}\p{Script=Ethiopic}'. -]+$/u,
    'Use letters, spaces, apostrophes and hyphens only',
  ),
);

export const slugSchema = lazy(() =>
  text(3, 63, 'Must be at least 3 characters', 'Must be 63 characters or fewer')
    .toLowerCase()
    .regex(
      /^[a-z0-9]([a-z0-9-]*[a-z0-9])?$/,
      'Use lowercase letters, numbers and hyphens; it cannot start or end with a hyphen',
    ),
);

/** Spaces around a password belong to it. */
export const passwordSchema = lazy(() =>
  untrimmed(10, 128, 'Must be at least 10 characters', 'Must be 128 characters or fewer')
    .regex(/[A-Z]/, 'Must include a capital letter')
    .regex(/[a-z]/, 'Must include a lowercase letter')
    .regex(/[0-9]/, 'Must include a number')
    .regex(/[^A-Za-z0-9]/, 'Must include a symbol'),
);

export const hexColorSchema = lazy(() =>
  matching(/^#([0-9a-f]{3}|[0-9a-f]{6}|[0-9a-f]{8})$/i, 'Enter a colour like #0E5C63'),
);

function readDate(typed: string): Date | null {
  const ethiopian = parseEthiopianDate(typed);
  return ethiopian ? ethiopianToGregorian(ethiopian) : readInstant(typed);
}

/** A Gregorian date with the year first, or an Ethiopian date with the day first; handed on as an instant. */
export const flexibleDateSchema = lazy(() =>
  z
    .string()
    .trim()
    .refine(readDate, 'Enter a date as YYYY-MM-DD, or DD/MM/YYYY in the Ethiopian calendar')
    .transform(typed => readDate(typed)!),
);

export const ethiopianDateSchema = lazy(() =>
  withRules(z.object({ year: whole(1900, 2200), month: whole(1, 13), day: whole(1, 30) }), (date, report) => {
    if (!isValidEthiopianDate(date)) report('That date does not exist in the Ethiopian calendar');
  }),
);

const AMOUNT = /^-?\d{1,12}(\.\d{1,2})?$/;

/** An amount as text, so that no cent is lost on the way. */
export const moneyStringSchema = lazy(() =>
  matching(AMOUNT, 'Enter an amount like 1250.00').refine(
    amount => !AMOUNT.test(amount) || Math.abs(Math.trunc(Number(amount))) <= 999_999_999,
    'That amount is too large',
  ),
);

export const percentageSchema = lazy(() =>
  numberFromText(z.number().min(0, 'Cannot be negative').max(100, 'Cannot exceed 100')),
);

export const paginationSchema = lazy(() =>
  z.object({
    page,
    limit: numberFromText(whole(1, 100)).default(20),
    sortBy: untrimmed(0, 60).optional(),
    order: z.enum(['asc', 'desc']).default('desc'),
    search: upTo(200).optional(),
  }),
);

export const reasonSchema = lazy(() =>
  text(10, 1000, 'Explain the reason in at least 10 characters', 'Keep the reason under 1,000 characters'),
);

export const localeSchema = lazy(() => z.enum(['en', 'am', 'om', 'ti', 'so', 'sid', 'aa']));

export const fileUploadSchema = lazy(() =>
  z.object({ filename: text(1, 255), mimeType: text(1, 120), sizeBytes: z.int().positive() }),
);

import { ApiError } from './http';

/** What the school found wrong with single fields of a form, by their names; empty where it named none. */
export function fieldProblems(error: unknown): Partial<Record<string, string>> {
  const details = error instanceof ApiError ? error.details : undefined;
  if (!Array.isArray(details)) return {};
  return Object.fromEntries(
    details
      .filter(detail => typeof detail?.field === 'string' && typeof detail.message === 'string')
      // "blocks.2.items.0.title" is the title of a row, not the form's own.
      .filter(({ field }) => !/\.\d+\./.test(field))
      // "data.contactPhone" is the phone number of the form that was sent as `data`.
      .map(({ field, message }) => [field.split('.').at(-1), message]),
  );
}

import { ApiError } from './http';
import { inPlainWords } from './plainWords';

/**
 * What the school found wrong with single fields of a form, by their names; empty where it named none. The fields of
 * a `row`, such as "guardians.0", are asked for by themselves. Under its label a field is just "this"; what stands
 * elsewhere needs its name.
 */
export function fieldProblems(
  error: unknown,
  row?: string,
  nameOf?: (field: string) => string,
): Partial<Record<string, string>> {
  const details = error instanceof ApiError ? error.details : undefined;
  if (!Array.isArray(details)) return {};
  return Object.fromEntries(
    details
      .filter(detail => typeof detail?.field === 'string' && typeof detail.message === 'string')
      // "blocks.2.items.0.title" is the title of a row, not the form's own.
      .filter(({ field }) => (row ? field.startsWith(`${row}.`) : !/\.\d+\./.test(field)))
      // "data.contactPhone" is the phone number of the form that was sent as `data`, "fileTypes.0" one of its file types.
      .map(detail => {
        const field = detail.field
          .replace(/\.\d+$/, '')
          .split('.')
          .at(-1);
        return [field, inPlainWords(detail.message, nameOf?.(field))];
      }),
  );
}

/** Why the school refused a form for one of these reasons, which all are about the same field. */
export const refusalFor = (error: unknown, ...errorCodes: string[]) =>
  error instanceof ApiError && errorCodes.includes(error.errorCode) ? error.message : undefined;

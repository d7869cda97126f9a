import { lazy, list, text, untrimmed, z } from './fields';

/** One text of a record in another language. */
export const translationValueSchema = lazy(() =>
  z.object({
    field: text(1, 40).regex(/^[a-z][a-z0-9]*$/i, 'A field name, not a path'),
    locale: text(2, 10),
    value: untrimmed(0, 20_000),
  }),
);

export const saveTranslationsSchema = lazy(() => z.object({ values: list(translationValueSchema, 1, 40) }));

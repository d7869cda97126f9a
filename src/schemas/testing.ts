import { expect, it } from 'vitest';
import type { ZodType } from 'zod';

/** What a schema makes of a value: the value it hands on, or its issues as "path: message". */
export function read(schema: Pick<ZodType, 'safeParse'>, sent: unknown): unknown {
  const result = schema.safeParse(sent);
  return result.success
    ? result.data
    : result.error.issues.map(({ path, message }) => `${path.join('.')}: ${message}`);
}

/** One test for each pair of what is sent and what `read` gives. */
export function reads(what: string, schema: Pick<ZodType, 'safeParse'>, cases: [unknown, unknown][]) {
  it.each(cases)(`${what}: %j gives %j`, (sent, expected) => {
    expect(read(schema, sent)).toEqual(expected);
  });
}

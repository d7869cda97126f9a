/*
 * Pins the HTTP status that goes with an error code.
 */
import { expect, it } from 'vitest';
import { httpStatusFor } from './errorCodes';

// Codes must match whole and in capitals; "constructor" is here because plain objects inherit that
// name.
it.each([
  ['NOT_FOUND', 404],
  ['STUDENT_NOT_FOUND', 400],
  ['MFA_REQUIRED', 401],
  ['FORM_TICKET_INVALID', 400],
  ['SCHOOL_READ_ONLY', 403],
  ['EXPORT_TOO_LARGE', 413],
  ['not_found', 400],
  ['', 400],
  ['constructor', 400],
])('%s answers with %i', (code, status) => {
  expect(httpStatusFor(code)).toBe(status);
});

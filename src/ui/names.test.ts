/*
 * Pins down how names, class labels and the state of a login are put into words, above all when
 * parts are empty or missing.
 */
import { expect, it } from 'vitest';
import { classLabel, firstName, fullName, loginStatusLine } from '@/ui/names';

it('names people and classes', () => {
  // An empty middle name is dropped before joining, so no double space is left.
  expect(fullName({ firstName: 'Almaz', middleName: '', lastName: 'Bekele' })).toBe('Almaz Bekele');
  expect(firstName('  Almaz  Bekele ')).toBe('Almaz');
  expect(firstName(' ')).toBe('');
  expect(classLabel('Grade 9', 'B')).toBe('Grade 9 B');
  // The section already begins with the grade, whatever the case of its letters, so it stands
  // alone.
  expect(classLabel('Grade 9', 'grade 9B')).toBe('grade 9B');
  expect([classLabel(null, 'B'), classLabel('Grade 9'), classLabel()]).toEqual(['B', 'Grade 9', '—']);
});

it('says how a login stands', () => {
  const login = { hasLogin: true, active: true, lastSignedInAt: '2025-03-03' };
  const line = (record: typeof login | null) => loginStatusLine(record, instant => `on ${instant}`);
  expect(line(null)).toBe('No login yet');
  expect(line({ ...login, hasLogin: false })).toBe('No login yet');
  expect(line({ ...login, active: false })).toBe('Login switched off');
  expect(line(login)).toBe('Signed in on 2025-03-03');
  // An empty instant counts as never signed in, just as null would.
  expect(line({ ...login, lastSignedInAt: '' })).toBe('Login issued, not used yet');
});

import { expect, test } from 'vitest';
import { slugSchema } from '@/schemas';
import { webAddressFrom } from './webAddress';

test.each([
  ['Hope & Light School 2', 'hope-light-school-2'],
  ['  --Selam-- ', 'selam'],
  // Cut in the middle of a hyphen, which the school's server would refuse.
  ['Addis Ketema Preparatory Secondary Main School', 'addis-ketema-preparatory-secondary-main'],
])('%s is reached at %s', (name, address) => {
  expect(webAddressFrom(name)).toBe(address);
  expect(slugSchema.safeParse(address).success).toBe(true);
});

test('a name without Latin letters proposes nothing', () => {
  expect(webAddressFrom('ሰላም ትምህርት ቤት')).toBe('');
});

import { expect, it } from 'vitest';
import { slugify } from './slugify';

it.each([
  ['  Grade 10 — Results!  ', undefined, 'grade-10-results'],
  ['Café & Co', undefined, 'caf-co'],
  ['ሰላም', undefined, ''],
  ['ab cd', 3, 'ab-'],
])('%s', (title, longest, slug) => expect(slugify(title, longest)).toBe(slug));

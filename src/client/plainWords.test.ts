/*
 * Checks inPlainWords against the messages that the schema library really produces, so that a
 * change in the library's wording shows up here and not in front of a user. Each row puts one
 * value into a schema made for the purpose, takes the issue raised for that field and compares the
 * finished sentence.
 */
import { expect, it } from 'vitest';
import { z } from '@/schemas/fields';
import { inPlainWords } from './plainWords';

const form = z.object({
  name: z.string().min(2).max(5),
  label: z.string().min(1),
  classTeacherId: z.uuid(),
  capacity: z.int().min(1).max(200),
  temperatureC: z.number().max(45),
  maxScore: z.number().positive(),
  startsOn: z.date(),
  marks: z.array(z.object({ points: z.number() })).min(1),
  kind: z.enum(['A', 'B']),
  contactEmail: z.email(),
  reason: z.string().min(3, 'Say why, in a few words'),
});

it.each([
  ['name', 'x', 'Name needs at least 2 characters.'],
  ['name', 'Hailemariam', 'Name takes at most 5 characters.'],
  ['label', '', 'Label is missing.'],
  ['classTeacherId', null, 'Class teacher is missing.'],
  ['classTeacherId', 'nobody', 'Class teacher is not what it should be.'],
  ['capacity', Number.NaN, 'Capacity must be a number.'],
  ['capacity', 2.5, 'Capacity must be a whole number.'],
  ['capacity', 201, 'Capacity must be 200 or less.'],
  ['capacity', 0, 'Capacity must be 1 or more.'],
  ['temperatureC', 384, 'Temperature must be 45 or less.'],
  ['maxScore', 0, 'Max score must be more than 0.'],
  ['startsOn', 'soon', 'Starts on must be a date.'],
  ['marks', [], 'Marks needs at least one entry.'],
  ['marks', [{ points: null }], 'Points is missing.'],
  ['kind', 'C', 'Kind is not what it should be.'],
  ['contactEmail', 'aster', 'Contact email is no e-mail address.'],
  ['reason', '', 'Say why, in a few words'],
] as const)('says what is wrong with %s %j', (field, value, words) => {
  // The other fields are absent and raise issues too, hence the search by the first part of the
  // path. A null in the points of the first mark has the path "marks.0.points", of which only
  // "points" becomes the name. The sentence given with `reason` matches no pattern and comes back
  // unchanged, without a field name.
  const issue = form.safeParse({ [field]: value }).error!.issues.find(({ path }) => path[0] === field)!;
  expect(inPlainWords(issue.message, issue.path.join('.'))).toBe(words);
});

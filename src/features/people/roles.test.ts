/*
 * Pins down how role codes become words, alone and in a phrase, with the edge cases of stray
 * spaces, bare underscores and an empty list.
 */
import { expect, it } from 'vitest';
import { roleLabel, roleList } from './roles';

it.each([
  ['HR_MANAGER', 'HR manager'],
  ['VICE_PRINCIPAL', 'Vice principal'],
  [' teacher ', 'Teacher'],
  ['__', '__'],
])('reads %s as %s', (code, label) => expect(roleLabel(code)).toBe(label));

// Covers no, one, two and three roles, as the joining words differ.
it.each([
  [[], ''],
  [['TEACHER'], 'Teacher'],
  [['PRINCIPAL', 'HR_MANAGER'], 'Principal and HR manager'],
  [['TEACHER', 'CMS_EDITOR', 'LIBRARIAN'], 'Teacher, CMS editor and librarian'],
])('puts %j into one phrase', (codes, phrase) => expect(roleList(codes)).toBe(phrase));

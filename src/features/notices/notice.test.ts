/*
 * Checks the wording that notice.ts gives for audience, sender, post and title, mostly where a
 * field is missing or empty.
 */
import { expect, test } from 'vitest';
import type { Translate } from '@/i18n/app';
import { textOf } from '@/i18n/catalogues';
import { audienceOf, postOf, senderOf, titleIn, type Announcement } from './notice';

/**
 * Reads the English catalogue itself, so a changed wording there fails these tests too.
 */
const t = ((key: string) => textOf('app', 'en', key)) as Translate;

/**
 * The given fields are spread last and win over the defaults. The sender, audienceNames and
 * titleAmharic are left out, so each test adds just what it is about.
 */
const notice = (fields: Partial<Announcement>): Announcement => ({
  id: '1',
  status: 'PUBLISHED',
  title: 'No school on Friday',
  body: '',
  priority: 'NORMAL',
  category: 'HOLIDAY',
  createdAt: '2026-11-24T06:00:00Z',
  audienceRoles: [],
  ...fields,
});

test.each([
  [notice({}), 'To Everyone at the school'],
  [
    notice({
      audienceRoles: ['PARENT', 'STUDENT'],
      audienceNames: { grades: ['Grade 9'], sections: ['4A'] },
    }),
    'To Parents, Students · Grade 9, 4A',
  ],
  [notice({ audienceRoles: ['REGISTRAR'] }), 'To Registrar'],
])('says whom a notice is for: %#', (announcement, text) => {
  expect(audienceOf(announcement, t)).toBe(text);
});

// An empty name falls back to the office while the post still comes from the role; a job title
// wins over the role, but an empty one does not.
test.each([
  [undefined, 'The school office', null],
  [{ name: '', role: 'ACCOUNTANT' }, 'The school office', 'Finance office'],
  [{ name: 'Tigist', jobTitle: 'Head', role: 'PRINCIPAL' }, 'Tigist', 'Head'],
  [{ name: 'Lensa', jobTitle: '', role: 'TRANSPORT_MANAGER' }, 'Lensa', 'Transport manager'],
])('says who sent it: %#', (from, name, post) => {
  expect([senderOf(notice({ from }), t), postOf(notice({ from }), t)]).toEqual([name, post]);
});

test('the Amharic title shows in Amharic only, and only where there is one', () => {
  const titleAmharic = 'ዓርብ ትምህርት የለም';
  expect(titleIn('am', notice({ titleAmharic }))).toBe(titleAmharic);
  expect(titleIn('om', notice({ titleAmharic }))).toBe('No school on Friday');
  expect(titleIn('am', notice({ titleAmharic: '' }))).toBe('No school on Friday');
});

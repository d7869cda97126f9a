/*
 * Checks how a conversation is titled, searched and divided into runs, all from the point of view
 * of the reader 'me'.
 */
import { expect, test } from 'vitest';
import { isSought, placeOf, titleOf, type ThreadMessage, type ThreadSummary } from './thread';

/**
 * Hiwot has an empty last name, so the expected title also shows that no stray space is left
 * before the comma.
 */
const people = [
  { userId: 'me', user: { firstName: 'Birtukan', lastName: 'Bekele' } },
  { userId: 'a', user: { firstName: 'Hiwot', lastName: '' } },
  { userId: 'b', user: { firstName: 'Alemu', lastName: 'Chala' } },
];
const thread: ThreadSummary = {
  id: '1',
  subject: 'The museum',
  participants: people,
  lastMessageAt: '2026-11-24T06:00:00Z',
  lastMessagePreview: 'Groups pay at the side entrance',
};

test('a conversation goes by the others in it, else by its subject', () => {
  expect(titleOf(thread, 'me')).toBe('Hiwot, Alemu Chala');
  expect(titleOf({ ...thread, participants: people.slice(0, 1) }, 'me')).toBe('The museum');
  expect(titleOf({ ...thread, participants: undefined }, 'me')).toBe('The museum');
  expect(titleOf({ ...thread, participants: null }, 'me')).toBe('The museum');
});

// Padding and case do not matter, and an empty search finds everything. 'birtukan' fails because
// the reader's own name is not searched.
test.each([
  [' HIWOT ', true],
  ['museum', true],
  ['side entrance', true],
  ['birtukan', false],
  ['', true],
])('the search for "%s" finds the conversation: %s', (search, found) => {
  expect(isSought(thread, search, 'me')).toBe(found);
});

test('messages of one person and one day form a run', () => {
  // Dates are built at local noon, so the calendar day holds in whatever time zone the test runs.
  // Month 10 is November, as months count from zero.
  const written = (senderId: string, day: number): ThreadMessage => ({
    id: `${senderId}${day}`,
    senderId,
    body: '',
    createdAt: new Date(2026, 10, day, 12).toISOString(),
  });
  // The third message has the same sender as the second but a new day, so it opens both a day and
  // a run. The fourth keeps the day and changes the sender, so it opens only a run.
  const messages = [written('a', 1), written('a', 1), written('a', 2), written('b', 2)];
  const places = messages.map((message, index) => placeOf(message, messages[index - 1], messages[index + 1]));
  expect(places).toEqual([
    { opensDay: true, startsRun: true, endsRun: false },
    { opensDay: false, startsRun: false, endsRun: true },
    { opensDay: true, startsRun: true, endsRun: true },
    { opensDay: false, startsRun: true, endsRun: true },
  ]);
});

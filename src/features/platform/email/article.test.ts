/*
 * Checks that `draftFrom` carries an article's texts into a broadcast language by language and
 * cuts them to the limits of its fields.
 */
import { expect, it, vi } from 'vitest';
import { draftFrom } from './article';

// Vitest lifts this call above the imports, so the in-memory store is in place before `./article`
// loads.
vi.mock('@/device/store', async () => (await import('@/client/testSchool')).memoryStore());

it('takes over what an article says, as much as the fields of a broadcast hold', () => {
  const draft = draftFrom({
    slug: 'open-day',
    title: { en: 'Open day', am: 'ክፍት ቀን' },
    summary: { en: `${'a'.repeat(199)}😀 and more`, ti: '  ' },
    body: { en: 'b'.repeat(20_000), am: ' ሰላም ' },
  });
  expect(draft.subject).toEqual({ en: 'Open day', am: 'ክፍት ቀን' });
  // The emoji takes up units 200 and 201. A cut at 200 would leave half of it, so that half goes
  // too and 199 letters remain.
  expect(draft.preheader).toEqual({ en: 'a'.repeat(199), ti: '  ' });
  // Greeting and summary come first, so it is the end of the long body that is cut off.
  expect(draft.body?.en).toHaveLength(20_000);
  expect(draft.body?.am).toBe('Hello {{name}},\n\nሰላም');
  // A blank summary and no body give no message at all, not a greeting on its own.
  expect(draft.body).not.toHaveProperty('ti');
  expect(draft.buttonUrl).toMatch(/^https:.*\/news\/open-day$/);
});

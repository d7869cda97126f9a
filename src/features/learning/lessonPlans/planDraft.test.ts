import { act, createElement } from 'react';
import { create } from 'react-test-renderer';
import { expect, it, vi } from 'vitest';
import { mondayOf, usePlanDraft, wordsOf } from './planDraft';

it.each([
  ['2026-03-09', '2026-03-09'],
  ['2026-03-11', '2026-03-09'],
  ['2026-03-15', '2026-03-09'],
  ['2026-03-01', '2026-02-23'],
  ['2027-01-01', '2026-12-28'],
])('%s belongs to the week of %s', (day, monday) => {
  expect(mondayOf(day)).toBe(monday);
});

it('takes only a plan that is not saved along to another week', () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.spyOn(console, 'error').mockImplementationOnce(() => {}); // the renderer says that it will retire
  let draft!: ReturnType<typeof usePlanDraft>;
  function Page() {
    draft = usePlanDraft();
    return null;
  }
  act(() => void create(createElement(Page)));
  // The school's list has none of these weeks yet.
  const goTo = (week: string) => act(() => draft.goTo(week, () => false));

  act(() => draft.write({ title: 'Triangles' }, wordsOf()));
  goTo('2026-11-30');
  expect(draft.writtenFor('2026-11-30', Date.now())).toEqual({ title: 'Triangles' });
  act(() => draft.settle('2026-11-30'));
  // The list may lack it until it is read again; from then on a colleague's words count.
  expect(draft.writtenFor('2026-11-30', Date.now() - 1000)).toEqual({ title: 'Triangles' });
  expect(draft.writtenFor('2026-11-30', Date.now() + 1000)).toBeUndefined();
  goTo('2026-12-07');
  expect(draft.writtenFor('2026-12-07', Date.now())).toBeUndefined();
});

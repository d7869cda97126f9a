/*
 * Pins down how stored stream lists are read, how streams are named, how demand is counted and how
 * places are handed out. Most expectations use the two default streams, with MUSIC as a code that
 * they lack. The inputs are small enough to follow by hand, and the allocation case also fixes the
 * order of the results and the wording that goes with them.
 */
import { describe, expect, it } from 'vitest';
import { DEFAULT_STREAMS, planAllocation, readStreams, streamLabel, summariseDemand } from './streams';

const [NATURAL, SOCIAL] = ['NATURAL_SCIENCE', 'SOCIAL_SCIENCE'];

// The last list has six entries but leaves one usable stream: a blank code, a label that is no
// text, two entries that are no objects and a repeat of TECH after trimming all drop out. One is
// less than the two needed, so the defaults come back.
it.each([
  undefined,
  { code: 'A', label: 'A' },
  [],
  [{ code: 'TECH', label: 'Technology' }],
  [
    { code: 'TECH', label: 'Technology' },
    { code: ' ', label: 'Arts' },
    { code: 'ARTS', label: 5 },
    'MUSIC',
    null,
    { code: 'TECH ', label: 'Again' },
  ],
])('%j is no list of streams to choose from', stored => {
  // `toBe` asks for the very same array, not an equal copy.
  expect(readStreams(stored)).toBe(DEFAULT_STREAMS);
});

it('reads a school’s own streams', () => {
  // Code and label lose their outer spaces while the description keeps them. The 7 among the
  // subjects, the unknown `colour`, the second ARTS and the description that is a number are left
  // out.
  const stored = [
    {
      code: ' ARTS ',
      label: ' Arts ',
      description: ' For makers ',
      typicalSubjects: ['Music', 7],
      colour: 'red',
    },
    { code: 'ARTS', label: 'Second arts' },
    { code: 'TECH', label: 'Technology', description: 7 },
  ];
  expect(readStreams(stored)).toEqual([
    { code: 'ARTS', label: 'Arts', description: ' For makers ', typicalSubjects: ['Music'] },
    { code: 'TECH', label: 'Technology' },
  ]);
});

it('names a stream', () => {
  const labels = [null, '', SOCIAL, 'MUSIC'].map(code => streamLabel(DEFAULT_STREAMS, code));
  expect(labels).toEqual(['Not streamed', 'Not streamed', 'Social Science', 'MUSIC']);
});

it('sums the demand up', () => {
  // All twelve want Natural Science first, the first five name Social Science second, and eleven
  // are assigned.
  const choices = Array.from({ length: 12 }, (_, index) => ({
    enrollmentId: `${index}`,
    firstChoice: NATURAL,
    secondChoice: index < 5 ? SOCIAL : 'MUSIC',
    assignedStream: index < 11 ? NATURAL : null,
  }));
  // With a capacity of 10, eleven assigned leave -1, and 12 first choices exceed 10. The '30' is
  // text and therefore no limit.
  expect(summariseDemand(DEFAULT_STREAMS, choices, { [NATURAL]: 10, [SOCIAL]: '30' })).toEqual([
    {
      code: NATURAL,
      label: 'Natural Science',
      firstChoice: 12,
      secondChoice: 0,
      assigned: 11,
      capacity: 10,
      remaining: -1,
      oversubscribed: true,
    },
    {
      code: SOCIAL,
      label: 'Social Science',
      firstChoice: 0,
      secondChoice: 5,
      assigned: 0,
      capacity: null,
      remaining: null,
      oversubscribed: false,
    },
  ]);
});

describe('an allocation', () => {
  const choice = (enrollmentId: string, firstChoice?: string, secondChoice?: string) => ({
    enrollmentId,
    firstChoice,
    secondChoice,
  });

  it('serves all first choices before any second', () => {
    // One of two Natural Science places is gone, so a takes the last and e takes one in Social
    // Science. In the second round c gets the other, which leaves none for d. The second choice of
    // g is not tried, because its first is not on offer.
    const choices = [
      choice('a', NATURAL, SOCIAL),
      choice('b', NATURAL),
      choice('c', NATURAL, SOCIAL),
      choice('d', NATURAL, SOCIAL),
      choice('e', SOCIAL),
      choice('f'),
      choice('g', 'MUSIC', SOCIAL),
      choice('h', NATURAL, 'MUSIC'),
    ];
    const taken = { [NATURAL]: 1 };
    expect(planAllocation(choices, DEFAULT_STREAMS, { [NATURAL]: 2, [SOCIAL]: 2 }, taken)).toEqual({
      allocations: [
        { enrollmentId: 'a', stream: NATURAL },
        { enrollmentId: 'e', stream: SOCIAL },
        {
          enrollmentId: 'c',
          stream: SOCIAL,
          reason: 'Natural Science is full, so this is your second choice.',
        },
      ],
      firstChoiceCount: 2,
      secondChoiceCount: 1,
      unplaced: [
        { enrollmentId: 'f', why: 'Has not chosen.' },
        { enrollmentId: 'g', why: 'Chose a stream this school no longer offers.' },
        { enrollmentId: 'b', why: 'Natural Science is full and no second choice was given.' },
        { enrollmentId: 'd', why: 'Both the streams they chose are full.' },
        { enrollmentId: 'h', why: 'Both the streams they chose are full.' },
      ],
    });
    // The planner counts on a copy, so the caller's table stays as it was.
    expect(taken).toEqual({ [NATURAL]: 1 });
  });

  it('takes a capacity of 0 as full and one that is no number as none', () => {
    const plan = planAllocation([choice('a', NATURAL, SOCIAL)], DEFAULT_STREAMS, {
      [NATURAL]: 0,
      [SOCIAL]: '0',
    });
    expect(plan.allocations).toMatchObject([{ stream: SOCIAL }]);
  });
});

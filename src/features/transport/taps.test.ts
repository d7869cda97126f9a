import { expect, test } from 'vitest';
import { registerOf } from './register';
import type { Rider } from './route';
import type { Mark, OpenRun } from './run';
import { tapsBeside, type Taps } from './taps';

const MARKS: readonly Mark[] = ['BOARDED', 'ALIGHTED', 'ABSENT'];
const CHILDREN = ['Abel', 'Sara', 'Liya'];
const riders = CHILDREN.map(
  id => ({ id, student: { id }, stop: { id: 'stop', pickupTime: '' }, direction: 'BOTH' }) as Rider,
);

/** The same dice at each run, so that a storm that sinks a child can be looked at again. */
function dice(seed: number) {
  let state = seed;
  return (sides: number) => {
    state = (state * 48_271) % 2_147_483_647;
    return state % sides;
  };
}

/**
 * A phone in a bus and its school, a step at a time. Marks get lost, or their answers do; readings of the register come
 * late or never.
 */
function storm(seed: number) {
  const roll = dice(seed);
  const atSchool: OpenRun['boardings'] = [];
  const truth = new Map<string, Mark>();
  const underWay = new Map<string, Mark>();
  let moment = 0;
  let taps: Taps = {};
  let reading: OpenRun | undefined;

  const read = (): OpenRun =>
    ({ leg: 'MORNING', status: 'IN_PROGRESS', boardings: [...atSchool], askedAt: (moment += 1) }) as OpenRun;
  let shown = read();
  const land = () => {
    if (!reading) return;
    shown = reading;
    reading = undefined;
    taps = tapsBeside(shown, taps);
  };
  const tap = (id: string, event: Mark) => {
    truth.set(id, event);
    underWay.set(id, event);
    taps = { ...taps, [id]: { event } };
  };
  const end = (id: string, event: Mark, fate: number) => {
    const isLost = fate === 0;
    if (!isLost) atSchool.push({ student: { id }, event });
    underWay.delete(id);
    taps = { ...taps, [id]: { event, isRecorded: fate > 1, endedAt: (moment += 1) } };
    // The app asks for the register after each mark; the line may not let it.
    if (roll(2)) reading = read();
  };

  return {
    step: () => {
      const id = CHILDREN[roll(CHILDREN.length)]!;
      const event = underWay.get(id);
      if (roll(3) === 0) land();
      else if (event) end(id, event, roll(4));
      else tap(id, MARKS[roll(MARKS.length)]!);
    },
    calm: () => {
      for (const [id, event] of underWay) end(id, event, 3);
      for (const [id, left] of Object.entries(taps)) if (left && !left.isRecorded) end(id, left.event, 3);
      reading = read();
      land();
      return { taps, marks: registerOf(shown, riders).marks, truth };
    },
    inTheBus: () => CHILDREN.filter(id => (truth.get(id) ?? 'BOARDED') === 'BOARDED'),
    named: () => registerOf(shown, riders, taps).open.map(({ id }) => id),
  };
}

test('whatever the line does to marks, answers and readings, each child in the bus is named', () => {
  for (let seed = 1; seed <= 500; seed += 1) {
    const { step, calm, inTheBus, named } = storm(seed);
    for (let steps = 0; steps < 60; steps += 1) {
      step();
      expect(named(), `storm ${seed}, step ${steps}`).toEqual(expect.arrayContaining(inTheBus()));
    }
    const { taps, marks, truth } = calm();
    expect(taps).toEqual({});
    expect(marks).toEqual(truth);
    expect(named()).toEqual(inTheBus());
  }
});

import { beforeEach, expect, it, vi } from 'vitest';
import { ApiError } from './http';
import { failureTitle, NotDone, takenOnce } from './unanswered';

vi.mock('@/device/store', async () => (await import('./testSchool')).memoryStore());

const refusal = new ApiError(409, 'CONFLICT', 'There is one already.');
const lost = new ApiError(0, 'NETWORK', 'offline');

type Bill = { pupil: string; amount: number };
type Held = Bill & { id: number };

/** What becomes of the next calls to the school, in their order; those that follow go well. */
let line: ('lost before' | 'lost after' | 'refused')[];
let bills: Held[];
const call = async <Answer>(work: () => Answer) => {
  const fate = line.shift();
  if (fate === 'refused') throw refusal;
  if (fate === 'lost before') throw lost;
  const answer = work();
  if (fate === 'lost after') throw lost;
  return answer;
};

beforeEach(() => {
  line = [];
  bills = [{ id: 1, pupil: 'Hana', amount: 500 }];
});

/** A form that bills pupils; `changes` says whether the school lets a bill be changed. */
function billing({ changes = true } = {}) {
  const once = takenOnce<Bill, Held, number[]>();
  return (bill: Bill) =>
    once(bill.pupil, bill, {
      before: async (_, first = bills.map(({ id }) => id)) => first,
      take: sent =>
        call(() => {
          bills = [...bills, { ...sent, id: bills.length + 1 }];
          return bills.at(-1)!;
        }),
      lookUp: (sent, before) =>
        call(() =>
          bills.find(
            ({ id, pupil, amount }) => !before.includes(id) && pupil === sent.pupil && amount === sent.amount,
          ),
        ),
      correct: async (held, sent) =>
        changes
          ? call(() => {
              bills = bills.map(bill => (bill.id === held.id ? { ...held, ...sent } : bill));
              return bills.find(({ id }) => id === held.id)!;
            })
          : undefined,
    }).catch(failure => failure);
}

const amounts = () => bills.slice(1).map(({ pupil, amount }) => `${pupil} ${amount}`);
const [hana500, hana300, liya500] = [
  { pupil: 'Hana', amount: 500 },
  { pupil: 'Hana', amount: 300 },
  { pupil: 'Liya', amount: 500 },
];

it.each([
  { name: 'a lost answer is found', line: ['lost after'], presses: [hana500], held: ['Hana 500'] },
  {
    name: 'what never arrived is sent by the next press',
    line: ['lost before'],
    presses: [hana500, hana500],
    held: ['Hana 500'],
  },
  {
    name: 'a second press finds what nobody could look up',
    line: ['lost after', 'lost before'],
    presses: [hana500, hana500],
    held: ['Hana 500'],
  },
  {
    name: 'a correction changes what the first press has left',
    line: ['lost after', 'lost before'],
    presses: [hana500, hana300],
    held: ['Hana 300'],
  },
  {
    name: 'a correction whose own answer is lost is made again, not added',
    line: ['lost after', 'lost before', undefined, 'lost before'],
    presses: [hana500, hana300, hana300],
    held: ['Hana 300'],
  },
  {
    name: 'what is asked for somebody else is added, and the first is found later',
    line: ['lost after', 'lost before'],
    presses: [hana500, liya500, hana500],
    held: ['Hana 500', 'Liya 500'],
  },
  {
    name: 'the same asked for again after an answer is another one',
    line: [],
    presses: [hana500, hana500],
    held: ['Hana 500', 'Hana 500'],
  },
  {
    name: 'as long as nobody can look it up, nothing more is sent',
    line: ['lost after', 'lost before', 'lost before'],
    presses: [hana500, hana500, hana500],
    held: ['Hana 500'],
  },
] as { name: string; line: typeof line; presses: Bill[]; held: string[] }[])('$name', async test => {
  line = [...test.line];
  const send = billing();
  for (const bill of test.presses) await send(bill);
  expect(amounts()).toEqual(test.held);
});

it('does again what is asked for long after a lost answer, once the person knows of that', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const doses: string[] = [];
  const once = takenOnce<string, string, number>();
  const give = () =>
    once('', 'two drops', {
      before: async () => doses.length,
      take: sent => call(() => `${doses.push(sent)} doses`),
      lookUp: (_, before) => call(() => doses[before]),
      hasArrived: () => new Error('It has arrived.'),
    }).catch(failure => failure);
  line = ['lost after', 'lost before'];
  expect(await give()).toBe(lost);
  vi.setSystemTime(Date.now() + 4 * 3_600_000);
  expect(await give()).toEqual(new Error('It has arrived.'));
  expect(await give()).toMatchObject({ answer: '2 doses' });
  vi.useRealTimers();
});

it('gives what the school holds where it cannot be changed', async () => {
  line = ['lost after', 'lost before'];
  const send = billing({ changes: false });
  await send(hana500);
  expect(await send(hana300)).toMatchObject({ answer: { amount: 500 }, isAsFirstSent: true });
  expect(amounts()).toEqual(['Hana 500']);
});

it('says of a step without a correction whether what is asked for now is done', async () => {
  let status = 'PENDING';
  const once = takenOnce<[decision: string, reason: string], string>();
  const decide = (decision: string, reason = '') =>
    once('payment', [decision, reason], {
      take: async ([asked]) => {
        if (status !== 'PENDING') throw refusal;
        status = asked;
        throw lost;
      },
      lookUp: async ([asked]) =>
        line.shift() ? Promise.reject(lost) : status === asked ? status : undefined,
    }).catch(failure => failure);
  line = ['lost before'];
  expect(await decide('APPROVED')).toBe(lost);
  expect(await decide('REJECTED')).toBe(refusal);
  line = ['lost before'];
  expect(await decide('APPROVED')).toBe(lost);
  expect(await decide('APPROVED', 'With a reason')).toEqual({ answer: 'APPROVED', isAsFirstSent: true });
});

it.each([
  { name: 'cannot be corrected', correct: undefined, told: { answer: 'cash', isAsFirstSent: true } },
  {
    name: 'cannot be corrected any more',
    correct: async () => undefined,
    told: { answer: 'cash', isAsFirstSent: true },
  },
  {
    name: 'can be corrected',
    correct: async (_: string, method: string) => method,
    told: { answer: 'cheque', isAsFirstSent: false },
  },
])('is refused because the first attempt has arrived meanwhile, which $name', async ({ correct, told }) => {
  const answers = [lost, refusal];
  const held = [undefined, undefined, 'cash'];
  const once = takenOnce<string, string>();
  const pay = (method: string) =>
    once('January', method, {
      take: () => Promise.reject(answers.shift()),
      lookUp: async () => held.shift(),
      correct,
    }).catch(failure => failure);
  expect(await pay('cash')).toBeInstanceOf(NotDone);
  expect(await pay('cheque')).toEqual(told);
});

it('calls nothing refused that may have been done', () => {
  const titles = [refusal, lost, new NotDone(lost)].map(failure =>
    failureTitle(failure, 'Refused', key => key),
  );
  expect(titles).toEqual(['Refused', 'saving.noAnswer', 'Refused']);
});

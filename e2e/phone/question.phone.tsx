/*
 * Runs ask and notice against a fake of Android's dialog module, whose single slot,
 * mockPhone.standing, holds the dialog on screen together with its callback. A test reads that
 * slot to see what is shown, and end empties it and reports a press or a dismissal through the
 * callback. Whether the app is in front, who listens for its return and what time it is are
 * simulated too, so a test decides them. The slot and the foreground flag are reset before each
 * test, while the clock and the listeners carry over.
 */
import { beforeEach, expect, jest, test } from '@jest/globals';
import { AppState } from 'react-native';
import { ask, notice } from '@/device/question';

type Callback = (action: string, button?: number) => void;
/**
 * Jest lifts the jest.mock call above this line and lets its factory refer to outer variables only
 * if their names begin with mock.
 */
const mockYes = -1;
/** Android's dialogs: one at a time, which the next one takes away, and none while the app is not in front. */
const mockPhone = {
  isInFront: true,
  standing: null as { title: string; buttonPositive: string; callback: Callback } | null,
};
jest.mock('react-native/Libraries/NativeModules/specs/NativeDialogManagerAndroid', () => ({
  __esModule: true,
  default: {
    getConstants: () => ({ buttonClicked: 'clicked', dismissed: 'dismissed', buttonPositive: mockYes }),
    showAlert: (dialog: { title: string; buttonPositive: string }, _failed: unknown, callback: Callback) => {
      if (!mockPhone.isInFront) return;
      const before = mockPhone.standing;
      // The new dialog takes the slot before the old one hears that it is gone, so a callback that
      // shows another at once is not overwritten.
      mockPhone.standing = { ...dialog, callback };
      before?.callback('dismissed');
    },
  },
}));

const listeners = new Set<(state: string) => void>();
jest.spyOn(AppState, 'addEventListener').mockImplementation((_change, listener) => {
  listeners.add(listener as (state: string) => void);
  return { remove: () => void listeners.delete(listener as (state: string) => void) } as never;
});
function bringToFront() {
  mockPhone.isInFront = true;
  listeners.forEach(tell => tell('active'));
}

let now = 0;
jest.spyOn(performance, 'now').mockImplementation(() => now);

/** What has been pressed or taken away is told in time. */
const settle = () => new Promise(resolve => setImmediate(resolve));
async function end(action: 'clicked' | 'dismissed', after = 1000) {
  const { callback } = mockPhone.standing!;
  now += after;
  // Emptied before the callback runs, or a dialog that the callback opens would be wiped out
  // again.
  mockPhone.standing = null;
  callback(action, mockYes);
  await settle();
}

beforeEach(() => void Object.assign(mockPhone, { isInFront: true, standing: null }));

const LEAVE = { title: 'Leave without saving?', yes: 'Leave', no: 'Stay' };

test('a notice waits until the question before it is answered', async () => {
  const answer = ask(LEAVE);
  void notice('The register was not sent');
  await settle();
  expect(mockPhone.standing?.title).toBe(LEAVE.title);
  await end('clicked');
  expect(await answer).toBe(true);
  expect(mockPhone.standing?.title).toBe('The register was not sent');
  await end('clicked');
});

test('what is said while the app is not in front is there when somebody comes back, and once', async () => {
  mockPhone.isInFront = false;
  const read = notice('The register was not sent');
  await settle();
  expect(mockPhone.standing).toBeNull();
  bringToFront();
  // Whoever looks at something else before they dismiss it still finds it.
  bringToFront();
  await settle();
  expect(mockPhone.standing?.title).toBe('The register was not sent');
  await end('clicked');
  await read;
  bringToFront();
  expect(mockPhone.standing).toBeNull();
});

test('a question that the phone takes away is answered with no, and the next one can be asked', async () => {
  const answer = ask(LEAVE);
  await settle();
  await end('dismissed');
  expect(await answer).toBe(false);
  void ask(LEAVE);
  await settle();
  expect(mockPhone.standing?.title).toBe(LEAVE.title);
  await end('clicked');
});

test('an answer that comes before anybody can have read the question brings it again', async () => {
  const answer = ask(LEAVE);
  await settle();
  // Half a second is too soon to count as an answer, so the same question stands again; the next
  // press comes after the default 1000 ms and is taken.
  await end('clicked', 500);
  expect(mockPhone.standing?.title).toBe(LEAVE.title);
  await end('clicked');
  expect(await answer).toBe(true);
});

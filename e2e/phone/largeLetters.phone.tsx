/*
 * Draws parts of the app, changes the letter size of the phone while they are on the screen, and
 * compares the layout before and after. `show` always begins at the usual size and `setLetters`
 * then enlarges it, so the second look tests a change and not a first drawing.
 */
import { expect, jest, test } from '@jest/globals';
import { act, render, screen, within } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Dimensions, ScrollView, StyleSheet } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { schoolClock } from '@/domain/schoolClock';
import { LessonStrip } from '@/features/lessons/LessonStrip';
import { I18nProvider } from '@/i18n/app';
import { FigureBox } from '@/ui/FigureBox';
import { Sheet } from '@/ui/Sheet';

// eslint-disable-next-line @typescript-eslint/no-require-imports -- a stand-in is made before the imports run
jest.mock('react-native-reanimated', () => require('react-native-reanimated/mock'));

const FRAME = { x: 0, y: 0, width: 360, height: 740 };
const INSETS = { top: 0, right: 0, bottom: 0, left: 0 };

/** The size of the phone's letters, next to the usual one. */
const setLetters = (fontScale: number) => {
  const window = { ...FRAME, scale: 2, fontScale };
  return act(async () => Dimensions.set({ window, screen: window }));
};

async function show(children: ReactNode) {
  // The dimensions outlive a test, so without this the second one would begin with the 1.6 that
  // the first one leaves.
  await setLetters(1);
  render(
    <SafeAreaProvider initialMetrics={{ frame: FRAME, insets: INSETS }}>
      <I18nProvider>{children}</I18nProvider>
    </SafeAreaProvider>,
  );
  // The language is read first.
  await act(() => new Promise(resolve => setTimeout(resolve)));
}

test('what a sheet says first scrolls away with its fields where large letters make it long', async () => {
  const words = 'Their record is kept, they leave the staff list, and they come off the next payroll run.';
  await show(<Sheet open onClose={() => {}} title="End this employment" subtitle={words} />);
  // True only where the words lie inside the scroll view. Words that are drawn above it, and so
  // stay in place, give false.
  const scrolls = () => !!within(screen.UNSAFE_getByType(ScrollView)).queryByText(words);
  expect(scrolls()).toBe(false);
  await setLetters(1.6);
  expect(scrolls()).toBe(true);
});

test('a mark and a lesson keep the room that their letters need', async () => {
  const lesson = { id: '1', startsAt: '08:45', endsAt: '09:25', title: 'Mathematics', detail: 'Room 9' };
  await show(
    <>
      <FigureBox label="Mark" />
      <LessonStrip lessons={[lesson]} isoDay={2} clock={schoolClock()} />
    </>,
  );
  const mark = () => screen.getByLabelText('Mark').props;
  const widths = () =>
    [mark(), screen.getByLabelText(/Mathematics/).props].map(({ style }) => StyleSheet.flatten(style).width);
  // The widths at the usual size are the measure for those that follow.
  const [box, card] = widths();
  await setLetters(1.6);
  // The mark grows only as far as its own limit for letters, which has to be 1.6 or less for this
  // to hold. The lesson has no such limit here: a card 100 wide would become 160.
  expect(widths()).toEqual([box * mark().maxFontSizeMultiplier, card * 1.6]);
});

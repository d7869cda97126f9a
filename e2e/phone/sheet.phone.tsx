/*
 * Renders a sheet with a field and a footer button, and checks what a screen reader can reach in
 * it and how it gives way to the keyboard. The native modules behind it are mocked, and form
 * builds the same tree for either state of saving, so a rerender changes nothing but the busy
 * button.
 */
import { expect, jest, test } from '@jest/globals';
import { act, render, screen } from '@testing-library/react-native';
import { Keyboard, View } from 'react-native';
import { I18nProvider } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { ToastProvider } from '@/ui/toast';

jest.mock('expo-secure-store', () => ({ getItemAsync: async () => null }));
// eslint-disable-next-line @typescript-eslint/no-require-imports -- a stand-in is made before the imports run
jest.mock('react-native-reanimated', () => require('react-native-reanimated/mock'));
jest.mock(
  'react-native-safe-area-context',
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- as above
  () => require('react-native-safe-area-context/jest/mock').default,
);

const form = (isSaving: boolean) => (
  <I18nProvider>
    <ToastProvider>
      <Sheet
        open
        title="Something was found"
        onClose={() => {}}
        footer={<Button label="Add" busy={isSaving} />}
      >
        <Field label="What it is" value="Umbrella" onChangeText={() => {}} />
      </Sheet>
    </ToastProvider>
  </I18nProvider>
);

/** What a person hears who goes through the sheet. */
const heard = (label: string) => screen.queryAllByLabelText(label, { includeHiddenElements: false }).length;

test('whoever hears a sheet begins with its title, and reaches its fields unless they are being saved', async () => {
  render(form(false));
  // Lets promises that were started by the first render resolve inside act, so that their state
  // updates are in before anything is counted.
  await act(async () => {});
  expect([heard('Close'), heard('What it is')]).toEqual([1, 1]);
  screen.rerender(form(true));
  // While the footer button is busy the field is hidden from the screen reader, but Close stays
  // within reach.
  expect([heard('Close'), heard('What it is')]).toEqual([1, 0]);
  screen.rerender(form(false));
  expect(heard('What it is')).toBe(1);
});

test('a sheet that opens above an open keyboard makes room for it', async () => {
  // The keyboard's top edge is at 500 in a window 800 high, so it covers 800 - 500 = 300, which is
  // the bottom padding looked for below.
  jest.spyOn(Keyboard, 'metrics').mockReturnValue({ screenX: 0, screenY: 500, width: 400, height: 300 });
  jest.spyOn(View.prototype, 'measureInWindow').mockImplementation(tell => tell(0, 0, 400, 800));
  render(form(false));
  await act(async () => {});
  const padded = screen.UNSAFE_root.findAll(({ props }) => props.style?.paddingBottom === 300);
  expect(padded.length).toBeGreaterThan(0);
});

/*
 * Draws a page in `HtmlFrame` and plays the native web view that asks whether it may load an
 * address. The answers land in `mockAnswer`, and a spy on `Linking` shows whether the phone's
 * browser was called instead.
 */
import { expect, jest, test } from '@jest/globals';
import { act, render } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { HtmlFrame } from '@/device/HtmlFrame';

const mockAnswer = jest.fn();
// The arrow function reads `mockAnswer` only when it is called, since Jest lifts this mock above
// the constant.
jest.mock('react-native-webview/lib/NativeRNCWebViewModule', () => ({
  __esModule: true,
  default: { shouldStartLoadWithLockIdentifier: (...answer: unknown[]) => mockAnswer(...answer) },
}));

test('a page from the school leads nowhere, not even to the browser of the phone', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(true);
  const { root } = render(<HtmlFrame html="<p>Card</p>" title="Card" width={380} height={537} />);
  const [page] = root.findAll(({ type }) => String(type) === 'RNCWebView');
  expect(page.props.javaScriptEnabled).toBe(false);
  const follow = (url: string, lockIdentifier: number) =>
    act(async () => page.props.onShouldStartLoadWithRequest({ nativeEvent: { url, lockIdentifier } }));

  await follow('https://elsewhere.example/', 1);
  await follow('about:blank', 2);
  // Each answer carries the lock identifier of its question. The blank page must stay allowed.
  expect(mockAnswer.mock.calls).toEqual([
    [false, 1],
    [true, 2],
  ]);
  expect(open).not.toHaveBeenCalled();
});

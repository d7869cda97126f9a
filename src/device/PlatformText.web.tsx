import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text, type TextProps, type TextStyle } from 'react-native';

export type PlatformTextProps = TextProps;

/** The browser has no text that shrinks until it fits on its line, so this one measures itself. */
function ShrinkingText({ minimumFontScale = 0, ...props }: TextProps) {
  const ref = useRef<Text>(null);
  const { fontSize: size = 14 } = StyleSheet.flatten(props.style) ?? {};
  useLayoutEffect(() => {
    const element = ref.current as unknown as HTMLElement;
    const fit = () => {
      // Written only where it differs: after a change the browser lays out the whole page to measure the next text.
      if (element.style.fontSize !== `${size}px`) element.style.fontSize = `${size}px`;
      // `scrollWidth` is rounded, and half a point too much already cuts the last letters off.
      const text = document.createRange();
      text.selectNodeContents(element);
      const share = () => element.getBoundingClientRect().width / text.getBoundingClientRect().width;
      // The letters of a font don't all shrink alike, so one step may not be enough.
      for (let now = size, room = share(); room < 0.999 && now > size * minimumFontScale; room = share()) {
        now = Math.max(Math.min(Math.floor(now * room), now - 1), size * minimumFontScale);
        element.style.fontSize = `${now}px`;
      }
    };
    fit();
    const observer = new ResizeObserver(fit);
    observer.observe(element.parentElement!);
    return () => observer.disconnect();
  });
  return <Text {...props} ref={ref} style={[props.style, wholeWords]} />;
}

// A word that breaks would fit on any line.
const wholeWords = { wordWrap: 'normal' } as unknown as TextStyle;

// The browser cuts a shortened text off at its line height, and with it the tails of letters in the tall
// display face. Other text has room enough; more of it would show the tops of the line that is cut off.
const roomForTails = { paddingBottom: '0.12em', marginBottom: '-0.12em' } as unknown as TextStyle;

export function PlatformText({ adjustsFontSizeToFit, minimumFontScale, ...props }: TextProps) {
  const isTall = !!props.numberOfLines && !!StyleSheet.flatten(props.style)?.fontFamily;
  const text = isTall ? { ...props, style: [roomForTails, props.style] } : props;
  return adjustsFontSizeToFit ? (
    <ShrinkingText {...text} minimumFontScale={minimumFontScale} />
  ) : (
    <Text {...text} />
  );
}

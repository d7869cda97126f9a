import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text, type TextProps } from 'react-native';

export type PlatformTextProps = TextProps;

/** The browser has no text that shrinks until it fits on its line, so this one measures itself. */
function ShrinkingText(props: TextProps) {
  const text = useRef<Text>(null);
  const { fontSize: size = 14 } = StyleSheet.flatten(props.style) ?? {};
  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement;
    const fit = () => {
      element.style.fontSize = `${size}px`;
      const { clientWidth, scrollWidth } = element;
      if (scrollWidth > clientWidth) {
        element.style.fontSize = `${Math.floor((size * clientWidth) / scrollWidth)}px`;
      }
    };
    fit();
    const observer = new ResizeObserver(fit);
    observer.observe(element.parentElement!);
    return () => observer.disconnect();
  });
  return <Text {...props} ref={text} />;
}

export function PlatformText({ adjustsFontSizeToFit, minimumFontScale: _, ...props }: TextProps) {
  return adjustsFontSizeToFit ? <ShrinkingText {...props} /> : <Text {...props} />;
}

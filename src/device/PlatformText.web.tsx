import { useLayoutEffect, useRef } from 'react';
import { Text, type TextProps } from 'react-native';

export type PlatformTextProps = TextProps;

/** The browser has no text that shrinks until it fits on its line, so this one measures itself. */
function ShrinkingText(props: TextProps) {
  const text = useRef<Text>(null);
  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement;
    const fit = () => {
      element.style.fontSize = '';
      const { clientWidth, scrollWidth } = element;
      if (scrollWidth <= clientWidth) return;
      const size = parseFloat(getComputedStyle(element).fontSize);
      element.style.fontSize = `${Math.floor((size * clientWidth) / scrollWidth)}px`;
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

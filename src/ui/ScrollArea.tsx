import { createContext, useRef, useState, type ReactNode, type RefObject } from 'react';
import { ScrollView, View, type ScrollViewProps } from 'react-native';
import { keyboardDismissMode } from '@/device/keyboard';
import { onFingerScroll } from '@/device/scrolling';
import { nextTapIsMeant } from '@/ui/tapped';
import { space } from '@/ui/tokens';

type Sight = { top: number; height: number };

/** What a long list inside asks the page that scrolls it: what is in sight, and when that changes. */
const createViewport = () => {
  const listeners = new Set<() => void>();
  let sight: Sight = { top: 0, height: 0 };
  return {
    sight: () => sight,
    move: (next: Partial<Sight>) => {
      sight = { ...sight, ...next };
      listeners.forEach(listener => listener());
    },
    watch: (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
};

type Viewport = Pick<ReturnType<typeof createViewport>, 'sight' | 'watch'> & {
  content: RefObject<View | null>;
  /** Scrolls a part of the content into sight, unless it is there already. Of several at once, the topmost. */
  show: (top: number, height: number) => void;
};

export const ViewportContext = createContext<Viewport | null>(null);

export type ScrollAreaProps = ScrollViewProps & { children?: ReactNode };

/** Scrolls its content, lets taps through while the keyboard is up, and tells a `LongList` what is seen. */
export function ScrollArea({ children, ...rest }: ScrollAreaProps) {
  const scroll = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const [{ sight, move, watch }] = useState(createViewport);
  const asked = useRef<Sight>(null);
  const scrollToAsked = () => {
    const { top, height } = asked.current!;
    asked.current = null;
    const seen = sight();
    const isAbove = top < seen.top;
    if (!isAbove && top + height <= seen.top + seen.height) return;
    scroll.current?.scrollTo({ y: isAbove ? top - space.lg : top + height + space.lg - seen.height });
  };
  const show = (top: number, height: number) => {
    if (!asked.current) setTimeout(scrollToAsked);
    if (!asked.current || top < asked.current.top) asked.current = { top, height };
  };
  return (
    <ScrollView
      ref={scroll}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode={keyboardDismissMode}
      {...onFingerScroll(nextTapIsMeant)}
      scrollEventThrottle={32}
      onScroll={({ nativeEvent }) =>
        move({ top: nativeEvent.contentOffset.y, height: nativeEvent.layoutMeasurement.height })
      }
      onLayout={({ nativeEvent }) => move({ height: nativeEvent.layout.height })}
      {...rest}
    >
      {/* A list may come into sight without a scroll, when something above it goes. */}
      <View collapsable={false} ref={content} onLayout={() => move({})}>
        <ViewportContext value={{ content, sight, watch, show }}>{children}</ViewportContext>
      </View>
    </ScrollView>
  );
}

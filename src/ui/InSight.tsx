import { use, useEffect, useRef, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { ViewportContext } from '@/ui/ScrollArea';

export type InSightProps = {
  /** It is looked at as soon as there is a reason, and again for every other one. */
  when: unknown;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A part of a page that is scrolled into sight. */
export function InSight({ when, style, children }: InSightProps) {
  const part = useRef<View>(null);
  const viewport = use(ViewportContext);
  useEffect(() => {
    const page = viewport?.content.current;
    if (!when || !page) return;
    part.current?.measureLayout(page, (_x, top, _width, height) => viewport.show(top, height));
  }, [viewport, when]);
  return (
    // Android would leave out a view that only holds others, and then it has no place.
    <View ref={part} collapsable={false} style={style}>
      {children}
    </View>
  );
}

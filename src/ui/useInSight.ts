import { use, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import { ViewportContext } from '@/ui/ScrollArea';

/**
 * Scrolls a part of a page into sight as soon as there is a `reason`, and again for every other one. The part is a
 * `View` with this ref and `collapsable={false}`.
 */
export function useInSight(reason: unknown) {
  const part = useRef<View>(null);
  const viewport = use(ViewportContext);
  useEffect(() => {
    const page = viewport?.content.current;
    if (!reason || !page) return;
    part.current?.measureLayout(page, (_x, top, _width, height) => viewport.show(top, height));
  }, [viewport, reason]);
  return part;
}

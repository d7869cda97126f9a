import {
  Fragment,
  startTransition,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type ReactNode,
} from 'react';
import { View } from 'react-native';
import { ViewportContext } from '@/ui/ScrollArea';

const BLOCK = 10;
const LIKELY_ROW_HEIGHT = 60;

export type LongListProps<Item> = {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  children: (item: Item, index: number) => ReactNode;
};

/**
 * The rows of a list of any length inside a `Screen` or a scrolling sheet. Rows are drawn in blocks; a
 * block far out of sight gives way to empty space of the same height.
 */
export function LongList<Item>({ items, keyOf, children: draw }: LongListProps<Item>) {
  const viewport = useContext(ViewportContext);
  const place = useRef<View>(null);
  const heights = useRef<number[]>([]);
  const [drawn, setDrawn] = useState({ first: 0, last: 2, above: 0, below: 0 });
  const blocks = Math.ceil(items.length / BLOCK);

  const look = useEffectEvent(() => {
    const content = viewport?.content.current;
    if (!content || !place.current) return;
    place.current.measureLayout(content, (_x, listTop) => {
      const { top, height } = viewport!.sight();
      if (!height) return;
      const from = top - listTop - height;
      const to = top - listTop + 2 * height;
      const known = heights.current.filter(Boolean);
      const likely = known.length
        ? known.reduce((sum, each) => sum + each, 0) / known.length
        : BLOCK * LIKELY_ROW_HEIGHT;

      const next = { first: 0, last: 0, above: 0, below: 0 };
      let end = 0;
      for (let block = 0; block < blocks; block++) {
        const blockHeight = heights.current[block] ?? likely;
        const start = end;
        end += blockHeight;
        if (end < from && block < blocks - 1) {
          next.first = block + 1;
          next.above = end;
        } else if (start <= to) next.last = block;
        else next.below += blockHeight;
      }
      next.last = Math.max(next.first, next.last);
      // The rows ahead are drawn in pieces, so that the scroll itself never waits for them.
      startTransition(() =>
        setDrawn(now =>
          now.first === next.first &&
          now.last === next.last &&
          now.above === next.above &&
          now.below === next.below
            ? now
            : next,
        ),
      );
    });
  });
  useEffect(() => viewport?.watch(() => look()), [viewport]);
  useEffect(() => look(), [items.length]);

  const first = viewport ? Math.min(drawn.first, Math.max(0, blocks - 1)) : 0;
  const last = viewport ? Math.min(drawn.last, blocks - 1) : blocks - 1;
  return (
    <View ref={place} collapsable={false}>
      <View style={{ height: drawn.above }} />
      {Array.from({ length: last - first + 1 }, (_, offset) => first + offset).map(block => (
        <View
          key={block}
          onLayout={({ nativeEvent }) => {
            heights.current[block] = nativeEvent.layout.height;
          }}
        >
          {items.slice(block * BLOCK, (block + 1) * BLOCK).map((item, offset) => (
            <Fragment key={keyOf(item)}>{draw(item, block * BLOCK + offset)}</Fragment>
          ))}
        </View>
      ))}
      <View style={{ height: drawn.below }} />
    </View>
  );
}

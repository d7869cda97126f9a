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
import { blocksBetween, type DrawnBlocks } from '@/ui/blocks';
import { ViewportContext } from '@/ui/ScrollArea';

const BLOCK = 10;
const LIKELY_BLOCK_HEIGHT = 600;

const same = (a: DrawnBlocks, b: DrawnBlocks) =>
  a.first === b.first && a.last === b.last && a.above === b.above && a.below === b.below;

export type LongListProps<Item> = {
  items: readonly Item[];
  children: (item: Item, index: number) => ReactNode;
  /** The row to scroll to, by its key; again for every new object. */
  inSight?: { key: string };
} & (
  | { keyOf: (item: Item) => string }
  // Records go by their ids.
  | { keyOf?: undefined; items: readonly (Item & { id: string })[] }
);

const idOf = (record: unknown) => (record as { id: string }).id;

/**
 * The rows of a list of any length inside a `Screen` or a `ScrollArea`. Rows are drawn in blocks; blocks
 * more than a page out of sight give way to empty space of the same height.
 */
export function LongList<Item>({ items, keyOf = idOf, inSight, children: draw }: LongListProps<Item>) {
  const viewport = useContext(ViewportContext);
  const list = useRef<View>(null);
  const heights = useRef<(number | undefined)[]>([]);
  const [drawn, setDrawn] = useState<DrawnBlocks>({ first: 0, last: 2, above: 0, below: 0 });
  const wanted = useRef(drawn);
  const count = Math.ceil(items.length / BLOCK);

  const look = useEffectEvent(() => {
    const page = viewport?.content.current;
    if (!page || !list.current) return;
    list.current.measureLayout(page, (_x, listTop) => {
      const { top, height } = viewport.sight();
      if (!height) return;
      const begin = top - listTop;
      const between = (from: number, to: number) =>
        blocksBetween(from, to, items.length / BLOCK, heights.current, LIKELY_BLOCK_HEIGHT);
      const seen = between(begin, begin + height);
      const near = between(begin - height, begin + 2 * height);
      // After a long jump, or a fast scroll on a slow phone, people look at empty space until this is drawn.
      const isBare = seen.first < drawn.first || seen.last > drawn.last;
      if (isBare) setDrawn(seen);
      // Asked for again at each scroll, the rest would begin anew each time and never be done.
      else if (same(near, wanted.current)) return;
      wanted.current = near;
      // The rows ahead are drawn in pieces, so that the scroll itself never waits for them.
      startTransition(() => setDrawn(near));
    });
  });
  useEffect(() => viewport?.watch(() => look()), [viewport]);
  useEffect(() => look(), [count]);

  // The row may not be drawn, so its place is told from the heights of the blocks.
  const scrollTo = useEffectEvent((key: string) => {
    const page = viewport?.content.current;
    const place = items.findIndex(item => keyOf(item) === key);
    if (!page || place < 0) return;
    const block = Math.floor(place / BLOCK);
    const heightOf = (each: number) => heights.current[each] ?? LIKELY_BLOCK_HEIGHT;
    const rowHeight = heightOf(block) / Math.min(BLOCK, items.length - block * BLOCK);
    let top = (place % BLOCK) * rowHeight;
    for (let above = 0; above < block; above++) top += heightOf(above);
    list.current?.measureLayout(page, (_x, listTop) => viewport.show(listTop + top, rowHeight));
  });
  useEffect(() => {
    if (inSight) scrollTo(inSight.key);
  }, [inSight]);

  const last = viewport ? Math.min(drawn.last, count - 1) : count - 1;
  const first = viewport ? Math.max(0, Math.min(drawn.first, last)) : 0;
  return (
    <View ref={list} collapsable={false}>
      <View style={{ height: drawn.above }} />
      {Array.from({ length: last - first + 1 }, (_, offset) => first + offset).map(block => (
        <View
          key={block}
          onLayout={({ nativeEvent: { layout } }) => {
            // In a part of the page that is hidden none has a height, and all of them would fit into the sight.
            if (layout.height) heights.current[block] = layout.height;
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

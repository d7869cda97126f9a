import { useState } from 'react';
import { toggled } from '@/ui/lists';

/**
 * Rows that are ticked to do something with several at once: a long press ticks the first, and as long as one is
 * ticked, a tap ticks, too. What the row does otherwise is its `open`.
 */
export function useTicks() {
  const [ids, setIds] = useState<readonly string[]>([]);
  const toggle = (id: string) => setIds(now => toggled(now, id));
  return {
    ids,
    has: (id: string) => ids.includes(id),
    clear: () => setIds([]),
    /** What became of these is settled; what was ticked meanwhile stays ticked. */
    remove: (settled: readonly string[]) => setIds(now => now.filter(id => !settled.includes(id))),
    /** Ticks these, besides those that are ticked already. */
    add: (more: readonly string[]) => setIds(now => [...new Set([...now, ...more])]),
    /** For a `Row`. */
    row: (id: string, open: () => void, { canTick = true } = {}) => {
      const tick = canTick ? () => toggle(id) : undefined;
      return {
        selected: ids.length ? ids.includes(id) : undefined,
        onPress: ids.length ? tick : open,
        onLongPress: tick,
      };
    },
  };
}

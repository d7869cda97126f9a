export type DrawnBlocks = {
  first: number;
  last: number;
  /** The room that the blocks before and after take, in points. */
  above: number;
  below: number;
};

/**
 * Which of a list's blocks lie between two heights. The last one may hold only a part of the rows, so 2.6 blocks are
 * three. Blocks that were never drawn count as high as the drawn ones on average, each by its share of rows.
 */
export function blocksBetween(
  from: number,
  to: number,
  count: number,
  heights: readonly (number | undefined)[],
  likelyHeight: number,
): DrawnBlocks {
  const shareOf = (block: number) => Math.min(1, count - block);
  const known = { height: 0, blocks: 0 };
  for (let block = 0; block < count; block++) {
    const height = heights[block];
    if (height === undefined) continue;
    known.height += height;
    known.blocks += shareOf(block);
  }
  const average = known.blocks ? known.height / known.blocks : likelyHeight;
  const drawn = { first: 0, last: 0, above: 0, below: 0 };
  let top = 0;
  for (let block = 0; block < count; block++) {
    const height = heights[block] ?? average * shareOf(block);
    const bottom = top + height;
    if (bottom < from && block < count - 1) {
      drawn.first = block + 1;
      drawn.above = bottom;
    } else if (top > to && block > drawn.first) drawn.below += height;
    else drawn.last = block;
    top = bottom;
  }
  return drawn;
}

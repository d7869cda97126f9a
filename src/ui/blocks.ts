export type DrawnBlocks = {
  first: number;
  last: number;
  /** The room that the blocks before and after take, in points. */
  above: number;
  below: number;
};

/**
 * Which of a list's blocks lie between two heights. Blocks that were never drawn count as high as the
 * drawn ones on average.
 */
export function blocksBetween(
  from: number,
  to: number,
  count: number,
  heights: readonly (number | undefined)[],
  likelyHeight: number,
): DrawnBlocks {
  const known = heights.filter(height => height !== undefined);
  const average = known.length ? known.reduce((sum, each) => sum + each, 0) / known.length : likelyHeight;
  const drawn = { first: 0, last: 0, above: 0, below: 0 };
  let top = 0;
  for (let block = 0; block < count; block++) {
    const height = heights[block] ?? average;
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

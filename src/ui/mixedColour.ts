/** One colour mixed with a share of another, both of six hex digits. */
export const mixedColour = (from: string, to: string, share: number) => {
  const parts = [1, 3, 5].map(at => {
    const [start, end] = [from, to].map(colour => parseInt(colour.slice(at, at + 2), 16)) as [number, number];
    return Math.round(start + (end - start) * share)
      .toString(16)
      .padStart(2, '0');
  });
  return `#${parts.join('')}`;
};

import type { PageBlock } from '@/client/endpoints/cms';

const isText = (block: PageBlock) => block.type === 'text';

/** What an article says: its first block of text. */
export const textOf = (blocks: readonly PageBlock[]) => {
  const block = blocks.find(isText);
  return block?.type === 'text' ? block.body : '';
};

/** The article with other words. The text keeps its place and its heading, all other blocks stay as they are. */
export function withText(blocks: readonly PageBlock[], body: string): PageBlock[] {
  const place = blocks.findIndex(isText);
  if (place < 0) return body ? [{ type: 'text', body }, ...blocks] : [...blocks];
  const written = body ? [{ ...blocks[place], body } as PageBlock] : [];
  return [...blocks.slice(0, place), ...written, ...blocks.slice(place + 1)];
}

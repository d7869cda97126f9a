/*
 * Describes the blocks a page is made of: their labels, how many rows they take and what a new one
 * holds. The tables are keyed by the type of a block, and newBlock joins that type to its fresh
 * content.
 */
import type { PageBlock } from '@/client/endpoints/cms';

type BlockType = PageBlock['type'];
type BlockOf<Type extends BlockType> = Extract<PageBlock, { type: Type }>;

/** In the order in which they are offered. */
export const BLOCK_LABELS: Record<BlockType, string> = {
  hero: 'Banner',
  text: 'Text',
  stats: 'Numbers',
  cards: 'Cards',
  gallery: 'Photo album',
  cta: 'Call to action',
  faq: 'Questions and answers',
  people: 'People',
  news: 'Latest news',
  events: 'Upcoming events',
  contact: 'Contact',
};
/**
 * Object.keys keeps the order in which the labels are written, so moving a label moves the offer.
 */
export const BLOCK_TYPES = Object.keys(BLOCK_LABELS) as BlockType[];

/** The rows that "Add another" adds, and how many a block can have. */
export const ROWS = {
  actions: { max: 2, blank: { label: '', href: '' } },
  stats: { max: 6, blank: { value: '', label: '' } },
  cards: { max: 12, blank: { title: '', body: '' } },
  faq: { max: 30, blank: { question: '', answer: '' } },
  people: { max: 24, blank: { name: '', role: '' } },
};

/**
 * Functions, so that each new block is an object of its own. The blank rows inside are still those
 * of ROWS, shared between blocks: replace them, never write into them.
 */
const FRESH: { [Type in BlockType]: () => Omit<BlockOf<Type>, 'type'> } = {
  hero: () => ({ heading: 'Welcome', subheading: '', actions: [] }),
  text: () => ({ heading: '', body: '' }),
  stats: () => ({ items: [ROWS.stats.blank] }),
  cards: () => ({ items: [ROWS.cards.blank] }),
  gallery: () => ({ albumId: '' }),
  cta: () => ({ heading: '', action: { label: 'Apply now', href: '' } }),
  faq: () => ({ items: [ROWS.faq.blank] }),
  people: () => ({ items: [ROWS.people.blank] }),
  news: () => ({ limit: 3 }),
  events: () => ({ limit: 3 }),
  contact: () => ({ showForm: true }),
};

/**
 * For 'news' this gives { type: 'news', limit: 3 }. The cast is there because TypeScript does not
 * tie the type to its own entry in FRESH.
 */
export const newBlock = (type: BlockType) => ({ type, ...FRESH[type]() }) as PageBlock;

/** How many articles or events a typed number asks for. */
export const limitFrom = (typed: string) => Math.min(9, Math.max(1, Math.trunc(Number(typed)) || 3));

import { useState } from 'react';
import type { PageBlock, SitePage } from '@/client/endpoints/cms';
import { ApiError } from '@/client/http';

/** What the editor writes of a page. */
interface PageDraft {
  title: string;
  summary: string;
  metaTitle: string;
  metaDescription: string;
  heroFileId: string | null;
  noIndex: boolean;
  blocks: readonly PageBlock[];
}

const draftOf = ({ title, summary, metaTitle, metaDescription, heroFileId, noIndex, blocks }: SitePage) => ({
  title,
  summary: summary ?? '',
  metaTitle: metaTitle ?? '',
  metaDescription: metaDescription ?? '',
  heroFileId,
  noIndex,
  blocks,
});

/** What the school is sent. Without words of its own for search engines a page keeps those it has. */
export const bodyOf = ({ metaTitle, metaDescription, blocks, ...draft }: PageDraft) => ({
  ...draft,
  blocks: [...blocks],
  ...(metaTitle && { metaTitle }),
  ...(metaDescription && { metaDescription }),
});

/**
 * The page as it is being written. It begins anew with every version that the school has of it. One's own may come late
 * over a bad line: what was written after it had been saved stays.
 */
export function useWorkingCopy(page: SitePage) {
  const version = `${page.id} ${page.updatedAt}`;
  const beginning = { version, draft: draftOf(page) as PageDraft, isUnsaved: false, isOwnAwaited: false };
  const [copy, setCopy] = useState(beginning);
  if (copy.version !== version) {
    const goesOn = copy.isOwnAwaited && copy.isUnsaved && copy.version.startsWith(`${page.id} `);
    setCopy(goesOn ? { ...copy, version, isOwnAwaited: false } : beginning);
  }
  return {
    draft: copy.draft,
    isUnsaved: copy.isUnsaved,
    edit: (change: Partial<PageDraft> | ((now: PageDraft) => Partial<PageDraft>)) =>
      setCopy(now => ({
        ...now,
        draft: { ...now.draft, ...(typeof change === 'function' ? change(now.draft) : change) },
        isUnsaved: true,
      })),
    markSaved: () => setCopy(now => ({ ...now, isUnsaved: false, isOwnAwaited: true })),
    /** The next version takes the place of whatever is written. */
    giveWay: () => setCopy(now => ({ ...now, isOwnAwaited: false })),
  };
}

/** The blocks with two of them in each other's place. */
export const swapped = (blocks: readonly PageBlock[], one: number, other: number) =>
  blocks.with(one, blocks[other]).with(other, blocks[one]);

/** The place of the first block that the school refused. */
export function refusedBlock(failure: Error | null): number | undefined {
  const details = failure instanceof ApiError && Array.isArray(failure.details) ? failure.details : [];
  const places = details.flatMap(({ field }) => /^blocks\.(\d+)/.exec(String(field))?.[1] ?? []);
  return places.length ? Number(places[0]) : undefined;
}

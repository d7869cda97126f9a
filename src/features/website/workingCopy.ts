import { useState } from 'react';
import type { PageBlock, SitePage } from '@/client/endpoints/cms';
import { ApiError } from '@/client/http';
import { isSame } from '@/client/unanswered';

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

export const draftOf = ({
  title,
  summary,
  metaTitle,
  metaDescription,
  heroFileId,
  noIndex,
  blocks,
}: SitePage) => ({
  title,
  summary: summary ?? '',
  metaTitle: metaTitle ?? '',
  metaDescription: metaDescription ?? '',
  heroFileId,
  noIndex,
  blocks,
});

/** What the school is sent. The texts for search engines are left out where there never were any. */
export const bodyOf = ({ metaTitle, metaDescription, blocks, ...draft }: PageDraft, stored: SitePage) => ({
  ...draft,
  blocks: [...blocks],
  ...((metaTitle || stored.metaTitle) && { metaTitle }),
  ...((metaDescription || stored.metaDescription) && { metaDescription }),
});

interface Copy {
  version: string;
  draft: PageDraft;
  /** As the school was sent it last, whether or not an answer came. */
  sent: PageDraft;
  isUnsaved: boolean;
  /** Whose version comes next, where somebody here has made one: their own words, or earlier ones to begin with. */
  awaits?: 'own' | 'restored';
  isOvertaken: boolean;
}

/**
 * The page as it is being written. It begins anew with every version that the school has of it, unless something in it
 * is not saved: that stays, whoever has changed the page meanwhile.
 */
export function useWorkingCopy(page: SitePage) {
  const version = `${page.id} ${page.updatedAt}`;
  const stored = draftOf(page);
  const beginning: Copy = { version, draft: stored, sent: stored, isUnsaved: false, isOvertaken: false };
  const [copy, setCopy] = useState(beginning);
  if (copy.version !== version) {
    const { isUnsaved, awaits } = copy;
    const isOwn = awaits === 'own' || isSame(stored, copy.sent);
    const goesOn = isUnsaved && awaits !== 'restored' && copy.version.startsWith(`${page.id} `);
    setCopy(
      goesOn ? { ...copy, version, awaits: undefined, isOvertaken: copy.isOvertaken || !isOwn } : beginning,
    );
  }
  return {
    draft: copy.draft,
    sent: copy.sent,
    isUnsaved: copy.isUnsaved,
    /** Somebody else has changed the page since: saving puts these words in place of theirs. */
    isOvertaken: copy.isOvertaken,
    edit: (change: Partial<PageDraft> | ((now: PageDraft) => Partial<PageDraft>)) =>
      setCopy(now => ({
        ...now,
        draft: { ...now.draft, ...(typeof change === 'function' ? change(now.draft) : change) },
        isUnsaved: true,
      })),
    markSent: () => setCopy(now => ({ ...now, sent: now.draft })),
    markSaved: () => setCopy(now => ({ ...now, isUnsaved: false, isOvertaken: false, awaits: 'own' })),
    expect: (awaits: Copy['awaits']) => setCopy(now => ({ ...now, awaits })),
    /** Gives up what is written for what the school has. */
    beginAnew: () => setCopy(beginning),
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

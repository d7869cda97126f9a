import type { UseQueryResult } from '@tanstack/react-query';
import { cms, type PageRevision, type SitePage } from '@/client/endpoints/cms';
import { confirm } from '@/ui/confirm';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { goneFrom } from '@/ui/schoolLists';
import { stillAsRead } from '@/ui/stillAsRead';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSheet } from '@/ui/useSheet';
import { pagesQuery } from './pages';
import { PublishSheet } from './PublishSheet';
import { useDeleted } from './useDeleted';
import { useRefreshPublicSite } from './useRefreshPublicSite';
import { bodyOf, draftOf, refusedBlock, type useWorkingCopy } from './workingCopy';

/**
 * Every change ends with another version of the page at the school, with which the editor begins anew. Until that is
 * there nothing can be written, or it would be lost.
 */
const another = { touches: [['cms']], waits: true };

type Publication = {
  note: string;
  /** The versions that were there when somebody began to publish: another one is theirs. */
  known: PageRevision[];
  close: () => void;
};

/** The desk at which a page of the website is saved, published, taken off and deleted, and the sheets that it opens. */
export function usePageDesk(
  page: SitePage,
  reading: UseQueryResult<SitePage>,
  copy: ReturnType<typeof useWorkingCopy>,
) {
  const { id, title, revisions } = page;
  const { draft, isUnsaved, markSaved } = copy;
  const refreshPublicSite = useRefreshPublicSite();
  const { isDeleted, leave } = useDeleted();
  useHeldPage(isUnsaved && !isDeleted);
  const publishing = useSheet<PageRevision[]>();
  const deleting = useSheet();

  const stillTheseWords = () =>
    stillAsRead(reading, 'Somebody else has changed this page. Look at it before you press again.', {
      of: draftOf,
      own: copy.sent,
    });
  const save = useChange(
    async () => {
      await stillTheseWords();
      copy.markSent();
      await cms.updatePage(id, bodyOf(draft, page));
      await refreshPublicSite();
    },
    {
      waits: true,
      // Where it failed, another version of the page would take the place of what is written.
      touches: (_, wentThrough) => (wentThrough ? [['cms']] : []),
      done: 'Saved as a draft',
      failed: 'Not saved',
      onDone: markSaved,
    },
  );
  const publishAsRead = async ({ note }: Publication) => {
    await stillTheseWords();
    return cms.setPageStatus(id, { status: 'PUBLISHED', note });
  };
  const publish = useChange(publishAsRead, {
    ...another,
    lookUp: async ({ known }) =>
      (await cms.page(id)).revisions.find(now => known.every(before => before.id !== now.id)),
    done: 'Published',
    failed: 'Not published',
    onDone: (_, { close }) => {
      markSaved();
      close();
    },
  });
  const takeOff = useChange(() => cms.setPageStatus(id, { status: 'DRAFT' }), {
    ...another,
    lookUp: async () => (await cms.page(id)).status === 'DRAFT',
    done: 'Taken off the site',
    failed: 'Nothing changed',
    onDone: () => copy.expect('own'),
  });
  const restore = useChange(({ id: revisionId }: PageRevision) => cms.restoreRevision(id, revisionId), {
    ...another,
    done: ['Restored as a draft', 'Look it over, then publish.'],
    failed: 'Not restored',
    onDone: () => copy.expect('restored'),
  });
  const remove = useChange((reason: string) => cms.removePage(id, reason), {
    lookUp: () => goneFrom(pagesQuery)(id),
    touches: [['cms']],
    leave,
  });
  /** Before another version takes the place of what is written here. */
  const givingUp = async (step: () => void) => {
    if (!isUnsaved || (await confirm('Give up what you have written?', 'Give it up', 'Keep it'))) step();
  };
  const refused = refusedBlock(save.failure);

  return {
    desk: {
      save,
      /** The block that the school objected to, until somebody changes it. */
      refused: refused === undefined ? undefined : copy.sent.blocks[refused],
      publish: () => publishing.open(revisions),
      takeOff,
      restore: (revision: PageRevision) => givingUp(() => restore.run(revision)),
      takeTheirs: () => givingUp(copy.beginAnew),
      remove: () => deleting.open(),
      /** Something is on its way, after which the editor begins anew. */
      isLocked: save.busy || publish.busy || takeOff.busy || restore.busy,
    },
    sheets: (
      <>
        {publishing.show((known, close) => (
          <PublishSheet
            onClose={close}
            busy={publish.busy}
            onPublish={note => publish.run({ note, known, close })}
          />
        ))}
        {deleting.show((_, close) => (
          <ReasonSheet
            onClose={close}
            title={`Delete “${title}”`}
            description="It is not on the website. Deleting it takes it off the page list, and any menu link to it stays hidden from visitors; the record is kept for the audit trail."
            confirmLabel="Delete the page"
            destructive
            placeholder="An old draft of the admissions page, replaced"
            onConfirm={remove.send}
          />
        ))}
      </>
    ),
  };
}

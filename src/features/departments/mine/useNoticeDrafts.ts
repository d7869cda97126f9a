import { useState } from 'react';
import { departments } from '@/client/endpoints/departments';
import { useSave } from '@/ui/useSave';
import { counted } from './counted';

export const noticesQuery = (departmentId: string) => ({
  queryKey: ['departments', 'notices', departmentId],
  queryFn: () => departments.notices(departmentId),
});

const NO_NOTICE = { title: '', body: '' };

/**
 * What the head writes to each department. It never goes to another one, and waits while another tab is open, where
 * it may also be on its way: nobody is to be told twice.
 */
export function useNoticeDrafts() {
  const [drafts, setDrafts] = useState<Readonly<Record<string, typeof NO_NOTICE>>>({});
  const draftFor = (departmentId: string) => drafts[departmentId] ?? NO_NOTICE;
  const write = (departmentId: string, draft: typeof NO_NOTICE) =>
    setDrafts(now => ({ ...now, [departmentId]: draft }));

  const sending = useSave({
    list: ({ departmentId }) => noticesQuery(departmentId),
    recurs: true,
    body: (departmentId: string) => {
      const { title, body } = draftFor(departmentId);
      return { departmentId, title: title.trim(), body: body.trim() };
    },
    add: ({ departmentId, ...notice }) => departments.postNotice(departmentId, notice),
    isIt: (notice, sent) => notice.title === sent.title && notice.body === sent.body,
    // Nobody can change a notice, so another text is another notice.
    about: sent => JSON.stringify(sent),
    touches: [['departments', 'notices']],
    done: posted => [
      'Notice sent',
      'told' in posted ? `${counted(posted.told, 'teacher')} told.` : undefined,
    ],
    failed: 'Not sent',
    onDone: (_, { departmentId }) => write(departmentId, NO_NOTICE),
  });
  const isWritten = Object.values(drafts).some(({ title, body }) => title.trim() || body.trim());
  return { draftFor, write, isWritten, sending };
}

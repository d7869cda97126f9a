import type { ChildWork } from '@/client/endpoints/portal';
import { presentMoment } from '@/device/clock';
import type { Translate } from '@/i18n/app';

type Kind = ChildWork['submissionKind'];

export const takesText = (kind: Kind) => /TEXT/.test(kind);
export const takesFiles = (kind: Kind) => /FILE/.test(kind);

const isInTime = ({ allowsLate, dueAt }: ChildWork) => allowsLate || new Date(dueAt) >= presentMoment();

/** Whether this account can hand the work in now. */
export const canHandIn = (work: ChildWork): boolean =>
  work.canSubmit &&
  work.submissionKind !== 'ON_PAPER' &&
  work.status !== 'CLOSED' &&
  work.submission?.status !== 'GRADED' &&
  isInTime(work);

/** Why the work can't be handed in; nothing where there is nothing to say. */
export function handInBlocked(work: ChildWork, t: Translate): string | null {
  const { submission, submissionKind, status, isGroupWork, group, canSubmit } = work;
  if (submission?.status === 'GRADED') return null;
  if (submissionKind === 'ON_PAPER') return t('handIn.onPaper');
  if (status === 'CLOSED') return t('handIn.closed');
  if (isGroupWork && !group) return t('handIn.noGroup');
  if (isGroupWork && !canSubmit) {
    return t('handIn.leaderHandsIn', { name: group!.members.find(({ isLeader }) => isLeader)?.name ?? '' });
  }
  return isInTime(work) ? null : t('handIn.noLate');
}

/** A file in the form. */
export interface HandInFile {
  id: string;
  /** None for one that was handed in before. */
  name?: string;
}

/** What stands in the form. */
export interface Draft {
  body: string;
  link: string;
  files: HandInFile[];
}

/** The form as the last hand-in fills it. */
export const draftOf = ({ submission }: ChildWork): Draft => ({
  body: submission?.body ?? '',
  link: submission?.linkUrl ?? '',
  files: (submission?.fileIds ?? []).map(id => ({ id })),
});

const idsOf = ({ files }: Draft) => files.map(({ id }) => id).join();

export const isSameDraft = (a: Draft, b: Draft) =>
  a.body === b.body && a.link === b.link && idsOf(a) === idsOf(b);

/** What is sent of a draft: only what this kind of work takes. */
export function handInOf({ submissionKind: kind }: ChildWork, draft: Draft) {
  const body = takesText(kind) ? draft.body.trim() : '';
  const linkUrl = kind === 'LINK' ? draft.link.trim() : '';
  return {
    ...(body && { body }),
    ...(linkUrl && { linkUrl }),
    fileIds: takesFiles(kind) ? draft.files.map(({ id }) => id) : [],
  };
}

export type HandIn = ReturnType<typeof handInOf>;

/** Whether the work asks for nothing more than this. */
export function isComplete(work: ChildWork, draft: Draft): boolean {
  const { body, linkUrl, fileIds } = handInOf(work, draft);
  const hasFiles = fileIds.length > 0;
  return work.submissionKind === 'TEXT_AND_FILE' ? !!body && hasFiles : !!body || !!linkUrl || hasFiles;
}

export const wordsIn = (text: string) => text.trim().split(/\s+/).filter(Boolean).length;

/** Endings as people read them: "pdf". */
export const acceptedTypes = ({ allowedFileTypes }: ChildWork) =>
  allowedFileTypes.map(type => type.toLowerCase().replace(/^\./, ''));

/** "jpg" and "jpeg" are one. */
const kindOf = (ending: string) => ending.toLowerCase().replace(/^jpeg$/, 'jpg');

/** The first file that the teacher doesn't accept. */
export function wrongFile<File extends { name: string }>(work: ChildWork, files: File[]): File | undefined {
  const kinds = acceptedTypes(work).map(kindOf);
  return files.find(({ name }) => kinds.length && !kinds.includes(kindOf(name.split('.').at(-1)!)));
}

export const isTooLong = ({ submissionKind, maxWords }: ChildWork, { body }: Draft) =>
  takesText(submissionKind) && maxWords !== null && wordsIn(body) > maxWords;

/** Whether the school has stored this hand-in since the work was last read. */
export const holds = (now: ChildWork, sent: HandIn, before: ChildWork) =>
  now.submission?.submittedAt !== before.submission?.submittedAt &&
  isSameDraft(draftOf(now), {
    body: sent.body ?? '',
    link: sent.linkUrl ?? '',
    files: sent.fileIds.map(id => ({ id })),
  });

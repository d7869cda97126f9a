import type { Form } from '@/client/adapter';
import type { LearningResource } from '@/client/endpoints/learning';

export type MaterialKind = LearningResource['kind'];

/** A material as it is typed. */
export interface MaterialDraft {
  kind: MaterialKind;
  title: string;
  description: string;
  address: string;
  note: string;
  /** Its chapter; none for the whole subject. */
  unitId: string | null;
  isPublished: boolean;
}

/** What a file's name says about it: "chapter_1--notes.pptx" is called "chapter 1 notes". */
export const titleFrom = (fileName: string) =>
  fileName
    .replace(/\.[a-z0-9]{2,5}$/i, '')
    .replace(/[_-]+/g, ' ')
    .trim();

export const isAddress = (text: string) => /^https?:\/\/\S+\.\S+$/i.test(text.trim());

export const isReady = ({ kind, title, note, address }: MaterialDraft, hasFile: boolean) =>
  !!title.trim() && (kind === 'FILE' ? hasFile : kind === 'TEXT' ? !!note.trim() : isAddress(address));

/** What makes the material; `fileId` only when a file was uploaded for it. */
const contentOf = ({ kind, note, address }: MaterialDraft, fileId?: string) =>
  kind === 'FILE' ? { fileId } : kind === 'TEXT' ? { body: note.trim() } : { url: address.trim() };

export const newMaterial = (draft: MaterialDraft, fileId?: string): Form<'learningResource'> => ({
  title: draft.title.trim(),
  kind: draft.kind,
  description: draft.description.trim() || undefined,
  unitId: draft.unitId ?? undefined,
  ...contentOf(draft, fileId),
  isPublished: draft.isPublished,
});

export const changedMaterial = (
  draft: MaterialDraft,
  fileId?: string,
  before?: LearningResource,
): Form<'updateLearningResource'> => ({
  title: draft.title.trim(),
  description: draft.description.trim() || null,
  ...contentOf(draft, fileId),
  ...(draft.unitId !== before?.unitId && { unitId: draft.unitId }),
  isPublished: draft.isPublished,
});

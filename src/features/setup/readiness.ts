import { missingSignatures, type DocumentType } from '@/domain/officialDocuments';
import type { OfficeSignature } from './documents';

/** The captions of the signatures that hold a kind of document back. One that is out of use signs nothing. */
export const signaturesMissing = (
  type: Pick<DocumentType, 'signatures'>,
  onFile: readonly Pick<OfficeSignature, 'role' | 'imageUrl' | 'isActive'>[],
) =>
  missingSignatures(
    type,
    onFile.filter(({ isActive }) => isActive),
  );

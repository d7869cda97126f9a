import type { DocumentType } from '@/domain/officialDocuments';
import type { OfficeSignature } from './documents';

/** The captions of the signatures that hold a kind of document back: nobody signs it with a blank. */
export const signaturesMissing = (
  { signatures }: Pick<DocumentType, 'signatures'>,
  onFile: readonly Pick<OfficeSignature, 'role' | 'imageUrl' | 'isActive'>[],
) =>
  signatures
    .filter(
      ({ role, required }) =>
        required && !onFile.some(office => office.role === role && office.isActive && office.imageUrl),
    )
    .map(({ caption }) => caption);

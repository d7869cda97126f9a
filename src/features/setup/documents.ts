import { documents } from '@/client/endpoints/documents';
import type { DocumentType } from '@/domain/officialDocuments';

/** What a printed document says besides the school's name and address. */
export interface LetterheadTexts {
  headerLine: string | null;
  footerLine: string | null;
  registrationNumber: string | null;
  website: string | null;
}

/** The school's marks, as pictures of its library. */
export interface Marks {
  logoFileId: string | null;
  sealFileId: string | null;
  headerSealFileId: string | null;
}

export type LetterheadSettings = Partial<LetterheadTexts & Marks>;

/** Who signs for an office. */
export interface OfficeSignature {
  id: string;
  role: string;
  holderName: string;
  holderTitle?: string | null;
  imageUrl?: string | null;
  isActive: boolean;
}

export const letterheadQuery = {
  queryKey: ['documents', 'letterhead'],
  queryFn: () => documents.letterhead<LetterheadSettings>(),
};
export const signaturesQuery = {
  queryKey: ['documents', 'signatures'],
  queryFn: () => documents.signatures<{ items: OfficeSignature[] }>(),
};
export const typesQuery = {
  queryKey: ['documents', 'types'],
  queryFn: () => documents.types<{ items: DocumentType[] }>(),
};

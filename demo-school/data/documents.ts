/*
 * Keeps the list of papers issued for a school and the function that adds to it. The list begins
 * with one enrolment confirmation, made through the same `issue` that callers get, so it is
 * numbered like the rest. Each reference is worked out from the papers already in the list.
 */
import { randomUUID } from 'node:crypto';
import { documentType } from '@/domain';
import { refuse } from '../area';
import { idOf } from './ids';
import { ago } from './moments';
import { perSchool } from './perSchool';

export interface IssuedDocument {
  id: string;
  kind: string;
  title: string;
  reference: string;
  issuedAt: string;
  /** Whoever holds the paper checks it with this. */
  verificationCode: string;
  revokedAt: string | null;
  revokedReason: string | null;
  /** Whom it is about. */
  studentId: string | null;
  staffId: string | null;
}

/** The letters and certificates that the school has issued, the newest first. */
export const documentsOf = perSchool(({ records, now }) => {
  const issued: IssuedDocument[] = [];
  const issue = (
    about: { kind: string; studentId?: string | null; staffId?: string | null },
    { id = randomUUID() as string, issuedAt = now().toISOString() } = {},
  ): IssuedDocument => {
    const type =
      documentType(about.kind) ?? refuse('VALIDATION_FAILED', 'The school issues no such document.');
    // The number runs per prefix and year, the year being that of the UTC time in `issuedAt`. With
    // two papers of a series in the list, the next ends in 0003. Revoked papers have to stay in
    // the list, or a number would come up twice.
    const series = `${type.prefix}-${issuedAt.slice(0, 4)}`;
    const count = issued.filter(({ reference }) => reference.startsWith(series)).length;
    const document = {
      id,
      kind: type.kind,
      title: type.title,
      reference: `${series}-${String(count + 1).padStart(4, '0')}`,
      issuedAt,
      verificationCode: id.replaceAll('-', '').slice(0, 10).toUpperCase(),
      revokedAt: null,
      revokedReason: null,
      studentId: about.studentId ?? null,
      staffId: about.staffId ?? null,
    };
    // Added only after the count above, so that a paper doesn't count itself.
    issued.unshift(document);
    return document;
  };
  const pupil = records.pupils[460];
  issue(
    { kind: 'ENROLMENT_CONFIRMATION', studentId: pupil.id },
    { id: idOf('document', 1), issuedAt: ago(now(), '40d 10:15') },
  );
  return { issued, issue };
});

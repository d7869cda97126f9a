import { html } from '@/client/html';
import { DOCUMENT_TYPES, documentType } from '@/domain';
import { formatDate } from '@/ui/format';
import { find, refuse, type Area } from '../area';
import { documentsOf } from '../data/documents';
import { fullName } from '../data/people';

/** The letters and certificates that the school issues. */
const documents: Area = school => {
  const { records, now, get, post } = school;
  const { issued, issue } = documentsOf(school);

  get('/documents/types', { can: 'document:create' }, () => ({ items: DOCUMENT_TYPES }));

  get('/documents', { can: 'document:create' }, ({ query }) => ({
    items: issued.filter(({ studentId }) => !query.studentId || studentId === query.studentId),
  }));

  post('/documents', { can: 'document:create' }, ({ body }) => {
    const { kind, studentId, staffId } = body ?? {};
    if (studentId) find(records.pupils, studentId, 'pupil');
    else find(records.staff, staffId, 'member of staff');
    return issue({ kind, studentId, staffId });
  });

  post('/documents/:id/revoke', { can: ['document:manage', 'FULL'], reason: true }, ({ params, reason }) => {
    const document = find(issued, params.id, 'document');
    if (document.revokedAt) refuse('CONFLICT', 'This document was withdrawn already.');
    Object.assign(document, { revokedAt: now().toISOString(), revokedReason: reason });
  });

  get('/documents/:id/render', ({ params }) => {
    const { kind, title, reference, issuedAt, verificationCode, revokedAt, ...about } = find(
      issued,
      params.id,
      'document',
    );
    const person = [...records.pupils, ...records.staff].find(
      ({ id }) => id === about.studentId || id === about.staffId,
    )!;
    const { lede, signatures } = documentType(kind)!;
    const page = html`<!doctype html>
      <html lang="en">
        <meta charset="utf-8" />
        <title>${title} ${reference}</title>
        <style>
          body {
            font: 12pt/1.6 serif;
            margin: 25mm 20mm;
            color: #222;
          }
          h1 {
            font-size: 15pt;
            text-align: center;
            margin: 12mm 0;
          }
          footer {
            margin-top: 25mm;
            display: flex;
            gap: 15mm;
            font-size: 10pt;
          }
        </style>
        <strong>${records.school.name}</strong>
        <p>${reference} · ${formatDate(issuedAt)}</p>
        <h1>${title}${revokedAt && ' — withdrawn'}</h1>
        <p>${lede}</p>
        <p><strong>${fullName(person)}</strong><br />${person.amharicName}</p>
        <footer>
          ${signatures.map(({ caption }) => html`<span>____________________<br />${caption}</span>`)}
        </footer>
        <p>Check this document with the code ${verificationCode}.</p>
      </html>`;
    return new Response(page.toString(), { headers: { 'Content-Type': 'text/html; charset=utf-8' } });
  });
};

export default documents;

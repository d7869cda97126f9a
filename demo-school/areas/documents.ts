/*
 * Issues letters and certificates, withdraws them and renders them as printable HTML, and keeps
 * the letterhead and signatures that go with them. Issued documents are held by the document
 * store, while the signatures and the texts of the letterhead live in this area. The images of the
 * letterhead belong to the website settings, so a change here shows there too. Signatures have to
 * be in place first: a document is issued only when those its kind requires have an image.
 */
import { randomUUID } from 'node:crypto';
import { html } from '@/client/html';
import { DOCUMENT_TYPES, documentType } from '@/domain';
import { formatDate } from '@/ui/dates';
import { change, fields, find, refuse, type Area } from '../area';
import { documentsOf } from '../data/documents';
import { filesOf } from '../data/files';
import { fullName } from '../data/people';
import { makeSignatures } from '../data/signatures';
import { websiteOf } from '../data/website';

/** The letters and certificates that the school issues. */
const documents: Area = school => {
  const { records, now, get, post, put, remove } = school;
  const files = filesOf(school);
  const { issued, issue } = documentsOf(school);

  const signatures = makeSignatures(school);
  // Holds only the texts. The other lines are absent until the settings are first saved.
  const letterhead = { headerLine: 'Accredited by the Addis Ababa Education Bureau' };
  const { settings } = websiteOf(school);

  get('/documents/types', { can: 'document:create' }, () => ({ items: DOCUMENT_TYPES }));

  // A filter that is not given lets everything through; when both are given, both must match.
  get('/documents', { query: fields('studentId', 'staffId'), can: 'document:create' }, ({ query }) => ({
    items: issued.filter(
      ({ studentId, staffId }) =>
        (!query.studentId || studentId === query.studentId) && (!query.staffId || staffId === query.staffId),
    ),
  }));

  const issuing = fields('kind', 'studentId', 'staffId', 'sourceEntity', 'sourceId');
  post('/documents', { body: issuing, can: 'document:create' }, ({ body }) => {
    const { kind, studentId, staffId } = body ?? {};
    // A request without a body is read as an empty one. The staff list is searched only when no
    // pupil is named.
    if (studentId) find(records.pupils, studentId, 'pupil');
    else find(records.staff, staffId, 'member of staff');
    // Finds the first required role that nobody has signed for. A signature that was entered
    // without an image counts as missing; optional ones are not asked for.
    const missing = documentType(kind)?.signatures.find(
      ({ role, required }) => required && !signatures.some(office => office.role === role && office.fileId),
    );
    if (missing) refuse('CONFLICT', `The signature of the ${missing.caption} is missing.`);
    return issue({ kind, studentId, staffId });
  });

  post('/documents/:id/revoke', { can: ['document:manage', 'FULL'], reason: true }, ({ params, reason }) => {
    const document = find(issued, params.id, 'document');
    // A second withdrawal is refused, so the first date and reason stand. The document itself
    // stays in the list.
    if (document.revokedAt) refuse('CONFLICT', 'This document was withdrawn already.');
    Object.assign(document, { revokedAt: now().toISOString(), revokedReason: reason });
  });

  get('/documents/letterhead/settings', { can: 'document:view' }, () => {
    const { logoFileId, sealFileId, headerSealFileId } = settings;
    // Puts together again what saving splits: texts from this area, images from the website
    // settings.
    return { ...letterhead, logoFileId, sealFileId, headerSealFileId };
  });
  put(
    '/documents/letterhead/settings',
    {
      can: ['document:manage', 'FULL'],
      reason: true,
      body: fields(
        'headerLine',
        'footerLine',
        'registrationNumber',
        'website',
        'logoFileId',
        'sealFileId',
        'headerSealFileId',
      ),
    },
    ({ body: { logoFileId, sealFileId, headerSealFileId, ...texts } }) => {
      // The website has the same ones.
      change(settings, { logoFileId, sealFileId, headerSealFileId });
      // Merges everything but the three image ids, which were taken out of the body above.
      Object.assign(letterhead, texts);
    },
  );

  // The file id is replaced by an address. Without a file the empty id is passed on and no file is
  // looked up.
  get('/documents/signatures', { can: 'document:view' }, () => ({
    items: signatures.map(({ fileId, ...office }) => ({
      ...office,
      imageUrl: fileId && files.addressOf(files.find(fileId)),
    })),
  }));
  put(
    '/documents/signatures',
    {
      body: fields('role', 'holderName', 'holderTitle', 'fileId'),
      can: ['document:manage', 'FULL'],
      reason: true,
    },
    ({ body }) => {
      const { role, holderName, holderTitle, fileId } = body;
      const before = signatures.findIndex(office => office.role === role);
      // Keeps one signature for each role. A known role is replaced where it stands; for a new one
      // findIndex gives -1, and with three signatures splice(3, 1, …) removes nothing and adds a
      // fourth. The id is new either way, so an id read earlier no longer finds the replaced
      // signature.
      signatures.splice(before < 0 ? signatures.length : before, 1, {
        ...{ id: randomUUID(), role, holderName, holderTitle, fileId, isActive: true },
      });
    },
  );
  remove('/documents/signatures/:id', { can: ['document:manage', 'FULL'], reason: true }, ({ params }) => {
    signatures.splice(signatures.indexOf(find(signatures, params.id, 'signature')), 1);
  });

  get('/documents/:id/render', ({ params }) => {
    // What is not named here, including the ids of the pupil or member of staff, ends up in about.
    const { kind, title, reference, issuedAt, verificationCode, revokedAt, ...about } = find(
      issued,
      params.id,
      'document',
    );
    // The document holds only an id, so pupils and staff are searched together. The person must
    // still be in one of the lists.
    const person = [...records.pupils, ...records.staff].find(
      ({ id }) => id === about.studentId || id === about.staffId,
    )!;
    // These signatures are the places that this kind of document provides for, not the collected
    // ones above. They print as a blank line with a caption.
    const { lede, signatures } = documentType(kind)!;
    // A withdrawn document still renders, but says so in its heading.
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

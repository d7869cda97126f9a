/*
 * Checks which signatures still block a document, that an unknown kind yields null, and how the
 * letterhead lines skip details that are not filled in.
 */
import { expect, it } from 'vitest';
import {
  addressLine,
  contactLine,
  type DocumentKind,
  documentType,
  missingSignatures,
} from './officialDocuments';

const image = 'https://school.example/signature.png';

// An optional class teacher is never reported as missing, and an empty image address counts as no
// signature. In the last row the first entry for the principal has no image, and that entry
// decides.
it.each<[DocumentKind, { role: string; imageUrl?: string }[], string[]]>([
  ['REPORT_CARD', [], ['Principal']],
  ['PERMISSION_SLIP', [{ role: 'PRINCIPAL', imageUrl: '' }], ['Authorised by']],
  ['ENROLMENT_CONFIRMATION', [{ role: 'REGISTRAR', imageUrl: image }], []],
  ['CONDUCT_CERTIFICATE', [{ role: 'PRINCIPAL' }, { role: 'PRINCIPAL', imageUrl: image }], ['Principal']],
])('%s with the signatures %j still needs %j', (kind, uploaded, missing) => {
  expect(missingSignatures(documentType(kind)!, uploaded)).toEqual(missing);
});

it('knows no other documents', () => {
  expect(documentType('DIPLOMA')).toBeNull();
});

// The city of two spaces leaves no stray comma behind.
it('heads a letter with what the school has filled in', () => {
  expect(addressLine({ address: 'Bole Road', city: '  ', region: 'Addis Ababa' })).toBe(
    'Bole Road, Addis Ababa',
  );
  expect(addressLine({})).toBe('');
  expect(contactLine({ phone: '0911', email: null })).toBe('0911');
  expect(contactLine({ phone: '0911', website: 'school.example' })).toBe('0911  ·  school.example');
});

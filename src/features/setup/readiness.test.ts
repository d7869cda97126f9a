/*
 * Checks which captions are reported as missing for a kind of document, given the signatures on
 * file.
 */
import { expect, it } from 'vitest';
import { signaturesMissing } from './readiness';

const slot = (role: string, caption: string, required = true) => ({ role, caption, required });
/**
 * The registrar's slot is optional here, so the principal alone is enough; in `record` both are
 * required.
 */
const transfer = { signatures: [slot('REGISTRAR', 'Registrar', false), slot('PRINCIPAL', 'Principal')] };
const record = { signatures: [slot('REGISTRAR', 'Registrar'), slot('PRINCIPAL', 'Principal')] };
const principal = { role: 'PRINCIPAL', imageUrl: '/signature.png', isActive: true };

// The first column only fills the `%s` of the test's name. Captions are expected in the order of
// the slots.
it.each([
  ['no signature at all', record, [], ['Registrar', 'Principal']],
  ['the one that it needs', transfer, [principal], []],
  ['one of two', record, [principal], ['Registrar']],
  ['one without a picture', transfer, [{ ...principal, imageUrl: null }], ['Principal']],
  ['one that is out of use', transfer, [{ ...principal, isActive: false }], ['Principal']],
])('with %s on file', (_, type, onFile, missing) => expect(signaturesMissing(type, onFile)).toEqual(missing));

/*
 * Checks how storedFields and payloadFor work together on a step, including their defaults.
 */
import { expect, it } from 'vitest';
import { payloadFor, storedFields } from './steps';

it('sends what a family has written: no emptied text, every switch, and what stands behind one', () => {
  const form = {
    ...storedFields(5, { needsTransport: true, pickupLocation: 'Megenagna', interests: 'Chess' }),
    needsTransport: false,
    interests: '  ',
  };
  // pickupLocation is still sent after its switch went off, while the blanked interests are left
  // out.
  expect(payloadFor(5, form)).toEqual({
    needsTransport: false,
    pickupLocation: 'Megenagna',
    needsHostel: false,
  });
});

it('knows who applies: the father, unless somebody else was chosen', () => {
  expect(storedFields(2, {})).toMatchObject({ guardianRelationship: 'FATHER' });
  // A form without a relationship sends OTHER, though storedFields would have shown FATHER.
  expect(payloadFor(2, { contactPhone: ' 0912345678 ' })).toEqual({
    guardianRelationship: 'OTHER',
    contactPhone: '0912345678',
  });
});

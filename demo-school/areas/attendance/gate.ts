/*
 * Plays the biometric readers and the desk that enrols people on them. Readers and enrolments are
 * shared arrays changed in place; entries are marked retired or revoked and not taken out.
 * Progress is pretended by counting reads: a new reader without a key calls in after the list was
 * read once, and an enrolment moves on each time it is asked for. `describe` works out the state
 * of an enrolment at the gates from that count.
 */
import { randomBytes, randomUUID } from 'node:crypto';
import { biometricDeskEnrolmentSchema, biometricDeviceSchema } from '@/schemas';
import { fields, find, matches, refuse, type Area } from '../../area';
import { gateOf, type Enrolment } from '../../data/gate';
import { fullName } from '../../data/people';

/** The readers that know people by finger, face or card, and the desk where people are enrolled on them. */
const gate: Area = school => {
  const { records, now, get, post } = school;
  const { devices, device, scansOn, enrolments } = gateOf(school);
  const sees = { can: 'biometric:view' } as const;
  const manages = { can: ['biometric:manage', 'FULL'] } as const;
  const enrols = { can: 'biometric:create' } as const;
  /** Registered while the school runs: they call in before the list is read a second time. */
  const silentSoFar = new Set<string>();

  get('/attendance/biometric/devices', sees, () => {
    // The copies are taken before the loop changes the readers. The first listing thus still shows
    // a new reader as silent, and the second shows it waiting for approval.
    const items = devices.map(one => ({ ...one }));
    for (const one of devices) {
      // `delete` is true only if the id was in the set, so a reader calls in once.
      if (silentSoFar.delete(one.id)) {
        Object.assign(one, {
          awaitingApproval: true,
          lastSeenAt: now().toISOString(),
          lastIp: '196.188.10.9',
          firmware: 'Ver 8.0.4.3',
        });
      }
    }
    return { items };
  });

  post('/attendance/biometric/devices', { ...manages, body: biometricDeviceSchema }, ({ body }) => {
    const { name, location = null, kind, protocol, purpose, serial = null } = body;
    // Retired readers don't count, so their serial number can be registered again. Readers without
    // a serial number skip the check.
    if (serial && devices.some(one => one.isActive && one.serial === serial)) {
      refuse('CONFLICT', 'A reader with this serial number is registered already.');
    }
    const isByKey = protocol === 'KEY_PUSH';
    // 18 bytes make 24 characters in base64url. The whole key goes out in this one reply; the
    // record keeps just the last four characters as a hint.
    const key = randomBytes(18).toString('base64url');
    const one = {
      ...device(name, { location, kind, protocol, purpose, serial }),
      id: randomUUID(),
      keyHint: isByKey ? key.slice(-4) : null,
      // Who holds the key needs no further approval.
      approvedAt: isByKey ? now().toISOString() : null,
      lastSeenAt: null,
      lastIp: null,
      firmware: null,
    };
    devices.push(one);
    // A reader without a key has to call in and be approved, so it is put down to do so at the
    // next listing.
    if (!isByKey) silentSoFar.add(one.id);
    return { ...one, ...(isByKey && { key }) };
  });

  post('/attendance/biometric/devices/:id/approve', manages, ({ params }) => {
    const one = find(devices, params.id, 'reader');
    // A gate must first be told everybody who is enrolled, so its commands are the enrolments not
    // revoked: with 40 of which 3 are revoked, 37. An enrolment reader has none waiting.
    Object.assign(one, {
      awaitingApproval: false,
      approvedAt: now().toISOString(),
      pendingCommands: one.purpose === 'GATE' ? enrolments.filter(({ revoked }) => !revoked).length : 0,
    });
  });

  post('/attendance/biometric/devices/:id/retire', manages, ({ params }) => {
    // The reader stays in the list, but being inactive it drops out of the serial number check and
    // of the gates in `describe`.
    Object.assign(find(devices, params.id, 'reader'), {
      isActive: false,
      awaitingApproval: false,
      isSilent: false,
    });
  });

  get('/attendance/biometric/scans', { ...sees, query: fields('date') }, ({ query }) => ({
    items: scansOn(query.date),
  }));

  // Built on each call, so a pupil who is no longer ACTIVE can't be found at the desk from then
  // on. Staff are taken whatever their status.
  const people = () => [
    ...records.pupils
      .filter(({ status }) => status === 'ACTIVE')
      .map(pupil => ({
        type: 'STUDENT',
        id: pupil.id,
        name: fullName(pupil),
        number: pupil.studentNumber,
      })),
    ...records.staff.map(member => ({
      type: 'STAFF',
      id: member.id,
      name: fullName(member),
      number: member.employeeNumber,
    })),
  ];
  // Revoked enrolments are passed over, so somebody withdrawn earlier is enrolled afresh with a
  // new id and pin.
  const enrolmentOf = (personId: string) =>
    enrolments.find(enrolment => enrolment.personId === personId && !enrolment.revoked);

  // `asked` decides what is shown: 0 means nothing captured, 1 captured and waiting at the gates,
  // 2 or more READY, or FAILED where the reader is silent. A revoked enrolment shows nothing
  // captured whatever the count. Gates that are retired or not yet approved are left out.
  const describe = ({ id, personId, pin, revoked, capture, asked }: Enrolment) => {
    const isCaptured = !revoked && asked > 0;
    return {
      id,
      person: { name: find(people(), personId, 'person').name },
      pin,
      revoked,
      captured: {
        fingerprints: isCaptured && capture.includes('FINGERPRINT') ? 1 : 0,
        faces: isCaptured && capture.includes('FACE') ? 1 : 0,
      },
      captureNeedsMenu: false,
      gates: devices
        .filter(one => one.purpose === 'GATE' && one.isActive && one.approvedAt)
        .map(({ id, name, isSilent }) => ({
          id,
          name,
          state: !isCaptured ? 'NOTHING_YET' : asked < 2 ? 'WAITING' : isSilent ? 'FAILED' : 'READY',
          returnCode: isCaptured && asked >= 2 && isSilent ? '-1002' : null,
        })),
    };
  };

  get('/attendance/biometric/desk/people', { ...enrols, query: fields('q') }, ({ query }) => ({
    items: people()
      .filter(({ name, number }) => matches(query.q, name, number))
      .slice(0, 20)
      .map(person => {
        const enrolment = enrolmentOf(person.id);
        return { ...person, enrolment: enrolment ? { id: enrolment.id } : null };
      }),
  }));

  post(
    '/attendance/biometric/desk/enrolments',
    { ...enrols, body: biometricDeskEnrolmentSchema },
    ({ body }) => {
      const desk = find(devices, body.deviceId, 'reader');
      if (desk.purpose !== 'ENROLMENT') refuse('CONFLICT', 'People are enrolled on the registrar’s reader.');
      const { id: personId } = find(people(), body.studentId ?? body.staffId ?? '', 'person');
      const known = enrolmentOf(personId);
      // Enrolling somebody again keeps the id and pin and sets the count back to 0, so the capture
      // starts over.
      if (known) return describe(Object.assign(known, { capture: body.capture, asked: 0 }));
      // The pin follows the length of the array, which withdrawn entries still belong to: with 12
      // entries the next pin is 1013, then 1014.
      const enrolment: Enrolment = {
        id: randomUUID(),
        personId,
        pin: String(1001 + enrolments.length),
        revoked: false,
        capture: body.capture,
        asked: 0,
      };
      enrolments.push(enrolment);
      return describe(enrolment);
    },
  );

  get('/attendance/biometric/desk/enrolments/:id', enrols, ({ params }) => {
    const enrolment = find(enrolments, params.id, 'enrolment');
    const answer = describe(enrolment);
    // Counted after the answer is made. From a fresh enrolment the first read says NOTHING_YET,
    // the second WAITING and the third READY or FAILED; counting first would skip a state.
    enrolment.asked += 1;
    return answer;
  });

  post('/attendance/biometric/desk/enrolments/:id/withdraw', enrols, ({ params }) =>
    describe(Object.assign(find(enrolments, params.id, 'enrolment'), { revoked: true })),
  );
};

export default gate;

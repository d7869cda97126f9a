/*
 * Checks reader registration, desk enrolment and scan batches, with defaults filled in and with
 * the messages that their rules give.
 */
import { biometricDeskEnrolmentSchema, biometricDeviceSchema, biometricScanBatchSchema } from './biometrics';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

reads('a reader', biometricDeviceSchema, [
  [{ name: 'Gate' }, { name: 'Gate', kind: 'FINGERPRINT', purpose: 'GATE', protocol: 'KEY_PUSH' }],
  [
    { name: 'Gate', protocol: 'ZK_ADMS', serial: '  ' },
    [
      'serial: A ZKTeco reader is known by its serial number. It is on the label, and under System Info on the reader.',
    ],
  ],
]);

/**
 * Both the row with two people and the row with none expect this same message, always on
 * `studentId`.
 */
const WHO = ['studentId: Enrol a pupil or a member of staff, not both and not neither.'];
reads('an enrolment at the desk', biometricDeskEnrolmentSchema, [
  [
    { deviceId: ID, staffId: ID },
    { deviceId: ID, staffId: ID, capture: ['FINGERPRINT'] },
  ],
  [{ deviceId: ID, staffId: ID, studentId: ID }, WHO],
  [{ deviceId: ID }, WHO],
  [
    { deviceId: ID, studentId: null, staffId: ID },
    ['studentId: Invalid input: expected string, received null'],
  ],
]);

/**
 * The second row names the same instant with an offset of +03:00 and is refused, because scan
 * times must be in UTC and end in Z.
 */
const scan = { templateRef: 'T-100', scannedAt: '2026-09-15T05:00:00Z' };
reads('scans', biometricScanBatchSchema, [
  [{ scans: [scan] }, { scans: [{ ...scan, direction: 'IN' }] }],
  [
    { scans: [{ ...scan, scannedAt: '2026-09-15T08:00:00+03:00' }] },
    ['scans.0.scannedAt: Invalid ISO datetime'],
  ],
]);

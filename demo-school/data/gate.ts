/*
 * Sets up a school's card and face readers, an empty list of enrolments, and the scans of any
 * given day. Scans are not stored: scansOn works them out from the staff, the classes and the
 * clock each time it is called, so the same day gives the same scans, and today's list grows as
 * time passes.
 */
import type { BiometricDevice } from '@/client/endpoints/attendance';
import { schoolClock } from '@/domain';
import { attendanceOf } from './attendance';
import { presentClasses } from './classes';
import { idOf } from './ids';
import { ago } from './moments';
import { fullName } from './people';
import { perSchool } from './perSchool';
import { pupilsOf } from './pupils';

export interface Enrolment {
  id: string;
  personId: string;
  pin: string;
  revoked: boolean;
  /** What the desk reader was told to take. */
  capture: ('FINGERPRINT' | 'FACE')[];
  /** How often somebody has asked since: each time it has come a step further. */
  asked: number;
}

/** The readers at the gates and on the desk, and whom they know. */
export const gateOf = perSchool(school => {
  const { records, now } = school;
  const device = (name: string, more: Partial<BiometricDevice>): BiometricDevice => ({
    id: idOf('reader', name),
    name,
    location: null,
    purpose: 'GATE',
    protocol: 'ZK_ADMS',
    kind: 'FACE',
    serial: null,
    keyHint: null,
    isActive: true,
    approvedAt: ago(now(), '60d 09:00'),
    awaitingApproval: false,
    isSilent: false,
    lastSeenAt: ago(now(), '1m'),
    lastIp: '196.188.10.4',
    firmware: 'Ver 8.0.4.3',
    pendingCommands: 0,
    ...more,
  });
  // Kept by itself because the scans below carry its name and location.
  const main = device('Main gate', { serial: 'CKPG201460123', location: 'By the office window' });
  const devices = [
    main,
    device('Back gate', {
      serial: 'CKPG201460177',
      approvedAt: null,
      awaitingApproval: true,
    }),
    device('Piassa gate', {
      protocol: 'KEY_PUSH',
      kind: 'CARD',
      keyHint: '7f3a',
      isSilent: true,
      lastSeenAt: ago(now(), '2d 16:40'),
      firmware: null,
    }),
    device('Desk reader', { serial: 'CKPG201460201', purpose: 'ENROLMENT', location: 'Registrar’s office' }),
  ];

  /** The first classes and some teachers scan; the others are marked in class. */
  const scansOn = (date: string) => {
    const clock = schoolClock(records.school.timezone, now());
    // The day is compared in the school's own time zone. Future days and days without school have
    // no scans.
    if (date > clock.date || !attendanceOf(school).isSchoolDay(date)) return [];
    const { name, location } = main;
    // The minute makes both the id and the time, so it must be used once a day. Minute 44 is 08:04
    // at +03:00.
    const scan = (minute: number, rest: object) => ({
      id: idOf('scan', `${date} ${minute}`),
      direction: 'IN',
      outcome: 'MATCHED',
      student: null,
      staff: null,
      device: { name, location },
      scannedAt: new Date(Date.parse(`${date}T07:20:00+03:00`) + minute * 60_000).toISOString(),
      ...rest,
    });
    // At most 32 pupils, who take minutes 10 to 41, between the staff at 0 to 3 and the unknown
    // face at 44.
    const pupils = presentClasses(records)
      .slice(0, 2)
      .flatMap(({ id }) => pupilsOf(records, id).slice(0, 16));
    // Listed by time, cut off at the present moment, then turned round so that the newest comes
    // first. At 07:32 four staff and three pupils have scanned.
    return [
      ...records.staff
        .slice(0, 4)
        .map((member, index) =>
          scan(index, { staff: { name: fullName(member), employeeNumber: member.employeeNumber } }),
        ),
      ...pupils.map((pupil, index) =>
        scan(10 + index, {
          student: { name: fullName(pupil), studentNumber: pupil.studentNumber },
          outcome: index % 11 === 7 ? 'DUPLICATE' : 'MATCHED',
        }),
      ),
      scan(44, { outcome: 'UNKNOWN' }),
    ]
      .filter(({ scannedAt }) => scannedAt <= now().toISOString())
      .reverse();
  };

  // Hands out device as well, so that a reader added later gets the same defaults.
  return { devices, device, scansOn, enrolments: [] as Enrolment[] };
});

/*
 * Manages the intakes for which families apply: listing, creating, changing and moving them to
 * another status. Stored intakes hold only capacities; the places offered and the totals are
 * worked out again for each answer from placesLeft and the applications. The change route uses
 * those same figures to refuse a capacity below what has been offered.
 */
import { randomUUID } from 'node:crypto';
import {
  admissionCycleStatusChangeSchema,
  createAdmissionCycleSchema,
  updateAdmissionCycleSchema,
} from '@/schemas';
import { change, find, refuse, type Area } from '../../area';
import { applicationsOf, type Intake } from '../../data/applications';

/** When families can apply, and for how many places. */
const intakes: Area = school => {
  const { records, get, post, patch } = school;
  const { intakes: all, applications, placesLeft } = applicationsOf(school);

  const describe = (intake: Intake) => {
    const seats = intake.seats.map(({ gradeLevelId, capacity }) => {
      const { id, name } = find(records.grades, gradeLevelId);
      const remaining = placesLeft(intake, gradeLevelId);
      // Derived, not stored: a capacity of 40 with 28 places left means 12 offered.
      const offered = capacity - remaining;
      // Seats have no id of their own, so one is joined from the intake and the grade. It stays
      // the same between requests.
      return { id: `${intake.id}-${id}`, gradeLevel: { id, name }, capacity, offered, remaining };
    });
    const sum = (part: 'offered' | 'capacity') => seats.reduce((total, seat) => total + seat[part], 0);
    return {
      ...intake,
      academicYear: { label: find(records.years, intake.academicYearId).label },
      seats,
      totals: {
        applications: applications.filter(
          ({ cycleId, status }) => cycleId === intake.id && status !== 'DRAFT',
        ).length,
        offered: sum('offered'),
        capacity: sum('capacity'),
      },
    };
  };

  get('/admissions/cycles', { can: 'admission:view' }, () => ({ items: all.map(describe) }));

  post(
    '/admissions/cycles',
    { can: ['admission:manage', 'FULL'], body: createAdmissionCycleSchema },
    ({ body }) => {
      // The two fields renamed to underscores are taken out so that they do not end up on the
      // stored intake. A missing branch becomes null.
      const { totalSeats: _, feeRequiredBeforeReview: __, branchId = null, ...given } = body;
      // The result is not used: the lookup is there to stop on an unknown year before the intake
      // is stored.
      find(records.years, given.academicYearId, 'year');
      const intake: Intake = { ...given, branchId, id: randomUUID(), status: 'DRAFT' };
      // Put in front, so the newest intake is listed first.
      all.unshift(intake);
      return describe(intake);
    },
  );

  patch(
    '/admissions/cycles/:id',
    { can: ['admission:manage', 'FULL'], body: updateAdmissionCycleSchema },
    ({ params, body }) => {
      const intake = find(all, params.id, 'intake');
      for (const { gradeLevel, offered } of describe(intake).seats) {
        const seat = body.seats?.find(({ gradeLevelId }) => gradeLevelId === gradeLevel.id);
        // A grade missing from the new seats counts as capacity 0, so it can be dropped only when
        // nothing in it has been offered. With 12 offered, 10 is refused and 12 passes. A body
        // without seats skips the test.
        if (body.seats && (seat?.capacity ?? 0) < offered) {
          refuse('CONFLICT', `${offered} places in ${gradeLevel.name} have been offered already.`);
        }
      }
      // Runs only after the loop has passed every grade, so a refusal leaves the intake as it was.
      return describe(change(intake, body));
    },
  );

  post(
    '/admissions/cycles/:id/status',
    { can: ['admission:manage', 'FULL'], reason: true, body: admissionCycleStatusChangeSchema },
    ({ params, body }) => {
      const intake = find(all, params.id, 'intake');
      if (intake.status === body.status) refuse('CONFLICT', 'Somebody has done this already.');
      intake.status = body.status;
      return describe(intake);
    },
  );
};

export default intakes;

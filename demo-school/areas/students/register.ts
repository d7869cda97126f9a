/*
 * Serves the pupil register: searching it, opening one pupil with contacts and history, enrolling,
 * editing, issuing a login and withdrawing. The reading routes start from the pupils that
 * `pupilsFor` grants the account, while the writing routes look in all records and depend on the
 * permission in their options. A pupil record carries its own enrolment, year group and class, and
 * `summarise` reshapes it into the nested form that the list, the detail page and the edit route
 * send back.
 */
import {
  enrollStudentSchema,
  issueStudentLoginSchema,
  studentQuerySchema,
  updateStudentSchema,
  withdrawStudentSchema,
} from '@/schemas';
import { change, find, matches, pageOf, refuse, type Area } from '../../area';
import { accountIdOf, issueLogin } from '../../data/accounts';
import { pupilsFor, yearsOf } from '../../data/classes';
import { enrol } from '../../data/enrolment';
import { filesOf } from '../../data/files';
import { ago } from '../../data/moments';
import { fullName } from '../../data/people';
import { promotionOf } from '../../data/promotion';
import type { Pupil } from '../../data/pupils';
import { activeYear } from '../../data/years';

/** The register of the pupils: who they are, where they are placed, and who comes and goes. */
const register: Area = school => {
  const { records, now, get, post, patch } = school;
  const files = filesOf(school);
  const pupilWith = (id: string) => find(records.pupils, id, 'pupil');
  // Gives `undefined` for a pupil without a class instead of refusing, because being unplaced is a
  // normal state; callers have to allow for it.
  const sectionOf = ({ sectionId }: Pupil) => records.sections.find(({ id }) => id === sectionId);
  const nameOnly = ({ id, name }: { id: string; name: string }) => ({ id, name });

  // The pupil holds a single current enrolment, so `enrollments` has exactly one entry. The year
  // group has to exist, whereas the class may be missing.
  const summarise = (pupil: Pupil) => {
    const section = sectionOf(pupil);
    const { id, firstName, middleName, lastName, amharicName, studentNumber } = pupil;
    const { gender, photoUrl, status, hasSpecialNeeds } = pupil;
    return {
      ...{ id, firstName, middleName, lastName, fullNameAmharic: amharicName, studentNumber },
      ...{ gender, photoUrl, status, hasSpecialNeeds },
      enrollments: [
        {
          id: pupil.enrolmentId,
          section: section && nameOnly(section),
          gradeLevel: nameOnly(find(records.grades, pupil.gradeId)),
          stream: null,
        },
      ],
    };
  };

  // The filters only narrow what the account may see, and a filter that was not sent lets every
  // pupil through. Paging comes last, so it counts the matches and not the whole register.
  get('/students', { can: 'student:view', query: studentQuerySchema }, ({ account, query }) =>
    pageOf(
      pupilsFor(records, account)
        .filter(
          pupil =>
            (!query.sectionId || pupil.sectionId === query.sectionId) &&
            (!query.gradeLevelId || pupil.gradeId === query.gradeLevelId) &&
            (!query.status || pupil.status === query.status) &&
            matches(query.search, fullName(pupil), pupil.amharicName, pupil.studentNumber),
        )
        .map(summarise),
      query,
    ),
  );

  get('/students/:id', { can: 'student:view' }, ({ account, params }) => {
    // Searching the account's own pupils instead of all records makes a pupil out of its reach
    // look the same as an unknown id.
    const pupil = find(pupilsFor(records, account), params.id, 'pupil');
    // An account belongs to the pupil when its `personId` is the pupil's id. The last sign-in is
    // not recorded: it is null while an issued password is still on the account, and otherwise
    // worked out from the present time.
    const login = records.accounts.find(({ personId }) => personId === pupil.id);
    const { dateOfBirth, bloodGroup, admittedOn, address, admissionType } = pupil;
    return {
      ...summarise(pupil),
      ...{ dateOfBirth, bloodGroup, admittedOn, address, admissionType, nationality: 'ET' },
      login: login
        ? {
            hasLogin: true,
            active: true,
            lastSignedInAt: login.issuedPassword ? null : ago(now(), '2d 17:40'),
            email: null,
            passwordChanged: login.password !== login.issuedPassword,
          }
        : { hasLogin: false, active: false, passwordChanged: false },
    };
  });

  // The order of `guardianIds` has a meaning: the first guardian is the primary contact, so
  // reordering the list changes who that is.
  get('/students/:id/contacts', { can: 'student:view' }, ({ account, params }) => ({
    contacts: find(pupilsFor(records, account), params.id, 'pupil').guardianIds.map((guardianId, place) => {
      const guardian = find(records.guardians, guardianId);
      const { id, phone, email, relation } = guardian;
      return {
        ...{ id, phone, email, relationship: relation, name: fullName(guardian) },
        isPrimary: place === 0,
        isEmergencyContact: true,
      };
    }),
  }));

  get('/students/:id/history', { can: 'student:view' }, ({ account, params }) => {
    const pupil = find(pupilsFor(records, account), params.id, 'pupil');
    const grade = find(records.grades, pupil.gradeId);
    // Past years are worked out, not stored, by going down one year group per step back. A pupil
    // now in sequence 5 was in sequence 3 two steps ago, shown as class `3A`. This needs `yearsOf`
    // to start with the current year and go backwards. Years that ended before the admission, or
    // for which no lower year group exists, are left out.
    const items = yearsOf(records, pupil).flatMap((year, yearsAgo) => {
      const then = records.grades.find(({ sequence }) => sequence === grade.sequence - yearsAgo);
      if (!then || pupil.admittedOn > year.endsOn) return [];
      // An outcome on record wins; without one a past year counts as promoted and the current year
      // stays open. `parseInt` reads just the leading digits of the label, so `2016/17` gives
      // 2016.
      return {
        id: `${pupil.enrolmentId}-${yearsAgo}`,
        academicYear: year.label,
        ethiopianYear: Number.parseInt(year.label, 10),
        gradeLevel: then.name,
        section: yearsAgo ? `${then.sequence}A` : sectionOf(pupil)?.name,
        status: yearsAgo ? 'COMPLETED' : pupil.status,
        outcome: promotionOf(school).outcomeOf(pupil, year.id) ?? (yearsAgo ? 'PROMOTED' : null),
      };
    });
    return { items };
  });

  post('/students', { can: ['student:create', 'FULL'], body: enrollStudentSchema }, ({ body }) => {
    // The year, the class and its campus are checked before `enrol` runs, so a refusal here leaves
    // no half-enrolled pupil.
    if (!activeYear(records)) refuse('CONFLICT', 'No academic year is current.');
    const section = body.sectionId ? find(records.sections, body.sectionId, 'class') : undefined;
    if (section && section.campusId !== body.branchId) {
      refuse('VALIDATION_FAILED', `${section.name} is on another campus.`);
    }
    const { fullNameAmharic, dateOfBirth, bloodGroup, address, ...child } = body.student;
    // The year group is looked up while the arguments are built, so an unknown one also stops the
    // request before `enrol` starts. The birth date keeps its first ten characters, the day in UTC
    // without the time.
    const pupil = enrol(
      school,
      {
        ...child,
        amharicName: fullNameAmharic ?? '',
        dateOfBirth: dateOfBirth.toISOString().slice(0, 10),
        gradeId: find(records.grades, body.gradeLevelId, 'year group').id,
        sectionId: section?.id ?? '',
        bloodGroup: bloodGroup ?? null,
        address: address ?? null,
      },
      body.guardians.map(({ relationship, ...guardian }) => ({
        ...guardian,
        relation: relationship,
        gender: ['MOTHER', 'AUNT'].includes(relationship) ? 'FEMALE' : 'MALE',
      })),
    );
    // Counted after enrolling, so the new pupil is included. A full class only brings a warning
    // here: the 31st pupil in a class of 30 is enrolled all the same. Without a class the count is
    // 0, as pupils lacking one are not matched with each other.
    const count = records.pupils.filter(({ sectionId }) => sectionId && sectionId === section?.id).length;
    return {
      studentId: pupil.id,
      studentNumber: pupil.studentNumber,
      sectionName: section?.name,
      warnings:
        section && count > section.capacity
          ? [`${section.name} is now over its ${section.capacity} places.`]
          : [],
      loginPassword: body.createLogin
        ? issueLogin(records, pupil, { role: 'STUDENT', name: pupil.studentNumber })
        : undefined,
    };
  });

  patch(
    '/students/:id',
    { can: ['student:update', 'FULL'], body: updateStudentSchema },
    ({ params, body }) => {
      // These three fields need converting and are passed on only when sent, so leaving one out
      // does not wipe it. A name sent as null is stored as an empty text.
      const { dateOfBirth, fullNameAmharic, middleName, ...rest } = body;
      change(pupilWith(params.id), {
        ...rest,
        ...(dateOfBirth && { dateOfBirth: dateOfBirth.toISOString().slice(0, 10) }),
        ...(fullNameAmharic !== undefined && { amharicName: fullNameAmharic ?? '' }),
        ...(middleName !== undefined && { middleName: middleName ?? '' }),
      });
      return summarise(pupilWith(params.id));
    },
  );

  post('/students/:id/photo', { can: ['student:update', 'FULL'] }, ({ params, form }) => {
    const file = files.receive(form);
    const photoUrl = files.addressOf(files.keep(file.name, file));
    pupilWith(params.id).photoUrl = photoUrl;
    return { photoUrl };
  });

  post(
    '/students/:id/login',
    { can: ['student:manage', 'FULL'], body: issueStudentLoginSchema },
    ({ params, body }) => {
      const pupil = pupilWith(params.id);
      // Has to be read before `issueLogin` runs; afterwards the pupil would have an account in any
      // case and a first login would be reported as a reissue.
      const reissued = !!accountIdOf(records, pupil.id);
      const name = pupil.studentNumber;
      return { reissued, password: issueLogin(records, pupil, { role: 'STUDENT', name, email: body.email }) };
    },
  );

  post(
    '/students/enrollments/:id/withdraw',
    { can: ['student:manage', 'FULL'], reason: true, body: withdrawStudentSchema },
    ({ params }) => {
      const pupil =
        records.pupils.find(({ enrolmentId }) => enrolmentId === params.id) ??
        refuse('NOT_FOUND', 'There is no such enrolment.');
      // Withdrawing twice is refused. Only the status changes, so the record and its enrolment id
      // remain and the pupil can still be looked up.
      if (pupil.status !== 'ACTIVE') refuse('CONFLICT', 'This pupil is not on the roll any more.');
      pupil.status = 'WITHDRAWN';
    },
  );
};

export default register;

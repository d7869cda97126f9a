import { idOf } from './ids';
import { BOYS, GIRLS, type Name } from './names';
import type { Account, Guardian, Person, Pupil, Records, StaffMember } from './records';
import { CAMPUSES, GRADES, SCHOOL, SUBJECTS, sectionPlan, yearsAround } from './school';

/** Every account of the demo school has this password. */
export const DEMO_PASSWORD = 'Selam-2026';

const FAMILIES = 230;

const pick = (names: readonly Name[], number: number): Name => names[number % names.length];

function person(id: string, gender: Person['gender'], first: Name, father: Name, grandfather: Name): Person {
  return {
    id,
    firstName: first[0],
    middleName: father[0],
    lastName: grandfather[0],
    amharicName: `${first[1]} ${father[1]} ${grandfather[1]}`,
    gender,
  };
}

const phoneOf = (number: number) => `+2519${String(11_000_000 + number).padStart(8, '0')}`;

export const fullName = (of: Person) => `${of.firstName} ${of.middleName} ${of.lastName}`;

/** A father and a mother for every family; their numbers are 2n and 2n + 1. */
function makeGuardians(): Guardian[] {
  return Array.from({ length: FAMILIES * 2 }, (_, index) => {
    const family = Math.floor(index / 2);
    const isFather = index % 2 === 0;
    const id = idOf('guardian', index + 1);
    const base = isFather
      ? person(
          id,
          'MALE',
          pick(BOYS, family * 5 + 2),
          pick(BOYS, family * 11 + 7),
          pick(BOYS, family * 3 + 1),
        )
      : person(
          id,
          'FEMALE',
          pick(GIRLS, family * 7 + 3),
          pick(BOYS, family * 13 + 4),
          pick(BOYS, family * 5 + 9),
        );
    return { ...base, phone: phoneOf(index), relation: isFather ? 'FATHER' : 'MOTHER' };
  });
}

function makePupils(guardians: Guardian[], firstYear: number): Pupil[] {
  const places = sectionPlan().flatMap(section => Array.from({ length: section.size }, () => section));
  return places.map((section, index) => {
    const family = index % FAMILIES;
    const [father, mother] = guardians.slice(family * 2, family * 2 + 2);
    const isGirl = (index * 7 + Math.floor(index / 3)) % 2 === 0;
    const grade = GRADES.find(level => level.id === section.gradeId)!.sequence;
    const born = new Date(Date.UTC(firstYear - grade - 6, (index * 5) % 12, ((index * 11) % 28) + 1));
    const amharicFather = father.amharicName.split(' ');
    return {
      ...person(
        idOf('pupil', index + 1),
        isGirl ? 'FEMALE' : 'MALE',
        pick(isGirl ? GIRLS : BOYS, index * 3 + Math.floor(index / 30)),
        [father.firstName, amharicFather[0]],
        [father.middleName, amharicFather[1]],
      ),
      enrolmentId: idOf('enrolment', index + 1),
      studentNumber: `SEL-${String(index + 1).padStart(4, '0')}`,
      dateOfBirth: born.toISOString().slice(0, 10),
      sectionId: section.id,
      guardianIds: [father.id, mother.id],
      photoUrl: null,
    };
  });
}

/** The office: one person for each role that is not taken by teaching. The order fixes their ids. */
const OFFICE: readonly [role: string, jobTitle: string, campus: number | null][] = [
  ['SCHOOL_OWNER', 'Owner', null],
  ['SCHOOL_ADMIN', 'School administrator', null],
  ['BRANCH_ADMIN', 'Campus administrator', 0],
  ['PRINCIPAL', 'Principal', 0],
  ['VICE_PRINCIPAL', 'Vice principal', 0],
  ['ACADEMIC_COORDINATOR', 'Academic coordinator', 0],
  ['DEPARTMENT_HEAD', 'Head of mathematics', 0],
  ['REGISTRAR', 'Registrar', null],
  ['FINANCE_OFFICER', 'Finance officer', 0],
  ['HR_MANAGER', 'Human resources', null],
  ['LIBRARIAN', 'Librarian', 0],
  ['NURSE', 'School nurse', 0],
  ['COUNSELOR', 'Counsellor', 0],
  ['TRANSPORT_MANAGER', 'Transport', null],
  ['HOSTEL_WARDEN', 'Hostel warden', 0],
  ['INVENTORY_OFFICER', 'Stores', 0],
  ['IT_ADMIN', 'IT administrator', null],
  ['CMS_EDITOR', 'Communications', null],
  ['ALUMNI_COORDINATOR', 'Alumni office', null],
];

const TEACHERS = 30;

function makeStaff(): StaffMember[] {
  return Array.from({ length: OFFICE.length + TEACHERS }, (_, index) => {
    const isWoman = index % 2 === 1;
    const office = OFFICE[index];
    return {
      ...person(
        idOf('staff', index + 1),
        isWoman ? 'FEMALE' : 'MALE',
        pick(isWoman ? GIRLS : BOYS, index * 5 + 11),
        pick(BOYS, index * 7 + 3),
        pick(BOYS, index * 3 + 17),
      ),
      employeeNumber: `EMP-${String(index + 1).padStart(3, '0')}`,
      jobTitle: office?.[1] ?? 'Teacher',
      campusId: CAMPUSES[office?.[2] ?? (index % 6 === 5 ? 1 : 0)].id,
      phone: phoneOf(5000 + index),
    };
  });
}

const emailOf = (name: string) => `${name.toLowerCase().replaceAll('_', '.')}@selam.example`;

type NewAccount = Pick<Account, 'email' | 'phone' | 'roles' | 'displayName'> & Partial<Account>;

export const addAccount = (accounts: Account[], account: NewAccount) =>
  accounts.push({
    id: idOf('account', accounts.length + 1),
    password: DEMO_PASSWORD,
    permissionOverrides: {},
    locale: null,
    campusId: null,
    avatarUrl: null,
    profileSetupRequired: false,
    twoStepCode: null,
    recoveryCodes: [],
    isPlatformUser: false,
    personId: null,
    ...account,
  });

function makeAccounts(staff: StaffMember[], guardians: Guardian[], pupils: Pupil[]): Account[] {
  const accounts: Account[] = [];
  const add = (account: NewAccount) => addAccount(accounts, account);

  staff.forEach((member, index) => {
    const [role, , campus] = OFFICE[index] ?? ['TEACHER', '', 0];
    // The first teacher is the one people sign in as; the others have their number in the address.
    const name = index > OFFICE.length ? `teacher${index - OFFICE.length + 1}` : role;
    add({
      email: emailOf(name),
      phone: member.phone,
      roles: [role],
      displayName: `${member.firstName} ${member.middleName}`,
      campusId: campus === null ? null : member.campusId,
      ...(role === 'IT_ADMIN' && { twoStepCode: '123456', recoveryCodes: ['a1b2-c3d4', 'e5f6-0718'] }),
      personId: member.id,
    });
  });
  guardians.forEach((guardian, index) => {
    // The mother of the first family is the parent people sign in as, the mother of the second is new here.
    const name = index === 1 ? 'parent' : index === 3 ? 'new.parent' : `guardian${index + 1}`;
    add({
      email: emailOf(name),
      phone: guardian.phone,
      roles: ['PARENT'],
      displayName: `${guardian.firstName} ${guardian.middleName}`,
      profileSetupRequired: index === 3,
      personId: guardian.id,
    });
  });
  pupils.forEach((pupil, index) => {
    add({
      // The eldest child of the first family.
      email: emailOf(index === FAMILIES * 2 ? 'student' : pupil.studentNumber),
      phone: '',
      roles: ['STUDENT'],
      displayName: `${pupil.firstName} ${pupil.middleName}`,
      personId: pupil.id,
    });
  });
  const outsiders: [role: string, displayName: string][] = [
    ['ALUMNI', 'Tigist Haile'],
    ['TUTOR', 'Kaleb Girma'],
    ['FAMILY', 'Senait Dawit'],
    ['PLATFORM_SUPER_ADMIN', 'Ruth Solomon'],
    ['PLATFORM_SUPPORT_AGENT', 'Yonas Tadesse'],
    ['PLATFORM_FINANCE_MANAGER', 'Marta Bekele'],
    ['PLATFORM_DEVOPS', 'Henok Alemu'],
  ];
  outsiders.forEach(([role, displayName], index) =>
    add({
      email: emailOf(role),
      phone: phoneOf(9000 + index),
      roles: [role],
      displayName,
      isPlatformUser: role.startsWith('PLATFORM_'),
    }),
  );
  // One person, two accounts: a teacher whose own children are at the school.
  const teacher = staff[OFFICE.length + 1];
  const children = guardians[10];
  accounts.find(account => account.personId === children.id)!.phone = teacher.phone;
  return accounts;
}

/** A whole school, the same at every start but for its dates. */
export function makeRecords(now: Date): Records {
  const years = yearsAround(now);
  const guardians = makeGuardians();
  const pupils = makePupils(guardians, Number(years[0].startsOn.slice(0, 4)));
  const staff = makeStaff();
  const teachers = staff.slice(OFFICE.length);
  const sections = sectionPlan().map(({ size: _, ...section }, index, all) => ({
    ...section,
    // The teacher people sign in as has the full class.
    classTeacherId:
      teachers[(index - all.findIndex(({ name }) => name === '9A') + all.length) % all.length].id,
  }));
  const teaching = sections.flatMap(section => {
    const grade = GRADES.find(level => level.id === section.gradeId)!.sequence;
    return SUBJECTS.filter(subject => subject.fromGrade <= grade && grade <= subject.toGrade).map(
      subject => ({
        sectionId: section.id,
        subjectId: subject.id,
        staffId: subjectTeacher(subject.code, grade, teachers).id,
      }),
    );
  });
  return {
    school: { ...SCHOOL },
    campuses: structuredClone([...CAMPUSES]),
    years,
    grades: structuredClone([...GRADES]),
    subjects: structuredClone([...SUBJECTS]),
    sections,
    pupils,
    guardians,
    staff,
    teaching,
    accounts: makeAccounts(staff, guardians, pupils),
  };
}

/** Two teachers a subject, one for the lower and one for the upper grades; the first of all has upper mathematics. */
function subjectTeacher(code: string, grade: number, teachers: StaffMember[]): StaffMember {
  if (code === 'MAT' && grade >= 9) return teachers[0];
  const subject = SUBJECTS.findIndex(entry => entry.code === code);
  return teachers[1 + ((subject * 2 + (grade >= 7 ? 1 : 0)) % (teachers.length - 1))];
}

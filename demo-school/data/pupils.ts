import type { GuardianRelationship } from '@/domain';
import { refuse } from '../area';
import type { Account } from './accounts';
import type { Section } from './classes';
import { idOf } from './ids';
import { BOYS, GIRLS } from './names';
import { makePerson, phoneOf, pick, type Person } from './people';
import type { Records } from './records';
import type { GradeLevel } from './subjects';

export interface Pupil extends Person {
  enrolmentId: string;
  studentNumber: string;
  /** Those who have left keep their last class, but stand in none of its lists. */
  status: 'ACTIVE' | 'GRADUATED' | 'TRANSFERRED_OUT' | 'WITHDRAWN' | 'SUSPENDED';
  dateOfBirth: string;
  gradeId: string;
  /** Empty while the child waits for a class. */
  sectionId: string;
  /** In the order in which the school rings them. */
  guardianIds: string[];
  photoUrl: string | null;
  admittedOn: string;
  admissionType: string;
  hasSpecialNeeds: boolean;
  bloodGroup: string | null;
  address: string | null;
}

export interface Guardian extends Person {
  phone: string;
  email: string | null;
  relation: GuardianRelationship;
}

/** Most of them have several children at the school. */
export const FAMILIES = 230;

/** A father and a mother for every family; their numbers are 2n and 2n + 1. */
export function makeGuardians(): Guardian[] {
  return Array.from({ length: FAMILIES * 2 }, (_, index) => {
    const family = Math.floor(index / 2);
    const isFather = index % 2 === 0;
    const id = idOf('guardian', index + 1);
    const base = isFather
      ? makePerson(
          id,
          'MALE',
          pick(BOYS, family * 5 + 2),
          pick(BOYS, family * 11 + 7),
          pick(BOYS, family * 3 + 1),
        )
      : makePerson(
          id,
          'FEMALE',
          pick(GIRLS, family * 7 + 3),
          pick(BOYS, family * 13 + 4),
          pick(BOYS, family * 5 + 9),
        );
    return { ...base, phone: phoneOf(index), email: null, relation: isFather ? 'FATHER' : 'MOTHER' };
  });
}

/** Who has left the school or may not come at present, by class. */
const FORMER: readonly [className: string, status: Pupil['status']][] = [
  ['9A', 'TRANSFERRED_OUT'],
  ['9A', 'SUSPENDED'],
  ['9A', 'WITHDRAWN'],
  ['4A', 'WITHDRAWN'],
  ['12A', 'GRADUATED'],
  ['12A', 'GRADUATED'],
];

/** Children who have been admitted and wait for a class, by the class whose year group they are in. */
const WAITING: readonly [className: string, count: number][] = [
  ['2A', 27],
  ['9A', 4],
];

const BLOOD_GROUPS = ['O+', 'A+', null, 'B+', 'O+', 'AB+', 'A-'];
const QUARTERS = ['Bole', 'Yeka', 'Kirkos', 'Lideta', 'Arada'];

/** Grade 9 is full, the other classes have some room. */
export function makePupils(
  guardians: Guardian[],
  sections: Section[],
  grades: GradeLevel[],
  firstYear: number,
): Pupil[] {
  const places = sections.flatMap(section => {
    const grade = grades.find(({ id }) => id === section.gradeId)!.sequence;
    const place = { section, grade, status: 'ACTIVE' as Pupil['status'] };
    return Array.from({ length: grade === 9 ? 60 : 36 }, () => place);
  });
  const waiting = WAITING.flatMap(([className, count]) => {
    const place = places.find(({ section }) => section.name === className)!;
    return Array.from({ length: count }, () => ({ ...place, waits: true }));
  });
  const former = FORMER.map(([className, status]) => {
    const section = sections.find(({ name }) => name === className)!;
    return { section, grade: Number.parseInt(className, 10), status };
  });
  return [...places, ...former, ...waiting].map(({ section, grade, status, ...place }, index) => {
    const family = index % FAMILIES;
    const [father, mother] = guardians.slice(family * 2, family * 2 + 2);
    const isGirl = (index * 7 + Math.floor(index / 3)) % 2 === 0;
    const born = new Date(Date.UTC(firstYear - grade - 6, (index * 5) % 12, ((index * 11) % 28) + 1));
    const amharicFather = father.amharicName.split(' ');
    return {
      enrolmentId: idOf('enrolment', index + 1),
      studentNumber: `SEL-${String(index + 1).padStart(4, '0')}`,
      status,
      dateOfBirth: born.toISOString().slice(0, 10),
      gradeId: section.gradeId,
      sectionId: 'waits' in place ? '' : section.id,
      guardianIds: [father.id, mother.id],
      photoUrl: null,
      admittedOn: `${firstYear - (index % Math.min(grade, 4))}-09-0${1 + (index % 9)}`,
      admissionType: 'REGULAR',
      hasSpecialNeeds: index % 43 === 11,
      bloodGroup: BLOOD_GROUPS[index % BLOOD_GROUPS.length],
      address: `${QUARTERS[family % QUARTERS.length]}, Addis Ababa`,
      // At the end: a copy that so much is added to takes ten times as long.
      ...makePerson(
        idOf('pupil', index + 1),
        isGirl ? 'FEMALE' : 'MALE',
        pick(isGirl ? GIRLS : BOYS, index * 3 + Math.floor(index / 30)),
        [father.firstName, amharicFather[0]],
        [father.middleName, amharicFather[1]],
      ),
    };
  });
}

/** The pupils of a class in the order of its register. */
export const pupilsOf = (records: Records, sectionId: string) =>
  records.pupils.filter(pupil => pupil.sectionId === sectionId && pupil.status === 'ACTIVE');

/** The children of a guardian, the youngest first; a pupil stands for themselves. */
export const childrenOf = (records: Records, { personId }: Account) =>
  records.pupils.filter(({ id, guardianIds }) => id === personId || guardianIds.includes(personId ?? ''));

/** One of them, by its id. */
export const childOf = (records: Records, account: Account, id: string): Pupil =>
  childrenOf(records, account).find(child => child.id === id) ??
  refuse('FORBIDDEN', 'This child is not linked to your account.');

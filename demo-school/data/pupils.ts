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
  dateOfBirth: string;
  sectionId: string;
  guardianIds: string[];
  photoUrl: string | null;
}

export interface Guardian extends Person {
  phone: string;
  relation: 'FATHER' | 'MOTHER';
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
    return { ...base, phone: phoneOf(index), relation: isFather ? 'FATHER' : 'MOTHER' };
  });
}

/** Grade 9 is full, the other classes have some room. */
export function makePupils(
  guardians: Guardian[],
  sections: Section[],
  grades: GradeLevel[],
  firstYear: number,
): Pupil[] {
  const places = sections.flatMap(section => {
    const grade = grades.find(({ id }) => id === section.gradeId)!.sequence;
    return Array.from({ length: grade === 9 ? 60 : 36 }, () => ({ sectionId: section.id, grade }));
  });
  return places.map(({ sectionId, grade }, index) => {
    const family = index % FAMILIES;
    const [father, mother] = guardians.slice(family * 2, family * 2 + 2);
    const isGirl = (index * 7 + Math.floor(index / 3)) % 2 === 0;
    const born = new Date(Date.UTC(firstYear - grade - 6, (index * 5) % 12, ((index * 11) % 28) + 1));
    const amharicFather = father.amharicName.split(' ');
    return {
      ...makePerson(
        idOf('pupil', index + 1),
        isGirl ? 'FEMALE' : 'MALE',
        pick(isGirl ? GIRLS : BOYS, index * 3 + Math.floor(index / 30)),
        [father.firstName, amharicFather[0]],
        [father.middleName, amharicFather[1]],
      ),
      enrolmentId: idOf('enrolment', index + 1),
      studentNumber: `SEL-${String(index + 1).padStart(4, '0')}`,
      dateOfBirth: born.toISOString().slice(0, 10),
      sectionId,
      guardianIds: [father.id, mother.id],
      photoUrl: null,
    };
  });
}

/** The pupils of a class in the order of its register. */
export const pupilsOf = (records: Records, sectionId: string) =>
  records.pupils.filter(pupil => pupil.sectionId === sectionId);

/** The children of a guardian, the youngest first; a pupil stands for themselves. */
export const childrenOf = (records: Records, { personId }: Account) =>
  records.pupils.filter(({ id, guardianIds }) => id === personId || guardianIds.includes(personId ?? ''));

import { randomUUID } from 'node:crypto';
import type { School } from '../area';
import { accountIdOf, issueLogin } from './accounts';
import { daysAfter } from './moments';
import type { Person } from './people';
import { nextNumber } from '../area';
import type { Guardian, Pupil } from './pupils';

type Names = Pick<Person, 'firstName' | 'lastName' | 'gender'> &
  Partial<Pick<Person, 'middleName' | 'amharicName'>>;
type NewChild = Names &
  Pick<Pupil, 'dateOfBirth' | 'gradeId'> &
  Partial<
    Pick<Pupil, 'sectionId' | 'hasSpecialNeeds' | 'bloodGroup' | 'address' | 'admittedOn' | 'admissionType'>
  >;
type NewGuardian = Names & Pick<Guardian, 'phone' | 'relation'> & { email?: string | null };

/**
 * Takes a child into the school. A guardian whom the school knows by their phone number stays the same person, so
 * that brothers and sisters stand together in their family's app.
 */
export function enrol(school: School, child: NewChild, guardians: NewGuardian[]): Pupil {
  const { records, now } = school;
  const pupil: Pupil = {
    id: randomUUID(),
    enrolmentId: randomUUID(),
    studentNumber: nextNumber(
      'SEL',
      records.pupils.map(({ studentNumber }) => studentNumber),
    ),
    status: 'ACTIVE',
    middleName: '',
    amharicName: '',
    sectionId: '',
    guardianIds: guardians.map(guardian => guardianFrom(records.guardians, guardian).id),
    photoUrl: null,
    admittedOn: daysAfter(now(), 0),
    admissionType: 'REGULAR',
    hasSpecialNeeds: false,
    bloodGroup: null,
    address: null,
    ...child,
  };
  records.pupils.push(pupil);
  return pupil;
}

function guardianFrom(guardians: Guardian[], { email = null, ...guardian }: NewGuardian): Guardian {
  const known = guardians.find(({ phone }) => phone === guardian.phone);
  if (known) return known;
  const added = { id: randomUUID(), middleName: '', amharicName: '', email, ...guardian };
  guardians.push(added);
  return added;
}

/** Gives the guardians of a child their logins, those who have none yet. */
export function welcomeGuardians({ records }: School, { guardianIds }: Pupil) {
  for (const guardian of records.guardians.filter(({ id }) => guardianIds.includes(id))) {
    if (accountIdOf(records, guardian.id)) continue;
    issueLogin(records, guardian, {
      role: 'PARENT',
      name: `guardian-${guardian.phone.slice(1)}`,
      ...guardian,
    });
  }
}

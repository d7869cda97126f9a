/*
 * Works out the address book of one account, with a role text and a group for each person in it.
 * An account whose person is on the staff list gets colleagues, then guardians, then pupils of its
 * classes; any other account is treated as family and gets staff, and for pupils also their grade.
 * Each part is sorted by name on its own, so the parts keep their order.
 */
import { humanise } from '@/ui/words';
import { accountIdOf, type Account } from './accounts';
import { classesOf } from './classes';
import { childrenOf, type Pupil } from './pupils';
import type { Records } from './records';
import type { StaffMember } from './staff';

export interface Correspondent {
  userId: string;
  name: string;
  role: string;
  group: 'DEPARTMENT' | 'STAFF' | 'FAMILY' | 'CLASSMATE';
}

/**
 * Whom somebody may write to. Staff write to each other and to the pupils and families of their classes,
 * families and pupils to the office and their teachers, pupils also to their own grade.
 */
export function correspondentsOf(records: Records, account: Account): Correspondent[] {
  const { pupils, guardians, sections, staff, teaching, accounts } = records;
  const names = new Map(accounts.map(({ id, displayName }) => [id, displayName]));
  /** Nobody can write to those who have no login. */
  const entry = (personId: string, role: string, group: Correspondent['group']): Correspondent[] => {
    // Giving back a list of one or none lets flatMap drop people without a login.
    const userId = accountIdOf(records, personId);
    return userId ? [{ userId, name: names.get(userId)!, role, group }] : [];
  };
  const classOf = (pupil: Pupil) => sections.find(({ id }) => id === pupil.sectionId)!;
  // Names each subject once, however many classes it is taught in. Without sectionIds it covers
  // all the person's lessons.
  const subjectsOf = (staffId: string, sectionIds?: Set<string>) => {
    const taught = teaching.filter(
      lesson => lesson.staffId === staffId && (!sectionIds || sectionIds.has(lesson.sectionId)),
    );
    return [
      ...new Set(taught.map(({ subjectId }) => records.subjects.find(({ id }) => id === subjectId)!.name)),
    ];
  };
  // Also takes out the account itself, so nobody finds themselves in the list.
  const sorted = (list: Correspondent[]) =>
    list.filter(({ userId }) => userId !== account.id).sort((a, b) => (a.name < b.name ? -1 : 1));

  const me = staff.find(({ id }) => id === account.personId);
  if (me) {
    // The head of mathematics is placed by job title, not by lessons. Colleagues who share a
    // subject form the DEPARTMENT; for somebody without subjects everyone is STAFF.
    const departmentOf = ({ id, jobTitle }: StaffMember) =>
      jobTitle === 'Head of mathematics' ? ['Mathematics'] : subjectsOf(id);
    const mine = new Set(departmentOf(me));
    const classes = new Set(classesOf(records, account).map(({ id }) => id));
    const taught = pupils.filter(({ sectionId }) => classes.has(sectionId));
    return [
      ...sorted(
        staff.flatMap(colleague =>
          entry(
            colleague.id,
            colleague.jobTitle,
            departmentOf(colleague).some(subject => mine.has(subject)) ? 'DEPARTMENT' : 'STAFF',
          ),
        ),
      ),
      ...sorted(
        guardians.flatMap(guardian => {
          const children = taught.filter(({ guardianIds }) => guardianIds.includes(guardian.id));
          if (!children.length) return [];
          // Names only the children in the reader's classes, joined as in "Solomon, 9A and Senait,
          // 3A".
          const of = children.map(child => `${child.firstName}, ${classOf(child).name}`).join(' and ');
          return entry(guardian.id, `${humanise(guardian.relation)} of ${of}`, 'FAMILY');
        }),
      ),
      ...sorted(taught.flatMap(pupil => entry(pupil.id, `Pupil, ${classOf(pupil).name}`, 'FAMILY'))),
    ];
  }

  const children = childrenOf(records, account);
  const classes = new Set(children.map(({ sectionId }) => sectionId));
  const grades = new Set(children.map(({ gradeId }) => gradeId));
  return [
    ...sorted(
      staff.flatMap(member => {
        // Everyone who isn't a teacher is listed. A teacher needs a tie to one of the children's
        // classes, by leading it or teaching in it, and the role lists those ties: "Class teacher
        // of 9A, Mathematics".
        if (member.jobTitle !== 'Teacher') return entry(member.id, member.jobTitle, 'STAFF');
        const leads = sections.filter(
          ({ id, classTeacherId }) => classTeacherId === member.id && classes.has(id),
        );
        const role = [
          ...leads.map(({ name }) => `Class teacher of ${name}`),
          ...subjectsOf(member.id, classes),
        ];
        return role.length ? entry(member.id, role.join(', '), 'STAFF') : [];
      }),
    ),
    ...(account.roles.includes('STUDENT')
      ? sorted(
          pupils
            .filter(({ gradeId, sectionId }) => sectionId && grades.has(gradeId))
            .flatMap(pupil => entry(pupil.id, classOf(pupil).name, 'CLASSMATE')),
        )
      : []),
  ];
}

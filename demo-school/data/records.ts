import { makeAccounts, type Account } from './accounts';
import { makeCampuses, type Campus } from './campuses';
import { makeSections, makeTeaching, type Section, type Teaching } from './classes';
import { idOf } from './ids';
import { makeGuardians, makePupils, type Guardian, type Pupil } from './pupils';
import { makeStaff, OFFICE, type StaffMember } from './staff';
import { makeGrades, makeSubjects, type GradeLevel, type Subject } from './subjects';
import { yearsAround, type AcademicYear } from './years';

/** What every area builds on: the people, the years and the classes. All else lives with its area. */
export interface Records {
  school: { id: string; name: string; slug: string; timezone: string };
  campuses: Campus[];
  years: AcademicYear[];
  grades: GradeLevel[];
  subjects: Subject[];
  sections: Section[];
  pupils: Pupil[];
  guardians: Guardian[];
  staff: StaffMember[];
  teaching: Teaching[];
  accounts: Account[];
  /** Everything that signed-in people have changed since the school was started, the newest last. */
  changes: Change[];
}

interface Change {
  at: string;
  accountId: string;
  method: string;
  path: string;
  reason: string;
}

/** A whole school, the same at every start but for its dates. */
export function makeRecords(now: Date): Records {
  const campuses = makeCampuses();
  const years = yearsAround(now);
  const grades = makeGrades();
  const subjects = makeSubjects(grades);
  const staff = makeStaff(campuses);
  const teachers = staff.slice(OFFICE.length);
  const sections = makeSections(grades, campuses, teachers, years[0].id);
  const guardians = makeGuardians();
  const pupils = makePupils(guardians, sections, grades, Number(years[0].startsOn.slice(0, 4)));
  return {
    school: {
      id: idOf('school', 'selam'),
      name: 'Selam Academy',
      slug: 'selam',
      timezone: 'Africa/Addis_Ababa',
    },
    campuses,
    years,
    grades,
    subjects,
    sections,
    pupils,
    guardians,
    staff,
    teaching: makeTeaching(sections, grades, subjects, teachers),
    accounts: makeAccounts(staff, guardians, pupils),
    changes: [],
  };
}

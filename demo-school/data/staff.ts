/*
 * Makes up the demo school's staff, where a person's place in the list decides their name, sex,
 * number, job, campus and phone. The roles of OFFICE take the first places and the teachers those
 * after them. The timetable relies on this layout: it takes the person at index OFFICE.length for
 * the first teacher.
 */
import type { Campus } from './campuses';
import { idOf } from './ids';
import { BOYS, GIRLS } from './names';
import { makePerson, phoneOf, pick, type Person } from './people';

export interface StaffMember extends Person {
  employeeNumber: string;
  jobTitle: string;
  campusId: string;
  phone: string;
}

/** The office: one person for each role that is not taken by teaching. The order fixes their names and numbers. */
export const OFFICE: readonly [role: string, jobTitle: string, campus: number | null][] = [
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

/** The office first, then the teachers. */
export function makeStaff(campuses: Campus[]): StaffMember[] {
  // With 19 roles and 30 teachers this makes 49 people: indexes 0 to 18 are the office, 19 to 48
  // the teachers.
  return Array.from({ length: OFFICE.length + TEACHERS }, (_, index) => {
    const isWoman = index % 2 === 1;
    // Undefined from index 19 on, which makes the person a teacher. A role whose campus is null is
    // placed like a teacher: index 17 goes to the second campus, as 17 % 6 is 5.
    const office = OFFICE[index];
    return {
      ...makePerson(
        idOf('staff', index + 1),
        isWoman ? 'FEMALE' : 'MALE',
        pick(isWoman ? GIRLS : BOYS, index * 5 + 11),
        pick(BOYS, index * 7 + 3),
        pick(BOYS, index * 3 + 17),
      ),
      employeeNumber: `EMP-${String(index + 1).padStart(3, '0')}`,
      jobTitle: office?.[1] ?? 'Teacher',
      campusId: campuses[office?.[2] ?? (index % 6 === 5 ? 1 : 0)].id,
      phone: phoneOf(5000 + index),
    };
  });
}

/*
 * Builds the payroll of a school from two sources: the staff in the records, and a table of jobs
 * whose holders have no login. Both get their terms from the same function, by their position in
 * the joined list. `hire` later adds a person to the staff and to the payroll under one id, and
 * that id is how an account finds its employee.
 */
import { ROLE_DEFINITIONS, type Role } from '@/domain';
import type { School } from '../area';
import type { Account } from './accounts';
import { departmentsOf } from './departments';
import { idOf } from './ids';
import { daysAfter } from './moments';
import { BOYS, GIRLS } from './names';
import { fullName, makePerson, phoneOf, pick } from './people';
import { perSchool } from './perSchool';
import { OFFICE, type StaffMember } from './staff';

/**
 * Those with one of these statuses stay on the payroll list but no longer count as employed.
 * ON_LEAVE is not among them.
 */
export const ENDED = ['RESIGNED', 'TERMINATED', 'RETIRED'];

/** What the school has agreed with somebody who works for it. */
export interface Employee {
  id: string;
  fullName: string;
  phone: string;
  employeeNumber: string;
  jobTitle: string;
  department: string | null;
  category: string;
  employmentType: string;
  status: string;
  /** In Birr, as decimal text. */
  basicSalary: string;
  hiredOn: string;
  /**
   * Set for contracts only; null for permanent staff.
   */
  contractEndsOn: string | null;
}

/** Those who have no use for the app, and so no account: the rest of a school of this size. */
const WITHOUT_LOGIN = [
  ['Teaching assistant', 'TEACHING', 6200, 18],
  ['Kindergarten teacher', 'TEACHING', 8400, 8],
  ['Secretary', 'ADMINISTRATIVE', 6900, 6],
  ['Guard', 'SUPPORT', 4300, 12],
  ['Cleaner', 'SUPPORT', 3100, 16],
  ['Cook', 'SUPPORT', 4800, 5],
  ['Driver', 'SUPPORT', 6400, 6],
] as const;

const MANAGEMENT = ['SCHOOL_OWNER', 'SCHOOL_ADMIN', 'BRANCH_ADMIN', 'PRINCIPAL', 'VICE_PRINCIPAL'];

/** Everybody on the payroll, in the order in which they got their numbers. */
export const employeesOf = perSchool((school): Employee[] => {
  const { records, now } = school;
  const departments = departmentsOf(school);
  // Gives the first department, in their listed order, that has any subject the person teaches.
  // Somebody with MAT and PHY therefore lands in Mathematics and computing. Without a matching
  // subject it is undefined, which becomes null below.
  const departmentOf = (staffId: string) => {
    const taught = records.teaching.filter(teaching => teaching.staffId === staffId);
    return departments.find(({ subjectIds }) =>
      taught.some(({ subjectId }) => subjectIds.includes(subjectId)),
    );
  };
  // Every ninth person, from index 4 on, has a contract. Index 4 was hired 200 + 4 × 37 = 348 days
  // ago, and the contract ends in 18 + 4 × 6 = 42 days.
  const agreed = (index: number) => ({
    employmentType: index % 9 === 4 ? 'CONTRACT' : 'PERMANENT',
    status: 'ACTIVE',
    hiredOn: daysAfter(now(), -200 - index * 37),
    contractEndsOn: index % 9 === 4 ? daysAfter(now(), 18 + index * 6) : null,
  });

  const withLogin = records.staff.map((member, index): Employee => {
    // Roles are matched to staff by position, so `OFFICE` and the start of `records.staff` must
    // keep the same order. Whoever comes after the end of `OFFICE` is a teacher. A teacher at
    // index 10 earns 9500 + 3 × 850 = 12050.00.
    const [role] = OFFICE[index] ?? ['TEACHER'];
    const isManager = MANAGEMENT.includes(role);
    return {
      id: member.id,
      fullName: fullName(member),
      phone: member.phone,
      employeeNumber: member.employeeNumber,
      jobTitle: member.jobTitle,
      department: departmentOf(member.id)?.name ?? null,
      category: role === 'TEACHER' ? 'TEACHING' : isManager ? 'MANAGEMENT' : 'ADMINISTRATIVE',
      basicSalary: `${isManager ? 32_000 - index * 1500 : 9500 + (index % 7) * 850}.00`,
      ...agreed(index),
    };
  });
  const others = WITHOUT_LOGIN.flatMap(([jobTitle, category, salary, count]) =>
    Array.from({ length: count }, () => ({ jobTitle, category, salary })),
  ).map(({ jobTitle, category, salary }, place): Employee => {
    // Carries on where the staff end, so that ids and numbers follow on: after 60 staff the first
    // is EMP-061.
    const index = records.staff.length + place;
    // Two in three are women: places 0 and 2 are, place 1 is not.
    const isWoman = place % 3 !== 1;
    const person = makePerson(
      idOf('staff', index + 1),
      isWoman ? 'FEMALE' : 'MALE',
      pick(isWoman ? GIRLS : BOYS, index * 11 + 2),
      pick(BOYS, index * 5 + 9),
      pick(BOYS, index * 7 + 4),
    );
    return {
      id: person.id,
      fullName: fullName(person),
      phone: phoneOf(5000 + index),
      employeeNumber: `EMP-${String(index + 1).padStart(3, '0')}`,
      jobTitle,
      department: null,
      category,
      basicSalary: `${salary + (place % 4) * 150}.00`,
      ...agreed(index),
    };
  });
  const all = [...withLogin, ...others];
  // Set after the lists are joined, since `agreed` makes everybody active. The table alone brings
  // 71 people, so both places exist.
  all[24].status = 'ON_LEAVE';
  all.at(-1)!.status = 'RETIRED';
  return all;
});

export const isEmployed = ({ status }: Employee) => !ENDED.includes(status);

/** The records that come with a staff role. */
export function hire(
  school: School,
  { personId, displayName, phone, roles, campusId }: Account,
  names: Pick<StaffMember, 'firstName' | 'lastName'> & { middleName?: string },
) {
  const { staff, campuses } = school.records;
  // Fetched before the new member joins the staff. A list first built after that would already
  // hold them, and the push below would add them twice.
  const employees = employeesOf(school);
  // Shared by both entries, so that id and number match. The account needs a `personId` by now.
  // The number follows from the length of the list, so people who leave must stay in it. The job
  // title comes from the first role alone.
  const record = {
    id: personId!,
    phone,
    employeeNumber: `EMP-${String(employees.length + 1).padStart(3, '0')}`,
    jobTitle: ROLE_DEFINITIONS[roles[0] as Role].label,
  };
  // The order of the spreads matters: a middle name in `names` replaces the empty one.
  staff.push({
    ...record,
    middleName: '',
    ...names,
    amharicName: '',
    gender: 'FEMALE',
    campusId: campusId ?? campuses[0].id,
  });
  // Any teaching role makes the category TEACHING, even if it isn't the first. The salary starts
  // at zero.
  employees.push({
    ...record,
    fullName: displayName,
    department: null,
    category: roles.includes('TEACHER') ? 'TEACHING' : 'ADMINISTRATIVE',
    employmentType: 'PERMANENT',
    status: 'ACTIVE',
    basicSalary: '0.00',
    hiredOn: daysAfter(school.now(), 0),
    contractEndsOn: null,
  });
}

/**
 * Undefined when the account's person is not on the payroll.
 */
export const employeeOf = (school: School, { personId }: Account) =>
  employeesOf(school).find(({ id }) => id === personId);

import { find, type School } from '../area';
import { accountNamed, type Account } from './accounts';
import { idOf } from './ids';
import { ago } from './moments';
import { perSchool } from './perSchool';

export interface DepartmentNotice {
  id: string;
  title: string;
  body: string;
  /** The account of who wrote it. */
  authorId: string;
  createdAt: string;
}

export interface Department {
  id: string;
  name: string;
  description: string | null;
  /** The account of who leads it. */
  headId: string | null;
  /** Those of every grade. */
  subjectIds: string[];
  notices: DepartmentNotice[];
}

/** The departments with the codes of their subjects. Some subjects belong to none. */
const DEPARTMENTS = [
  ['Mathematics and computing', 'department.head', ['MAT', 'ICT']],
  ['Sciences', null, ['SCI', 'PHY', 'CHE', 'BIO']],
  ['Languages', null, ['AMH', 'ENG', 'ORO']],
] as const;

/** How the subjects are grouped, and who leads each group. */
export const departmentsOf = perSchool(({ records, now }): Department[] =>
  DEPARTMENTS.map(([name, head, codes]) => {
    const headId = head && accountNamed(records, head).id;
    return {
      id: idOf('department', name),
      name,
      description: null,
      headId,
      subjectIds: records.subjects
        .filter(({ code }) => (codes as readonly string[]).includes(code))
        .map(({ id }) => id),
      notices: headId
        ? [
            {
              id: idOf('department notice', name),
              title: 'The term test is in two weeks',
              body: 'Please send me your questions by Friday. Two from each chapter are enough.',
              authorId: headId,
              createdAt: ago(now(), '3d 15:30'),
            },
          ]
        : [],
    };
  }),
);

/** Whether somebody leads the department of a subject. */
export const leads = (school: School, { id }: Account, subjectId: string) =>
  departmentsOf(school).some(({ headId, subjectIds }) => headId === id && subjectIds.includes(subjectId));

export const ledBy = (school: School, account: Account, id: string): Department =>
  find(
    departmentsOf(school).filter(({ headId }) => headId === account.id),
    id,
    'department',
  );

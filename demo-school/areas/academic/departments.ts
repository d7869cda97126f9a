/*
 * Keeps the departments, who leads them and which subjects they look after. Two rules are upheld
 * on writing: an account leads at most one department, and assigning a subject takes it from
 * wherever it was. Subjects that no department holds are worked out when the list is asked for.
 */
import { randomUUID } from 'node:crypto';
import { createDepartmentSchema, setDepartmentSubjectsSchema, updateDepartmentSchema } from '@/schemas';
import { change, find, refuse, type Area } from '../../area';
import { departmentsOf } from '../../data/departments';

/** The departments as the office sets them up. */
const departments: Area = school => {
  const { records, get, post, patch, put, remove } = school;
  const manages = { can: 'academic:update' } as const;
  // Asked for anew on each use, while routes push to and splice the result, so `departmentsOf`
  // must return the same array every time.
  const all = () => departmentsOf(school);
  const nameOf = (accountId: string) => find(records.accounts, accountId).displayName;
  // Retired subjects are left out here, though their ids may remain in a department's
  // `subjectIds`.
  const describe = (subjectIds: readonly string[]) =>
    records.subjects
      .filter(({ id, isActive }) => isActive && subjectIds.includes(id))
      .map(({ id, name, gradeId }) => {
        const { name: grade, sequence } = find(records.grades, gradeId);
        return { id, name, gradeLevel: { name: grade, sequence } };
      });
  /** Nobody leads two departments. */
  const checkHead = (headId: string | null | undefined, own?: string) => {
    // `own` lets a department send its present head again. Without a head there is nothing to
    // check, so several departments may have none.
    if (headId && all().some(department => department.headId === headId && department.id !== own)) {
      refuse('CONFLICT', `${nameOf(headId)} leads another department.`);
    }
  };

  get('/departments', manages, () => {
    const taken = new Set(all().flatMap(({ subjectIds }) => subjectIds));
    return {
      items: all().map(({ id, name, description, headId, subjectIds }) => ({
        id,
        name,
        description,
        headUserId: headId,
        head: headId && { name: nameOf(headId) },
        subjects: describe(subjectIds),
      })),
      unassigned: describe(records.subjects.map(({ id }) => id).filter(id => !taken.has(id))),
    };
  });

  get('/departments/heads', manages, () => ({
    items: records.accounts
      .filter(({ roles }) => roles.includes('DEPARTMENT_HEAD'))
      .map(({ id, displayName, email }) => ({
        id,
        name: displayName,
        email,
        heads: all()
          .filter(({ headId }) => headId === id)
          .map(({ name }) => ({ name })),
      })),
  }));

  post('/departments', { ...manages, body: createDepartmentSchema }, ({ body }) => {
    const { name, description = null, headUserId = null } = body;
    checkHead(headUserId);
    all().push({ id: randomUUID(), name, description, headId: headUserId, subjectIds: [], notices: [] });
  });

  patch('/departments/:id', { ...manages, body: updateDepartmentSchema }, ({ params, body }) => {
    const { headUserId, ...rest } = body;
    const department = find(all(), params.id, 'department');
    checkHead(headUserId, department.id);
    // A head that was not sent is undefined here and `change` skips it; null removes the head.
    change(department, { ...rest, headId: headUserId });
  });

  put('/departments/:id/subjects', { ...manages, body: setDepartmentSubjectsSchema }, ({ params, body }) => {
    const department = find(all(), params.id, 'department');
    // With A holding 1 and 2 and B holding 3, giving B 2 and 3 leaves A with 1.
    for (const other of all()) {
      other.subjectIds = other.subjectIds.filter(id => !body.subjectIds.includes(id));
    }
    department.subjectIds = body.subjectIds;
  });

  remove('/departments/:id', manages, ({ params }) => {
    // `find` refuses an unknown id first; otherwise `indexOf` would give -1 and `splice` would
    // remove the last department.
    all().splice(all().indexOf(find(all(), params.id, 'department')), 1);
  });
};

export default departments;

/*
 * Keeps each teacher's weighting of the kinds of work, one per academic year and year group, and
 * the remark bands for report cards. Who may set a weighting follows from the teaching records:
 * assignments pairs teachers with year groups, and gradesOf narrows that to one teacher.
 * Weightings live in the list from weightingsOf and the bands on the object from gradingOf, and
 * both are changed in place so that the routes see the same state.
 */
import { randomUUID } from 'node:crypto';
import { remarkPolicySchema, saveAssessmentSchemeSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { presentClasses } from '../../data/classes';
import { gradingOf } from '../../data/grading';
import { fullName } from '../../data/people';
import { weightingsOf, type Weighting } from '../../data/weightings';

/** How teachers count the kinds of work that they set, and what report cards say about the outcome. */
const weighting: Area = school => {
  const { records, now, get, put, remove } = school;
  const { all, of } = weightingsOf(school);
  const grading = gradingOf(school);

  /** Who teaches what in which year groups; each pair once, with its subjects. */
  const assignments = () => {
    const classes = presentClasses(records);
    const found = new Map<string, { teacherId: string; gradeId: string; subjects: Set<string> }>();
    for (const { staffId, sectionId, subjectId } of records.teaching) {
      const section = classes.find(({ id }) => id === sectionId);
      // Teaching in a class that is not among the present ones gives no claim to its year group.
      if (!section) continue;
      const key = `${staffId} ${section.gradeId}`;
      const known = found.get(key) ?? { teacherId: staffId, gradeId: section.gradeId, subjects: new Set() };
      found.set(key, known);
      known.subjects.add(find(records.subjects, subjectId).name);
    }
    return [...found.values()];
  };
  // An account with no person id matches no entry and gets an empty list.
  const gradesOf = (teacherId: string | null) =>
    records.grades.filter(({ id }) =>
      assignments().some(entry => entry.teacherId === teacherId && entry.gradeId === id),
    );
  const nameOnly = ({ id, name }: { id: string; name: string }) => ({ id, name });

  // Leaves out the teacher and academic year, and sends weights as text.
  const describe = ({ id, gradeId, components, note, updatedAt }: Weighting) => ({
    id,
    gradeLevel: nameOnly(find(records.grades, gradeId)),
    components: components.map(({ type, weight }) => ({ type, weight: String(weight) })),
    note,
    updatedAt,
  });

  get(
    '/gradebook/weighting/levels',
    { can: 'gradebook:view', query: fields('academicYearId') },
    ({ account }) => ({
      items: gradesOf(account.personId).map(nameOnly),
    }),
  );

  get(
    '/gradebook/weighting',
    { query: fields('academicYearId'), can: 'gradebook:view' },
    ({ account, query }) => ({
      items: all
        .filter(scheme => scheme.academicYearId === query.academicYearId)
        .filter(({ teacherId }) => teacherId === account.personId)
        .map(describe),
    }),
  );

  get(
    '/gradebook/weighting/overview',
    { query: fields('academicYearId'), can: ['gradebook:approve', 'FULL'] },
    ({ query }) => ({
      items: assignments().map(({ teacherId, gradeId, subjects }) => {
        // Pairs without a weighting stay in the overview with a null scheme, which shows who has
        // not set one.
        const scheme = of(query.academicYearId, teacherId, gradeId);
        const { id, name, sequence } = find(records.grades, gradeId);
        return {
          teacher: { id: teacherId, name: fullName(find(records.staff, teacherId)) },
          gradeLevel: { id, name, sequence },
          subjects: [...subjects].map(subject => ({ name: subject })),
          scheme: scheme ? { components: describe(scheme).components, note: scheme.note } : null,
        };
      }),
    }),
  );

  put(
    '/gradebook/weighting',
    { can: 'gradebook:update', body: saveAssessmentSchemeSchema },
    ({ account, body: { academicYearId, gradeLevelId, components, note = null } }) => {
      const grade = gradesOf(account.personId).find(({ id }) => id === gradeLevelId);
      if (!grade) refuse('FORBIDDEN', 'You do not teach this year group.');
      // The year group was found through personId, so that id cannot be null from here on.
      const known = of(academicYearId, account.personId!, grade.id);
      // An existing weighting keeps its id, so saving twice for the same year and year group
      // updates one entry instead of adding a second.
      const saved: Weighting = {
        id: known?.id ?? randomUUID(),
        academicYearId,
        teacherId: account.personId!,
        gradeId: grade.id,
        components,
        note,
        updatedAt: now().toISOString(),
      };
      // Copies into the known object, because the list holds that very object; replacing the
      // variable would leave the list unchanged.
      if (known) Object.assign(known, saved);
      else all.push(saved);
      return describe(saved);
    },
  );

  remove('/gradebook/weighting/:id', { can: 'gradebook:update' }, ({ account, params }) => {
    const scheme = find(all, params.id, 'weighting');
    // Full approval rights do not help here: only the owner removes a weighting.
    if (scheme.teacherId !== account.personId) refuse('FORBIDDEN', 'This is somebody else’s weighting.');
    all.splice(all.indexOf(scheme), 1);
  });

  get('/gradebook/remark-bands', { can: 'gradebook:view' }, () => grading.remarks);
  put(
    '/gradebook/remark-bands',
    { can: ['gradebook:approve', 'FULL'], body: remarkPolicySchema },
    ({ body: { basis, bands } }) => {
      // Without a band from 0, a figure below the lowest start would fall into no band: with
      // starts at 50 and 75, a 40 has none.
      if (!bands.some(({ from }) => from === 0)) {
        refuse('VALIDATION_FAILED', 'One band must start at 0, so that every card gets a remark.');
      }
      // The set drops repeated starts, so a smaller size means a duplicate: 0, 50, 50 gives 2
      // against 3 bands. Two equal starts would leave it open which remark applies.
      if (new Set(bands.map(({ from }) => from)).size < bands.length) {
        refuse('VALIDATION_FAILED', 'Two bands start at the same figure.');
      }
      // Bands may arrive in any order and are kept with the highest start first, so 0, 75, 50 is
      // stored as 75, 50, 0. toSorted makes a new array and leaves the one in the body alone.
      grading.remarks = { basis, bands: bands.toSorted((a, b) => b.from - a.from) };
      return grading.remarks;
    },
  );
};

export default weighting;

/*
 * Serves the syllabuses of the year groups and the edits to their chapters and materials. Edits to
 * the content run through writing, which finds the syllabus, checks the person, applies the edit,
 * stamps the time and answers with the full description. Appointing the owner stands outside that
 * path, since it asks for the right to manage and not for authorship. Chapters, materials and
 * courses refer to each other by id, so removing a chapter has to tidy up the other two.
 */
import { randomUUID } from 'node:crypto';
import {
  appointCurriculumOwnerSchema,
  courseUnitSchema,
  learningResourceSchema,
  reorderCurriculumSchema,
  updateCourseUnitSchema,
  updateCurriculumSchema,
  updateLearningResourceSchema,
} from '@/schemas';
import { change, fields, find, may, refuse, type Area, type Call } from '../../area';
import { coursesOf, materialsIn, type Syllabus } from '../../data/courses';
import { leads } from '../../data/departments';

/** What the year groups learn: who writes it, its chapters and its materials. */
const syllabuses: Area = school => {
  const { records, now, get, post, patch, put, remove } = school;
  const book = () => coursesOf(school);
  // Orders by the position of the grade in the school's own list and not by its name, so that a
  // Grade 10 does not land before a Grade 2.
  const bySequence = (a: { gradeId: string }, b: { gradeId: string }) =>
    records.grades.findIndex(({ id }) => id === a.gradeId) -
    records.grades.findIndex(({ id }) => id === b.gradeId);
  // Gives null both when nobody is appointed and when the account cannot be found.
  const ownerName = ({ ownerId }: Syllabus) =>
    records.accounts.find(({ id }) => id === ownerId)?.displayName ?? null;
  const named = (syllabus: Syllabus) => {
    const grade = find(records.grades, syllabus.gradeId);
    return {
      id: syllabus.id,
      subject: {
        name: find(records.subjects, syllabus.subjectId).name,
        gradeLevel: { id: grade.id, name: grade.name },
      },
      ownerName: ownerName(syllabus),
      isPublished: syllabus.isPublished,
    };
  };
  const describe = (syllabus: Syllabus) => ({
    ...named(syllabus),
    academicYear: { label: find(records.years, syllabus.academicYearId).label },
    description: syllabus.description,
    ownerUserId: syllabus.ownerId,
    units: syllabus.units,
    resources: materialsIn(school, syllabus),
  });

  // Without full rights a person sees just the syllabuses they own. The quiz count leaves out
  // those with a courseId, because they belong to one class and not to the syllabus.
  get('/learning/curricula', { query: fields('academicYearId'), can: 'lms:view' }, ({ account, query }) => ({
    items: book()
      .syllabuses.filter(
        ({ academicYearId, ownerId }) =>
          (!query.academicYearId || academicYearId === query.academicYearId) &&
          (may(account, 'lms:view', 'FULL') || ownerId === account.id),
      )
      .sort(bySequence)
      .map(syllabus => ({
        ...named(syllabus),
        counts: {
          units: syllabus.units.length,
          resources: syllabus.resources.length,
          quizzes: book().quizzes.filter(quiz => quiz.syllabusId === syllabus.id && !quiz.courseId).length,
        },
      })),
  }));

  get('/learning/curricula/:id', { can: 'lms:view' }, ({ params }) =>
    describe(find(book().syllabuses, params.id, 'syllabus')),
  );

  put(
    '/learning/curricula/:id/owner',
    { can: 'lms:manage', body: appointCurriculumOwnerSchema },
    ({ account, params, body }) => {
      const syllabus = find(book().syllabuses, params.id, 'syllabus');
      // Full managers may appoint for all subjects, others just where leads accepts them for the
      // subject. Leaving ownerUserId out takes the owner away, after which only full managers can
      // edit the syllabus.
      if (!may(account, 'lms:manage', 'FULL') && !leads(school, account, syllabus.subjectId)) {
        refuse('FORBIDDEN', 'This subject belongs to another department.');
      }
      syllabus.ownerId = body.ownerUserId ?? null;
    },
  );

  /** Changes the syllabus where the person writes it, and answers with the whole of it. */
  const writing =
    <Body>(edit: (syllabus: Syllabus, call: Call<Body>) => void) =>
    (call: Call<Body>) => {
      // The routes that use this ask for no more than lms:view, so this check of owner or full
      // manager is what keeps other readers from writing. An edit route added without the wrapper
      // would be open to them.
      const syllabus = find(book().syllabuses, call.params.id!, 'syllabus');
      if (syllabus.ownerId !== call.account.id && !may(call.account, 'lms:manage', 'FULL')) {
        refuse('FORBIDDEN', 'Only whoever prepares this subject can change its syllabus.');
      }
      // The edit comes before the time stamp, so an edit that refuses leaves updatedAt as it was.
      // The description is made last and shows the new state.
      edit(syllabus, call);
      syllabus.updatedAt = now().toISOString();
      return describe(syllabus);
    };

  patch(
    '/learning/curricula/:id',
    { can: 'lms:view', body: updateCurriculumSchema },
    writing((syllabus, { body }) => change(syllabus, body)),
  );

  post(
    '/learning/curricula/:id/units',
    { can: 'lms:view', body: courseUnitSchema },
    writing(({ units }, { body }) => {
      const { title, description = null, startsOn = null, endsOn = null, isPublished } = body;
      units.push({ id: randomUUID(), title, description, startsOn, endsOn, isPublished });
    }),
  );

  patch(
    '/learning/curricula/:id/units/:unit',
    { can: 'lms:view', body: updateCourseUnitSchema },
    writing(({ units }, { params, body }) => change(find(units, params.unit!, 'chapter'), body)),
  );

  remove(
    '/learning/curricula/:id/units/:unit',
    { can: 'lms:view', reason: true },
    writing(({ units, resources }, { params }) => {
      const removed = find(units, params.unit!, 'chapter');
      units.splice(units.indexOf(removed), 1);
      // Materials of the removed chapter stay in the syllabus without a chapter. The courses then
      // forget that they covered it; deleting an id that a course does not hold changes nothing.
      for (const material of resources) if (material.unitId === removed.id) material.unitId = null;
      for (const { coveredOn } of book().courses) coveredOn.delete(removed.id);
    }),
  );

  post(
    '/learning/curricula/:id/resources',
    { can: 'lms:view', body: learningResourceSchema },
    writing(({ resources }, { body }) => {
      const { title, kind, isPublished, unitId = null, description = null } = body;
      // The text of a material is called body as well, so it is renamed to note here to keep it
      // apart from the request body.
      const { fileId = null, url = null, body: note = null } = body;
      const content = { fileId, url, body: note };
      resources.push({ id: randomUUID(), unitId, kind, title, description, isPublished, ...content });
    }),
  );

  patch(
    '/learning/curricula/:id/resources/:material',
    { can: 'lms:view', body: updateLearningResourceSchema },
    writing(({ resources }, { params, body }) => change(find(resources, params.material!, 'material'), body)),
  );

  remove(
    '/learning/curricula/:id/resources/:material',
    { can: 'lms:view', reason: true },
    writing(({ resources }, { params }) => {
      resources.splice(resources.indexOf(find(resources, params.material!, 'material')), 1);
    }),
  );

  put(
    '/learning/curricula/:id/order',
    { can: 'lms:view', body: reorderCurriculumSchema },
    writing((syllabus, { body }) => {
      // The new order must name the whole syllabus. If it has 4 chapters by now and the request
      // lists 3, saving would lose one, so the request is refused.
      const isWhole =
        body.units.length === syllabus.units.length && body.resources.length === syllabus.resources.length;
      if (!isWhole) refuse('CONFLICT', 'Somebody has changed this syllabus meanwhile. Read it again.');
      syllabus.units = body.units.map(id => find(syllabus.units, id, 'chapter'));
      // Materials can change chapter in the same step: each is copied with the unitId from the
      // request, while the chapters are the same objects in a new order.
      syllabus.resources = body.resources.map(({ id, unitId }) => ({
        ...find(syllabus.resources, id, 'material'),
        unitId,
      }));
    }),
  );
};

export default syllabuses;

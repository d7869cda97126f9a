/*
 * Records which teacher has which subject in which class, and adds up the weekly periods of each
 * teacher. Loads are stored under staff ids, while callers send and receive account ids, so
 * `staffIdOf` translates on the way in and `describe` on the way out. A class has at most one
 * teacher per subject, which the assigning route enforces; changing the teacher therefore means
 * removing the old load first.
 */
import { randomUUID } from 'node:crypto';
import { assignTeachingLoadSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { accountIdOf } from '../../data/accounts';
import type { Teaching } from '../../data/classes';
import { marksOf } from '../../data/marks';
import { fullName } from '../../data/people';
import { isTaughtIn } from '../../data/subjects';
import { teachingOf } from '../../data/timetable';

/** As many as the week has for a class. */
const MOST_PERIODS = 35;

/** Who teaches what to whom. */
const teaching: Area = school => {
  const { records, get, post, remove } = school;
  // Goes from account to person to staff record, and an account that does not lead to a member of
  // staff is refused.
  const staffIdOf = (accountId: string) => {
    const { personId } = find(records.accounts, accountId, 'teacher');
    return find(records.staff, personId ?? '', 'teacher').id;
  };

  const describe = ({ staffId, ...load }: Teaching) => {
    const subject = find(records.subjects, load.subjectId);
    return {
      ...load,
      subjectName: subject.name,
      subjectCode: subject.code,
      sectionName: find(records.sections, load.sectionId).name,
      teacherId: accountIdOf(records, staffId),
      teacherName: fullName(find(records.staff, staffId)),
    };
  };

  // The teacher filter has to follow `describe`, because the stored load knows only the staff id
  // and the query carries an account id. The class filter comes first and spares describing loads
  // that would be dropped.
  get(
    '/timetable/teaching-loads',
    { query: fields('academicYearId', 'sectionId', 'teacherId'), can: 'timetable:view' },
    ({ query }) => ({
      items: teachingOf(school, query.academicYearId)
        .filter(({ sectionId }) => !query.sectionId || sectionId === query.sectionId)
        .map(describe)
        .filter(({ teacherId }) => !query.teacherId || teacherId === query.teacherId),
    }),
  );

  get(
    '/timetable/teaching-loads/workload',
    { query: fields('academicYearId'), can: 'timetable:view' },
    ({ query }) => {
      const loads = teachingOf(school, query.academicYearId);
      return {
        items: records.staff
          .flatMap(member => {
            const own = loads.filter(({ staffId }) => staffId === member.id);
            // Staff without any load in this year do not appear at all, rather than with zero
            // periods.
            if (!own.length) return [];
            const periods = own.reduce((sum, { periodsPerWeek }) => sum + periodsPerWeek, 0);
            // Classes are counted once however many subjects the teacher has there: two subjects
            // in one class and one in another make 2. Exactly 35 periods is not yet overloaded, 36
            // is.
            return {
              teacherId: accountIdOf(records, member.id),
              name: fullName(member),
              periods,
              classes: new Set(own.map(({ sectionId }) => sectionId)).size,
              overloaded: periods > MOST_PERIODS,
            };
          })
          .sort((a, b) => b.periods - a.periods),
      };
    },
  );

  post(
    '/timetable/teaching-loads',
    { can: 'timetable:manage', body: assignTeachingLoadSchema },
    ({ body }) => {
      const section = find(records.sections, body.sectionId, 'class');
      const subject = find(records.subjects, body.subjectId, 'subject');
      // Whether a subject is taught depends on the year group of the class, so that is looked up
      // first.
      if (!isTaughtIn(subject, find(records.grades, section.gradeId))) {
        refuse('CONFLICT', `${section.name} is not taught ${subject.name}.`);
      }
      const taken = records.teaching.find(
        ({ sectionId, subjectId }) => sectionId === section.id && subjectId === subject.id,
      );
      // The refusal names the present teacher, so the caller knows which assignment to remove.
      if (taken) {
        const teacher = fullName(find(records.staff, taken.staffId));
        refuse(
          'CONFLICT',
          `${teacher} teaches ${subject.name} to ${section.name}. Remove that assignment first.`,
        );
      }
      // The teacher is looked up while the record is being built, so an unknown one is refused
      // before anything is added. Without a number of periods the subject's own applies; a 0 that
      // was sent would be kept.
      records.teaching.push({
        id: randomUUID(),
        sectionId: section.id,
        subjectId: subject.id,
        staffId: staffIdOf(body.teacherId),
        periodsPerWeek: body.periodsPerWeek ?? subject.periodsPerWeek,
      });
    },
  );

  remove('/timetable/teaching-loads/:id', { can: 'timetable:manage', reason: true }, ({ params }) => {
    const load = find(records.teaching, params.id, 'assignment');
    // The load itself does not name a year; it is reached through the class, and its terms say
    // what has to be booked.
    const { yearId } = find(records.sections, load.sectionId);
    // What was marked so far stays on the report cards.
    for (const { id } of find(records.years, yearId).terms) {
      marksOf(school).book(load.sectionId, load.subjectId, id);
    }
    // Removed only after every term is booked, so a failure on the way leaves the assignment in
    // place.
    records.teaching.splice(records.teaching.indexOf(load), 1);
  });
};

export default teaching;

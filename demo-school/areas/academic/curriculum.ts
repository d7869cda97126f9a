/*
 * Lets a school adopt a curriculum once, then shows its grades and lets subjects be added or
 * retired. Whether one was adopted is read from `records.grades`: while that is empty the
 * curriculum is `{}`, and afterwards adopting is refused. Retiring marks a subject and clears its
 * lessons, but keeps its record.
 */
import { randomUUID } from 'node:crypto';
import { applyCurriculumSchema, createSubjectSchema } from '@/schemas';
import { find, refuse, type Area } from '../../area';
import {
  curriculumName,
  describeGrade,
  isTaughtIn,
  makeGrades,
  makeSubjects,
  type Framework,
  type Subject,
} from '../../data/subjects';
import { timetablesOf } from '../../data/timetable';

/** What the grades learn. */
const curriculum: Area = school => {
  const { records, get, post } = school;
  // Only names the curriculum in answers; the value matters once grades exist.
  let framework: Framework = 'ETHIOPIAN_MOE_2025';

  const describe = () => ({
    name: curriculumName(framework),
    isCurrent: true,
    gradeLevels: records.grades.map(describeGrade),
  });
  const describeSubject = ({ gradeId: _, ...subject }: Subject) => subject;

  get('/academic/curriculum', () => (records.grades.length ? describe() : {}));

  post('/academic/curriculum', { can: 'curriculum:manage', body: applyCurriculumSchema }, ({ body }) => {
    if (records.grades.length) refuse('CONFLICT', 'The school has adopted a curriculum already.');
    // The parentheses are needed, since a statement that starts with a brace would be read as a
    // block.
    ({ framework } = body);
    // Only the newer template knows kindergarten.
    records.grades.push(...makeGrades(framework, framework === 'ETHIOPIAN_MOE_2025' ? -2 : 1));
    // Has to follow the push of the grades, from which the subjects are made.
    records.subjects.push(...makeSubjects(records.grades));
    return describe();
  });

  get('/academic/grade-levels/:id', ({ params }) => {
    const grade = find(records.grades, params.id, 'year group');
    return {
      ...describeGrade(grade),
      subjects: records.subjects.filter(subject => isTaughtIn(subject, grade)).map(describeSubject),
    };
  });

  post(
    '/academic/grade-levels/:id/subjects',
    { can: 'curriculum:manage', body: createSubjectSchema },
    ({ params, body }) => {
      const grade = find(records.grades, params.id, 'year group');
      if (records.subjects.some(subject => isTaughtIn(subject, grade) && subject.code === body.code)) {
        refuse('CONFLICT', `${grade.name} has a subject with the code ${body.code} already.`);
      }
      // Order matters: the body may replace the two nulls, but id, grade and `isActive` come after
      // it and win.
      const subject: Subject = {
        nameAmharic: null,
        stream: null,
        ...body,
        id: randomUUID(),
        gradeId: grade.id,
        isActive: true,
      };
      records.subjects.push(subject);
      return describeSubject(subject);
    },
  );

  post('/academic/subjects/:id/retire', { can: 'curriculum:manage' }, ({ params }) => {
    const subject = find(records.subjects, params.id, 'subject');
    subject.isActive = false;
    for (const timetable of timetablesOf(school)) {
      // Archived timetables keep the lessons as they were; all others lose those of this subject.
      if (timetable.status === 'ARCHIVED') continue;
      timetable.lessons = timetable.lessons.filter(({ subjectId }) => subjectId !== subject.id);
    }
    const { name } = find(records.grades, subject.gradeId);
    return { message: `${subject.name} is no longer taught in ${name}.` };
  });
};

export default curriculum;

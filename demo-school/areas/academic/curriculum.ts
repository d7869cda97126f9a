import { find, type Area } from '../../area';
import { describeGrade, isTaughtIn } from '../../data/subjects';

/** What the grades learn. */
const curriculum: Area = ({ records, get }) => {
  get('/academic/curriculum', () => ({
    name: 'General Education Curriculum',
    isCurrent: true,
    gradeLevels: records.grades.map(describeGrade),
  }));

  get('/academic/grade-levels/:id', ({ params }) => {
    const grade = find(records.grades, params.id, 'year group');
    return {
      ...describeGrade(grade),
      subjects: records.subjects
        .filter(subject => isTaughtIn(subject, grade))
        .map(({ id, name, code }) => ({
          id,
          name,
          code,
          category: 'CORE',
          periodsPerWeek: 4,
          isExaminable: true,
          isActive: true,
        })),
    };
  });
};

export default curriculum;

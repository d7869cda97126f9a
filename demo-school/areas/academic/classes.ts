import { find, type Area } from '../../area';
import { accountIdOf } from '../../data/accounts';
import { classesOf, type Section } from '../../data/classes';
import { fullName } from '../../data/people';
import { pupilsOf } from '../../data/pupils';
import { describeGrade } from '../../data/subjects';
import { activeYear } from '../../data/years';

/** The classes and who is in them. */
const classes: Area = ({ records, get }) => {
  // The classes of this year are the only ones that the school keeps.
  get('/academic/classes', ({ account, query }) => ({
    items:
      query.academicYearId && query.academicYearId !== activeYear(records)?.id
        ? []
        : classesOf(records, account)
            .map(describeClass)
            // By name as a database does it, "10A" before "9A": the screens sort for themselves.
            .sort((a, b) => (a.name < b.name ? -1 : 1)),
  }));

  get('/academic/classes/:id', ({ params }) => {
    const section = find(records.sections, params.id, 'class');
    const lessons = records.teaching.filter(({ sectionId }) => sectionId === section.id);
    const taught = lessons.map(({ subjectId, staffId }, index) => ({
      id: `${section.id}-${index}`,
      subject: nameOnly(find(records.subjects, subjectId)),
      teacher: { name: fullName(find(records.staff, staffId)) },
    }));
    const { id, label } = activeYear(records) ?? {};
    return {
      ...describeClass(section),
      academicYear: { id, label },
      classTeacher: {
        id: accountIdOf(records, section.classTeacherId),
        name: fullName(find(records.staff, section.classTeacherId)),
      },
      teaching: taught.map(lesson => ({ ...lesson, periodsPerWeek: 4 })),
      courses: taught.map(lesson => ({ ...lesson, isPublished: true })),
    };
  });

  get('/academic/classes/:id/roster', { can: 'student:view' }, ({ params }) => ({
    students: pupilsOf(records, find(records.sections, params.id, 'class').id).map(pupil => ({
      id: pupil.id,
      enrollmentId: pupil.enrolmentId,
      firstName: pupil.firstName,
      middleName: pupil.middleName,
      lastName: pupil.lastName,
      fullNameAmharic: pupil.amharicName,
      photoUrl: pupil.photoUrl,
      studentNumber: pupil.studentNumber,
      gender: pupil.gender,
      hasSpecialNeeds: pupil.hasSpecialNeeds,
    })),
  }));

  const describeClass = (section: Section) => {
    const campus = find(records.campuses, section.campusId);
    return {
      id: section.id,
      name: section.name,
      section: section.name.replace(/^\d+/, ''),
      capacity: section.capacity,
      enrolledCount: pupilsOf(records, section.id).length,
      stream: null,
      roomName: null,
      branchId: campus.id,
      academicYearId: activeYear(records)?.id,
      isActive: true,
      classTeacherId: accountIdOf(records, section.classTeacherId),
      branch: { id: campus.id, name: campus.name, code: campus.code },
      gradeLevel: describeGrade(find(records.grades, section.gradeId)),
    };
  };
};

export default classes;

const nameOnly = ({ id, name }: { id: string; name: string }) => ({ id, name });

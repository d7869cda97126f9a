import { placeInClassSchema } from '@/schemas';
import { find, matches, refuse, type Area } from '../../area';
import type { Section } from '../../data/classes';
import { fullName } from '../../data/people';
import { pupilsOf } from '../../data/pupils';

/** Children find their class. */
const placement: Area = ({ records, get, post }) => {
  const placesLeft = ({ id, capacity }: Section) => Math.max(0, capacity - pupilsOf(records, id).length);
  const candidatesFor = ({ id, gradeId }: Section) =>
    records.pupils.filter(
      pupil => pupil.status === 'ACTIVE' && pupil.gradeId === gradeId && pupil.sectionId !== id,
    );

  get('/students/classes/:id/candidates', { can: ['student:update', 'FULL'] }, ({ params, query }) => {
    const section = find(records.sections, params.id, 'class');
    return {
      section: { placesLeft: placesLeft(section) },
      candidates: candidatesFor(section)
        .filter(({ sectionId }) => !sectionId || query.includePlaced === 'true')
        .filter(pupil => matches(query.search, fullName(pupil), pupil.studentNumber))
        .map(({ enrolmentId, firstName, middleName, lastName, studentNumber, sectionId }) => ({
          enrollmentId: enrolmentId,
          firstName,
          middleName,
          lastName,
          studentNumber,
          currentSection: sectionId ? { name: find(records.sections, sectionId).name } : null,
        })),
    };
  });

  post(
    '/students/classes/:id/students',
    { can: ['student:update', 'FULL'], body: placeInClassSchema },
    ({ params, body }) => {
      const section = find(records.sections, params.id, 'class');
      const moving = candidatesFor(section).filter(({ enrolmentId }) =>
        body.enrollmentIds.includes(enrolmentId),
      );
      const left = placesLeft(section);
      if (moving.length > left) {
        refuse(
          'CONFLICT',
          `${section.name} has ${left} places left, and ${moving.length} children were chosen.`,
        );
      }
      for (const pupil of moving) pupil.sectionId = section.id;
      return { moved: moving.length };
    },
  );
};

export default placement;

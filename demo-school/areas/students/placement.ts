/*
 * Puts pupils into classes, either chosen for one class, spread over several, or one at a time,
 * and lists who is still waiting. A placement is nothing but the `sectionId` on the pupil; the
 * number of places left is counted afresh from the pupils whenever it is needed, so no counter has
 * to be kept in step. The batch routes do all their checks before the first write, which means a
 * refusal leaves every child where they were.
 */
import { planPlacement } from '@/domain';
import { distributeIntoClassesSchema, placeInClassSchema } from '@/schemas';
import { fields, find, matches, refuse, type Area } from '../../area';
import { presentClasses, type Section } from '../../data/classes';
import { fullName } from '../../data/people';
import { pupilsOf } from '../../data/pupils';
import { activeYear } from '../../data/years';

/** Children find their class. */
const placement: Area = school => {
  const { records, get, post } = school;
  // Never below zero: a class of 30 with 32 pupils has 0 places left, not -2. The sum over a year
  // group relies on this, or an overfull class would eat up the free places of another.
  const placesLeft = ({ id, capacity }: Section) => Math.max(0, capacity - pupilsOf(records, id).length);
  /** Nobody leaves their class for one of next year before that begins. */
  const candidatesFor = ({ id, gradeId, yearId }: Section) =>
    records.pupils.filter(
      pupil =>
        yearId === activeYear(records)?.id &&
        pupil.status === 'ACTIVE' &&
        pupil.gradeId === gradeId &&
        pupil.sectionId !== id,
    );

  get(
    '/students/classes/:id/candidates',
    { query: fields('includePlaced', 'search'), can: ['student:update', 'FULL'] },
    ({ params, query }) => {
      const section = find(records.sections, params.id, 'class');
      // Children who sit in another class of the same year group are left out unless
      // `includePlaced` is the text `true`; their present class is then named, so that a move can
      // be told from a first placement.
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
    },
  );

  post(
    '/students/classes/:id/students',
    { can: ['student:update', 'FULL'], body: placeInClassSchema },
    ({ params, body }) => {
      const section = find(records.sections, params.id, 'class');
      // Chosen ids that are no candidates for this class are passed over without an error, so
      // `moved` can be smaller than the number of ids sent. Pupils already in this class fall out
      // here too and do not use up a place twice.
      const moving = candidatesFor(section).filter(({ enrolmentId }) =>
        body.enrollmentIds.includes(enrolmentId),
      );
      const left = placesLeft(section);
      // All or nothing: with 3 places left and 4 children chosen, none of them moves.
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

  const mayPlace = { can: ['student:update', 'FULL'] } as const;
  const waitingIn = (gradeId: string) =>
    records.pupils.filter(
      pupil => pupil.status === 'ACTIVE' && pupil.gradeId === gradeId && !pupil.sectionId,
    );

  get('/students/unplaced', mayPlace, () => {
    // A year group with nobody waiting yields an empty list, which `flatMap` removes from the
    // answer.
    const groups = records.grades.flatMap(({ id, name }) => {
      const unplaced = waitingIn(id).length;
      if (!unplaced) return [];
      const sections = presentClasses(records)
        .filter(({ gradeId }) => gradeId === id)
        .map(section => ({
          id: section.id,
          name: section.name,
          capacity: section.capacity,
          enrolledCount: pupilsOf(records, section.id).length,
          placesLeft: placesLeft(section),
        }));
      // Classes of 30 with 28 and 33 pupils give 2 + 0 = 2 places.
      const left = sections.reduce((sum, section) => sum + section.placesLeft, 0);
      return { gradeLevelId: id, gradeLevelName: name, unplaced, placesLeft: left, sections };
    });
    return {
      total: groups.reduce((sum, { unplaced }) => sum + unplaced, 0),
      academicYear: { label: activeYear(records)?.label ?? '—' },
      groups,
    };
  });

  get('/students/unplaced/:gradeId', { ...mayPlace, query: fields('search') }, ({ params, query }) => ({
    candidates: waitingIn(params.gradeId)
      .filter(pupil => matches(query.search, fullName(pupil), pupil.studentNumber))
      .map(({ enrolmentId, firstName, middleName, lastName, studentNumber, gender }) => ({
        enrollmentId: enrolmentId,
        ...{ firstName, middleName, lastName, studentNumber, gender },
      })),
  }));

  post(
    '/students/classes/distribute',
    { ...mayPlace, body: distributeIntoClassesSchema },
    ({ body: { enrollmentIds, sectionIds, ...how } }) => {
      const sections = sectionIds.map(id => find(records.sections, id, 'class'));
      // Only children without a class are spread out; an id of somebody already placed is ignored
      // rather than moved.
      const children = records.pupils.filter(
        pupil => enrollmentIds.includes(pupil.enrolmentId) && !pupil.sectionId,
      );
      // The plan maps each class id to the enrolment ids it receives. It needs the current head
      // count of each class, which is not stored on the class and so is added here.
      const plan = planPlacement(
        children.map(({ enrolmentId, gender }) => ({ id: enrolmentId, student: { gender } })),
        sections.map(section => ({ ...section, enrolledCount: pupilsOf(records, section.id).length })),
        how,
      );
      // If 25 children are to be spread and the plan holds only 24, the request is refused before
      // anybody is placed.
      const placed = [...plan.values()].flat().length;
      if (placed < children.length) refuse('CONFLICT', 'These classes have too few places left.');
      // Both `!` in this loop lean on the count above: each child must appear in the plan under
      // one of the given class ids.
      for (const pupil of children) {
        pupil.sectionId = sectionIds.find(id => plan.get(id)!.includes(pupil.enrolmentId))!;
      }
      return { placed, sections: sections.map(({ id, name }) => ({ name, placed: plan.get(id)!.length })) };
    },
  );

  post(
    '/students/enrollments/:id/section',
    { ...mayPlace, body: fields('sectionId') },
    ({ params, body }) => {
      const pupil =
        records.pupils.find(({ enrolmentId }) => enrolmentId === params.id) ??
        refuse('NOT_FOUND', 'There is no such enrolment.');
      const section = find(records.sections, body?.sectionId, 'class');
      // The batch route passes over a child of another year group, but here there is only one
      // child, so the caller is told why it failed.
      if (section.gradeId !== pupil.gradeId) refuse('CONFLICT', `${section.name} is for another year group.`);
      if (!placesLeft(section)) refuse('CONFLICT', `${section.name} is full.`);
      pupil.sectionId = section.id;
      return { sectionName: section.name };
    },
  );
};

export default placement;

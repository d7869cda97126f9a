/*
 * Lists, adds, changes and closes campuses directly in the shared records. Pupil and class counts
 * are worked out at each answer and not stored, so they follow the records. Adding and changing
 * both check the code before they write and settle the head office afterwards.
 */
import { randomUUID } from 'node:crypto';
import { createBranchSchema, updateBranchSchema } from '@/schemas';
import { change, fields, find, refuse, type Area } from '../area';
import type { Campus } from '../data/campuses';
import { presentClasses } from '../data/classes';

/** The campuses of the school. */
const branches: Area = ({ records, get, post, patch }) => {
  const { campuses } = records;

  const describe = (campus: Campus) => {
    // A pupil is tied to a campus through a class: the section must be one of the present classes
    // held there. Pupils of other sections are not counted.
    const classes = presentClasses(records).filter(({ campusId }) => campusId === campus.id);
    const classIds = new Set(classes.map(({ id }) => id));
    return {
      ...campus,
      classCount: classes.length,
      studentCount: records.pupils.filter(({ sectionId }) => classIds.has(sectionId)).length,
    };
  };
  // The campus passed as but is skipped, so an update may send a campus its own code again without
  // a conflict.
  const refuseTaken = (code: string | undefined, but?: Campus) => {
    if (campuses.some(campus => campus !== but && campus.code === code)) {
      refuse('CONFLICT', `Another campus has the code ${code} already.`);
    }
  };
  /** Only one campus is the head office. */
  const keepOneHeadOffice = (newest: Campus) => {
    // A campus without the flag leaves the others as they are. With it, the loop clears the flag
    // on every other campus.
    if (!newest.isHeadquarters) return;
    for (const campus of campuses) campus.isHeadquarters = campus === newest;
  };

  get('/branches', { query: fields('includeClosed') }, ({ query }) => ({
    items: campuses.filter(({ isActive }) => isActive || query.includeClosed === 'true').map(describe),
  }));

  post('/branches', { can: 'branch:create', body: createBranchSchema }, ({ body }) => {
    refuseTaken(body.code);
    const campus: Campus = { id: randomUUID(), isActive: true, ...body };
    campuses.push(campus);
    keepOneHeadOffice(campus);
    return describe(campus);
  });

  patch('/branches/:id', { can: 'branch:update', body: updateBranchSchema }, ({ params, body }) => {
    const campus = find(campuses, params.id, 'campus');
    refuseTaken(body.code, campus);
    change(campus, body);
    // This must follow the change, because it reads the flag that the body may just have set.
    keepOneHeadOffice(campus);
    return describe(campus);
  });

  post('/branches/:id/close', { can: 'branch:update', reason: true }, ({ params }) => {
    const campus = find(campuses, params.id, 'campus');
    const { studentCount } = describe(campus);
    // A count of 0 lets the closing go on; a single pupil is enough to refuse it.
    if (studentCount) {
      refuse('CONFLICT', `${studentCount} students are still enrolled at ${campus.name}. Move them first.`);
    }
    // The campus stays in the list, so its code remains taken and includeClosed=true still shows
    // it.
    campus.isActive = false;
  });
};

export default branches;

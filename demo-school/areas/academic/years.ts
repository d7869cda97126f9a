/*
 * Registers the routes that list, open and activate school years and that lock or unlock terms.
 * Handlers work directly on the shared records, so a change is seen by the next request. Opening a
 * year with makeActive and activating one later go through the same helper, which first retires
 * the year that was current and then starts promotion for the new one.
 */
import { randomUUID } from 'node:crypto';
import { createAcademicYearSchema } from '@/schemas';
import { find, refuse, type Area } from '../../area';
import { promotionOf } from '../../data/promotion';
import { activeYear, termOf, type AcademicYear } from '../../data/years';

/**
 * Cuts the UTC form to YYYY-MM-DD, a shape whose text order is also date order. The comparisons of
 * startsOn below rely on that.
 */
const dayOf = (moment: Date) => moment.toISOString().slice(0, 10);

const years: Area = school => {
  const { records, get, post } = school;
  // The number is not stored by itself: parseInt reads the leading digits of the label, so "2017
  // E.C." gives 2017.
  const describe = (year: AcademicYear) => ({ ...year, ethiopianYear: Number.parseInt(year.label, 10) });
  const makeCurrent = (year: AcademicYear) => {
    const before = activeYear(records);
    // A current year that began earlier is over; one that begins later goes back to waiting. When
    // the year is active already, before and year are the same object, so ACTIVE must be set after
    // this line.
    if (before) before.status = before.startsOn < year.startsOn ? 'COMPLETED' : 'UPCOMING';
    year.status = 'ACTIVE';
    promotionOf(school).begin(year.id);
  };

  get('/academic/years', () => ({ items: records.years.map(describe) }));
  get('/academic/years/active', () => {
    const year = activeYear(records);
    return year ? describe(year) : {};
  });

  post('/academic/years', { can: 'academic:manage', body: createAcademicYearSchema }, ({ body }) => {
    const label = `${body.ethiopianYear} E.C.`;
    if (records.years.some(year => year.label === label)) refuse('CONFLICT', `${label} is open already.`);
    // Without dates, 2017 runs from 2024-09-11 to 2025-06-30.
    const startsOn = body.startsOn ? dayOf(body.startsOn) : `${body.ethiopianYear + 7}-09-11`;
    const endsOn = body.endsOn ? dayOf(body.endsOn) : `${body.ethiopianYear + 8}-06-30`;
    const year: AcademicYear = {
      id: randomUUID(),
      label,
      status: 'UPCOMING',
      startsOn,
      endsOn,
      terms: (body.terms ?? []).map(term => ({
        ...term,
        id: randomUUID(),
        startsOn: dayOf(term.startsOn),
        endsOn: dayOf(term.endsOn),
        isLocked: false,
      })),
    };
    records.years.push(year);
    // Keeps the latest year first.
    records.years.sort((a, b) => (a.startsOn < b.startsOn ? 1 : -1));
    if (body.makeActive) makeCurrent(year);
    return describe(year);
  });

  post('/academic/years/:id/activate', { can: 'academic:manage' }, ({ params }) => {
    const year = find(records.years, params.id, 'year');
    makeCurrent(year);
    return describe(year);
  });

  post('/academic/terms/:id/lock', { can: 'academic:manage' }, ({ params }) => {
    termOf(records, params.id).isLocked = true;
  });
  post('/academic/terms/:id/unlock', { can: 'academic:manage', reason: true }, ({ params }) => {
    termOf(records, params.id).isLocked = false;
  });
};

export default years;

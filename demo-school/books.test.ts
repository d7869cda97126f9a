import { afterEach, beforeEach, expect, test } from 'vitest';
import { startDemoSchool, type DemoSchool, type Person } from './school';

/** What is changed in one place stays true in all others. */
let school: DemoSchool;
let office: Person;
beforeEach(async () => {
  school = await startDemoSchool({ now: new Date('2026-11-24T09:20:00+03:00') });
  office = await school.as('school.admin');
}, 60_000);
afterEach(() => school.stop());

const openNextYear = () => office.post('/academic/years', { ethiopianYear: 2020 });

test('next year takes nothing away from this one before it is current', async () => {
  await openNextYear();
  const parent = await school.as('parent');
  const [child] = (await parent.get('/portal/children')).children;
  expect(child.enrollment).toMatchObject({ section: { name: '1A' }, academicYear: { label: '2019 E.C.' } });
  expect((await parent.get(`/portal/children/${child.id}/timetable`)).slots).not.toEqual([]);
  const [room] = (await parent.get('/communication/class-chat')).items;
  expect(room).toMatchObject({ sectionName: '1A', isOpen: true });
});

test('a year group goes up at once into a year that is current, and back with the year', async () => {
  const present = await office.get('/academic/years/active');
  const next = await openNextYear();
  const placeOf = async () =>
    (await (await school.as('student')).get('/portal/children')).children[0].enrollment;
  const before = await placeOf();
  await office.post(`/academic/years/${next.id}/activate`);
  const { gradeId: gradeLevelId } = school.records.sections.find(({ name }) => name === '9A')!;
  const move = { fromAcademicYearId: present.id, toAcademicYearId: next.id, gradeLevelId };
  await office.post('/students/promote', move, 'Decided by the board.');
  expect(await placeOf()).toEqual({ gradeLevel: { name: 'Grade 10' }, academicYear: { label: '2020 E.C.' } });
  await office.post(`/academic/years/${present.id}/activate`);
  expect(await placeOf()).toEqual(before);
});

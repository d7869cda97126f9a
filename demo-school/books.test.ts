/*
 * Checks that a change made through one part of the school's interface shows up correctly in the
 * others. Each test gets a school of its own, signs people in by account name, makes a change as
 * one of them and often reads the effect as another. Some compare a reading taken before the
 * change with one taken after it, so the order of the calls is part of the test. Ids that the
 * tests need are taken from earlier answers or straight from school.records.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { startDemoSchool, type DemoSchool, type Person } from './school';

/** What is changed in one place stays true in all others. */
let school: DemoSchool;
let office: Person;
// A new school for each test keeps one test's changes out of the next. The start time, 09:20 at
// +03:00, is 06:20 in UTC, and the tutoring test depends on that.
beforeEach(async () => {
  school = await startDemoSchool({ now: new Date('2026-11-24T09:20:00+03:00') });
  office = await school.as('school.admin');
}, 60_000);
afterEach(() => school.stop());

test('the school opens early in September, too, when hardly anybody has paid', async () => {
  // There is no expect here: the test passes if a school with this date starts and stops without
  // throwing. It runs beside the one from beforeEach, so it has to be stopped separately.
  const early = await startDemoSchool({ now: new Date('2026-09-01T09:20:00+03:00') });
  await early.stop();
});

/**
 * Only adds the year; making it current is a separate call to activate. The answer carries the id
 * needed for that.
 */
const openNextYear = () => office.post('/academic/years', { ethiopianYear: 2020 });

test('next year takes nothing away from this one before it is current', async () => {
  await openNextYear();
  const parent = await school.as('parent');
  const [child] = (await parent.get('/portal/children')).children;
  // Next year exists by now, yet the child must still be placed in this one.
  expect(child.enrollment).toMatchObject({ section: { name: '1A' }, academicYear: { label: '2019 E.C.' } });
  expect((await parent.get(`/portal/children/${child.id}/timetable`)).slots).not.toEqual([]);
  const [room] = (await parent.get('/communication/class-chat')).items;
  expect(room).toMatchObject({ sectionName: '1A', isOpen: true });
});

test('the year that the set-up asks for is among the school’s', async () => {
  const academic = {
    ...{ termStructure: 'SEMESTER', curriculumFramework: 'IB', gradingScaleTemplate: 'MOE_STANDARD' },
    ...{ academicYearStartsOn: '2027-09-11', academicYearEndsOn: '2028-06-30' },
  };
  await office.post('/onboarding/step', { step: 2, academic });
  // The new year is expected at the head of the list.
  const [next] = (await office.get('/academic/years')).items;
  // The array has to match in length, so there must be exactly two terms; the empty object accepts
  // any first term. The second ends on 2028-06-29, one day before the end of the year that was
  // sent.
  expect(next).toMatchObject({
    label: '2020 E.C.',
    status: 'UPCOMING',
    terms: [{}, { endsOn: '2028-06-29' }],
  });
});

test('a year group goes up at once into a year that is current, and back with the year', async () => {
  const present = await office.get('/academic/years/active');
  const next = await openNextYear();
  // Signs the pupil in and reads the enrolment anew on each call, so that every reading reflects
  // the year that is current by then.
  const placeOf = async () =>
    (await (await school.as('student')).get('/portal/children')).children[0].enrollment;
  const before = await placeOf();
  await office.post(`/academic/years/${next.id}/activate`);
  const { gradeId: gradeLevelId } = school.records.sections.find(({ name }) => name === '9A')!;
  // The move names a grade and not a class, so all of Grade 9 goes up, with the pupil who is being
  // watched among them.
  const move = { fromAcademicYearId: present.id, toAcademicYearId: next.id, gradeLevelId };
  await office.post('/students/promote', move, 'Decided by the board.');
  // toEqual, unlike toMatchObject, would fail on an extra section: the pupil has a grade in the
  // new year but no class yet.
  expect(await placeOf()).toEqual({ gradeLevel: { name: 'Grade 10' }, academicYear: { label: '2020 E.C.' } });
  // Going back to the old year must bring back the old place in full, class included, so the
  // promotion may not have overwritten it.
  await office.post(`/academic/years/${present.id}/activate`);
  expect(await placeOf()).toEqual(before);
});

test('a child who changes class keeps the register of the day and the report cards', async () => {
  const { pupils, sections, years } = school.records;
  const parent = await school.as('parent');
  const [child] = (await parent.get('/portal/children')).children;
  const read = (page: string) => parent.get(`/portal/children/${child.id}/${page}`);
  // Taken before the move, as the same two pages are compared with it afterwards.
  const before = [await read('attendance'), (await read('results')).items];
  const { enrolmentId, gradeId } = pupils.find(({ id }) => id === child.id)!;
  // The new class is in the same grade, so the letter is the only thing that changes for the
  // child.
  const { id: sectionId } = sections.find(section => section.gradeId === gradeId && section.letter === 'B')!;
  // Somebody has opened the marks of the new class already.
  await office.get(`/gradebook/results?sectionId=${sectionId}&termId=${years[0].terms[0].id}`);
  await office.post(`/students/enrollments/${enrolmentId}/section`, { sectionId });
  expect([await read('attendance'), (await read('results')).items]).toEqual(before);
});

test('families are told nothing of a result that is not published, not even in a count', async () => {
  const parent = await school.as('parent');
  const child = (await parent.get('/portal/children')).children[1];
  const { sectionId } = school.records.pupils.find(({ id }) => id === child.id)!;
  const term = school.records.years[0].terms[1];
  // Any one subject taught in the child's class will do, as the test publishes a single result.
  const { subjectId } = school.records.teaching.find(lesson => lesson.sectionId === sectionId)!;
  const step = { sectionId, termId: term.id, subjectId, action: 'PUBLISH' };
  await (await school.as('principal')).post('/gradebook/results/transition', step, 'Approved by the board.');
  const { card } = await parent.get(`/portal/children/${child.id}/report-card?termId=${term.id}`);
  // One published subject has either been passed or failed, so the sum is 1 + 0 or 0 + 1. A higher
  // sum would mean that unpublished results were being counted.
  expect(card.card.subjectsPassed + card.card.subjectsFailed).toBe(1);
});

test('a child’s home asks for what the fees page asks for, also while a receipt is being checked', async () => {
  const pupil = await school.as('student');
  const [{ id }] = (await pupil.get('/portal/children')).children;
  const { totals } = await pupil.get(`/finance/students/${id}/periods`);
  // Makes sure that a receipt really is being checked; without money pending, the comparison below
  // would not cover that case.
  expect(totals.pending).toBe('2800.00');
  expect((await pupil.get(`/portal/dashboard?studentId=${id}`)).focus.fees.outstanding).toBe(totals.unpaid);
});

test('a month whose money was paid back is owed again', async () => {
  const officer = await school.as('finance.officer');
  const [payment] = (await officer.get('/finance/payments?status=COMPLETED')).items;
  // Gives the labels of the unpaid months, in the form in which payment.periods names them.
  const owed = async () => {
    const { periods } = await officer.get(`/finance/students/${payment.student.id}/periods`);
    return periods.filter(({ status }: any) => status === 'UNPAID').map(({ label }: any) => label);
  };
  // Fixes the starting point: the paid months are not all owed yet, so finding them all there at
  // the end is the work of the refund.
  expect(await owed()).not.toEqual(expect.arrayContaining(payment.periods));
  const { id } = await officer.post('/finance/refunds', {
    studentId: payment.student.id,
    amount: payment.amount,
    reason: 'Paid for the wrong child.',
  });
  // The two decisions have to come in this order, and what is owed is read again only after both.
  for (const decision of ['APPROVE', 'MARK_PAID']) {
    await (await school.as('school.owner')).post(`/finance/refunds/${id}/decide`, { decision }, 'As agreed.');
  }
  expect(await owed()).toEqual(expect.arrayContaining(payment.periods));
});

test('tutoring that ends calls off its lessons, and pays back those that were not given', async () => {
  const parent = await school.as('parent');
  const { id } = (await parent.get('/tutoring/bookings')).find(({ status }: any) => status === 'ACTIVE');
  const { lessons, lessonPrice } = await parent.get(`/tutoring/bookings/${id}`);
  // Picked out before the booking ends, to have a number to compare with. The times are compared
  // as text, which works for ISO times in UTC: one that starts with this minute and goes on with
  // seconds is longer, so it counts as still to come.
  const coming = lessons.filter(({ startsAt }: any) => startsAt > '2026-11-24T06:20');
  await parent.post(`/tutoring/bookings/${id}/end`, { reason: 'We are moving to Adama.' });
  const ended = await parent.get(`/tutoring/bookings/${id}`);
  expect(ended.lessons.filter(({ status }: any) => status === 'CANCELLED')).toHaveLength(coming.length);
  // The refund covers only lessons still to come: with 3 of them it must be 3 times lessonPrice.
  // The list must hold exactly one package.
  expect(ended.packages).toMatchObject([{ status: 'PAID', refundAmount: coming.length * lessonPrice }]);
});

test('an account that is removed signs nobody in any more, and what was written with it stays', async () => {
  // Both sign in before the removal, so the check below is about a session that was already open.
  const [teacher, parent] = [await school.as('teacher'), await school.as('parent')];
  const threads = await parent.get('/communication/threads');
  await office.remove(`/people/${teacher.account.id}`, undefined, 'Left the school.');
  await expect(teacher.get('/auth/me')).rejects.toThrow('UNAUTHENTICATED');
  // The parent's threads must be unchanged although an account that could have written in them is
  // gone.
  expect(await parent.get('/communication/threads')).toEqual(threads);

  // The second case is somebody who was invited but never signed in: removing the person must also
  // make the invitation's token useless.
  const saron = { firstName: 'Saron', lastName: 'Mulu', email: 'saron@selam.example', roles: ['TEACHER'] };
  const { person, invitationToken } = await office.post('/people', saron);
  await office.remove(`/people/${person.id}`, undefined, 'Invited by mistake.');
  await expect(office.get(`/auth/invitation?token=${invitationToken}`)).rejects.toThrow('NOT_FOUND');
});

/*
 * Runs the choice of a stream from the window that opens for a grade to the class a pupil ends up
 * in. Families hand in a choice through the portal, which makes it SUBMITTED; the office looks at
 * the demand, may ask for a suggested allocation, and then assigns, which makes it ASSIGNED and
 * closes it to the family. All routes share the `books` taken once at the start and change their
 * entries in place, while moving a pupil changes the pupil's own record.
 */
import { planAllocation, schoolClock, streamLabel, summariseDemand } from '@/domain';
import { assignStreamsSchema, chooseStreamSchema, openStreamWindowSchema, streamListSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { fullName } from '../../data/people';
import { childrenOf, pupilsOf } from '../../data/pupils';
import { reportCardsOf } from '../../data/reportCards';
import { streamsOf } from '../../data/streams';
import { termsOf } from '../../data/years';

const streams: Area = school => {
  const { records, now, get, post, put } = school;
  const books = streamsOf(school);
  const may = { can: ['student:update', 'FULL'] } as const;
  const ofCohort = { ...may, query: fields('academicYearId', 'gradeLevelId') };
  const labelOf = (code: string | null) => code && streamLabel(books.offered, code);
  const pupilOf = ({ pupilId }: { pupilId: string }) => find(records.pupils, pupilId);
  // The window of one grade in one year, with the choices made in it. Without such a window the id
  // compared is undefined, so the choices come out empty and the routes below still answer.
  const asked = ({ academicYearId, gradeLevelId }: Record<string, string>) => {
    const window = books.windows.find(
      ({ yearId, gradeId }) => yearId === academicYearId && gradeId === gradeLevelId,
    );
    return { window, preferences: books.preferences.filter(({ windowId }) => windowId === window?.id) };
  };

  get('/academic/streams', () => ({ streams: books.offered }));
  put('/academic/streams', { ...may, reason: true, body: streamListSchema }, ({ body }) => {
    // Replaces the contents and keeps the array, so whoever already holds `books.offered` sees the
    // new list.
    books.offered.splice(0, books.offered.length, ...body.streams);
  });

  get('/academic/streams/windows', may, () => ({ items: books.windows }));
  post('/academic/streams/windows', { ...may, body: openStreamWindowSchema }, ({ body }) =>
    books.open({
      yearId: find(records.years, body.academicYearId, 'year').id,
      gradeId: find(records.grades, body.gradeLevelId, 'year group').id,
      opensOn: body.opensOn,
      closesOn: body.closesOn,
      capacities: body.capacities ?? {},
      guidance: body.guidance ?? null,
    }),
  );
  post('/academic/streams/windows/:id/close', may, ({ params }) => {
    find(books.windows, params.id, 'choice').status = 'CLOSED';
  });

  get('/academic/streams/cohort', ofCohort, ({ query }) => {
    const { window, preferences } = asked(query);
    // Takes the last ended term in list order, so `termsOf` must give the terms from earliest to
    // latest. The dates are compared as text, which works for ISO dates.
    const lastTerm = termsOf(records).findLast(({ endsOn }) => endsOn < now().toISOString());
    const classes = records.sections.filter(
      ({ yearId, gradeId }) => yearId === query.academicYearId && gradeId === query.gradeLevelId,
    );
    // Averages by pupil, from the report cards of the cohort's classes. Before any term has ended
    // the class list is replaced by an empty one, so `lastTerm!` is not reached. Pupils without a
    // card show null further down.
    const averages = new Map(
      (lastTerm ? classes : []).flatMap(({ id }) =>
        reportCardsOf(school, id, lastTerm!.id).map(card => [card.studentId, Number(card.averagePercent)]),
      ),
    );
    return {
      window: window ?? null,
      demand: summariseDemand(
        books.offered,
        preferences.map(preference => ({ ...preference, enrollmentId: preference.id })),
        window?.capacities,
      ),
      items: preferences.map(preference => {
        const pupil = pupilOf(preference);
        return {
          ...preference,
          studentName: fullName(pupil),
          studentNumber: pupil.studentNumber,
          currentSection: records.sections.find(({ id }) => id === pupil.sectionId)?.name ?? null,
          averagePercent: averages.get(pupil.id) ?? null,
          firstChoiceLabel: labelOf(preference.firstChoice),
          secondChoiceLabel: labelOf(preference.secondChoice),
        };
      }),
      streams: books.offered.map(({ code, label }) => ({ code, label })),
      sections: classes.map(({ id, name, stream }) => ({ id, name, stream })),
    };
  });

  // Proposes an allocation and stores nothing itself; the office sends its decisions to the assign
  // route.
  get('/academic/streams/suggest', ofCohort, ({ query }) => {
    const { window, preferences } = asked(query);
    const taken: Record<string, number> = {};
    // Counts the places already given away: two choices assigned to one stream make its entry 2.
    // The plan gets these counts beside the capacities, as it is handed only the choices still
    // SUBMITTED.
    for (const { assignedStream: code } of preferences) if (code) taken[code] = (taken[code] ?? 0) + 1;
    const plan = planAllocation(
      preferences
        .filter(({ status }) => status === 'SUBMITTED')
        .map(preference => ({ ...preference, enrollmentId: preference.id })),
      books.offered,
      window?.capacities,
      taken,
    );
    // The planner knows its entries by `enrollmentId`, which was filled with the id of the choice.
    // Here it gets its proper name back, and the same id finds the pupil of an unplaced choice.
    return {
      ...plan,
      allocations: plan.allocations.map(({ enrollmentId, ...rest }) => ({
        preferenceId: enrollmentId,
        ...rest,
      })),
      unplaced: plan.unplaced.map(({ enrollmentId, why }) => ({
        preferenceId: enrollmentId,
        studentName: fullName(pupilOf(find(books.preferences, enrollmentId))),
        why,
      })),
    };
  });

  post('/academic/streams/assign', { ...may, body: assignStreamsSchema }, ({ body }) => {
    const failures: { name: string; reason: string }[] = [];
    for (const { preferenceId, stream, sectionId, note } of body.decisions) {
      const preference = find(books.preferences, preferenceId, 'choice');
      const pupil = pupilOf(preference);
      const section = sectionId ? find(records.sections, sectionId, 'class') : null;
      // The first obstacle that applies is the one reported. A class without a stream takes pupils
      // of any stream, and a full class still accepts a pupil who already sits in it. The count is
      // taken anew for each decision: in a class of 40 with 39 pupils, the first newcomer fits and
      // the second is told it is full.
      const reason =
        preference.status === 'ASSIGNED'
          ? 'Has a stream already.'
          : section?.stream && section.stream !== stream
            ? `${section.name} is a class of another stream.`
            : section &&
                pupilsOf(records, section.id).length >= section.capacity &&
                section.id !== pupil.sectionId
              ? `${section.name} is full.`
              : null;
      if (reason) {
        failures.push({ name: fullName(pupil), reason });
        continue;
      }
      Object.assign(preference, { status: 'ASSIGNED', assignedStream: stream, decisionNote: note ?? null });
      // Without a class in the decision the pupil gets the stream and stays where they are.
      if (section) pupil.sectionId = section.id;
    }
    return { assigned: body.decisions.length - failures.length, failures };
  });

  // The reason a choice can no longer be changed, or null while it can. A decision of the school
  // comes first, even if the window is still open. The closing day itself still counts, by the
  // calendar of the school's timezone and not the server's.
  const whyNot = (preference: (typeof books.preferences)[number]) => {
    const { status, closesOn } = books.windowOf(preference);
    const { date } = schoolClock(records.school.timezone, now());
    if (preference.status === 'ASSIGNED') return 'The school has decided.';
    return status === 'OPEN' && date <= closesOn ? null : 'The time to choose is over.';
  };

  get('/portal/stream', { can: 'student:view' }, ({ account }) => ({
    items: childrenOf(records, account).flatMap(child => {
      // Children without a form drop out of the list, as `flatMap` flattens the empty array away.
      const form = books.formOf(child);
      if (!form) return [];
      const { closesOn, guidance } = books.windowOf(form);
      const why = whyNot(form);
      return {
        ...form,
        studentName: fullName(child),
        streams: books.offered,
        canChoose: !why,
        why,
        closesOn,
        guidance,
        assignedStreamLabel: labelOf(form.assignedStream),
      };
    }),
  }));

  post(
    '/portal/stream/:id',
    { can: 'student:view', body: chooseStreamSchema },
    ({ account, params, body }) => {
      // Searching only the forms of the caller's own children makes any other id look unknown.
      // `formOf` has to return the stored entry, because the assignment below is what saves the
      // choice.
      const own = childrenOf(records, account).flatMap(child => books.formOf(child) ?? []);
      const preference = find(own, params.id, 'choice');
      const why = whyNot(preference);
      // The same test gives `canChoose` in the list, so what the portal offers and what it accepts
      // agree.
      if (why) refuse('CONFLICT', why);
      const { firstChoice, secondChoice = null, rationale = null, intendedField = null } = body;
      // Sending again replaces the whole choice: an optional field left out becomes null and does
      // not keep its earlier value.
      Object.assign(preference, {
        status: 'SUBMITTED',
        firstChoice,
        secondChoice,
        rationale,
        intendedField,
      });
    },
  );
};

export default streams;

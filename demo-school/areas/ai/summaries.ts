/*
 * Lets class teachers have term summaries generated or write them by hand, then edit, regenerate
 * and approve them. The texts are held by summariesOf, and the routes reach a single summary
 * through own, which checks that the caller is class teacher of its class. New summaries also
 * require that families have been told, which is recorded in the AI settings. Generation is
 * started here, and later requests pass the summary to books.look before showing it.
 */
import type { TermSummary } from '@/client/endpoints/ai';
import { fields, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { aiSettingsOf } from '../../data/ai';
import { presentClasses } from '../../data/classes';
import { fullName } from '../../data/people';
import { pupilsOf } from '../../data/pupils';
import { reportCardsOf } from '../../data/reportCards';
import { summariesOf, type Summary } from '../../data/summaries';
import { presentTerm, termsOf } from '../../data/years';

/** Class teachers have the terms of their pupils put into words, and answer for them. */
const summaries: Area = school => {
  const { records, get, post, put } = school;
  const books = summariesOf(school);
  const settings = aiSettingsOf(school);
  const can = { can: 'gradebook:update' } as const;

  const ownClasses = ({ personId }: Account) =>
    presentClasses(records).filter(({ classTeacherId }) => classTeacherId === personId);
  // Compares with the present classes of this teacher, so the right to update marks is not enough
  // by itself.
  const checkClass = (account: Account, sectionId: string) => {
    if (!ownClasses(account).some(({ id }) => id === sectionId)) {
      refuse('FORBIDDEN', 'You are not the class teacher of this class.');
    }
  };
  // Guards the two routes that create summaries. Reading and editing existing ones does not ask
  // for it.
  const checkNotice = () => {
    if (!settings.notice.confirmedAt) refuse('CONFLICT', 'Families have not been told yet.');
  };
  // The summary has to be found first, because the class to check is known only from its
  // sectionId.
  const own = (account: Account, id: string) => {
    const summary = books.find(id);
    checkClass(account, summary.sectionId);
    return summary;
  };

  const describe = (summary: Summary): TermSummary => ({
    id: summary.id,
    status: summary.status,
    source: summary.source,
    student: { name: fullName(books.pupilOf(summary)) },
    regenerationsLeft: summary.regenerationsLeft,
    parentVersion: summary.parentVersion,
    studentVersion: summary.studentVersion,
    factSheet: books.factsOf(summary),
    issues: summary.issues.map(message => ({ message })),
    warnings: summary.similar ? [{ message: 'It reads much like the summary of another pupil.' }] : [],
  });

  // Uses the term asked for, else the present one, else the first in the list. With no terms at
  // all termId is undefined.
  get('/ai/summaries/classes', { ...can, query: fields('termId') }, ({ account, query }) => ({
    termId: query.termId ?? (presentTerm(school) ?? termsOf(records)[0])?.id,
    classes: ownClasses(account).map(({ id, name }) => ({ sectionId: id, name })),
  }));

  get(
    '/ai/summaries',
    { ...can, query: fields('sectionId', 'termId') },
    ({ account, query: { sectionId, termId } }) => {
      checkClass(account, sectionId);
      const hasResults = reportCardsOf(school, sectionId, termId).length > 0;
      // Without results the list stays empty, and pupils are still shown with a null summary.
      // Since look is passed on as a bare function, it must not depend on this.
      const written = hasResults ? books.ofClass(sectionId, termId).map(books.look) : [];
      // The reason is filled in even when summaries are available, so it means something only
      // while available is false. Missing results are named before the school's switch.
      return {
        available: hasResults && settings.preferences.reportSummaryOn,
        unavailableReason: hasResults
          ? 'The school does not use term summaries.'
          : 'No results have been worked out for this term yet.',
        parentNoticeConfirmed: !!settings.notice.confirmedAt,
        pupils: pupilsOf(records, sectionId).map(pupil => {
          const summary = written.find(({ pupilId }) => pupilId === pupil.id);
          return {
            enrollmentId: pupil.enrolmentId,
            name: fullName(pupil),
            studentNumber: pupil.studentNumber,
            summary: summary ? { id: summary.id, status: summary.status, similar: summary.similar } : null,
          };
        }),
      };
    },
  );

  post(
    '/ai/summaries/generate',
    { ...can, body: fields('sectionId', 'termId') },
    ({ account, body: { sectionId, termId } }) => {
      checkClass(account, sectionId);
      checkNotice();
      const known = new Set(books.ofClass(sectionId, termId).map(({ pupilId }) => pupilId));
      const cards = reportCardsOf(school, sectionId, termId);
      // Picks pupils who have a report card but no summary yet, so a second run queues nothing
      // new. With 10 summaries and 25 report cards, those 10 among them, 15 are queued and 10
      // reported unchanged.
      const missing = pupilsOf(records, sectionId).filter(
        ({ id }) => !known.has(id) && cards.some(({ studentId }) => studentId === id),
      );
      for (const pupil of missing) books.start(pupil, termId, {});
      // Counts one request for each pupil queued. Summaries written by hand do not add to it.
      settings.requests += missing.length;
      return { queued: missing.length, unchanged: known.size };
    },
  );

  post(
    '/ai/summaries/manual',
    { ...can, body: fields('enrollmentId', 'termId') },
    ({ account, body: { enrollmentId, termId } }) => {
      // The body names an enrolment, not a pupil. The pupil must be found before checkClass, which
      // needs the sectionId.
      const pupil = records.pupils.find(({ enrolmentId }) => enrolmentId === enrollmentId);
      if (!pupil) refuse('NOT_FOUND', 'There is no such pupil.');
      checkClass(account, pupil.sectionId);
      checkNotice();
      // Starts with its own status and source, where the generate route passes no overrides. The
      // source later keeps it out of the route that edits generated texts.
      return { id: books.start(pupil, termId, { status: 'MANUAL', source: 'MANUAL' }).id };
    },
  );

  get('/ai/summaries/:id', can, ({ account, params }) => describe(books.look(own(account, params.id))));

  const written = { ...can, body: fields('parentVersion', 'studentVersion') };
  // Both edit routes end here. Issues and the similarity warning belonged to the old text, so they
  // are cleared, and a summary that needed attention becomes ready for review. Other statuses stay
  // as they are.
  const store = (summary: Summary, body: Pick<Summary, 'parentVersion' | 'studentVersion'>) => {
    Object.assign(summary, body, { issues: [], similar: false });
    if (summary.status === 'NEEDS_ATTENTION') summary.status = 'READY_FOR_REVIEW';
    return describe(summary);
  };
  put('/ai/summaries/:id', written, ({ account, params, body }) => {
    const summary = own(account, params.id);
    if (summary.source !== 'AI') refuse('CONFLICT', 'This summary is written by hand.');
    return store(summary, body);
  });
  put('/ai/summaries/:id/manual', written, ({ account, params, body }) =>
    store(own(account, params.id), body),
  );

  post('/ai/summaries/:id/regenerate', { ...can, body: fields('guidance') }, ({ account, params, body }) => {
    const summary = own(account, params.id);
    // The count goes down by one each time: with 2 left, two rewrites pass and the third is
    // refused.
    if (!summary.regenerationsLeft) refuse('CONFLICT', 'This summary cannot be rewritten again.');
    // Puts the summary back to GENERATING and starts looks again at 1. Guidance left out becomes
    // empty, so that of an earlier rewrite is not used again.
    Object.assign(summary, {
      status: 'GENERATING',
      looks: 1,
      regenerationsLeft: summary.regenerationsLeft - 1,
      guidance: body.guidance ?? '',
    });
  });

  post('/ai/summaries/:id/approve', can, ({ account, params }) => {
    const summary = own(account, params.id);
    // Only the overview for parents is tested, so a summary still without text cannot be approved.
    if (!summary.parentVersion?.overview) refuse('CONFLICT', 'There is nothing to approve yet.');
    summary.status = 'APPROVED';
  });
};

export default summaries;

/*
 * Serves the school clinic: the log of visits, the figures for its front page, and a health record
 * for each pupil. A record is put together on reading from two places, the notes kept by pupil id
 * and the shared list of immunisations. Lists and counts of visits both start from visitsFor, so a
 * confidential visit does not show up in a total for somebody who may not see it. New visits and
 * immunisations go to the front of their lists.
 */
import { randomUUID } from 'node:crypto';
import { clinicVisitSchema, healthRecordSchema, immunisationSchema } from '@/schemas';
import { change, find, may, type Area } from '../../area';
import { accountIdOf, type Account } from '../../data/accounts';
import { pupilsFor } from '../../data/classes';
import { clinicOf, type Visit } from '../../data/clinic';
import { daysAfter } from '../../data/moments';

/**
 * Only these two outcomes call for word to the guardian; a visit with another outcome is not
 * counted, even when guardianNotified is false.
 */
const isUntold = ({ outcome, guardianNotified }: Visit) =>
  !guardianNotified && (outcome === 'SENT_HOME' || outcome === 'REFERRED');

/** The school's clinic: who came in, and what must be known of each child. */
const clinic: Area = school => {
  const { records, now, get, post, patch } = school;
  const books = () => clinicOf(school);

  /** Those who run the clinic also see what is kept from other staff. */
  const visitsFor = (account: Account) =>
    books().visits.filter(({ isConfidential }) => !isConfidential || may(account, 'health:update', 'FULL'));
  const describe = ({ pupilId, ...visit }: Visit) => {
    const { id, firstName, lastName } = find(records.pupils, pupilId);
    return { ...visit, student: { id, firstName, lastName } };
  };

  get('/wellbeing/health', { can: ['health:view', 'FULL'] }, ({ account }) => {
    const visits = visitsFor(account);
    // An offset of 0 reduces both moments to their day, so the time of the visit plays no part.
    const today = visits.filter(({ visitedAt }) => daysAfter(visitedAt, 0) === daysAfter(now(), 0));
    // An immunisation is due up to and including 30 days ahead: on 24 November that reaches 24
    // December. Dates already past count too, and those with no next date do not. This figure and
    // withConditions cover the whole school, whoever asks.
    return {
      todayVisits: today.length,
      sentHome: today.filter(({ outcome }) => outcome === 'SENT_HOME').length,
      unnotified: visits.filter(isUntold).length,
      immunisationsDue: books().immunisations.filter(
        ({ nextDueOn }) => nextDueOn && nextDueOn <= daysAfter(now(), 30),
      ).length,
      withConditions: [...books().notes.values()].filter(({ chronicConditions }) => chronicConditions).length,
    };
  });
  get('/wellbeing/health/visits', { can: ['health:view', 'FULL'] }, ({ account }) => {
    const visits = visitsFor(account);
    return { items: visits.map(describe), unnotified: visits.filter(isUntold).length };
  });
  post('/wellbeing/health/visits', { can: 'health:create', body: clinicVisitSchema }, ({ body }) => {
    const pupil = find(records.pupils, body.studentId, 'pupil');
    // guardianNotified is true only if notice was asked for and some guardian has an account.
    // Otherwise a child sent home stays in the unnotified count until the visit is marked as
    // notified.
    const visit: Visit = {
      id: randomUUID(),
      pupilId: pupil.id,
      visitedAt: now().toISOString(),
      kind: body.kind,
      complaint: body.complaint,
      assessment: body.assessment ?? null,
      treatment: body.treatment ?? null,
      temperatureC: body.temperatureC ?? null,
      outcome: body.outcome,
      // Nobody can be told where no guardian has an account.
      guardianNotified: body.notifyGuardian && pupil.guardianIds.some(id => accountIdOf(records, id)),
      isConfidential: body.isConfidential,
    };
    books().visits.unshift(visit);
    return describe(visit);
  });
  post('/wellbeing/health/visits/:id/notified', { can: ['health:update', 'FULL'] }, ({ params }) => {
    find(books().visits, params.id, 'visit').guardianNotified = true;
  });

  // Searches only among the pupils that pupilsFor gives for this account, so any other pupil is
  // reported as not found.
  const pupilOf = (account: Account, id: string) => find(pupilsFor(records, account), id, 'pupil');
  // The order matters: saved notes override the default of no consent, and the immunisations come
  // last, from their own list.
  const recordOf = (pupilId: string) => ({
    consentToTreat: false,
    ...books().notes.get(pupilId),
    immunisations: books().immunisations.filter(given => given.pupilId === pupilId),
  });
  get('/wellbeing/health/students/:id', { can: 'health:view' }, ({ account, params }) =>
    recordOf(pupilOf(account, params.id).id),
  );
  patch(
    '/wellbeing/health/students/:id',
    { can: 'health:update', body: healthRecordSchema },
    ({ account, params, body }) => {
      const { id } = pupilOf(account, params.id);
      // A first save starts from no consent, so a change that does not mention consent cannot
      // grant it. The result has to be set under the id, as a new record is not in the map yet.
      books().notes.set(id, change(books().notes.get(id) ?? { consentToTreat: false }, body));
      return recordOf(id);
    },
  );
  post(
    '/wellbeing/health/students/:id/immunisations',
    { can: 'health:update', body: immunisationSchema },
    ({ account, params, body: { vaccine, dose = null, givenOn, nextDueOn = null } }) => {
      const given = { id: randomUUID(), vaccine, dose, givenOn, nextDueOn };
      // The pupil is looked up while the entry is being built, before unshift runs, so an unknown
      // pupil leaves the list as it was.
      books().immunisations.unshift({ ...given, pupilId: pupilOf(account, params.id).id });
      return given;
    },
  );
};

export default clinic;

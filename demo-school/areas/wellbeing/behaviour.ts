/*
 * Keeps discipline incidents and the shorter behaviour notes. An incident is reported, decided
 * once and given actions that are later completed, and mayRead settles who sees it both in the
 * list and on its own page. Notes go through write, alone or in a batch, which settles whether the
 * author may write about the pupil. The describe helpers drop the id of the reporter or author
 * before anything is sent.
 */
import { randomUUID } from 'node:crypto';
import {
  behaviourNoteManySchema,
  behaviourNoteSchema,
  createIncidentSchema,
  decideIncidentSchema,
  disciplineActionSchema,
} from '@/schemas';
import { find, may, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { behaviourOf, type Incident, type Note } from '../../data/behaviour';
import { pupilsFor } from '../../data/classes';
import { clubsOf } from '../../data/clubs';
import { daysAfter } from '../../data/moments';
import { fullName } from '../../data/people';

/** What goes wrong and right with pupils, for those who write it down and those who decide. */
const behaviour: Area = school => {
  const { records, now, get, post } = school;
  const books = () => behaviourOf(school);

  const seesAll = (account: Account) => may(account, 'discipline:view', 'FULL');
  const isFamily = ({ roles }: Account) => roles.includes('PARENT') || roles.includes('STUDENT');
  // There are three ways in: the full view of discipline, having reported it oneself without being
  // family, or having the pupil among one's own when the incident is not confidential. A teacher
  // can thus read their own confidential report about a pupil they do not teach, while that
  // pupil's parent cannot.
  const mayRead = (account: Account, { pupilId, reporterId, isConfidential }: Incident) =>
    seesAll(account) ||
    (!isFamily(account) && reporterId === account.id) ||
    (!isConfidential && pupilsFor(records, account).some(({ id }) => id === pupilId));

  // The pupil's id gives way to a small student object, and the reporter is left out, so readers
  // are not told who reported it.
  const describe = ({ pupilId, reporterId: _, ...incident }: Incident) => {
    const { id, firstName, lastName } = find(records.pupils, pupilId);
    return { ...incident, student: { id, firstName, lastName } };
  };

  get('/wellbeing/discipline', { can: 'discipline:view' }, ({ account }) => ({
    items: books()
      .incidents.filter(incident => mayRead(account, incident))
      .map(describe),
  }));
  get('/wellbeing/discipline/:id', { can: 'discipline:view' }, ({ account, params }) => {
    const incident = find(books().incidents, params.id, 'incident');
    return mayRead(account, incident)
      ? describe(incident)
      : refuse('FORBIDDEN', 'This is not for you to read.');
  });
  post(
    '/wellbeing/discipline',
    { can: 'discipline:create', body: createIncidentSchema },
    ({ account, body }) => {
      // Each report starts undecided, with no findings or actions. The time is turned into UTC
      // text whatever offset it came with, and the reporter is the caller, not a name from the
      // body.
      const incident: Incident = {
        id: randomUUID(),
        reference: books().nextReference(),
        pupilId: find(records.pupils, body.studentId, 'pupil').id,
        occurredAt: new Date(body.occurredAt).toISOString(),
        location: body.location || null,
        category: body.category,
        severity: body.severity,
        description: body.description,
        status: 'REPORTED',
        findings: null,
        actions: [],
        guardianNotified: false,
        reporterId: account.id,
        isConfidential: body.isConfidential,
      };
      // Put in front, so the newest report comes first in the list.
      books().incidents.unshift(incident);
      return describe(incident);
    },
  );
  post(
    '/wellbeing/discipline/:id/decide',
    { can: ['discipline:approve', 'FULL'], reason: true, body: decideIncidentSchema },
    ({ params, body }) => {
      const incident = find(books().incidents, params.id, 'incident');
      // These two states are the ones still open, so a decision that sets any other is final here.
      if (incident.status !== 'REPORTED' && incident.status !== 'UNDER_REVIEW') {
        refuse('CONFLICT', 'This has been decided already.');
      }
      incident.status = body.status;
      incident.findings = body.findings;
      incident.guardianNotified = body.notifyGuardian;
      return describe(incident);
    },
  );
  post(
    '/wellbeing/discipline/:id/actions',
    { can: ['discipline:approve', 'FULL'], reason: true, body: disciplineActionSchema },
    ({ params, body: { days: _, ...body } }) => {
      // Checked only when both dates are given. Beginning and ending on the same day is fine.
      if (body.startsOn && body.endsOn && body.endsOn < body.startsOn) {
        refuse('VALIDATION_FAILED', 'It cannot end before it begins.');
      }
      const incident = find(books().incidents, params.id, 'incident');
      // The body comes last, so a field of the same name in it would win over these starting
      // values. Its days were taken out above and are not stored.
      incident.actions.push({ id: randomUUID(), status: 'PENDING', guardianAcknowledgedAt: null, ...body });
      return describe(incident);
    },
  );
  post(
    '/wellbeing/discipline/actions/:id/complete',
    { can: ['discipline:approve', 'FULL'] },
    ({ params }) => {
      // The path names only the action, so the incident that holds it is found first and the
      // action is then picked from its list.
      find(books().incidentOf(params.id).actions, params.id).status = 'COMPLETED';
    },
  );

  // Removes the author's id but leaves authorName, so readers still see who wrote the note.
  const describeNote = ({ pupilId, authorId: _, ...note }: Note) => {
    const pupil = find(records.pupils, pupilId);
    return { ...note, studentName: fullName(pupil), studentNumber: pupil.studentNumber };
  };
  get('/wellbeing/behaviour-notes', { can: 'discipline:view' }, ({ account }) => {
    // A Set keeps the test for each note quick. Authors also see their own notes about pupils who
    // are not, or no longer, among theirs.
    const seen = new Set(pupilsFor(records, account).map(({ id }) => id));
    return {
      items: books()
        .notes.filter(({ pupilId, authorId }) => seen.has(pupilId) || authorId === account.id)
        .map(describeNote),
    };
  });

  /** Teachers write about pupils they teach and members of their clubs, the office about everybody. */
  const write = (
    account: Account,
    pupilId: string,
    { tone, body, occurredOn }: Pick<Note, 'tone' | 'body'> & { occurredOn?: string },
  ) => {
    const { clubs, membersOf } = clubsOf(school);
    // Teaching is tried first, and only then a club that the writer runs and the pupil belongs to.
    // A pupil who is in both the writer's class and club therefore gets a CLASS note without a
    // club name, and one in neither is refused.
    const club = pupilsFor(records, account).some(({ id }) => id === pupilId)
      ? undefined
      : (clubs.find(
          ({ id, staffId }) =>
            staffId === account.personId && membersOf(id).some(member => member.pupilId === pupilId),
        ) ?? refuse('FORBIDDEN', 'You can write about pupils you teach, and members of a club you run.'));
    // A note without a day is dated today. The author's name is stored with it, so the note does
    // not look the account up again when it is shown.
    const note: Note = {
      id: randomUUID(),
      pupilId: find(records.pupils, pupilId, 'pupil').id,
      tone,
      body,
      occurredOn: occurredOn ?? daysAfter(now(), 0),
      authorId: account.id,
      authorName: account.displayName,
      context: club ? 'CLUB' : 'CLASS',
      clubName: club?.name ?? null,
      isRetracted: false,
    };
    books().notes.unshift(note);
    return note;
  };
  post(
    '/wellbeing/behaviour-notes',
    { can: 'discipline:create', body: behaviourNoteSchema },
    ({ account, body }) => describeNote(write(account, body.studentId, body)),
  );
  post(
    '/wellbeing/behaviour-notes/batch',
    { can: 'discipline:create', body: behaviourNoteManySchema },
    ({ account, body }) => ({ written: body.studentIds.map(id => write(account, id, body)).length }),
  );
};

export default behaviour;

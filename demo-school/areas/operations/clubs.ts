import { randomUUID } from 'node:crypto';
import {
  clubActivitySchema,
  clubApplicationSchema,
  clubDecisionSchema,
  clubQuestionsSchema,
  createClubSchema,
  joinClubManySchema,
  joinClubSchema,
  updateClubSchema,
} from '@/schemas';
import { change, fields, find, forEachOf, may, refuse, type Area } from '../../area';
import { accountIdOf, type Account } from '../../data/accounts';
import { applicantOf, clubsOf, type Club } from '../../data/clubs';
import { daysAfter } from '../../data/moments';
import { fullName } from '../../data/people';
import { childOf } from '../../data/pupils';

/** The clubs, as those who run them work on them. */
const clubs: Area = school => {
  const { records, now, get, post, put, patch } = school;

  const clubOf = (id: string) => find(clubsOf(school).clubs, id, 'club');
  const runs = ({ personId }: Account, { staffId }: Club) => !!personId && personId === staffId;
  /** The club, for somebody who may change it. */
  const ownClub = (account: Account, id: string) => {
    const club = clubOf(id);
    return may(account, 'club:update', 'FULL') || runs(account, club)
      ? club
      : refuse('FORBIDDEN', 'Somebody else runs this club.');
  };

  const describe = (club: Club) => {
    const { staffId, ...rest } = club;
    return {
      ...rest,
      memberCount: clubsOf(school).membersOf(club.id).length,
      placesLeft: clubsOf(school).placesLeft(club),
      supervisorUserId: staffId && accountIdOf(records, staffId),
    };
  };

  get('/operations/clubs', { query: fields('category'), can: 'club:view' }, ({ account, query }) => ({
    items: clubsOf(school)
      .clubs.filter(club => may(account, 'club:view', 'FULL') || runs(account, club))
      .filter(({ category }) => !query.category || category === query.category)
      .map(describe),
  }));
  get('/operations/clubs/:id', { can: 'club:view' }, ({ params }) => {
    const club = clubOf(params.id);
    return {
      ...describe(club),
      memberships: clubsOf(school)
        .membersOf(club.id)
        .map(({ id, pupilId, role, joinedOn }) => {
          const { firstName, lastName, studentNumber } = find(records.pupils, pupilId);
          return { id, role, joinedOn, student: { id: pupilId, firstName, lastName, studentNumber } };
        }),
      activities: clubsOf(school)
        .activities.filter(({ clubId }) => clubId === club.id)
        .sort((a, b) => (a.heldOn > b.heldOn ? -1 : 1)),
    };
  });

  post('/operations/clubs', { can: 'club:create', body: createClubSchema }, ({ body }) => {
    const { clubs: all } = clubsOf(school);
    if (all.some(({ code }) => code === body.code))
      refuse('CONFLICT', `${body.code} is another club’s code.`);
    const club: Club = {
      id: randomUUID(),
      code: body.code,
      name: body.name,
      category: body.category,
      description: body.description ?? null,
      meetingSchedule: body.meetingSchedule ?? null,
      meetingPlace: body.meetingPlace ?? null,
      capacity: body.capacity ?? null,
      feePerTerm: body.feePerTerm,
      isActive: true,
      staffId: null,
    };
    all.push(club);
    return describe(club);
  });
  patch(
    '/operations/clubs/:id',
    { can: 'club:update', body: updateClubSchema },
    ({ account, params, body: { supervisorUserId: _, gradeLevelIds: __, ...body } }) =>
      describe(change(ownClub(account, params.id), body)),
  );

  post(
    '/operations/clubs/:id/members',
    { can: 'club:update', body: joinClubSchema },
    ({ account, params, body }) => {
      const pupil = find(records.pupils, body.studentId, 'pupil');
      clubsOf(school).join(ownClub(account, params.id), pupil.id, body.role, body.joinedOn);
    },
  );
  post(
    '/operations/clubs/:id/members/batch',
    { can: 'club:update', body: joinClubManySchema },
    ({ account, params, body }) => {
      const club = ownClub(account, params.id);
      return forEachOf(
        body.studentIds,
        id => find(records.pupils, id, 'pupil'),
        fullName,
        ({ id }) => clubsOf(school).join(club, id, body.role, body.joinedOn),
      );
    },
  );
  post('/operations/clubs/members/:id/leave', { can: 'club:update' }, ({ account, params }) => {
    const books = clubsOf(school);
    const { id, clubId } = find(books.memberships, params.id, 'member');
    ownClub(account, clubId);
    books.memberships = books.memberships.filter(member => member.id !== id);
  });

  const questionsOf = (clubId: string) => ({
    items: clubsOf(school)
      .questions.filter(question => question.clubId === clubId)
      .sort((a, b) => a.sequence - b.sequence),
  });
  get('/operations/clubs/:id/questions', { can: 'club:view' }, ({ params }) =>
    questionsOf(clubOf(params.id).id),
  );
  put(
    '/operations/clubs/:id/questions',
    { can: 'club:update', body: clubQuestionsSchema },
    ({ account, params, body }) => {
      const { id: clubId } = ownClub(account, params.id);
      const books = clubsOf(school);
      books.questions = [
        ...books.questions.filter(question => question.clubId !== clubId),
        ...body.questions.map(({ id = randomUUID(), prompt, isRequired }, index) => ({
          id,
          clubId,
          prompt,
          isRequired,
          sequence: index + 1,
        })),
      ];
      return questionsOf(clubId);
    },
  );

  get('/operations/clubs/:id/applications', { can: 'club:view' }, ({ account, params }) => {
    const { id: clubId } = may(account, 'club:view', 'FULL')
      ? clubOf(params.id)
      : ownClub(account, params.id);
    return {
      items: clubsOf(school)
        .applications.filter(each => each.clubId === clubId && each.status === 'PENDING')
        .map(({ id, pupilId, createdAt, answers }) => ({
          id,
          createdAt,
          answers,
          student: applicantOf(school, pupilId),
        })),
    };
  });
  post(
    '/operations/clubs/applications/:id/decide',
    { can: 'club:update', body: clubDecisionSchema },
    ({ account, params, body }) => {
      const application = find(clubsOf(school).applications, params.id, 'application');
      const club = ownClub(account, application.clubId);
      if (application.status !== 'PENDING') refuse('CONFLICT', 'Somebody has decided this already.');
      if (body.decision === 'ACCEPTED') {
        clubsOf(school).join(club, application.pupilId, 'MEMBER', daysAfter(now(), 0));
      }
      application.status = body.decision;
      application.decisionNote = body.note ?? null;
    },
  );
  post(
    '/operations/clubs/:id/apply/:student',
    { can: 'club:view', body: clubApplicationSchema },
    ({ account, params, body }) => {
      const child = childOf(records, account, params.student);
      const club = clubOf(params.id);
      const books = clubsOf(school);
      const own = books.applications.filter(
        ({ clubId, pupilId }) => clubId === club.id && pupilId === child.id,
      );
      if (own.some(({ status }) => status === 'PENDING'))
        refuse('CONFLICT', 'The club has this application already.');
      if (books.placesLeft(club) === 0) refuse('CONFLICT', `${club.name} is full.`);
      const questions = questionsOf(club.id).items;
      const answers = questions.map(({ id, prompt }) => ({
        questionId: id,
        prompt,
        answer: body.answers.find(({ questionId }) => questionId === id)?.answer ?? '',
      }));
      if (questions.some(({ isRequired }, index) => isRequired && !answers[index].answer)) {
        refuse('VALIDATION_FAILED', 'A question that must be answered has no answer.');
      }
      books.applications.push({
        id: randomUUID(),
        clubId: club.id,
        pupilId: child.id,
        status: 'PENDING',
        createdAt: now().toISOString(),
        answers,
        decisionNote: null,
      });
    },
  );

  post(
    '/operations/clubs/:id/activities',
    { can: 'club:update', body: clubActivitySchema },
    ({ account, params, body }) => {
      const { id: clubId } = ownClub(account, params.id);
      clubsOf(school).activities.push({
        id: randomUUID(),
        clubId,
        title: body.title,
        kind: body.kind,
        heldOn: body.heldOn,
        startsAt: body.startsAt ?? null,
        endsAt: body.endsAt ?? null,
        place: body.place ?? null,
        description: body.description ?? null,
        outcome: body.outcome ?? null,
        photoFileIds: body.photoFileIds,
      });
    },
  );
};

export default clubs;

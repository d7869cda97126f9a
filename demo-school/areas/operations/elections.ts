import { randomUUID } from 'node:crypto';
import {
  castVoteSchema,
  createElectionSchema,
  electionCandidateSchema,
  electionStatusSchema,
} from '@/schemas';
import { find, may, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { electionsOf, type Election } from '../../data/elections';

const NEXT = { DRAFT: 'OPEN', OPEN: 'CLOSED', CLOSED: 'PUBLISHED', PUBLISHED: null } as const;

/** Elections with a secret ballot: the school keeps who has voted and, apart from that, how many votes each has. */
const elections: Area = school => {
  const { records, now, get, post } = school;
  const manages = (account: Account) => may(account, 'election:manage', 'FULL');
  /** An election that is still being prepared is there for its managers alone. */
  const seenBy = (account: Account) =>
    electionsOf(school).filter(({ status }) => status !== 'DRAFT' || manages(account));
  const electionOf = (account: Account, id: string) => find(seenBy(account), id, 'election');

  const whyNot = ({ id, roles, personId }: Account, { status, electorate, voters }: Election) => {
    if (status !== 'OPEN' || voters.has(id)) return null;
    const isPupil = roles.includes('STUDENT');
    const isStaff = records.staff.some(member => member.id === personId);
    if (electorate === 'STUDENTS' && !isPupil) return 'Only pupils vote in this one.';
    if (electorate === 'STAFF' && !isStaff) return 'Only members of staff vote in this one.';
    return isPupil || isStaff ? null : 'Only people of the school vote.';
  };
  const mayVote = (account: Account, election: Election) =>
    election.status === 'OPEN' && !election.voters.has(account.id) && !whyNot(account, election);

  const summarise = ({ voters: _, box: __, candidates, ...election }: Election) => ({
    ...election,
    candidateCount: candidates.filter(({ withdrawnAt }) => !withdrawnAt).length,
  });

  get('/operations/elections', { can: 'election:view' }, ({ account }) => ({
    items: seenBy(account).map(summarise),
  }));
  get('/operations/elections/:id', { can: 'election:view' }, ({ account, params }) => {
    const election = electionOf(account, params.id);
    return {
      ...summarise(election),
      candidates: election.candidates,
      mayVote: mayVote(account, election),
      hasVoted: election.voters.has(account.id),
      whyNot: whyNot(account, election),
    };
  });

  post(
    '/operations/elections',
    { can: ['election:manage', 'FULL'], body: createElectionSchema },
    ({ body }) => {
      find(records.years, body.academicYearId, 'year');
      const election: Election = {
        id: randomUUID(),
        title: body.title,
        description: body.description ?? null,
        kind: body.kind,
        electorate: body.electorate,
        status: 'DRAFT',
        opensAt: body.opensAt,
        closesAt: body.closesAt,
        publishedAt: null,
        candidates: [],
        voters: new Set(),
        box: new Map(),
      };
      electionsOf(school).unshift(election);
      return summarise(election);
    },
  );
  post(
    '/operations/elections/:id/candidates',
    { can: ['election:manage', 'FULL'], body: electionCandidateSchema },
    ({ account, params, body }) => {
      const { status, candidates } = electionOf(account, params.id);
      if (status !== 'DRAFT') refuse('CONFLICT', 'The voting has begun: the ballot stays as it is.');
      candidates.push({
        id: randomUUID(),
        displayName: body.displayName,
        subtitle: body.subtitle ?? null,
        statement: body.statement ?? null,
        withdrawnAt: null,
      });
    },
  );
  post(
    '/operations/elections/:id/candidates/:candidate/withdraw',
    { can: ['election:manage', 'FULL'] },
    ({ account, params }) => {
      const { status, candidates } = electionOf(account, params.id);
      if (status === 'PUBLISHED') refuse('CONFLICT', 'The result is out already.');
      find(candidates, params.candidate, 'candidate').withdrawnAt = now().toISOString();
    },
  );
  post(
    '/operations/elections/:id/status',
    { can: ['election:manage', 'FULL'], body: electionStatusSchema },
    ({ account, params, body }) => {
      const election = electionOf(account, params.id);
      if (NEXT[election.status] !== body.status) refuse('CONFLICT', 'This election is further on already.');
      if (body.status === 'OPEN' && !election.candidates.some(({ withdrawnAt }) => !withdrawnAt)) {
        refuse('CONFLICT', 'Nobody is standing yet.');
      }
      election.status = body.status;
      if (body.status === 'PUBLISHED') election.publishedAt = now().toISOString();
    },
  );

  post(
    '/operations/elections/:id/vote',
    { can: 'election:view', body: castVoteSchema },
    ({ account, params, body }) => {
      const election = electionOf(account, params.id);
      const { candidates, voters, box } = election;
      if (!mayVote(account, election)) {
        refuse('CONFLICT', whyNot(account, election) ?? 'You have voted already, or the voting is over.');
      }
      const candidate = find(candidates, body.candidateId, 'candidate');
      if (candidate.withdrawnAt) refuse('CONFLICT', `${candidate.displayName} has stood down.`);
      voters.add(account.id);
      box.set(candidate.id, (box.get(candidate.id) ?? 0) + 1);
    },
  );

  get('/operations/elections/:id/results', { can: 'election:view' }, ({ account, params }) => {
    const { status, candidates, box, voters } = electionOf(account, params.id);
    if (status !== 'PUBLISHED' && !(status === 'CLOSED' && manages(account))) {
      refuse('FORBIDDEN', 'The result is not out yet.');
    }
    const votesFor = (id: string) => box.get(id) ?? 0;
    const totalVotes = candidates.reduce((sum, { id }) => sum + votesFor(id), 0);
    const standing = candidates
      .filter(({ withdrawnAt }) => !withdrawnAt)
      .sort((a, b) => votesFor(b.id) - votesFor(a.id));
    const isTie = standing.length > 1 && votesFor(standing[0].id) === votesFor(standing[1].id);
    return {
      items: candidates.map(({ id }) => ({
        id,
        votes: votesFor(id),
        share: totalVotes ? Math.round((1000 * votesFor(id)) / totalVotes) / 10 : 0,
      })),
      winner: !isTie && totalVotes && standing.length ? { id: standing[0].id } : null,
      isTie,
      totalVotes,
      turnout: voters.size,
    };
  });
};

export default elections;

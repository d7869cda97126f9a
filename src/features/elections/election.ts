import { operations } from '@/client/endpoints/operations';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

/** An election as the list has it. */
export interface ElectionSummary {
  id: string;
  title: string;
  kind: string;
  status: string;
  opensAt: string;
  closesAt: string;
  publishedAt: string | null;
  candidateCount: number;
}

export interface Candidate {
  id: string;
  displayName: string;
  subtitle?: string | null;
  statement?: string | null;
  /** Set once they have stood down. */
  withdrawnAt: string | null;
}

export interface Election extends ElectionSummary {
  description?: string | null;
  electorate: Electorate;
  candidates: Candidate[];
  mayVote: boolean;
  hasVoted: boolean;
  /** Why this account cannot vote, in the school's words. */
  whyNot: string | null;
}

export type Electorate = 'STUDENTS' | 'STAFF' | 'EVERYONE';

export interface ElectionResults {
  /** Shares in per cent of all votes. */
  items: { id: string; votes: number; share: number | string }[];
  winner: { id: string } | null;
  isTie: boolean;
  totalVotes: number;
  /** How many people have voted. */
  turnout: number;
}

const STATUSES: Partial<Record<string, { label: string; tone?: Tone }>> = {
  DRAFT: { label: 'Not open yet' },
  OPEN: { label: 'Voting now', tone: 'positive' },
  CLOSED: { label: 'Voting closed', tone: 'caution' },
  PUBLISHED: { label: 'Result published', tone: 'accent' },
};
export const electionStatus = (status: string) => STATUSES[status] ?? { label: humanise(status) };

const ELECTIONS = ['operations', 'elections'];
export const electionsQuery = {
  queryKey: ELECTIONS,
  queryFn: () => operations.elections<{ items: ElectionSummary[] }>(),
};

/** All that a change in an election is seen in. */
export const touchedBy = (id: string) => [
  ELECTIONS,
  ['operations', 'election', id],
  ['operations', 'election-results', id],
];

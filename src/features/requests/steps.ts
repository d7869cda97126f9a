/*
 * Describes the steps that can be taken on a request as data: the words to show, the call to make
 * and a test of whether it took effect. The test compares a later reading of the request with an
 * earlier one, so it does not need the answer of the call.
 */
import { requests, type SchoolRequest } from '@/client/endpoints/requests';

/** A step that takes a request further, always with a reason. */
export interface Step {
  /** What the sheet and its button are called. */
  title: string;
  confirm: string;
  prompt: string;
  destructive?: boolean;
  /**
   * The reason is the second argument in every step, which lets resolve, escalate and cancel be
   * used directly, while decide needs a wrapper to send it as the note.
   */
  take: (id: string, reason: string) => Promise<unknown>;
  /** Whether the school has taken it since. */
  isTaken: (now: SchoolRequest, before: SchoolRequest) => boolean;
  done: readonly [title: string, detail: string];
}

const TOLD = 'The person who asked has been told, along with your reason.';

/**
 * Checked with satisfies instead of a type annotation, so the exact step names stay known to the
 * compiler and a misspelt one is an error.
 */
export const STEPS = {
  approve: {
    title: 'Approve',
    confirm: 'Approve',
    prompt: 'Why you are approving it',
    take: (id, note) => requests.decide(id, { decision: 'APPROVED', note }),
    isTaken: ({ status }) => status === 'APPROVED',
    done: ['Approved', TOLD],
  },
  refuse: {
    title: 'Refuse',
    confirm: 'Refuse',
    prompt: 'Why you are refusing it',
    destructive: true,
    take: (id, note) => requests.decide(id, { decision: 'REJECTED', note }),
    isTaken: ({ status }) => status === 'REJECTED',
    done: ['Refused', TOLD],
  },
  finish: {
    title: 'Mark it done',
    confirm: 'Mark it done',
    prompt: 'What was done',
    take: requests.resolve,
    isTaken: ({ status }) => status === 'RESOLVED',
    done: ['Finished', 'The request is closed and the person who asked has been told.'],
  },
  passUp: {
    title: 'Pass it up',
    confirm: 'Pass it up',
    prompt: 'Why it needs somebody senior',
    take: requests.escalate,
    // Judged by the count and not by a status: going from 1 to 2 is taken, while 1 and 1 is not,
    // however often it was passed up before.
    isTaken: (now, before) => now.escalationCount > before.escalationCount,
    done: ['Passed up', 'It is now with somebody senior to you, who has been told.'],
  },
  withdraw: {
    title: 'Withdraw',
    confirm: 'Withdraw it',
    prompt: 'Why you are withdrawing it',
    destructive: true,
    take: requests.cancel,
    isTaken: ({ status }) => status === 'CANCELLED',
    done: ['Withdrawn', 'It has been taken out of the queue.'],
  },
} satisfies Record<string, Step>;

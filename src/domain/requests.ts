import type { RequestDefinition, RequestFormField } from './requestKinds';
import { entryOf, type ValueOf, words } from './words';

/** The life of a request, from a saved draft to the work being done. */
export const RequestStatus = words(
  'DRAFT',
  'SUBMITTED',
  'UNDER_REVIEW',
  'APPROVED',
  'REJECTED',
  'CANCELLED',
  'RESOLVED',
);
export type RequestStatus = ValueOf<typeof RequestStatus>;

export const OPEN_REQUEST_STATUSES: readonly RequestStatus[] = ['SUBMITTED', 'UNDER_REVIEW', 'APPROVED'];
export const CLOSED_REQUEST_STATUSES: readonly RequestStatus[] = ['REJECTED', 'CANCELLED', 'RESOLVED'];

export const REQUEST_TRANSITIONS: { readonly [From in RequestStatus]: readonly RequestStatus[] } = {
  DRAFT: ['SUBMITTED', 'CANCELLED'],
  SUBMITTED: ['UNDER_REVIEW', 'APPROVED', 'REJECTED', 'CANCELLED'],
  UNDER_REVIEW: ['APPROVED', 'REJECTED', 'CANCELLED'],
  APPROVED: ['RESOLVED'],
  REJECTED: [],
  CANCELLED: [],
  RESOLVED: [],
};

export const canMoveTo = (from: string, to: string) =>
  (entryOf<readonly string[]>(REQUEST_TRANSITIONS, from) ?? []).includes(to);

export interface RequestProblem {
  field: string;
  message: string;
}

/** An answer as text. No field takes a list or a record, so these count as no answer. */
const textOf = (value: unknown) =>
  value === undefined || typeof value === 'object' ? '' : String(value).trim();

/** What is wrong with an answer, said after the field's label. */
function answerProblem({ type, maxLength, options }: RequestFormField, answer: string): string | null {
  if (maxLength && answer.length > maxLength) return `is longer than ${maxLength} characters.`;
  if (type === 'date' && !/^\d{4}-\d{2}-\d{2}$/.test(answer)) return 'must be a date.';
  if (type === 'select' && !options?.some(option => option.value === answer)) {
    return 'is not one of the choices.';
  }
  return type === 'number' && !Number.isFinite(Number(answer)) ? 'must be a number.' : null;
}

/** Checks a filled-in form; `clean` holds the good answers under their fields' names. */
export function validateRequestPayload(
  { fields }: RequestDefinition,
  payload: { readonly [name: string]: unknown },
) {
  const problems: RequestProblem[] = [];
  const clean: { [name: string]: string | number } = {};
  for (const field of fields) {
    const answer = textOf(payload[field.name]);
    if (!answer && !field.required) continue;
    const problem = answer ? answerProblem(field, answer) : 'is needed.';
    if (problem) problems.push({ field: field.name, message: `${field.label} ${problem}` });
    else clean[field.name] = field.type === 'number' ? Number(answer) : answer;
  }
  const { startsOn, endsOn } = clean;
  if (typeof startsOn === 'string' && typeof endsOn === 'string' && endsOn < startsOn) {
    problems.push({ field: 'endsOn', message: 'The last day is before the first day.' });
  }
  return { problems, clean };
}

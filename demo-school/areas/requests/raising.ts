/*
 * Lists the request forms open to the asking account and turns a filled-in form into a stored
 * request. Both routes take their kinds from the same choice, made by whether the account belongs
 * to a member of staff, so a kind that is not listed cannot be posted either. A post settles the
 * kind, then the payload, then whom it is about, and only after that draws a number and stores the
 * record.
 */
import { randomUUID } from 'node:crypto';
import { kindsRaisableBy, validateRequestPayload } from '@/domain';
import { fields, nextNumber, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { fullName } from '../../data/people';
import { childOf } from '../../data/pupils';
import { requestsOf } from '../../data/requests';

/** What somebody can ask the school for, and the asking. */
const raising: Area = school => {
  const { records, now, get, post } = school;
  const requests = requestsOf(school);
  const staffMember = ({ personId }: Account) => records.staff.find(({ id }) => id === personId);
  const kindsOf = (account: Account) => kindsRaisableBy(staffMember(account) ? 'STAFF' : 'STUDENT_OR_FAMILY');

  get('/requests/forms', ({ account }) => ({
    items: kindsOf(account).map(({ kind, label, lede, subject, fields, document }) => ({
      ...{ kind, label, lede, subject, fields },
      producesDocument: document,
    })),
  }));

  post('/requests', { body: fields('kind', 'payload', 'asDraft', 'studentId') }, ({ account, body }) => {
    const definition =
      kindsOf(account).find(({ kind }) => kind === body?.kind) ??
      refuse('VALIDATION_FAILED', 'You cannot ask for this here.');
    const { problems, clean } = validateRequestPayload(definition, body.payload ?? {});
    // Nobody reads a draft yet: it may have gaps.
    if (problems.length && !body.asDraft) {
      refuse('VALIDATION_FAILED', 'Please look at the form again.', problems);
    }
    // The `!` holds only for an asker on the staff list, so a kind that is not about a student
    // must not be offered to families.
    const about =
      definition.subject === 'STUDENT' ? childOf(records, account, body.studentId) : staffMember(account)!;
    const at = now().toISOString();
    const numbers = requests.map(({ reference }) => reference);
    // Cutting four characters drops `REQ-`, and `Number` drops leading zeros: `REQ-0042` would
    // become `REQ-42`.
    const request = {
      id: randomUUID(),
      reference: `REQ-${Number(nextNumber('REQ', numbers).slice(4))}`,
      kind: definition.kind,
      title: `${fullName(about)}: ${definition.label.toLowerCase()}`,
      payload: clean,
      status: body.asDraft ? ('DRAFT' as const) : ('SUBMITTED' as const),
      raisedById: account.id,
      studentId: definition.subject === 'STUDENT' ? about.id : null,
      staffId: definition.subject === 'STUDENT' ? null : about.id,
      assignedTo: definition.routeTo[0],
      escalationCount: 0,
      createdAt: at,
      submittedAt: body.asDraft ? null : at,
      decisionNote: null,
      resolutionNote: null,
      comments: [],
    };
    // Added at the front, so the newest request comes first.
    requests.unshift(request);
    return { ...request, kindLabel: definition.label };
  });
};

export default raising;

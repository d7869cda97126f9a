/*
 * Carries requests from the inbox to a decision, with a comment for each step taken. Reading and
 * acting on a single request go through open, which hides it from those it does not concern;
 * reviewer then narrows that to those who may decide. The acting routes check the note before they
 * change anything, let move guard the status, and end with say, which adds to the request's
 * comments. The requests are shared objects changed in place, so the lists show a change at once.
 */
import { randomUUID } from 'node:crypto';
import { canMoveTo, requestDefinition, type RequestStatus } from '@/domain';
import { fields, find, may, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { requestsOf, type RequestComment, type SchoolRequest } from '../../data/requests';

const WAITING: readonly RequestStatus[] = ['SUBMITTED', 'UNDER_REVIEW'];

/** What people have asked the school for, as those who asked and those who decide follow it. */
const desk: Area = school => {
  const { records, now, get, post } = school;
  const requests = requestsOf(school);

  const definitionOf = ({ kind }: SchoolRequest) => requestDefinition(kind)!;
  // Holds only for staff, never for one's own request, and only with the permission that its kind
  // asks for, at FULL where the kind demands it.
  const mayReview = (account: Account, request: SchoolRequest) => {
    const { reviewPermission, reviewGrant } = definitionOf(request);
    // Families hold some of these permissions for their own children.
    return (
      records.staff.some(({ id }) => id === account.personId) &&
      request.raisedById !== account.id &&
      may(account, reviewPermission, reviewGrant === 'FULL' ? 'FULL' : undefined)
    );
  };
  const reviewedBy = (account: Account) => requests.filter(request => mayReview(account, request));
  // Only marks whose turn it is. Others with the permission see the request in the inbox too and
  // may decide it.
  const isTurnOf = ({ roles }: Account, { assignedTo }: SchoolRequest) => roles.includes(assignedTo);
  // With no status asked for, everything but drafts is listed.
  const withStatus = (list: SchoolRequest[], status?: string) =>
    list.filter(request => (status ? request.status === status : request.status !== 'DRAFT'));

  /** The approvals inbox shows the form of a request as well. */
  const summarise = (request: SchoolRequest) => {
    const { label, fields } = definitionOf(request);
    const { id, reference, title, status, submittedAt, createdAt, escalationCount, payload } = request;
    return {
      ...{ id, reference, title, status, submittedAt, createdAt, escalationCount },
      ...{ kindLabel: label, fields, payload },
    };
  };

  // Of five waiting requests, two assigned to a role of this account give mine 2 and others 3.
  get('/requests/inbox', ({ account }) => {
    const items = reviewedBy(account)
      .filter(({ status }) => WAITING.includes(status))
      .map(request => ({ ...summarise(request), isMine: isTurnOf(account, request) }));
    const mine = items.filter(({ isMine }) => isMine).length;
    return { items, mine, others: items.length - mine };
  });

  get('/requests', { query: fields('status') }, ({ account, query }) => ({
    items: withStatus(reviewedBy(account), query.status).map(summarise),
  }));

  // Unlike the other lists, this one shows drafts without being asked, since they belong to the
  // reader.
  get('/requests/mine', { query: fields('status') }, ({ account, query }) => ({
    items: requests
      .filter(({ raisedById }) => raisedById === account.id)
      .filter(({ status }) => !query.status || status === query.status)
      .map(summarise),
  }));

  get('/requests/students/:id', { can: ['student:view', 'FULL'] }, ({ params }) => ({
    items: withStatus(requests.filter(({ studentId }) => studentId === params.id)).map(summarise),
  }));

  /** Only those whom it concerns see a request; to others it does not exist. */
  const open = (account: Account, id: string) => {
    const request = find(requests, id, 'request');
    // A draft has not been sent yet, so for a reviewer it does not exist either.
    const canReview = mayReview(account, request) && request.status !== 'DRAFT';
    const isRaiser = request.raisedById === account.id;
    if (!canReview && !isRaiser) refuse('NOT_FOUND', 'There is no such request.');
    return { request, canReview, isRaiser };
  };

  get('/requests/:id', ({ account, params }) => {
    const { request, canReview, isRaiser } = open(account, params.id);
    const { needsResolution, document } = definitionOf(request);
    // Internal comments are dropped below unless the reader can review, so whoever asked does not
    // see them.
    const { decisionNote, resolutionNote, studentId, staffId, comments } = request;
    return {
      ...summarise(request),
      ...{ decisionNote, resolutionNote, studentId, staffId, canReview, isRaiser, needsResolution },
      producesDocument: document ?? null,
      comments: comments.filter(({ isInternal }) => canReview || !isInternal),
    };
  });

  // said is spread last, so its isInternal overrides the default of false; a caller that leaves it
  // out writes a comment that whoever asked can read.
  const say = (
    { comments }: SchoolRequest,
    { displayName }: Account,
    said: Pick<RequestComment, 'kind' | 'body'> & { isInternal?: boolean },
  ) =>
    comments.push({
      id: randomUUID(),
      authorName: displayName,
      createdAt: now().toISOString(),
      isInternal: false,
      ...said,
    });

  // Gives the trimmed note or refuses. Spaces do not count: ' ok ' has 2 characters left and is
  // too short. A missing body or note is treated as empty.
  const noteIn = (body?: { note?: string }) => {
    const note = body?.note?.trim() ?? '';
    return note.length < 3 ? refuse('VALIDATION_FAILED', 'Say why.') : note;
  };
  // The single place where a status changes. When two people decide at nearly the same time, the
  // second finds a status that allows no such move and gets the conflict.
  const move = (request: SchoolRequest, status: RequestStatus) => {
    if (!canMoveTo(request.status, status)) refuse('CONFLICT', 'Somebody has decided this already.');
    request.status = status;
  };
  // Somebody whom the request does not concern gets NOT_FOUND from open; whoever raised it gets
  // FORBIDDEN, as they know that it exists.
  const reviewer = (account: Account, id: string) => {
    const { request, canReview } = open(account, id);
    return canReview ? request : refuse('FORBIDDEN', 'This request is not yours to decide.');
  };

  post('/requests/:id/decide', { body: fields('decision', 'note') }, ({ account, params, body }) => {
    const request = reviewer(account, params.id);
    // canMoveTo alone would not do: it could let through other statuses, such as a cancellation,
    // that are not a decision.
    if (!['APPROVED', 'REJECTED'].includes(body?.decision)) refuse('VALIDATION_FAILED', 'Decide yes or no.');
    const note = noteIn(body);
    // Comes before the note is stored, so a refused move leaves the earlier decision and its note
    // as they were.
    move(request, body.decision);
    request.decisionNote = note;
    say(request, account, { kind: 'DECISION', body: note });
  });

  post('/requests/:id/resolve', { body: fields('note') }, ({ account, params, body }) => {
    const request = reviewer(account, params.id);
    const note = noteIn(body);
    move(request, 'RESOLVED');
    request.resolutionNote = note;
    say(request, account, { kind: 'RESOLUTION', body: note });
  });

  post('/requests/:id/escalate', { body: fields('note') }, ({ account, params, body }) => {
    const request = reviewer(account, params.id);
    // Passing a request on leaves its status alone, so move is not used and the status is checked
    // here instead.
    if (!WAITING.includes(request.status)) refuse('CONFLICT', 'Somebody has decided this already.');
    const note = noteIn(body);
    const { escalateTo } = definitionOf(request);
    // With escalateTo as [X, Y], a request assigned to X goes to Y, and one assigned to Y has no
    // next and is refused. A role outside the list has index -1, so the request goes to the first
    // entry.
    const next = escalateTo[escalateTo.indexOf(request.assignedTo) + 1];
    if (!next) refuse('CONFLICT', 'There is nobody more senior to pass it to.');
    request.assignedTo = next;
    request.escalationCount += 1;
    // Internal, so whoever asked does not see that it was passed on or why.
    say(request, account, { kind: 'ESCALATION', body: note, isInternal: true });
  });

  post('/requests/:id/cancel', { body: fields('note') }, ({ account, params, body }) => {
    const { request, isRaiser } = open(account, params.id);
    // A reviewer gets past open but may not withdraw a request for somebody else.
    if (!isRaiser) refuse('FORBIDDEN', 'Only whoever asked can withdraw it.');
    const note = noteIn(body);
    move(request, 'CANCELLED');
    say(request, account, { kind: 'CANCELLATION', body: note });
  });

  post('/requests/:id/comments', { body: fields('body', 'internal') }, ({ account, params, body }) => {
    const { request, canReview } = open(account, params.id);
    if (!body?.body?.trim()) refuse('VALIDATION_FAILED', 'Write something first.');
    // The internal mark counts only from a reviewer. From whoever asked it is ignored, otherwise
    // their own comment would be hidden from them.
    say(request, account, { kind: 'COMMENT', body: body.body, isInternal: canReview && !!body.internal });
  });
};

export default desk;

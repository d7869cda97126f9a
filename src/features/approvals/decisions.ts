/*
 * Brings four sorts of waiting record, namely leave, payments, attendance corrections and
 * requests, into one shape that the inbox can list and a decision page can show. One builder per
 * kind turns a record into a PendingDecision, and the `kind` it writes is the key into KINDS. That
 * table holds the look, the permission, the call that sends the verdict and the check whether a
 * verdict was recorded. useDecisions runs the builders over its queues and reads the permissions
 * from the table.
 */
import { approvals } from '@/client/endpoints/app';
import { attendance } from '@/client/endpoints/attendance';
import { finance } from '@/client/endpoints/finance';
import { hr, type LeaveRequest } from '@/client/endpoints/hr';
import { requests } from '@/client/endpoints/requests';
import type { PermissionKey } from '@/domain';
import type { Translate } from '@/i18n/app';
import { shortDate } from '@/ui/dates';
import type { IconName } from '@/ui/Icon';
import { money } from '@/ui/money';
import { nameOf } from '@/ui/names';
import { dotted } from '@/ui/words';

export type DecisionKind = 'leave' | 'payment' | 'attendance' | 'request';

/** A label that is a key of the texts, or the label of a form's own field. */
export type Fact = readonly [label: string, value: string];

/**
 * The inbox row is made from title and detail. The facts are label and value pairs in the order in
 * which they are to be read.
 */
export interface PendingDecision {
  kind: DecisionKind;
  id: string;
  title: string;
  detail: string;
  facts: Fact[];
  /** Payments only: the picture or document that the family sent. */
  receiptFileId?: string | null;
}

interface Kind {
  label: 'approvals.leave' | 'approvals.payment' | 'approvals.attendance' | 'approvals.request';
  icon: IconName;
  tint: string;
  /** Who holds it in full decides; requests are addressed to people. */
  permission?: PermissionKey;
  /** Whether a yes has to be explained as well. A no always has. */
  noteOnApprove: boolean;
  /**
   * KINDS stores the endpoint functions as bare references, so they are called without `approvals`
   * as their receiver and must not depend on `this`.
   */
  decide: (id: string, approve: boolean, note: string) => Promise<unknown>;
  /** What else shows it, by the first words of the query keys. */
  areas: readonly string[];
  /** Whether the school holds this decision, for one whose answer was lost. */
  isDecided: (id: string, approve: boolean) => Promise<boolean>;
}

/**
 * Serves the kinds whose outcome is looked up in a list already narrowed to one status: finding
 * the id there is the proof.
 */
const isAmong = ({ items }: { items: { id: string }[] }, id: string) => items.some(item => item.id === id);

/**
 * The Record type demands an entry for each DecisionKind, so a new kind does not compile until it
 * is described here. The order of the entries is also the order in which the inbox names the
 * queues it could not read.
 */
export const KINDS: Record<DecisionKind, Kind> = {
  leave: {
    label: 'approvals.leave',
    icon: 'calendar',
    tint: '#4B5A8C',
    permission: 'staff:update',
    noteOnApprove: false,
    decide: approvals.decideLeave,
    areas: ['hr'],
    // The words for a verdict differ by kind: a leave turned down is REFUSED, the other three use
    // REJECTED, and an accepted payment is COMPLETED. A failed lookup rejects, which is not the
    // same answer as false.
    isDecided: async (id, approve) =>
      isAmong(await hr.leaveRequests({ status: approve ? 'APPROVED' : 'REFUSED' }), id),
  },
  payment: {
    label: 'approvals.payment',
    icon: 'money',
    tint: '#2F7D55',
    permission: 'finance:approve',
    noteOnApprove: true,
    decide: approvals.verifyPayment,
    areas: ['finance', 'payment-automation'],
    // Reads the one payment instead of a list. Any status other than the expected one gives false,
    // so a payment still waiting counts as undecided for both a yes and a no.
    isDecided: async (id, approve) =>
      (await finance.payment<{ status: string }>(id)).status === (approve ? 'COMPLETED' : 'REJECTED'),
  },
  attendance: {
    label: 'approvals.attendance',
    icon: 'list',
    tint: '#B4632B',
    permission: 'attendance:approve',
    noteOnApprove: true,
    decide: approvals.reviewAttendance,
    areas: ['attendance'],
    isDecided: async (id, approve) =>
      isAmong(await attendance.corrections({ status: approve ? 'APPROVED' : 'REJECTED' }), id),
  },
  request: {
    label: 'approvals.request',
    icon: 'tray',
    tint: '#2B6A86',
    noteOnApprove: true,
    decide: approvals.decideRequest,
    areas: ['requests'],
    isDecided: async (id, approve) =>
      (await requests.detail(id)).status === (approve ? 'APPROVED' : 'REJECTED'),
  },
};

export interface WaitingPayment {
  id: string;
  student: { name: string; studentNumber: string };
  paymentNumber: string;
  amount: string;
  method: string;
  bankName?: string | null;
  reference?: string | null;
  paidOn: string;
  periods: string[];
  receiptFileId?: string | null;
}

export interface Correction {
  id: string;
  /**
   * useDecisions drops a correction whose requester is the signed-in person. Where the id is
   * absent the correction stays in the list.
   */
  requestedById?: string;
  record: {
    student: { firstName: string; lastName: string; studentNumber: string };
    session: { section: { name: string }; sessionDate: string };
  };
  fromStatus: string;
  toStatus: string;
  reason: string;
}

export interface AddressedRequest {
  id: string;
  /** False only where it is somebody else's to decide. */
  isMine?: boolean;
  title: string;
  kindLabel: string;
  reference: string;
  fields: { name: string; label: string; options?: { value: string; label: string }[] }[];
  /**
   * Answers keyed by the `name` of a field. A key that no field describes is not shown.
   */
  payload: Record<string, unknown>;
}

interface Words {
  t: Translate;
  locale: string;
}

/**
 * The days go through Number, so a text such as "2.5" reaches the sentence as 2.5.
 */
export function leaveDecision(leave: LeaveRequest, { t, locale }: Words): PendingDecision {
  // The employee number stands in for a missing name, both as the title and in the first fact.
  const name = leave.staffName ?? leave.staff.employeeNumber;
  const from = shortDate(leave.startsOn, locale);
  return {
    kind: 'leave',
    id: leave.id,
    title: name,
    // The sentence names the kind of leave and its first day under these placeholders.
    detail: t('approvals.leaveDetail', { name: leave.type.name, type: from, days: Number(leave.days) }),
    facts: [
      ['approvals.who', dotted(name, leave.staff.jobTitle)],
      ['approvals.what', leave.type.name],
      ['approvals.when', t('approvals.leaveDates', { from, to: shortDate(leave.endsOn, locale) })],
      ['approvals.why', leave.reason],
    ],
  };
}

/**
 * The method is a constant turned into words: BANK_TRANSFER becomes "bank transfer". A dash stands
 * for a missing or empty reference and for an empty list of periods, whose join gives an empty
 * string.
 */
export function paymentDecision(payment: WaitingPayment, { t, locale }: Words): PendingDecision {
  const { student, bankName, reference, periods, receiptFileId } = payment;
  const amount = money(payment.amount);
  return {
    kind: 'payment',
    id: payment.id,
    title: student.name,
    detail: t('approvals.paymentDetail', { name: payment.paymentNumber, amount }),
    facts: [
      ['approvals.who', dotted(student.name, student.studentNumber)],
      ['approvals.amount', amount],
      ['approvals.method', dotted(payment.method.replaceAll('_', ' ').toLowerCase(), bankName)],
      ['approvals.reference', reference || '—'],
      ['approvals.when', shortDate(payment.paidOn, locale)],
      ['approvals.periods', periods.join(', ') || '—'],
    ],
    receiptFileId,
  };
}

/** A mark of the register in words, or the mark itself where there are none for it. */
function statusWord(mark: string, t: Translate): string {
  // Builds the text key in camel case: HALF_DAY is lowercased to half_day, then "_d" becomes "D",
  // giving register.halfDay. Lowercasing has to come first, or the capitals of the mark would
  // survive.
  const key = `register.${mark.toLowerCase().replace(/_(\w)/g, (_, letter) => letter.toUpperCase())}`;
  const word = t(key);
  // Relies on t returning the key itself when it has no text for it.
  return word === key ? mark : word;
}

export function correctionDecision(correction: Correction, { t, locale }: Words): PendingDecision {
  const { student, session } = correction.record;
  const name = nameOf(student);
  // Translated once, so the row and the fact about the change use the same words.
  const [from, to] = [correction.fromStatus, correction.toStatus].map(mark => statusWord(mark, t));
  return {
    kind: 'attendance',
    id: correction.id,
    title: name,
    detail: t('approvals.attendanceDetail', { name: session.section.name, from, to }),
    facts: [
      ['approvals.who', dotted(name, student.studentNumber)],
      ['approvals.class', session.section.name],
      ['approvals.when', shortDate(session.sessionDate, locale)],
      ['approvals.change', `${from} → ${to}`],
      ['approvals.why', correction.reason],
    ],
  };
}

/**
 * Passed straight to map by useDecisions, which would hand the index to a second parameter; the
 * other builders are wrapped to receive their words. None are needed here, since the labels come
 * with the request and 'approvals.what' is translated where the facts are drawn.
 */
export function requestDecision(request: AddressedRequest): PendingDecision {
  const { id, title, kindLabel, reference, fields, payload } = request;
  // Leaves out questions without an answer. Only undefined, null and the empty string count as
  // such, so 0 and false are kept and shown. The answers follow the order of the form's fields,
  // not that of the payload.
  const answers = fields
    .filter(({ name }) => ![undefined, null, ''].includes(payload[name] as never))
    .map(({ name, label, options }): Fact => {
      // For a field with choices the stored value is swapped for its label: with the option {
      // value: 'am', label: 'Morning' }, 'am' reads "Morning". The match is strict, and whatever
      // matches no option is shown as text, so 3 becomes "3".
      const answer = payload[name];
      return [label, options?.find(({ value }) => value === answer)?.label ?? String(answer)];
    });
  return {
    kind: 'request',
    id,
    title,
    detail: `${kindLabel} · ${reference}`,
    facts: [['approvals.what', kindLabel], ...answers],
  };
}

import { randomUUID } from 'node:crypto';
import { decideLeaveSchema, verifyPaymentSchema } from '@/schemas';
import { find, refuse, type Area } from '../area';
import { filesOf } from '../data/files';
import { fullName } from '../data/people';

const DAY = 24 * 60 * 60_000;

/** A bank's receipt, as a family would photograph it. */
const slip = (
  reference: string,
  amount: string,
) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300">
<rect width="400" height="300" fill="#fff"/><rect width="400" height="48" fill="#3b2a6b"/>
<g font-family="sans-serif" fill="#222"><text x="20" y="31" font-size="18" fill="#fff">Transfer receipt</text>
<text x="20" y="95" font-size="15">To: Selam Academy</text><text x="20" y="130" font-size="15">Transaction ${reference}</text>
<text x="20" y="190" font-size="30">ETB ${amount}</text><text x="20" y="240" font-size="13" fill="#666">Thank you for banking with us.</text></g></svg>`;

/** The queues of the approvals inbox, but for the corrections of registers. */
const approvals: Area = ({ records, now, get, post }) => {
  const files = filesOf(records);
  const inDays = (count: number) => new Date(now().getTime() + count * DAY).toISOString().slice(0, 10);
  const waiting = <T extends { id: string }>(entries: T[]) => {
    const decided = new Set<string>();
    return {
      open: () => entries.filter(({ id }) => !decided.has(id)),
      decide: (id: string) => {
        const entry = find(entries, id);
        if (decided.has(id)) refuse('CONFLICT', 'Somebody has decided this already.');
        decided.add(id);
        return entry;
      },
    };
  };

  const leave = waiting(
    [
      {
        person: records.staff[21],
        type: 'Annual leave',
        from: 6,
        days: 5,
        reason: 'My sister’s wedding in Hawassa.',
      },
      {
        person: records.staff[25],
        type: 'Sick leave',
        from: -1,
        days: 2,
        reason: 'Fever; the doctor’s note follows.',
      },
    ].map(({ person, type, from, days, reason }) => ({
      id: randomUUID(),
      status: 'REQUESTED',
      staffName: fullName(person),
      staff: { employeeNumber: person.employeeNumber, jobTitle: person.jobTitle },
      type: { name: type },
      startsOn: inDays(from),
      endsOn: inDays(from + days - 1),
      days: String(days),
      reason,
    })),
  );
  get('/hr/leave', { can: ['staff:update', 'FULL'] }, () => ({ items: leave.open() }));
  post('/hr/leave/:id/decide', { can: ['staff:update', 'FULL'], body: decideLeaveSchema }, ({ params }) =>
    leave.decide(params.id),
  );

  const payments = waiting(
    [
      { pupil: records.pupils[460], amount: '2450.00', reference: 'FT26328K7Q2', read: 2450 },
      { pupil: records.pupils[12], amount: '4900.00', reference: 'FT26327ZX81', read: 2450 },
      { pupil: records.pupils[77], amount: '2450.00', reference: null, read: null },
    ].map(({ pupil, amount, reference, read }, index) => ({
      id: randomUUID(),
      student: { name: fullName(pupil), studentNumber: pupil.studentNumber },
      paymentNumber: `PAY-${2041 + index}`,
      amount,
      method: reference ? 'BANK_TRANSFER' : 'CASH',
      bankName: reference ? 'Bank of Addis' : null,
      reference,
      paidOn: inDays(-1 - index),
      periods: index === 1 ? ['Tikimt', 'Hidar'] : ['Hidar'],
      receiptFileId:
        reference &&
        files.keep('receipt.svg', new Blob([slip(reference, `${read}.00`)], { type: 'image/svg+xml' })).id,
      read,
    })),
  );
  get('/finance/payments/queue/verification', { can: ['finance:approve', 'FULL'] }, () => ({
    pending: payments.open().map(({ read: _, ...payment }) => payment),
  }));
  post(
    '/finance/payments/:id/verify',
    { can: ['finance:approve', 'FULL'], body: verifyPaymentSchema },
    ({ params, reason }) => {
      if (!reason) refuse('REASON_REQUIRED', 'Say why.');
      const { id } = payments.decide(params.id);
      return { id };
    },
  );
  get('/insight/payments/:id/receipt-reading', { can: 'finance:approve' }, ({ params }) => {
    const { amount, reference, read } = find(payments.open(), params.id, 'payment');
    return {
      readable: read !== null,
      why: read === null ? 'There is no slip.' : undefined,
      reading: { amount: read, reference },
      amountMatches: read === Number(amount),
      referenceMatches: true,
    };
  });

  const requests = waiting([
    {
      id: randomUUID(),
      isMine: true,
      title: 'A letter for the embassy',
      kindLabel: 'Enrolment letter',
      reference: 'REQ-118',
      fields: [
        { name: 'for', label: 'Who is it for' },
        {
          name: 'language',
          label: 'Language',
          options: [
            { value: 'en', label: 'English' },
            { value: 'am', label: 'Amharic' },
          ],
        },
        { name: 'remarks', label: 'Remarks' },
      ],
      payload: { for: fullName(records.pupils[460]), language: 'en', remarks: '' },
    },
  ]);
  const decidesRequests = (roles: string[]) => roles.some(role => ['PRINCIPAL', 'REGISTRAR'].includes(role));
  get('/requests/inbox', ({ account }) => ({ items: decidesRequests(account.roles) ? requests.open() : [] }));
  post('/requests/:id/decide', ({ account, params }) => {
    if (!decidesRequests(account.roles)) refuse('FORBIDDEN', 'This request is not addressed to you.');
    return requests.decide(params.id);
  });
};

export default approvals;

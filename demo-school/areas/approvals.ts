import { randomUUID } from 'node:crypto';
<<<<<<< HEAD
import { decideLeaveRequestSchema, verifyPaymentSchema } from '@/schemas';
import { find, refuse, type Area } from '../area';
import { filesOf } from '../data/files';
=======
import { requestDefinition, type RequestKind } from '@/domain';
import { decideLeaveRequestSchema } from '@/schemas';
import { find, refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
>>>>>>> 04dfd1b (One set of fee books for the whole demo school, and what pages of fees share: ticking periods, invoice colours, bank-SMS calls)
import { daysAfter } from '../data/moments';
import { fullName } from '../data/people';

<<<<<<< HEAD
/** A bank's receipt, as a family would photograph it. */
const photographed = (reference: string, amount: number) =>
  new Blob(
    [
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300">
<rect width="400" height="300" fill="#fff"/><rect width="400" height="48" fill="#3b2a6b"/>
<g font-family="sans-serif" fill="#222"><text x="20" y="31" font-size="18" fill="#fff">Transfer receipt</text>
<text x="20" y="95" font-size="15">To: Selam Academy</text><text x="20" y="130" font-size="15">Transaction ${reference}</text>
<text x="20" y="190" font-size="30">ETB ${amount}.00</text><text x="20" y="240" font-size="13" fill="#666">Thank you for banking with us.</text></g></svg>`,
    ],
    { type: 'image/svg+xml' },
  );

/** The same as a document of the bank's. */
const printed = (reference: string, amount: number) => {
  const text = `BT /F 16 Tf 30 240 Td (Transfer receipt ${reference}) Tj 0 -40 Td (ETB ${amount}.00) Tj ET`;
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 400 300]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>>',
    `<</Length ${text.length}>>stream\n${text}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>',
  ].map((object, index) => `${index + 1} 0 obj${object}endobj\n`);
  return new Blob(['%PDF-1.4\n', ...objects, 'trailer<</Root 1 0 R>>'], { type: 'application/pdf' });
};

/** Leave and payments that wait in the approvals inbox; what else waits there lies with its own areas. */
const approvals: Area = school => {
  const { records, now, get, post } = school;
  const files = filesOf(school);
=======
/** The queues of the approvals inbox, but for payments and the corrections of registers. */
const approvals: Area = ({ records, now, get, post }) => {
>>>>>>> 04dfd1b (One set of fee books for the whole demo school, and what pages of fees share: ticking periods, invoice colours, bank-SMS calls)
  const inDays = (count: number) => daysAfter(now(), count);
  const waiting = <T extends { id: string }>(entries: T[]) => {
    const decided = new Set<string>();
    return {
      get: (id: string) => find(entries, id),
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
  post(
    '/hr/leave/:id/decide',
    { can: ['staff:update', 'FULL'], body: decideLeaveRequestSchema },
    ({ params }) => leave.decide(params.id),
  );

<<<<<<< HEAD
  const payments = waiting(
    [
      {
        pupil: 460,
        amount: 2450,
        reference: 'FT26328K7Q2',
        slip: photographed,
        read: 2450,
        periods: ['Hidar'],
      },
      {
        pupil: 12,
        amount: 4900,
        reference: 'FT26327ZX81',
        slip: photographed,
        read: 2450,
        periods: ['Tikimt', 'Hidar'],
      },
      { pupil: 77, amount: 2450, reference: null, slip: null, read: null, periods: ['Hidar'] },
      { pupil: 203, amount: 2450, reference: 'FT26324HB05', slip: printed, read: null, periods: ['Hidar'] },
    ].map(({ pupil, amount, reference, slip, read, periods }, index) => ({
      id: randomUUID(),
      student: { name: fullName(records.pupils[pupil]), studentNumber: records.pupils[pupil].studentNumber },
      paymentNumber: `PAY-${2041 + index}`,
      amount: `${amount}.00`,
      method: reference ? 'BANK_TRANSFER' : 'CASH',
      bankName: reference ? 'Bank of Addis' : null,
      reference,
      paidOn: inDays(-1 - index),
      periods,
      receiptFileId: slip && keepSlip(slip(reference, read ?? amount)),
      read,
    })),
  );
  get('/finance/payments/queue/verification', { can: ['finance:approve', 'FULL'] }, () => ({
    pending: payments.open().map(({ read: _, ...payment }) => payment),
  }));
  post(
    '/finance/payments/:id/verify',
    { can: ['finance:approve', 'FULL'], reason: true, body: verifyPaymentSchema },
    ({ params }) => {
      const { id } = payments.decide(params.id);
      return { id };
    },
  );
  get('/insight/payments/:id/receipt-reading', { can: 'finance:approve' }, ({ params }) => {
    const { amount, reference, read } = payments.get(params.id);
    if (read === null) return { readable: false, why: 'Only photographs can be read.' };
    return {
      readable: true,
      reading: { amount: read, reference },
      amountMatches: read === Number(amount),
      referenceMatches: true,
    };
=======
  const written: [kind: RequestKind, about: Person, payload: Record<string, string>][] = [
    [
      'STUDENT_LEAVE_OF_ABSENCE',
      records.pupils[460],
      {
        startsOn: inDays(6),
        endsOn: inDays(9),
        reason: 'የታላቅ ወንድም ሠርግ በጎንደር ስለሆነ መላው ቤተሰብ ይጓዛል።',
      },
    ],
    [
      'STUDENT_TRANSFER',
      records.pupils[288],
      {
        transferType: 'CLASS',
        preferred: '',
        reason: 'The twin sister is in the other class; they share books.',
      },
    ],
    [
      'STAFF_DOCUMENT',
      records.staff[23],
      {
        letterType: 'SALARY_CONFIRMATION',
        addressedTo: 'Bank of Addis',
        reason: 'The bank asks for it before it gives me a loan for our house.',
      },
    ],
  ];
  const requests = waiting(
    written.map(([kind, about, payload], index) => {
      const { label, fields, routeTo } = requestDefinition(kind)!;
      return {
        id: randomUUID(),
        kind,
        kindLabel: label,
        reference: `REQ-${118 + index}`,
        title: fullName(about),
        fields,
        payload,
        routeTo,
      };
    }),
  );
  // The first in line decides; those who could stand in see the request, too.
  const isFor = ({ routeTo }: { routeTo: readonly string[] }, { roles }: Account) =>
    roles.includes(routeTo[0]);
  get('/requests/inbox', ({ account }) => ({
    items: requests
      .open()
      .filter(({ routeTo }) => routeTo.some(role => account.roles.includes(role)))
      .map(request => ({ ...request, isMine: isFor(request, account) })),
  }));
  post('/requests/:id/decide', ({ account, params, body }) => {
    if (!['APPROVED', 'REJECTED'].includes(body?.decision) || !body.note) {
      refuse('VALIDATION_FAILED', 'Decide, and say why.');
    }
    if (!isFor(requests.get(params.id), account)) {
      refuse('FORBIDDEN', 'This request is not addressed to you.');
    }
    return requests.decide(params.id);
>>>>>>> 04dfd1b (One set of fee books for the whole demo school, and what pages of fees share: ticking periods, invoice colours, bank-SMS calls)
  });
};

export default approvals;

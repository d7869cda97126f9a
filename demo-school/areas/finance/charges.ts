/*
 * Lets the office ask families for money beside the fees. A charge starts as a draft, which can be
 * changed or discarded; sending it makes an invoice for each pupil in its audience, and after that
 * it can only be sent again, reminded of or cancelled. The charge itself does not record who has
 * paid: its progress is worked out from its invoices each time. Amounts arrive as text in birr,
 * are kept as whole santim and go out through birr.
 */
import { randomUUID } from 'node:crypto';
import type { FeeCategory } from '@/domain';
import {
  cancelFeeChargeSchema,
  createFeeChargeSchema,
  feeChargeAudienceSchema,
  feeChargeQuerySchema,
  remindFeeChargeSchema,
  updateFeeChargeSchema,
} from '@/schemas';
import { change, find, refuse, type Area } from '../../area';
import { audienceOf, billsOf, chargesOf, type FeeCharge } from '../../data/charges';
import { birr, feesOf, payerOf, totalOf, type Invoice } from '../../data/fees';
import { daysAfter } from '../../data/moments';
import { fullName } from '../../data/people';

/** What the lines of its invoices are filed under. */
const LINES: Partial<Record<FeeCharge['category'], FeeCategory>> = {
  UNIFORM: 'UNIFORM',
  SPORT: 'SPORTS',
  EXAM: 'EXAMINATION',
};

/**
 * Turns "125.50" into 12550. Rounding is needed because the product can fall just short: 1.15 *
 * 100 gives 114.99999999999999.
 */
const santim = (amount: string) => Math.round(Number(amount) * 100);

/** Money that families are asked for beside the fees. */
const charges: Area = school => {
  const { records, now, get, post, patch } = school;
  const sees = ['finance:view', 'FULL'] as const;
  const changes = ['finance:create', 'FULL'] as const;
  const chargeOf = (id: string) => find(chargesOf(school), id, 'extra payment');
  // Changing and discarding get their charge here, so neither can touch one that families have
  // been billed for.
  const draftOf = (id: string) => {
    const charge = chargeOf(id);
    return charge.status === 'DRAFT' ? charge : refuse('CONFLICT', 'This has been sent to families already.');
  };
  const sentOf = (id: string) => {
    const charge = chargeOf(id);
    return charge.status === 'SENT' ? charge : refuse('CONFLICT', 'Families are not asked for this now.');
  };

  // A settled invoice counts as cancelled whatever its periods say. Otherwise the first period
  // decides, which is enough because send makes invoices with just one.
  const standingOf = ({ settled, periods }: Invoice) =>
    settled ? 'CANCELLED' : feesOf(school).statusOf(periods[0]);
  // The audience without those who have an invoice already. This is what lets a charge be sent
  // twice: with 30 pupils of whom 28 are billed, only 2 are new.
  const newcomersOf = (charge: FeeCharge) => {
    const billed = new Set(billsOf(school, charge).map(({ pupilId }) => pupilId));
    return audienceOf(school, charge).filter(({ id }) => !billed.has(id));
  };

  // The entries are functions so that only the chosen audience is looked up. For the whole school
  // there is nothing to name.
  const namesOf = ({ audience, gradeLevelIds, sectionIds, studentIds }: FeeCharge) =>
    ({
      SCHOOL: () => [],
      GRADE_LEVELS: () => gradeLevelIds.map(id => find(records.grades, id).name),
      SECTIONS: () => sectionIds.map(id => find(records.sections, id).name),
      STUDENTS: () => studentIds.map(id => fullName(find(records.pupils, id))),
    })[audience]();

  const describe = (charge: FeeCharge) => {
    const bills = billsOf(school, charge);
    const having = (standing: string) => bills.filter(bill => standingOf(bill) === standing);
    const paid = having('PAID');
    // Cancelled invoices still count as billed but are left out of the expected sum. Ten bills of
    // 100 birr with two cancelled show 10 billed and 800 expected.
    return {
      ...charge,
      amount: birr(charge.amount),
      audienceNames: namesOf(charge),
      progress: {
        billed: bills.length,
        paid: paid.length,
        pending: having('PENDING').length,
        unpaid: having('UNPAID').length,
        collected: birr(totalOf(paid.flatMap(({ periods }) => periods))),
        expected: birr(totalOf(bills.filter(({ settled }) => !settled).flatMap(({ periods }) => periods))),
      },
    };
  };

  get(
    '/finance/charges',
    { can: sees, query: feeChargeQuerySchema },
    ({ query: { academicYearId, status } }) => ({
      items: chargesOf(school)
        .filter(
          charge =>
            (!academicYearId || charge.academicYearId === academicYearId) &&
            (!status || charge.status === status),
        )
        .map(describe),
    }),
  );

  get('/finance/charges/:id', { can: sees }, ({ params }) => {
    const charge = chargeOf(params.id);
    return {
      ...describe(charge),
      bills: billsOf(school, charge).map(bill => {
        // The leading digits are cut from the section, so 10B becomes B; a pupil without a section
        // gets an empty text.
        const { student, section, gradeLevel } = payerOf(school, bill.pupilId);
        return {
          invoiceId: bill.id,
          student,
          gradeLevel,
          // The grade stands beside it.
          section: section?.replace(/^\d+/, '') ?? '',
          standing: standingOf(bill),
        };
      }),
    };
  });

  post('/finance/charges/preview', { can: changes, body: feeChargeAudienceSchema }, ({ body }) => {
    const pupils = audienceOf(school, body);
    // Multiplies whole santim, so no fractions creep in: 3 pupils at "125.50" make 37650. Grades
    // with nobody in the audience are left out.
    return {
      students: pupils.length,
      total: birr(pupils.length * santim(body.amount)),
      byGrade: records.grades
        .map(({ id, name }) => ({
          gradeLevel: name,
          count: pupils.filter(({ gradeId }) => gradeId === id).length,
        }))
        .filter(({ count }) => count),
    };
  });
  // Counts only those whom sending would bill now, so after a first sending it shows just the
  // newcomers.
  get('/finance/charges/:id/preview', { can: sees }, ({ params }) => ({
    students: newcomersOf(chargeOf(params.id)).length,
  }));

  // Bills the newcomers and marks the charge as sent. The creating and the sending route share it,
  // and the number returned is that of the new invoices, which may be 0.
  const send = (charge: FeeCharge) => {
    const { id, name, category, amount, dueDate, academicYearId } = charge;
    const pupils = newcomersOf(charge);
    for (const pupil of pupils) {
      // The chargeId ties the invoice to this charge. Categories without an entry in LINES are
      // filed under OTHER.
      feesOf(school).bill({
        pupilId: pupil.id,
        yearId: academicYearId,
        termId: null,
        chargeId: id,
        category: LINES[category] ?? 'OTHER',
        issueDate: daysAfter(now(), 0),
        periods: [{ label: name, plan: 'ONCE', dueDate, amount }],
      });
    }
    // Sending again keeps the time of the first sending.
    charge.sentAt ??= now().toISOString();
    charge.status = 'SENT';
    return { created: pupils.length };
  };

  post('/finance/charges', { can: changes, body: createFeeChargeSchema }, ({ body }) => {
    // The flag is renamed because send is the function above.
    const { send: isSent, amount, description = null, ...rest } = body;
    const charge: FeeCharge = {
      id: randomUUID(),
      ...rest,
      description,
      amount: santim(amount),
      status: 'DRAFT',
      sentAt: null,
      cancelReason: null,
    };
    chargesOf(school).unshift(charge);
    // The charge is a draft up to here, so sending at once takes the same path as sending later.
    if (isSent) send(charge);
    return describe(charge);
  });

  patch('/finance/charges/:id', { can: changes, body: updateFeeChargeSchema }, ({ params, body }) => {
    const { amount, ...rest } = body;
    const charge = change(draftOf(params.id), rest);
    // Taken out of the rest because it has to be converted; without one the old amount stays.
    if (amount) charge.amount = santim(amount);
    return describe(charge);
  });

  post('/finance/charges/:id/send', { can: changes }, ({ params }) => {
    const charge = chargeOf(params.id);
    // For a cancelled charge sentOf is called only for its refusal. Drafts and charges already
    // sent both go through.
    return send(charge.status === 'CANCELLED' ? sentOf(params.id) : charge);
  });

  // Counts the first guardian of each pupil who has not paid, and each guardian once: two siblings
  // with open bills make one reminder.
  post('/finance/charges/:id/remind', { can: changes, body: remindFeeChargeSchema }, ({ params }) => ({
    reminded: new Set(
      billsOf(school, sentOf(params.id))
        .filter(bill => standingOf(bill) === 'UNPAID')
        .map(({ pupilId }) => find(records.pupils, pupilId).guardianIds[0]),
    ).size,
  }));

  post('/finance/charges/:id/cancel', { can: changes, body: cancelFeeChargeSchema }, ({ params, body }) => {
    const charge = sentOf(params.id);
    // Only unpaid invoices are cancelled. Paid ones and those with a payment pending stay as they
    // are.
    const unpaid = billsOf(school, charge).filter(bill => standingOf(bill) === 'UNPAID');
    for (const bill of unpaid) Object.assign(bill, { settled: 'CANCELLED', settleReason: body.reason });
    Object.assign(charge, { status: 'CANCELLED', cancelReason: body.reason });
    return { cancelled: unpaid.length };
  });

  post('/finance/charges/:id/discard', { can: changes }, ({ params }) => {
    const all = chargesOf(school);
    // The draft check runs before splice removes anything, so a charge that was sent stays in the
    // list.
    all.splice(all.indexOf(draftOf(params.id)), 1);
  });
};

export default charges;

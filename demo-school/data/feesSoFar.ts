/*
 * Fills empty fee books with a year that is already under way. The steps build on each other:
 * rules are set, begun terms are billed, sportswear is billed, past payments are entered, and last
 * come the payments still being checked. Each step reads what the earlier ones left in the books,
 * so their order matters. The fee module imports this one and is imported back, so its functions
 * may be called only inside functions here, not while the module loads.
 */
import type { School } from '../area';
import { birr, totalOf, type FeeBooks, type FeeRule, type Payment } from './fees';
import { filesOf } from './files';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { fullName } from './people';
import type { Pupil } from './pupils';
import { photographedSlip, printedSlip } from './slips';
import { activeYear } from './years';

/**
 * The amount is for one payment, not for the year: 245000 santim monthly makes ten payments,
 * 2450000 in all.
 */
const rule = (plan: FeeRule['plan'], amount: number): FeeRule => ({ plan, amount, itemised: null });

/** By grade. The twelfth still has last year's price list and has not been billed this year. */
const RULES: Readonly<Record<number, FeeRule>> = {
  1: rule('MONTHLY', 245000),
  2: rule('MONTHLY', 245000),
  3: rule('MONTHLY', 245000),
  4: rule('MONTHLY', 245000),
  5: rule('QUARTERLY', 690000),
  6: rule('QUARTERLY', 690000),
  7: rule('SEMESTER', 1425050),
  8: rule('SEMESTER', 1425050),
  9: rule('MONTHLY', 280000),
  10: rule('MONTHLY', 280000),
  11: rule('ANNUAL', 2750000),
  12: { plan: null, amount: null, itemised: 3150000 },
};

/** In the present term, this grade’s invoices are still to be made, and the next one’s to be sent. */
const NOT_BILLED = 5;
/**
 * Drafts count as billed, so they are not billed again, but periodsOf hides them and nothing below
 * pays them.
 */
const DRAFTED = 6;

const BANK = 'Commercial Bank of Ethiopia';

/** So many of the last payments were there when the school began to check them by the bank's messages. */
const CONFIRMED = 16;

export const SPORTSWEAR = idOf('fee charge', 'sportswear');

/** Pupils whose family has sent a receipt that nobody has checked yet, the first sent first. */
const CLAIMS: readonly {
  /**
   * The index in records.pupils, not an id. No pupil may appear twice with the same expectation of
   * what is owed.
   */
  pupil: number;
  periods: number;
  /**
   * Without one the payment is entered as cash and names no bank.
   */
  reference?: string;
  /**
   * Draws the picture from the reference and an amount, so a claim with a slip needs a reference
   * too.
   */
  slip?: typeof photographedSlip;
  /** The slip shows only what one period costs. */
  readsOne?: true;
  automation?: Payment['automation'];
}[] = [
  { pupil: 460, periods: 1, reference: 'FT26328K7Q2', slip: photographedSlip },
  { pupil: 12, periods: 2, reference: 'FT26327ZX81', slip: photographedSlip, readsOne: true },
  { pupil: 77, periods: 1 },
  { pupil: 203, periods: 1, reference: 'FT26324HB05', slip: printedSlip },
  {
    pupil: 131,
    periods: 1,
    reference: 'FT26329PD4M',
    automation: {
      status: 'NEEDS_REVIEW',
      institution: BANK,
      referenceTail: 'PD4M',
      reasonText: 'The bank’s amount is not what these periods cost.',
      bankAmount: '2400.00',
      payerName: 'Meron Tadesse',
    },
  },
  {
    pupil: 166,
    periods: 1,
    reference: 'FT26329TW9C',
    automation: { status: 'PENDING', institution: BANK, referenceTail: 'TW9C' },
  },
];

/** How a family pays, by its child's place in the school: a term at once, late, or as each period falls due. */
const habitOf = (place: number) => (place % 7 === 0 ? 'AHEAD' : place % 7 === 3 ? 'LATE' : 'IN_TIME');

/** The year so far: every term that has begun is billed, and most families have paid what was due. */
export function fillBooks(books: FeeBooks, school: School) {
  const { records, now } = school;
  const year = activeYear(records);
  // Without an active year the books stay empty, claims included.
  if (!year) return;
  const today = daysAfter(now(), 0);
  const terms = year.terms.filter(({ startsOn }) => startsOn <= today);
  const sequences = new Map(records.grades.map(({ id, sequence }) => [id, sequence]));
  const sequenceOf = ({ gradeId }: Pupil) => sequences.get(gradeId)!;
  // Has to come before billing, since unbilled returns nothing for a year group without a plan and
  // an amount.
  for (const { id, sequence } of records.grades) books.setRule(year.id, id, RULES[sequence]);

  for (const term of terms) {
    const isPresent = term === terms.at(-1);
    for (const pupil of records.pupils) {
      const grade = sequenceOf(pupil);
      // Takes whatever falls due by the end of the term and is on no earlier invoice, so going
      // through the terms in order bills each period once. The twelfth grade has no plan and gets
      // an empty list.
      const periods = books.unbilled(pupil, year, term.endsOn);
      if (!periods.length || (isPresent && grade === NOT_BILLED)) continue;
      books.bill({
        pupilId: pupil.id,
        yearId: year.id,
        termId: term.id,
        issueDate: term.startsOn,
        periods,
        isDraft: isPresent && grade === DRAFTED,
      });
    }
  }
  // The price contains its tax: 75000 plus 11250 makes 86250. The charge id keeps this bill apart
  // from the term fees below.
  for (const pupil of records.pupils.filter(each => sequenceOf(each) === 9)) {
    books.bill({
      pupilId: pupil.id,
      yearId: year.id,
      termId: null,
      chargeId: SPORTSWEAR,
      category: 'UNIFORM',
      tax: 11250,
      issueDate: daysAfter(now(), -6),
      periods: [{ label: 'Sportswear', plan: 'ONCE', dueDate: daysAfter(now(), 15), amount: 86250 }],
    });
  }

  // Entries come sorted by due date, so paying the first count of them leaves no gap. A claim
  // overrides the habit and leaves its periods unpaid for the last step. With four periods due, a
  // late family at place 3 has paid 4 - 1 - 1 = 2, and one at place 10 has paid 3.
  const paid = records.pupils.flatMap((pupil, place) => {
    const habit = habitOf(place);
    const fees = books.owedBy(pupil.id).filter(({ invoice }) => !invoice.chargeId || habit === 'AHEAD');
    const due = fees.filter(({ period }) => period.dueDate <= today).length;
    const claimed = CLAIMS.find(claim => claim.pupil === place)?.periods;
    const count = claimed
      ? due - claimed
      : habit === 'AHEAD'
        ? fees.length
        : habit === 'LATE'
          ? due - 1 - (place % 2)
          : due;
    const settled = fees.slice(0, Math.max(0, count));
    // One payment for each invoice, however many of its periods are settled.
    return [...new Set(settled.map(({ invoice }) => invoice))].map(invoice => {
      const periods = settled.filter(each => each.invoice === invoice).map(({ period }) => period);
      const inTime = daysAfter(periods.at(-1)!.dueDate, -1 - (place % 9));
      const soon = daysAfter(invoice.issueDate, place % 12);
      // Dates written YYYY-MM-DD sort as text, so the first is the earlier one, and no payment is
      // dated later than yesterday.
      const paidOn = [daysAfter(now(), -1), habit === 'AHEAD' ? soon : inTime].sort()[0];
      return { pupil, place, periods, paidOn };
    });
  });
  // Numbers follow this order, and the confirmed payments are picked from its end, so it must run
  // from oldest to newest.
  paid.sort((a, b) => (a.paidOn < b.paidOn ? -1 : a.paidOn > b.paidOn ? 1 : 0));
  const FIRST_CLAIM = 2041;
  paid.forEach(({ pupil, place, periods, paidOn }, index) => {
    // Counts up to 2040, so that the claims can go on from 2041: with 500 payments the first is
    // PAY-1541.
    const number = `PAY-${String(FIRST_CLAIM - paid.length + index).padStart(4, '0')}`;
    const atOffice = place % 4 === 1;
    // Worked out from the index, so it comes out the same on every run: index 0 gives 31007 * 3 =
    // 93021, hence FT2693021.
    const reference = atOffice ? null : `FT26${String(31007 * (index + 3)).slice(-7)}`;
    books.pay({
      id: idOf('payment', number),
      number,
      pupilId: pupil.id,
      periodIds: periods.map(({ id }) => id),
      method: atOffice ? 'CASH' : 'BANK_TRANSFER',
      bankName: atOffice ? null : BANK,
      reference,
      automation:
        reference && index >= paid.length - CONFIRMED
          ? { status: 'AUTO_VERIFIED', institution: BANK, referenceTail: reference.slice(-4) }
          : null,
      payerName: fullName(
        records.guardians.find(({ id }) => id === pupil.guardianIds[place % pupil.guardianIds.length])!,
      ),
      paidOn,
      submittedAt: `${paidOn}T07:30:00.000Z`,
    });
  });

  const files = filesOf(school);
  CLAIMS.forEach(({ pupil: place, periods: count, reference, slip, readsOne, automation }, index) => {
    const number = `PAY-${FIRST_CLAIM + index}`;
    const pupil = records.pupils[place];
    const periods = books
      .owedBy(pupil.id)
      .filter(({ invoice }) => !invoice.chargeId)
      .slice(0, count)
      .map(({ period }) => period);
    // Only the slip shows the smaller sum. pay adds up the periods itself, so two periods of
    // 245000 are kept as 490000 beside a slip for 245000.
    const amount = totalOf(readsOne ? periods.slice(0, 1) : periods);
    const picture = slip?.(reference!, birr(amount));
    const isDocument = picture?.type === 'application/pdf';
    // The first of the six claims is six days old and the last is one day old.
    const days = CLAIMS.length - index;
    // While it awaits verification it has no receipt, yet its periods count as pending and can't
    // be paid again.
    books.pay({
      id: idOf('payment', number),
      number,
      pupilId: pupil.id,
      periodIds: periods.map(({ id }) => id),
      method: reference ? 'BANK_TRANSFER' : 'CASH',
      status: 'AWAITING_VERIFICATION',
      bankName: reference ? BANK : null,
      reference: reference ?? null,
      paidOn: daysAfter(now(), -days),
      submittedAt: ago(now(), `${days}d 19:05`),
      receiptFileId: picture ? files.keep(isDocument ? 'receipt.pdf' : 'receipt.svg', picture).id : null,
      automation: automation ?? null,
    });
  });
}

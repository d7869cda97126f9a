/*
 * Builds the bank-message books of a demo school: institutions with their SMS templates, receiving
 * accounts, forwarding phones, reported transactions and messages still unread. A payment is
 * checked by claimedAt, which looks for an unclaimed transaction and marks it matched when the
 * amounts agree. Unread messages go through readAgain, which finds the sender's institution, tries
 * its templates, stores a transaction and settles a waiting payment through claimedAt. These steps
 * change the books in place, so they rely on bankMessagesOf giving back the same books for the
 * same school. Amounts are counted in santim, 100 to the birr.
 */
import { randomUUID } from 'node:crypto';
import { birr, feesOf, type Payment, type PaymentAutomation, type Santim } from './fees';
import { idOf } from './ids';
import { ago } from './moments';
import { perSchool } from './perSchool';
import { readSms, type TemplateBody } from './smsTemplates';

/**
 * A template lives in its institution's own list, so it carries no institution id.
 */
export interface SmsTemplate extends Omit<TemplateBody, 'institutionId'> {
  id: string;
  version: number;
  /**
   * Only ACTIVE templates count: the other three states neither make an institution supported nor
   * are tried on a message.
   */
  status: 'DRAFT' | 'TESTING' | 'ACTIVE' | 'RETIRED';
  updatedAt: string;
}

/** A bank or wallet. The service can read its messages once one of its templates is live. */
export interface Institution {
  id: string;
  code: string;
  name: string;
  kind: 'BANK' | 'WALLET';
  /**
   * Compared through senderKey, so case, spaces and the punctuation removed there may differ from
   * what the phone reports.
   */
  senderIds: string[];
  isActive: boolean;
  templates: SmsTemplate[];
}

interface Account {
  id: string;
  institutionId: string;
  accountNumber: string;
  accountName: string;
  isActive: boolean;
}

export interface Device {
  id: string;
  /**
   * Holds the school's name, not its id.
   */
  school: string;
  label: string;
  status: 'PAIRING' | 'ACTIVE' | 'REVOKED';
  /** How many minutes ago it last checked in. */
  silentFor: number | null;
  batteryPercent: number | null;
  charging: boolean;
  queueSize: number;
  lastMessageAt: string | null;
  appVersion: string | null;
  /** Pairs the phone once, until it expires. */
  pairing?: { code: string; expiresAt: string };
}

/** Money that a bank's message has reported. */
export interface BankTransaction {
  id: string;
  institutionId: string;
  reference: string;
  amount: Santim;
  payerName: string | null;
  transactionTime: string | null;
  receivedAt: string;
  /**
   * Only an UNCLAIMED transaction can be claimed. For a FLAGGED one claimedAt answers PENDING, the
   * same as when no message has come.
   */
  status: 'UNCLAIMED' | 'FLAGGED' | 'MATCHED' | 'VOID';
  flagReason: string | null;
}

interface UnreadSms {
  id: string;
  sender: string;
  school: string;
  body: string;
  receivedAt: string;
  reason: string | null;
}

const bank = (
  name: string,
  code: string,
  kind: Institution['kind'],
  senderIds: string[],
  templates: SmsTemplate[],
): Institution => ({ id: idOf('bank', name), code, name, kind, senderIds, isActive: true, templates });

export const supports = ({ templates }: Institution) => templates.some(({ status }) => status === 'ACTIVE');

/** Letters and digits are what a sender is told by. */
export const senderKey = (sender: string) => sender.replace(/[\s+\-_.]/g, '').toUpperCase();

/**
 * The expected values of the sample below are read off this text, and its masked account ends like
 * the CBE account further down. Change them together.
 */
const CBE_MESSAGE =
  'Dear Selam Academy, your account 1*****7093 has been credited with ETB 2,800.00 by Meron Tadesse on 20/11/2026 10:14. Ref No FT26324QX7M. Thank you for banking with us.';

/** Where families can pay to, and what the banks have said that arrived there. */
export const bankMessagesOf = perSchool(school => {
  const { records, now } = school;
  const template = (
    name: string,
    version: number,
    status: SmsTemplate['status'],
    rest: Pick<SmsTemplate, 'matchPattern' | 'fieldRules' | 'samples'>,
  ): SmsTemplate => ({
    id: idOf('sms template', `${name} ${version}`),
    version,
    status,
    language: 'en',
    messageType: 'CREDIT',
    updatedAt: ago(now(), status === 'RETIRED' ? '90d 11:00' : '21d 15:20'),
    ...rest,
  });
  // Both CBE versions spread this one object, so they share its fieldRules and samples: editing
  // those in place through one version changes the other too. The payer rule is lazy and stops at
  // the first "on" that follows a space, which is why the date is not swallowed into the name.
  const credited = {
    matchPattern: '(?i)has been credited with',
    fieldRules: {
      reference: { regex: String.raw`Ref No\s+([A-Z0-9]+)` },
      amount: { regex: String.raw`credited with ETB\s*([\d,]+\.\d{2})` },
      payerName: { regex: String.raw`by (.+?) on` },
      accountLast4: { regex: String.raw`\*+(\d{4})` },
      transactionTime: { regex: String.raw`on (\d{2}/\d{2}/\d{4} \d{2}:\d{2})`, format: 'dd/MM/yyyy HH:mm' },
    },
    samples: [
      {
        body: CBE_MESSAGE,
        expect: {
          reference: 'FT26324QX7M',
          amount: '2800.00',
          payerName: 'Meron Tadesse',
          accountLast4: '7093',
        },
      },
    ],
  };
  // The payer's name ends at the opening bracket before the masked phone number. This wording has
  // no rule for the time or the account digits.
  const received = {
    matchPattern: '(?i)you have received',
    fieldRules: {
      reference: { regex: String.raw`number is ([A-Z0-9]+)` },
      amount: { regex: String.raw`received ETB ([\d,]+\.\d{2})` },
      payerName: { regex: String.raw`from (.+?)\(` },
    },
    samples: [
      {
        body: 'Dear Selam, you have received ETB 690.00 from Abel Kebede(2519****4418). Your transaction number is CKM3X7Q1ZP.',
        expect: { reference: 'CKM3X7Q1ZP', amount: '690.00', payerName: 'Abel Kebede' },
      },
    ],
  };
  const institutions = [
    bank(
      'Commercial Bank of Ethiopia',
      'CBE',
      'BANK',
      ['CBE'],
      [template('CBE', 2, 'ACTIVE', credited), template('CBE', 1, 'RETIRED', credited)],
    ),
    bank(
      'Telebirr',
      'TELEBIRR',
      'WALLET',
      ['127', 'telebirr'],
      [template('Telebirr', 1, 'ACTIVE', received)],
    ),
    bank('Awash Bank', 'AWASH', 'BANK', ['Awash Bank'], []),
  ];
  // Taken by position, so the order of the list above must stay as it is or accounts and
  // transactions land at the wrong institution.
  const [cbe, telebirr, awash] = institutions;

  const account = ({ id, name }: Institution, accountNumber: string): Account => ({
    id: idOf('receiving account', name),
    institutionId: id,
    accountNumber,
    accountName: records.school.name,
    isActive: true,
  });
  const accounts = [
    account(cbe, '1000284417093'),
    account(telebirr, '0911204418'),
    account(awash, '01320844170900'),
  ];

  // The defaults describe a healthy phone that checked in two minutes ago; rest overrides them.
  // The gate phone below has been silent for 190 minutes, a little over three hours.
  const device = (label: string, at: string, rest: Partial<Device> = {}): Device => ({
    id: idOf('forwarder', label),
    school: at,
    label,
    status: 'ACTIVE',
    silentFor: 2,
    batteryPercent: 86,
    charging: true,
    queueSize: 0,
    lastMessageAt: ago(now(), '25m'),
    appVersion: '1.4.2',
    ...rest,
  });
  const devices = [
    device('Finance office phone', records.school.name),
    device('Gate phone', 'Yeka Hills School', {
      silentFor: 190,
      batteryPercent: 0,
      charging: false,
      queueSize: 3,
      appVersion: '1.3.0',
    }),
  ];

  // The amount is in santim: 245000 stands for ETB 2,450.00. Unless rest says otherwise, the
  // transaction is free to be claimed.
  const transaction = (
    institution: Institution,
    reference: string,
    amount: Santim,
    rest: Partial<BankTransaction> = {},
  ): BankTransaction => ({
    id: idOf('bank transaction', reference),
    institutionId: institution.id,
    reference,
    amount,
    payerName: null,
    transactionTime: null,
    receivedAt: ago(now(), '1d 16:20'),
    status: 'UNCLAIMED',
    flagReason: null,
    ...rest,
  });
  // Payments that were already verified automatically get a MATCHED transaction here, so the books
  // agree with the fees and the same message cannot be claimed again.
  const transactions = [
    transaction(cbe, 'FT26329SELAM', 245000, {
      payerName: 'Birtukan Haile',
      transactionTime: ago(now(), '1d 16:18'),
    }),
    transaction(telebirr, 'CKN8T2W6RB', 69000),
    transaction(cbe, 'FT26327REV0K', 490000, {
      payerName: 'Dawit Girma',
      receivedAt: ago(now(), '3d 09:05'),
      status: 'FLAGGED',
      flagReason: 'The bank announced this transfer twice.',
    }),
    ...feesOf(school)
      .payments.filter(({ automation }) => automation?.status === 'AUTO_VERIFIED')
      .map(({ reference, amount, payerName, submittedAt }) =>
        transaction(cbe, reference!, amount, { payerName, receivedAt: submittedAt, status: 'MATCHED' }),
      ),
  ];

  const awashMessage = (amount: string, payer: string, account: string, time: string, id: string) =>
    `Dear customer, ETB ${amount} was deposited to your account ${account} by ${payer} on ${time}. Txn ID: ${id}. Awash Bank`;
  // The sender is spelt differently from the institution's senderIds but has the same senderKey.
  // Awash Bank has no templates yet, so these two stay unread until an ACTIVE one can read them.
  const unread = [
    awashMessage('2,800.00', 'Hiwot Mekonnen', '01320*****0900', '23/11/2026 16:05', 'AWB7K41X'),
    awashMessage('13,750.00', 'Yared Tesfaye Alemu', '01320*****0900', '24/11/2026 08:31', 'AWB7M02Q'),
  ].map((body, index): UnreadSms => ({
    id: idOf('unread message', index + 1),
    sender: 'AWASH-BANK',
    school: records.school.name,
    body,
    receivedAt: ago(now(), index ? '45m' : '1d 16:06'),
    reason: 'No template for this bank',
  }));
  // This sender's key, 251911000000, belongs to no institution, so readAgain keeps the message
  // whatever templates are added.
  unread.push({
    id: idOf('unread message', 3),
    sender: '+251 911 000 000',
    school: 'Yeka Hills School',
    body: 'Hello, this is the father of Abel. I paid today.',
    receivedAt: ago(now(), '2d 12:10'),
    reason: null,
  });

  // The tolerance is text in birr, and claimedAt multiplies it by 100 to compare santim. At '0' a
  // difference of a single santim already needs a review.
  return {
    settings: {
      enabled: true,
      enabledAt: ago(now(), '40d 09:00') as string | null,
      requireNameMatch: false,
      requireReceiptPhoto: false,
      amountTolerance: '0',
      maxTxAgeDays: 30,
      pendingWaitHours: 24,
    },
    institutions,
    accounts,
    devices,
    transactions,
    unread,
  };
});

type School = Parameters<typeof bankMessagesOf>[0];

/** What the bank's messages say of a family's payment into an account that the school watches. */
export function claimedAt(
  school: School,
  reference: string,
  amount: Santim,
  institutionId?: string,
): PaymentAutomation | null {
  const { settings, institutions, transactions } = bankMessagesOf(school);
  // Without an institutionId nothing is found, and the answer is null: automation does not apply.
  // That differs from PENDING, where a message may still come.
  const institution = institutions.find(({ id }) => id === institutionId);
  if (!settings.enabled || !institution || !supports(institution)) return null;
  // Reference and institution must both match exactly. A transaction that is already MATCHED is
  // passed over, so one transfer cannot pay for two payments.
  const message = transactions.find(
    each =>
      each.institutionId === institutionId && each.reference === reference && each.status === 'UNCLAIMED',
  );
  const about = { institution: institution.name, referenceTail: reference.slice(-4) };
  if (!message) return { ...about, status: 'PENDING' };
  const said = { ...about, bankAmount: birr(message.amount), payerName: message.payerName ?? undefined };
  // A mismatch returns before the status changes, so the transaction stays UNCLAIMED and can still
  // be claimed later.
  if (Math.abs(message.amount - amount) > Number(settings.amountTolerance) * 100) {
    return {
      ...said,
      status: 'NEEDS_REVIEW',
      reasonText: 'The bank’s amount is not what these periods cost.',
    };
  }
  // This changes the books, so asking is not repeatable: FT26329SELAM with 245000 at CBE gives
  // AUTO_VERIFIED the first time and PENDING the second.
  message.status = 'MATCHED';
  return { ...said, status: 'AUTO_VERIFIED' };
}

/** The money counts once the bank's message and the family's receipt agree. */
function settle(school: School, payment: Payment, institutionId: string) {
  const { reference, amount } = payment;
  payment.automation = claimedAt(school, reference!, amount, institutionId);
  // The outcome is recorded on the payment in every case, but only full agreement completes it;
  // PENDING and NEEDS_REVIEW leave that undone.
  if (payment.automation?.status === 'AUTO_VERIFIED') feesOf(school).complete(payment);
}

/** Reads every message again that no template could read; says how many ended how. */
export function readAgain(school: School) {
  const books = bankMessagesOf(school);
  const outcomes = { unrecognized: 0, unclaimed: 0, matched: 0 };
  // The callback does the work as well as the filtering: true keeps a message unread, false drops
  // it once it has become a transaction. The result is a new array, so a reference to the old one
  // goes stale.
  books.unread = books.unread.filter(({ sender, body, receivedAt }) => {
    const institution = books.institutions.find(({ senderIds }) =>
      senderIds.some(id => senderKey(id) === senderKey(sender)),
    );
    // Templates are tried in list order and the first one that yields a reading wins.
    const reading = institution?.templates
      .filter(({ status }) => status === 'ACTIVE')
      .map(template => readSms(template, body))
      .find(Boolean);
    if (!institution || !reading) {
      outcomes.unrecognized += 1;
      return true;
    }
    // Rounding removes floating-point error: 1.15 * 100 gives 114.99999999999999, which must
    // become 115. The text may hold no thousands commas, since Number would turn those into NaN.
    const transaction: BankTransaction = {
      id: randomUUID(),
      institutionId: institution.id,
      reference: reading.reference,
      amount: Math.round(Number(reading.amount) * 100),
      payerName: reading.payerName ?? null,
      transactionTime: reading.transactionTime ?? null,
      receivedAt,
      status: 'UNCLAIMED',
      flagReason: null,
    };
    // Must come before settle, because claimedAt searches this list. At the front, the new
    // transaction is also found before an older one with the same reference.
    books.transactions.unshift(transaction);
    const claim = feesOf(school).payments.find(
      payment => payment.status === 'AWAITING_VERIFICATION' && payment.reference === reading.reference,
    );
    if (claim) settle(school, claim, institution.id);
    // The status is read only now because claimedAt may have set it to MATCHED on this same
    // object. A payment whose amount differs leaves it counted as unclaimed.
    outcomes[transaction.status === 'MATCHED' ? 'matched' : 'unclaimed'] += 1;
    return false;
  });
  return outcomes;
}

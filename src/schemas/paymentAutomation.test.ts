/*
 * Shows how input for automatic payment matching is read: its rules, accounts, phones, forwarded
 * messages, banks and templates. A row holds an input and either its expected output or the
 * expected messages. Several rows differ from their input by a space, a letter's case or a type,
 * which fixes what is tidied up and what is left alone.
 */
import {
  automationRulesSchema,
  deviceIngestSchema,
  institutionSchema,
  pairDeviceRequestSchema,
  receivingAccountSchema,
  templateBuildSchema,
  templateTrySchema,
} from './paymentAutomation';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

const rules = {
  amountTolerance: '12.50',
  requireNameMatch: true,
  maxTxAgeDays: '30',
  pendingWaitHours: 24,
  requireReceiptPhoto: false,
};
// The days may come as the text '30' and leave as the number 30. In the second row three faults
// are reported together; 169 hours is one more than the 168 of a week.
reads('the rules of matching', automationRulesSchema, [
  [rules, { ...rules, maxTxAgeDays: 30 }],
  [
    { ...rules, amountTolerance: '-5', maxTxAgeDays: 0, pendingWaitHours: 169 },
    [
      'amountTolerance: Write an amount in birr, like 50 or 12.50',
      'maxTxAgeDays: At least one day',
      'pendingWaitHours: At most a week',
    ],
  ],
]);

const account = { institutionId: ID, accountNumber: ' +1000 123-456 ', accountName: 'Bole Academy' };
// Spaces and hyphens go before the pattern is tested, so ' +1000 123-456 ' passes as
// '+1000123456', while the letter in '12a4' stays and fails.
reads('an account', receivingAccountSchema, [
  [account, { ...account, accountNumber: '+1000123456' }],
  [
    { ...account, institutionId: '', accountNumber: '12a4' },
    [
      'institutionId: Choose the bank or wallet',
      'accountNumber: Write the account or wallet number in digits',
    ],
  ],
]);

const phone = { label: 'Finance office phone' };
// A blank number counts as not given, so the key is missing from the result. Outer spaces are
// trimmed but inner ones kept, and a hyphen is refused here, unlike in an account number.
reads('a phone to pair', pairDeviceRequestSchema, [
  [phone, phone],
  [{ ...phone, phoneNumber: '  ' }, phone],
  [
    { ...phone, phoneNumber: ' +251 912 345 678' },
    { ...phone, phoneNumber: '+251 912 345 678' },
  ],
  [
    { label: 'x', phoneNumber: '0912-345678' },
    ['label: Name the phone, like "Finance office phone"', 'phoneNumber: Digits only'],
  ],
]);

/**
 * The two leading spaces in body must survive, since marks and patterns work on the characters as
 * they arrived.
 */
const sms = {
  localId: '1',
  sender: 'Bank',
  body: '  You received 500',
  receivedAt: '2026-09-15T08:00:00+03:00',
};
reads('messages', deviceIngestSchema, [
  [{ messages: [sms] }, { messages: [sms] }],
  [{ messages: [] }, ['messages: Too small: expected array to have >=1 items']],
]);

const bank = { code: 'abc_bank', name: 'ABC Bank', kind: 'BANK', senderIds: [], isActive: true };
// Lower case is raised before the pattern is tested, so 'abc_bank' passes; the hyphen fails either
// way.
reads('a bank', institutionSchema, [
  [bank, { ...bank, code: 'ABC_BANK' }],
  [{ ...bank, code: 'abc-bank' }, ['code: Capital letters, digits and _ only']],
]);

const template = { language: 'am', messageType: 'CREDIT', matchPattern: '^ደርሷል', body: 'ደርሷል 500' };
const amount = { regex: '\\d+' };
// A template needs rules for both the reference and the amount; the other values may go without
// one.
reads('a template on trial', templateTrySchema, [
  [
    { ...template, fieldRules: { amount, reference: amount } },
    { ...template, fieldRules: { amount, reference: amount } },
  ],
  [
    { ...template, fieldRules: { amount } },
    ['fieldRules.reference: Invalid input: expected object, received undefined'],
  ],
]);

const MESSAGE = 'You received 500';
// The end is exclusive: characters 13 to 15 of the message are "500", so the mark runs from 13 to
// 16. A mark from 10 to 10 covers nothing. A sample without expect gets {}.
reads('a marked message', templateBuildSchema, [
  [
    { body: MESSAGE, marks: { amount: { start: 13, end: 16 } }, others: [{ body: MESSAGE }] },
    { body: MESSAGE, marks: { amount: { start: 13, end: 16 } }, others: [{ body: MESSAGE, expect: {} }] },
  ],
  [
    { body: MESSAGE, marks: { amount: { start: 10, end: 10 } } },
    ['marks.amount: A mark must cover at least one character.'],
  ],
]);

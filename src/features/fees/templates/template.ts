import type { ForwarderDevice } from '@/client/endpoints/paymentAutomation';
import type { Tone } from '@/ui/tone';
import type { MarkFieldKey } from './marking';

/** How one value is found in a message. */
export interface FieldRule {
  regex: string;
  /** Which part of the pattern holds the value. */
  group?: number;
  optional?: boolean;
  /** How a date and time is written, such as "dd/MM/yyyy HH:mm". */
  format?: string;
}

export type FieldRules = Partial<Record<MarkFieldKey, FieldRule>>;

/** A real message, and what a correct reading of it gives. */
export interface TemplateSample {
  body: string;
  expect: { reference?: string; amount?: string; payerName?: string; accountLast4?: string };
}

export const MESSAGE_TYPES = {
  CREDIT: 'Money received',
  REVERSAL: 'Reversal',
  DEBIT: 'Money sent',
  OTHER: 'Other',
} as const;
export type MessageType = keyof typeof MESSAGE_TYPES;

export const LANGUAGES = { en: 'English', am: 'Amharic' } as const;
export type Language = keyof typeof LANGUAGES;

/** How one kind of a bank’s messages is read. */
export interface SmsTemplate {
  id: string;
  version: number;
  messageType: MessageType;
  language: Language;
  status: string;
  matchPattern: string;
  fieldRules: FieldRules;
  samples: TemplateSample[];
  updatedAt: string;
}

export interface SmsReading {
  reference: string;
  amount: string;
  payerName?: string | null;
  accountLast4?: string | null;
  transactionTime?: string | null;
}

/** A bank or wallet as the operators know it. */
export interface BankRecord {
  id: string;
  code: string;
  name: string;
  kind: 'BANK' | 'WALLET';
  senderIds: string[];
  /** Offered to schools. */
  isActive: boolean;
  schoolsUsing: number;
  templates: SmsTemplate[];
}

/** A message that no template could read. */
export interface UnreadSms {
  id: string;
  sender: string;
  school: string;
  body: string;
  receivedAt: string;
  reason?: string | null;
}

export type FleetPhone = ForwarderDevice & { school: string; appVersion: string | null };

export const TEMPLATE_TONE: Partial<Record<string, Tone>> = {
  ACTIVE: 'positive',
  TESTING: 'accent',
  DRAFT: 'neutral',
  RETIRED: 'caution',
};

/** Phones write a sender with signs and spaces that the bank’s own list may leave out. */
const senderKey = (sender: string) => sender.replace(/[\s+\-_.]/g, '').toUpperCase();

export const bankOf = (banks: readonly BankRecord[], sender: string) =>
  banks.find(({ senderIds }) => senderIds.some(id => senderKey(id) === senderKey(sender)));

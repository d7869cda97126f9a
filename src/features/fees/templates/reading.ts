import { formatDateTime } from '@/ui/dates';
import type { SmsReading } from './template';

/** What a reading gives besides the transaction id and the amount. */
export const furtherOf = ({ payerName, accountLast4, transactionTime }: SmsReading) =>
  [
    payerName,
    accountLast4 && `account …${accountLast4}`,
    transactionTime && formatDateTime(transactionTime),
  ].filter(part => !!part);

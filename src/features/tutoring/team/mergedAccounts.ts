import type { PaymentAccount } from '@/client/endpoints/tutoring';

const isIn = (accounts: readonly PaymentAccount[], account: PaymentAccount) =>
  accounts.some(other => JSON.stringify(other) === JSON.stringify(account));

/**
 * The accounts as somebody has edited those that were `known`, and as a colleague has changed them in the meantime: they
 * are stored as one list, and neither is to undo what the other did.
 */
export const mergedAccounts = (
  edited: readonly PaymentAccount[],
  known: readonly PaymentAccount[],
  now: readonly PaymentAccount[],
) => [
  ...edited.filter(account => !isIn(known, account) || isIn(now, account)),
  ...now.filter(account => !isIn(known, account) && !isIn(edited, account)),
];

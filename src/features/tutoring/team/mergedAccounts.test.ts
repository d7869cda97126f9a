/*
 * Checks the merging of accounts against a fixed known list of 1 and 2.
 */
import { expect, it } from 'vitest';
import { mergedAccounts } from './mergedAccounts';

/**
 * Only the number varies, so it alone decides whether two accounts are equal.
 */
const accounts = (...numbers: string[]) =>
  numbers.map(accountNumber => ({ method: 'BANK', label: 'Bank', accountName: 'Vorl', accountNumber }));

// In the second case 1 was known and has gone, so it is dropped; 3 is new and stays.
it.each([
  { name: 'a colleague added one', edited: ['1', '2x'], now: ['1', '2', '3'], merged: ['1', '2x', '3'] },
  { name: 'a colleague removed one', edited: ['1', '2', '3'], now: ['2'], merged: ['2', '3'] },
  { name: 'an earlier save has arrived unheard', edited: ['1', '3'], now: ['1', '3'], merged: ['1', '3'] },
])('$name', ({ edited, now, merged }) => {
  expect(mergedAccounts(accounts(...edited), accounts('1', '2'), accounts(...now))).toEqual(
    accounts(...merged),
  );
});

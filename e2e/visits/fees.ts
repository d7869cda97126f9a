/*
 * Names who opens the pages about money.
 */
import type { Visits } from '../visits';

export default {
  '/fees/pay': { as: 'parent' },
  '/finance/invoices/[id]': {
    as: 'finance.officer',
    at: async ({ get }) => `/finance/invoices/${(await get('/finance/invoices')).items[0].id}`,
  },
  '/finance/payments/[id]/receipt': {
    as: 'finance.officer',
    // Asks for completed payments only, so the receipt belongs to money that has come in.
    at: async ({ get }) =>
      `/finance/payments/${(await get('/finance/payments?status=COMPLETED')).items[0].id}/receipt`,
  },
} satisfies Visits;

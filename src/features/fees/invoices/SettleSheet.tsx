import { finance } from '@/client/endpoints/finance';
import { formatBirr } from '@/ui/money';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { useChange } from '@/ui/useChange';
import type { Invoice } from './invoice';

/** How an invoice ends that is not paid, and what it said when somebody chose so. */
export interface Settlement {
  action: 'WAIVE' | 'CANCEL';
  invoice: Invoice;
}

const SETTLED = { WAIVE: 'WAIVED', CANCEL: 'CANCELLED' };

const wordsFor = ({ action, invoice: { invoiceNumber, balance } }: Settlement) =>
  action === 'WAIVE'
    ? {
        title: 'Waive the balance',
        description: `The school gives up ${formatBirr(balance)} still owed on ${invoiceNumber}. The family’s account will show the waiver as its own credit.`,
        confirmLabel: 'Waive it',
      }
    : {
        title: 'Cancel this invoice',
        description: `${invoiceNumber} will be cancelled. It keeps its number and its lines — a gap in a numbered series is indistinguishable from a hidden invoice.`,
        confirmLabel: 'Cancel it',
      };

type SettleSheetProps = Settlement & { id: string; onClose: () => void };

/** Gives up what is still owed, or the invoice as a whole; either way somebody says why. */
export function SettleSheet({ id, onClose, ...settlement }: SettleSheetProps) {
  const { action } = settlement;
  const settle = useChange((reason: string) => finance.settleInvoice(id, action, reason), {
    touches: [['finance']],
    // The family may have paid while somebody wrote why.
    writes: ({ invoice }: Settlement) => invoice.balance,
    lookUp: async () => (await finance.invoice<Invoice>(id)).status === SETTLED[action],
    done: [
      action === 'WAIVE' ? 'Invoice waived' : 'Invoice cancelled',
      'It keeps its number and its lines. The account shows why.',
    ],
  });
  return (
    <ReasonSheet
      {...wordsFor(settlement)}
      about={settlement.invoice.student.name}
      onClose={onClose}
      destructive
      placeholder="Family granted hardship relief by the board on 12 Tahsas."
      onConfirm={settle.send}
    />
  );
}

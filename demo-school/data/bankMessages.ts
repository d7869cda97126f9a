import type { Santim } from './fees';
import { idOf } from './ids';
import { perSchool } from './perSchool';

interface Institution {
  id: string;
  name: string;
  /** The school's phone passes on this bank's messages. */
  verifiedBySms: boolean;
  accounts: { accountNumber: string; accountName: string }[];
}

/** Money that a bank's message has reported. */
interface BankMessage {
  institutionId: string;
  reference: string;
  amount: Santim;
  payerName: string;
}

const bank = (name: string, accountNumber: string, verifiedBySms: boolean): Institution => ({
  id: idOf('bank', name),
  name,
  verifiedBySms,
  accounts: [{ accountNumber, accountName: 'Selam Academy' }],
});

/** Where families can pay to, and what the banks have said that arrived there. */
export const bankMessagesOf = perSchool(() => {
  const institutions = [
    bank('Commercial Bank of Ethiopia', '1000284417093', true),
    bank('Telebirr', '0911204418', true),
    bank('Awash Bank', '01320844170900', false),
  ];
  const arrived: BankMessage[] = [
    {
      institutionId: institutions[0].id,
      reference: 'FT26329SELAM',
      amount: 245000,
      payerName: 'Birtukan Haile',
    },
  ];
  return { settings: { enabled: true, requireReceiptPhoto: false }, institutions, arrived };
});

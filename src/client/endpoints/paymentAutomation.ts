import { api, path, type Form } from '../adapter';

/** Amounts are decimal texts of Birr, instants ISO texts. */
export interface AutomationSettings {
  /** Payments are checked against the bank's messages. */
  enabled: boolean;
  enabledAt: string | null;
  requireNameMatch: boolean;
  /** Families attach a receipt even where the bank's message confirms the payment. */
  requireReceiptPhoto: boolean;
  amountTolerance: string;
  maxTxAgeDays: number;
  pendingWaitHours: number;
}

/** An account of the school's that families pay into. */
export interface PaymentAccount {
  id: string;
  institution: { name: string };
  accountNumber: string;
  accountName: string;
  isActive: boolean;
}

/** A phone of the school's that passes on the bank's messages. */
export interface ForwarderDevice {
  id: string;
  label: string;
  status: string;
  online: boolean;
  lastHeartbeatAt: string | null;
  batteryPercent: number | null;
  charging: boolean;
  /** Messages that wait on the phone. */
  queueSize: number;
  lastMessageAt: string | null;
}

export interface AutomationOverview {
  /** Whether each step of the set-up is done. */
  steps: { twoFactor: boolean; account: boolean; phone: boolean; enabled: boolean };
  settings: AutomationSettings;
  /** The owner has confirmed who they are, and the school still counts it. */
  unlocked: boolean;
  accounts: PaymentAccount[];
  devices: ForwarderDevice[];
  /** `supported`: the service can read this bank's messages. */
  institutions: { id: string; name: string; supported: boolean }[];
}

export interface PairingTicket {
  deviceId: string;
  /** What the QR code holds: JSON with the server's address in `api`. */
  qr: string;
  /** The same for typing by hand. */
  code: string;
  expiresAt: string;
}

/** Money that a bank's message reported and no family has claimed. */
export interface BankTransaction {
  id: string;
  amount: string;
  /** The bank's name. */
  institution: string;
  referenceTail: string;
  payerName: string | null;
  transactionTime: string | null;
  receivedAt: string;
  status: string;
  flagReason: string | null;
}

/** A family's payment that a bank's message settled. */
export interface AutoVerifiedPayment {
  id: string;
  paymentId: string;
  student: { name: string };
  paymentNumber: string;
  institution: string;
  referenceTail: string;
  decidedAt: string | null;
  amount: string;
}

export interface OfficeBoard {
  enabled: boolean;
  devices: { id: string; label: string; online: boolean }[];
  counts: { autoVerified30d: number; pending: number; review: number; unclaimed: number };
  unclaimed: BankTransaction[];
  autoVerified: AutoVerifiedPayment[];
  institutions: { id: string; name: string }[];
}

export interface TestMatchResult {
  found: boolean;
  amount?: string;
  payerName?: string | null;
  receivedAt?: string;
  status?: string;
}

/** Where families can pay to, and what they have to send. */
export interface FamilyPaymentOptions {
  enabled: boolean;
  requireReceiptPhoto: boolean;
  institutions: FamilyInstitution[];
}

export interface FamilyInstitution {
  id: string;
  name: string;
  /** The bank's messages confirm what is paid into it. */
  verifiedBySms: boolean;
  accounts: { accountNumber: string; accountName: string }[];
}

/** Payments that the bank's text messages confirm: the owner's set-up, the office, and what families see of it. */
export const paymentAutomation = {
  overview: () => api.get<AutomationOverview>('/finance/payment-automation'),
  /** Proves who the owner is; for a while the school then takes changes without asking again. */
  stepUp: (password: string, code: string) =>
    api.post('/finance/payment-automation/step-up', { password, code }),
  setEnabled: (enabled: boolean) => api.put('/finance/payment-automation/enabled', { enabled }),
  setRules: (body: Form<'automationRules'>) => api.put('/finance/payment-automation/rules', body),
  addAccount: (body: Form<'receivingAccount'>) => api.post('/finance/payment-automation/accounts', body),
  setAccountActive: (id: string, isActive: boolean) =>
    api.patch(path`/finance/payment-automation/accounts/${id}`, { isActive }),
  startPairing: (label: string, phoneNumber?: string) =>
    api.post<PairingTicket>('/finance/payment-automation/devices', {
      label,
      phoneNumber: phoneNumber || undefined,
    }),
  /** "ACTIVE" once the phone is paired, "EXPIRED" when the code ran out. */
  pairingStatus: (deviceId: string) =>
    api.get<{ status: string }>(path`/finance/payment-automation/devices/${deviceId}/pairing`),
  revoke: (deviceId: string) => api.post(path`/finance/payment-automation/devices/${deviceId}/revoke`),

  forFamilies: () => api.get<FamilyPaymentOptions>('/finance/payment-automation/for-families'),

  office: () => api.get<OfficeBoard>('/finance/payment-automation/office'),
  link: (transactionId: string, paymentId: string, note?: string) =>
    api.post(path`/finance/payment-automation/transactions/${transactionId}/link`, {
      paymentId,
      note: note || undefined,
    }),
  voidTransaction: (transactionId: string, reason: string) =>
    api.post(path`/finance/payment-automation/transactions/${transactionId}/void`, { reason }),
  testMatch: (institutionId: string, reference: string) =>
    api.post<TestMatchResult>('/finance/payment-automation/test-match', { institutionId, reference }),
};

/*
 * Runs the confirmation of payments by the bank's text messages. The owner first proves who they
 * are in the step-up route, which opens a window of ten minutes; switching, rules, accounts and
 * phones can be changed only within it. A phone is paired in two steps: the owner creates it with
 * a short-lived code, and the phone sends that code back. The rest is for the office, which links
 * or voids messages that found no payment, and for families, who see where to pay. Settings,
 * devices and transactions come from bankMessagesOf on each request.
 */
import { randomBytes, randomUUID } from 'node:crypto';
import {
  automationRulesSchema,
  automationToggleSchema,
  devicePairSchema,
  linkTransactionSchema,
  pairDeviceRequestSchema,
  receivingAccountSchema,
  receivingAccountUpdateSchema,
  stepUpSchema,
  testMatchSchema,
  voidTransactionSchema,
} from '@/schemas';
import { find, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { bankMessagesOf, supports, type BankTransaction, type Device } from '../../data/bankMessages';
import { birr, feesOf, payerOf } from '../../data/fees';
import { ago } from '../../data/moments';

const MINUTE = 60_000;
const CONFIRMED_FOR = 10 * MINUTE;
const PAIRING_FOR = 5 * MINUTE;
/**
 * In minutes, like silentFor, whereas the two spans above are in milliseconds.
 */
const OFFLINE_AFTER = 10;

/**
 * Leaves the pairing out, so that lists of phones do not carry the code. A phone silent for 9
 * minutes is online and one silent for 10 is not; null means nothing was heard yet, which counts
 * as offline.
 */
export const describeDevice = (now: Date, { silentFor, pairing: _, ...device }: Device) => ({
  ...device,
  online: silentFor !== null && silentFor < OFFLINE_AFTER,
  lastHeartbeatAt: silentFor === null ? null : ago(now, `${silentFor}m`),
});

/** Payments that the bank's text messages confirm: the owner's set-up, and what the office sees of it. */
const automation: Area = school => {
  const { records, now, address, get, post, put, patch } = school;
  const office = { can: ['finance:approve', 'FULL'] as const };
  // Maps an account id to the time, in milliseconds, until which its owner counts as confirmed. It
  // lives in memory, and entries that have run out stay there and simply fail the comparison.
  const confirmed = new Map<string, number>();
  const isConfirmed = ({ id }: Account) => (confirmed.get(id) ?? 0) > now().getTime();
  // Devices carry the name of a school, so lists and lookups keep to those of this one.
  const own = ({ school: name }: { school: string }) => name === records.school.name;
  const deviceOf = (id: string) => find(bankMessagesOf(school).devices.filter(own), id, 'phone');

  // The role is checked before two-factor sign-in, so others are not told to turn on something
  // that would not help them.
  const checkOwner = (account: Account) => {
    if (!account.roles.includes('SCHOOL_OWNER')) {
      refuse('INSUFFICIENT_PERMISSION', 'Only the school’s owner can change this.');
    }
    if (!account.twoStepCode) {
      refuse('MFA_REQUIRED', 'Turn on two-factor sign-in before you change this.', undefined, 403);
    }
  };
  /** The owner, who has shown just now that it is them. */
  const checkConfirmed = (account: Account) => {
    // Checked each time, not just at the step-up: whoever loses the role or turns off two-factor
    // sign-in is refused even while the ten minutes run.
    checkOwner(account);
    if (!isConfirmed(account)) refuse('MFA_REQUIRED', 'Confirm that it is you.', undefined, 403);
  };

  get('/finance/payment-automation', office, ({ account }) => {
    const { settings, institutions, accounts, devices } = bankMessagesOf(school);
    const phones = devices.filter(own);
    // The steps are worked out from the present state, so removing the last active phone reopens
    // its step. Account numbers are cut to their last four digits, such as …6789.
    return {
      steps: {
        twoFactor: !!account.twoStepCode,
        account: accounts.some(({ isActive }) => isActive),
        phone: phones.some(({ status }) => status === 'ACTIVE'),
        enabled: settings.enabled,
      },
      settings,
      unlocked: isConfirmed(account),
      accounts: accounts.map(({ institutionId, accountNumber, ...rest }) => ({
        ...rest,
        institution: { name: find(institutions, institutionId).name },
        accountNumber: `…${accountNumber.slice(-4)}`,
      })),
      devices: phones.map(phone => describeDevice(now(), phone)),
      institutions: institutions
        .filter(({ isActive }) => isActive)
        .map(one => ({ id: one.id, name: one.name, supported: supports(one) })),
    };
  });

  post('/finance/payment-automation/step-up', { ...office, body: stepUpSchema }, ({ account, body }) => {
    checkOwner(account);
    if (body.password !== account.password)
      refuse('BAD_REQUEST', 'The password you sign in with is not right.');
    // A recovery code is accepted in place of the current one.
    if (body.code !== account.twoStepCode && !account.recoveryCodes.includes(body.code)) {
      refuse('MFA_INVALID', 'That code is not right. Try the newest one.');
    }
    // Confirming again starts a new span. Done at 10:00, it holds until just before 10:10.
    confirmed.set(account.id, now().getTime() + CONFIRMED_FOR);
  });

  put(
    '/finance/payment-automation/enabled',
    { ...office, body: automationToggleSchema },
    ({ account, body }) => {
      checkConfirmed(account);
      const enabledAt = body.enabled ? now().toISOString() : null;
      // Switching on stamps the time, also when it was on already; switching off clears it.
      Object.assign(bankMessagesOf(school).settings, body, { enabledAt });
    },
  );
  put(
    '/finance/payment-automation/rules',
    { ...office, body: automationRulesSchema },
    ({ account, body }) => {
      checkConfirmed(account);
      // The rules share one object with the switch, and only the fields sent are overwritten.
      Object.assign(bankMessagesOf(school).settings, body);
    },
  );

  post(
    '/finance/payment-automation/accounts',
    { ...office, body: receivingAccountSchema },
    ({ account, body }) => {
      checkConfirmed(account);
      const { institutions, accounts } = bankMessagesOf(school);
      // The result is not needed: the lookup stops a request that names an unknown bank before the
      // account is stored. The overview relies on finding the bank of each account.
      find(institutions, body.institutionId, 'bank');
      accounts.push({ id: randomUUID(), ...body, isActive: true });
    },
  );
  patch(
    '/finance/payment-automation/accounts/:id',
    { ...office, body: receivingAccountUpdateSchema },
    ({ account, params, body }) => {
      checkConfirmed(account);
      Object.assign(find(bankMessagesOf(school).accounts, params.id, 'account'), body);
    },
  );

  post(
    '/finance/payment-automation/devices',
    { ...office, body: pairDeviceRequestSchema },
    ({ account, body }) => {
      checkConfirmed(account);
      // Twelve random bytes give a code of 24 hexadecimal characters, good for five minutes.
      const pairing = {
        code: randomBytes(12).toString('hex'),
        expiresAt: new Date(now().getTime() + PAIRING_FOR).toISOString(),
      };
      // Until the phone reports, silentFor is null, so it shows as offline.
      const device: Device = {
        id: randomUUID(),
        school: records.school.name,
        label: body.label,
        status: 'PAIRING',
        silentFor: null,
        batteryPercent: null,
        charging: false,
        queueSize: 0,
        lastMessageAt: null,
        appVersion: null,
        pairing,
      };
      bankMessagesOf(school).devices.push(device);
      // The picture to scan holds the address to call and the code; the code and its expiry are
      // also returned beside it.
      return {
        deviceId: device.id,
        qr: JSON.stringify({ api: `${address()}/api/v1`, code: pairing.code }),
        ...pairing,
      };
    },
  );
  get('/finance/payment-automation/devices/:id/pairing', office, ({ params }) => {
    const { status, pairing } = deviceOf(params.id);
    // Both times come from toISOString, so comparing the strings compares the times. EXPIRED is
    // worked out here and never stored; once the phone is paired there is no pairing left, and the
    // plain status is returned.
    return { status: pairing && pairing.expiresAt <= now().toISOString() ? 'EXPIRED' : status };
  });
  post('/finance/payment-automation/devices/:id/revoke', office, ({ account, params }) => {
    checkConfirmed(account);
    // The phone stays in the owner's list with this status, while the office overview leaves it
    // out because it shows active ones only.
    deviceOf(params.id).status = 'REVOKED';
  });

  // What the forwarding phone itself sends when it has scanned the code.
  post('/forwarder/pair', { open: true, body: devicePairSchema }, ({ body }) => {
    // The phone knows nothing but its code, so the code alone picks the device.
    const device = bankMessagesOf(school).devices.find(({ pairing }) => pairing?.code === body.code);
    // An unknown code and an expired one get the same answer.
    if (!device || device.pairing!.expiresAt <= now().toISOString()) {
      return refuse('TOKEN_INVALID', 'This code has expired.');
    }
    Object.assign(device, { status: 'ACTIVE', silentFor: 0, batteryPercent: 64, charging: true });
    device.appVersion = body.appVersion ?? null;
    // Makes the code work only once, and keeps the pairing route from reporting this phone as
    // expired later.
    delete device.pairing;
  });

  get('/finance/payment-automation/for-families', { can: 'finance:view' }, () => {
    const { settings, institutions, accounts } = bankMessagesOf(school);
    // With the automation off the list of banks is empty. With it on, banks without an active
    // account are left out.
    return {
      enabled: settings.enabled,
      requireReceiptPhoto: settings.requireReceiptPhoto,
      institutions: institutions
        .map(one => ({
          id: one.id,
          name: one.name,
          verifiedBySms: supports(one),
          accounts: accounts
            .filter(({ institutionId, isActive }) => isActive && institutionId === one.id)
            .map(({ accountNumber, accountName }) => ({ accountNumber, accountName })),
        }))
        .filter(each => settings.enabled && each.accounts.length),
    };
  });

  const nameOf = ({ institutionId }: BankTransaction) =>
    find(bankMessagesOf(school).institutions, institutionId).name;
  const isOpen = ({ status }: BankTransaction) => status === 'UNCLAIMED' || status === 'FLAGGED';
  // Only unclaimed or flagged messages may be dealt with. Linking and voiding both go through
  // here, so a message that one person has settled is refused to the next.
  const openTransaction = (id: string) => {
    const transaction = find(bankMessagesOf(school).transactions, id, 'message of the bank');
    return isOpen(transaction) ? transaction : refuse('CONFLICT', 'Somebody has dealt with this already.');
  };

  get('/finance/payment-automation/office', office, () => {
    const { settings, devices, transactions, institutions } = bankMessagesOf(school);
    const { payments } = feesOf(school);
    const waiting = payments.filter(({ status }) => status === 'AWAITING_VERIFICATION');
    const monthAgo = ago(now(), '30d 00:00');
    // The filter makes a new array, so reversing it does not disturb the stored payments.
    const settled = payments
      .filter(payment => payment.automation?.status === 'AUTO_VERIFIED' && payment.submittedAt > monthAgo)
      .reverse();
    const unclaimed = transactions.filter(isOpen);
    // Splits the waiting payments in two. Of 7 waiting with 3 pending, the other 4 are counted as
    // needing a person.
    const pending = waiting.filter(payment => payment.automation?.status === 'PENDING').length;
    // The count covers all payments settled in the period, though the list below stops at twenty.
    return {
      enabled: settings.enabled,
      devices: devices
        .filter(device => own(device) && device.status === 'ACTIVE')
        .map(device => describeDevice(now(), device))
        .map(({ id, label, online }) => ({ id, label, online })),
      counts: {
        autoVerified30d: settled.length,
        pending,
        review: waiting.length - pending,
        unclaimed: unclaimed.length,
      },
      unclaimed: unclaimed.map(({ reference, amount, ...transaction }) => ({
        ...transaction,
        amount: birr(amount),
        institution: nameOf({ reference, amount, ...transaction }),
        referenceTail: reference.slice(-4),
      })),
      autoVerified: settled.slice(0, 20).map(payment => ({
        id: payment.id,
        paymentId: payment.id,
        student: payerOf(school, payment.pupilId).student,
        paymentNumber: payment.number,
        institution: payment.automation!.institution,
        referenceTail: payment.automation!.referenceTail,
        decidedAt: payment.receipt?.issuedAt ?? null,
        amount: birr(payment.amount),
      })),
      institutions: institutions.filter(supports).map(({ id, name }) => ({ id, name })),
    };
  });

  post(
    '/finance/payment-automation/transactions/:id/link',
    { ...office, body: linkTransactionSchema },
    ({ params, body }) => {
      const transaction = openTransaction(params.id);
      const payment = find(feesOf(school).payments, body.paymentId, 'payment');
      // Message and payment are both checked before either is changed, so a refusal leaves the two
      // as they were.
      if (payment.status !== 'AWAITING_VERIFICATION') {
        refuse('CONFLICT', 'Somebody has decided this already.');
      }
      transaction.status = 'MATCHED';
      feesOf(school).complete(payment);
    },
  );
  post(
    '/finance/payment-automation/transactions/:id/void',
    { ...office, body: voidTransactionSchema },
    ({ params }) => {
      openTransaction(params.id).status = 'VOID';
    },
  );

  post('/finance/payment-automation/test-match', { ...office, body: testMatchSchema }, ({ body }) => {
    // Only the typed reference is put in capitals: ft12ab finds a stored FT12AB. Messages of every
    // status are searched, and nothing is changed by the test.
    const found = bankMessagesOf(school).transactions.find(
      ({ institutionId, reference }) =>
        institutionId === body.institutionId && reference === body.reference.toUpperCase(),
    );
    if (!found) return { found: false };
    const { amount, payerName, receivedAt, status } = found;
    return { found: true, amount: birr(amount), payerName, receivedAt, status };
  });
};

export default automation;

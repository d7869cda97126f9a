import { accountIdOf, type Account } from './accounts';
import { perSchool } from './perSchool';

export interface SchoolMailbox {
  address: string;
  status: 'ACTIVE' | 'SUSPENDED';
  createdAt: string;
  quotaMb: number;
  /** The owner sets the password; nobody else ever knows one. */
  passwordSetAt: string | null;
  suspendedReason: string | null;
}

/** Who has something else than a mailbox in good order. */
const BY_ROLE: Record<string, Partial<SchoolMailbox> | null> = {
  REGISTRAR: { passwordSetAt: null },
  LIBRARIAN: { status: 'SUSPENDED', suspendedReason: 'The password stood on a note at the desk.' },
  INVENTORY_OFFICER: null,
};

export const MAIL_DOMAIN = 'mail.selam.example';

/** The mailboxes of those who work here, by their staff record. */
export const mailboxesOf = perSchool(({ records }) => {
  const mailboxes = new Map<string, SchoolMailbox>();
  const createdAt = `${records.years[0].startsOn}T06:00:00.000Z`;
  for (const { id } of records.staff) {
    const account = records.accounts.find(own => own.id === accountIdOf(records, id)) as Account;
    const own = BY_ROLE[account.roles[0]];
    if (own === null) continue;
    mailboxes.set(id, {
      address: `${account.email.split('@')[0]}@${MAIL_DOMAIN}`,
      status: 'ACTIVE',
      createdAt,
      quotaMb: 2048,
      passwordSetAt: createdAt,
      suspendedReason: null,
      ...own,
    });
  }
  return mailboxes;
});

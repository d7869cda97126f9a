import { useQuery } from '@tanstack/react-query';
import { hr } from '@/client/endpoints/hr';

interface MailServer {
  host: string;
  port: number;
  security: string;
}

export interface Mailbox {
  address: string;
  /** "ACTIVE" while signing in to it is allowed. */
  status: string;
  passwordSetAt?: string | null;
  quotaMb: number;
}

/** How a mail app reaches it. */
export interface MailConnection {
  username: string;
  incoming: MailServer;
  outgoing: MailServer;
  webmailUrl: string;
}

/** In gigabytes, to the nearest tenth. */
export const sizeOf = ({ quotaMb }: Mailbox) => `${Math.round(quotaMb / 102.4) / 10} GB`;

interface MyMailbox {
  mailbox?: Mailbox | null;
  connection?: MailConnection | null;
}

export const MAILBOX_KEY = ['me', 'mailbox'];

/** The school mailbox of the signed-in person, as the settings, the person's own page and the mailbox page read it. */
export const useMyMailbox = (enabled = true) =>
  useQuery({ queryKey: MAILBOX_KEY, queryFn: () => hr.myMailbox<MyMailbox>(), enabled });

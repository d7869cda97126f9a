interface MailServer {
  host: string;
  port: number;
  security: string;
}

/** The answer that the settings, the person's own page and the mailbox page share in the cache. */
export interface MyMailbox {
  mailbox?: {
    address: string;
    /** "ACTIVE" while signing in to it is allowed. */
    status: string;
    passwordSetAt?: string | null;
    quotaMb: number;
  } | null;
  connection?: { username: string; incoming: MailServer; outgoing: MailServer; webmailUrl: string } | null;
}

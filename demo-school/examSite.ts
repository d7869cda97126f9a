/*
 * Answers the exam site's requests with a Hono app whose state, the tickets, tokens, exams and
 * alerts, sits in what `examSiteOf` returns for the school. A caller first trades a ticket for an
 * access and a refresh token, then sends the access token as a bearer header. `signedIn` turns
 * that header back into an account before a handler runs.
 */
import { randomUUID } from 'node:crypto';
import { Hono, type Context } from 'hono';
import type { School } from './area';
import type { Account } from './data/accounts';
import { examSiteOf } from './data/examSite';

/** Who has to give a code there, and who has never set two-step sign-in up; everybody else needs none. */
const CODES: Readonly<Record<string, string | null>> = { SCHOOL_ADMIN: '123456', PRINCIPAL: null };

/**
 * From the action that a request names to the status that the alert then has.
 */
const SETTLED = { ACK: 'ACKNOWLEDGED', CONFIRM: 'CONFIRMED', ESCALATE: 'ESCALATED', DISMISS: 'DISMISSED' };

/**
 * A stand-in for the exam site, which is another service at another address. It knows the school's people only by
 * the tickets that the school gives them.
 */
export function examSite(school: School): Hono {
  const site = new Hono();
  const book = () => examSiteOf(school);
  const refusal = (message: string) => ({ error: { code: 'REFUSED', message } });
  // Three results are possible: a code, null for a role that has yet to set one up, and undefined
  // when no role is listed. The search skips undefined alone, so a null from an earlier role wins
  // over a code from a later one.
  const codeOf = ({ roles }: Account) => roles.map(role => CODES[role]).find(code => code !== undefined);
  // Notes the account under a new random token, by which later requests find it again.
  const tokenFor = (account: Account) => {
    const token = randomUUID();
    book().tokens.set(token, account);
    return token;
  };

  site.get('/exam-site', context =>
    context.html('<!doctype html><title>Exam site</title><h1>The exam site</h1>'),
  );

  site.post('/api/auth/ems/sso', async context => {
    const { ticket } = await context.req.json();
    const account = book().tickets.get(ticket);
    if (!account) return context.json(refusal('This sign-in has been used already.'), 401);
    // A ticket works once: with the entry gone, a second try with it ends in the 401 above.
    book().tickets.delete(ticket);
    return context.json({
      accessToken: tokenFor(account),
      refreshToken: tokenFor(account),
      mfaSetupNeeded: codeOf(account) !== undefined,
    });
  });
  site.post('/api/auth/refresh', async context => {
    const account = book().tokens.get((await context.req.json()).refreshToken);
    if (!account) return context.json(refusal('Sign in again.'), 401);
    return context.json({ accessToken: tokenFor(account) });
  });

  /** For what only somebody who is signed in there may ask. */
  const signedIn =
    (answer: (account: Account, context: Context) => Response | Promise<Response>) => (context: Context) => {
      const account = book().tokens.get(context.req.header('Authorization')?.replace('Bearer ', '') ?? '');
      return account ? answer(account, context) : context.json(refusal('Sign in again.'), 401);
    };

  // Null and undefined both count as not enabled; only a role with a code of its own gives true.
  site.get(
    '/api/auth/me',
    signedIn((account, context) => context.json({ user: { mfaEnabled: !!codeOf(account) } })),
  );
  site.post(
    '/api/auth/mfa/step-up',
    signedIn(async (account, context) => {
      const { code } = await context.req.json();
      if (code !== codeOf(account)) return context.json(refusal('This code is not the present one.'), 403);
      return context.json({ accessToken: tokenFor(account) });
    }),
  );
  site.get(
    '/api/exams',
    signedIn((_, context) => context.json(book().exams)),
  );
  site.get(
    '/api/proctor/exams/:id/alerts',
    signedIn((_, context) => {
      // Several statuses may be asked for at once, parted by commas: "ACKNOWLEDGED,ESCALATED" lets
      // through alerts with either.
      const statuses = (context.req.query('status') ?? '').split(',');
      return context.json(
        book().alerts.filter(
          ({ examId, status }) => examId === context.req.param('id') && statuses.includes(status),
        ),
      );
    }),
  );
  site.post(
    '/api/proctor/alerts/:id',
    signedIn(async (_, context) => {
      const { action, reason = null } = await context.req.json();
      const alert = book().alerts.find(({ id }) => id === context.req.param('id'));
      if (!alert) return context.json(refusal('There is no such alert.'), 404);
      // Acknowledging is the one action that needs no reason. Both refusals come before the
      // change, so a refused request leaves the alert as it was.
      if (action !== 'ACK' && !reason) return context.json(refusal('Say why.'), 400);
      // Changes the alert inside the book, so the next list of alerts shows the new status.
      Object.assign(alert, { status: SETTLED[action as keyof typeof SETTLED], reason });
      return context.json({});
    }),
  );
  return site;
}

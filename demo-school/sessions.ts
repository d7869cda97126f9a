/*
 * Keeps the sign-ins of one demo school in memory, in maps that start empty with every
 * makeSessions call. A login route checks name, password and second code, then hands out a random
 * access token and refresh token; the API later asks callerOf whose access token a request
 * carries. Tokens expire by the school's clock, so moving that clock ages them, while form tickets
 * go by the computer's. A refusal is thrown and ends the handler, so the lines after a check rely
 * on its having passed.
 */
import { randomUUID } from 'node:crypto';
import { FORM_TICKET_MAX_AGE_MS, FORM_TICKET_MIN_AGE_MS } from '@/domain';
import { completeLoginSchema, loginSchema, refreshSchema } from '@/schemas';
import { refuse, type AreaTools, type School } from './area';
import type { Account } from './data/accounts';
import { standingsOf } from './data/standings';

const ACCESS_TOKEN_MS = 15 * 60_000;

export type Sessions = ReturnType<typeof makeSessions>;

/** Who is signed in: access tokens that expire, refresh tokens that work once, and the tickets of public forms. */
export function makeSessions(school: School) {
  const { now } = school;
  const { accounts } = school.records;
  const standingOf = standingsOf(school);
  const accessTokens = new Map<string, { account: Account; expiresAt: number }>();
  const refreshTokens = new Map<string, Account>();
  // Accounts whose password has matched already, kept under a choice token until one of them is
  // picked.
  const choices = new Map<string, Account[]>();
  const tickets = new Map<string, number>();

  // Asked anew for every request with a token, so closing an account also shuts out the tokens it
  // was given before.
  const isActive = (account: Account) => standingOf(account).status === 'ACTIVE';

  const issueTokens = (account: Account) => {
    if (!isActive(account))
      refuse('ACCOUNT_DISABLED', 'This account is closed. Please ask the school office.');
    const accessToken = randomUUID();
    const refreshToken = randomUUID();
    // A token issued at 10:00 by the school's clock works until just before 10:15; at 10:15
    // exactly callerOf turns it down.
    accessTokens.set(accessToken, { account, expiresAt: now().getTime() + ACCESS_TOKEN_MS });
    refreshTokens.set(refreshToken, account);
    return { accessToken, refreshToken };
  };

  // A missing header becomes an empty string, which is no key of the map, so the caller is null
  // rather than an error. Routes marked open go on without a caller.
  const callerOf = (authorization = ''): Account | null => {
    const session = accessTokens.get(authorization.replace(/^Bearer /, ''));
    const isGood = session && session.expiresAt > now().getTime() && isActive(session.account);
    return isGood ? session.account : null;
  };

  const checkTwoStepCode = (account: Account, code?: string) => {
    if (!account.twoStepCode) return;
    if (!code) refuse('MFA_REQUIRED', 'Enter the code from your authenticator app.');
    // A recovery code stands in for the usual one and is struck from the account, so it works
    // once. What was typed is put in lower case first, so the stored codes have to be in lower
    // case to match.
    const recovery = account.recoveryCodes.indexOf(code.toLowerCase());
    if (recovery >= 0) account.recoveryCodes.splice(recovery, 1);
    else if (code !== account.twoStepCode)
      refuse('MFA_INVALID', 'That code is not right. Try the newest one.');
  };

  return {
    callerOf,

    /** Every access token is refused from now on; refresh tokens still work. */
    expireAccessTokens: () => accessTokens.clear(),

    /** Signs everybody out, as a server does that has lost trust in its tokens. */
    revokeAll: () => {
      accessTokens.clear();
      refreshTokens.clear();
    },

    /** A ticket is good for one post, neither too young nor too old. */
    useTicket: (ticket = '') => {
      // An unknown ticket gives NaN, and every comparison with NaN is false. That is why the test
      // below is the negation of "within the range": written as "too young or too old" it would
      // let such a ticket through.
      const age = Date.now() - (tickets.get(ticket) ?? NaN);
      // Removed before its age is judged, so a ticket sent too early is spent as well.
      tickets.delete(ticket);
      if (!(age >= FORM_TICKET_MIN_AGE_MS && age <= FORM_TICKET_MAX_AGE_MS)) {
        refuse('FORM_TICKET_INVALID', 'This form has expired. Please send it again.');
      }
    },

    addRoutes: ({ records, get, post }: AreaTools) => {
      const open = (account: Account) => {
        // Comes before the login time is written: a closed account is refused here and keeps its
        // old lastLoginAt.
        const tokens = issueTokens(account);
        standingOf(account).lastLoginAt = now().toISOString();
        return { ...tokens, school: account.isPlatformUser ? null : records.school };
      };

      post('/auth/login', { open: true, body: loginSchema }, ({ body }) => {
        const name = body.identifier.toLowerCase();
        const number = records.pupils.find(pupil => pupil.studentNumber.toLowerCase() === name);
        // Brings a local number into the form the accounts are compared in: 0912 becomes +251912,
        // and so does 251912. Anything without a 9 after that prefix, such as an email address,
        // stays as it is.
        const phone = name.replace(/^(0|251)(?=9)/, '+251');
        const matches = accounts.filter(
          account =>
            account.password === body.password &&
            (account.email === name ||
              (phone && account.phone === phone) ||
              (number && account.personId === number.id)),
        );
        if (!matches.length) refuse('INVALID_CREDENTIALS', 'The name or the password is not right.');
        // Several accounts can share a phone number and a password. No token is issued and no
        // second code is asked for until one is chosen through the route below.
        if (matches.length > 1) {
          const choiceToken = randomUUID();
          choices.set(choiceToken, matches);
          return {
            requiresAccountChoice: true,
            choiceToken,
            choices: matches.map(({ id, isPlatformUser, roles }) => ({
              accountId: id,
              isPlatform: isPlatformUser,
              name: records.school.name,
              roles,
            })),
          };
        }
        checkTwoStepCode(matches[0], body.mfaCode);
        return open(matches[0]);
      });

      post('/auth/login/select', { open: true, body: completeLoginSchema }, ({ body }) => {
        const account = choices.get(body.choiceToken)?.find(({ id }) => id === body.accountId);
        if (!account) return refuse('INVALID_CREDENTIALS', 'Please enter your password again');
        // Checked before the choice is forgotten, so after a missing or wrong code the same choice
        // token can be tried again.
        checkTwoStepCode(account, body.mfaCode);
        choices.delete(body.choiceToken);
        return open(account);
      });

      post('/auth/refresh', { open: true, body: refreshSchema }, ({ body: { refreshToken = '' } }) => {
        const account = refreshTokens.get(refreshToken);
        if (!account) return refuse('TOKEN_INVALID', 'Please sign in again.');
        // Deleted before new tokens are issued: a second use of the same refresh token gets
        // TOKEN_INVALID.
        refreshTokens.delete(refreshToken);
        return issueTokens(account);
      });

      post('/auth/logout', ({ account, request }) => {
        accessTokens.delete((request.headers.get('Authorization') ?? '').replace(/^Bearer /, ''));
        // Ends the account's refresh tokens on all devices, but just the one access token above;
        // another device can go on until its own expires.
        for (const [token, owner] of refreshTokens) if (owner === account) refreshTokens.delete(token);
        return {};
      });

      get('/auth/me', ({ account }) => ({
        user: {
          id: account.id,
          roles: account.roles,
          permissionOverrides: account.permissionOverrides,
          displayName: account.displayName,
          email: account.email,
          locale: account.locale,
          avatarUrl: account.avatarUrl,
          branchId: account.campusId,
          profileSetupRequired: account.profileSetupRequired,
        },
        school: account.isPlatformUser ? null : records.school,
        isPlatformUser: account.isPlatformUser,
      }));

      get('/form-ticket', { open: true }, () => {
        const ticket = randomUUID();
        tickets.set(ticket, Date.now());
        return { ticket, minAgeMs: FORM_TICKET_MIN_AGE_MS };
      });
    },
  };
}

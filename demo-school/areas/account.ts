/*
 * Serves the routes for a person's own account: profile, photo, password, two-step sign-in, alerts
 * and mailbox, and also the open routes for accepting an invitation and registering a school.
 * Signed-in handlers receive the account object and change it in place. Invitations are matched by
 * working out each account's token again, and a standing kept beside the account decides whether
 * it may still be used. Alert choices live in a map inside the area, while files, mailboxes and
 * platform schools come from shared data helpers.
 */
import { randomBytes, randomUUID } from 'node:crypto';
import { toDataURL } from 'qrcode';
import { NotificationEvent, UNMUTABLE_EVENTS } from '@/domain';
import {
  acceptInvitationSchema,
  changePasswordSchema,
  completeProfileSchema,
  enableMfaSchema,
  forgotPasswordSchema,
  registerSchoolSchema,
  resetPasswordSchema,
  setMailboxPasswordSchema,
} from '@/schemas';
import { change, fields, refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
import { filesOf } from '../data/files';
import { invitationFor } from '../data/invitations';
import { mailboxesOf } from '../data/mailboxes';
import { platformSchoolsOf } from '../data/platformSchools';
import { standingsOf } from '../data/standings';

/** The code that every authenticator app shows here, and the link that is always on its way. */
const DEMO_CODE = '123456';
const RESET_TOKEN = 'reset-demo-1234';

/**
 * Makes ten codes. Four random bytes become eight hex digits, and the replacement puts a hyphen
 * after the first four, so 1a2b3c4d reads 1a2b-3c4d.
 */
const recoveryCodes = () =>
  Array.from({ length: 10 }, () => randomBytes(4).toString('hex').replace(/^.{4}/, '$&-'));

/** What people keep of their own account, and how new ones come to be. */
const account: Area = school => {
  const { records, now, get, post, remove } = school;
  const files = filesOf(school);
  const mailboxes = mailboxesOf(school);
  const standingOf = standingsOf(school);

  get('/auth/me/profile-setup', ({ account }) => {
    // Guardians are searched before staff. An account with no match leaves person undefined, and
    // the contact name is then undefined too.
    const person = [...records.guardians, ...records.staff].find(({ id }) => id === account.personId);
    return {
      values: {
        phone: account.phone,
        emergencyContactName: person && `${person.middleName} ${person.lastName}`,
      },
      hasPhoto: !!account.avatarUrl,
      phoneRequired: true,
      suggestedFrom: records.staff.some(({ id }) => id === account.personId) ? 'hr' : undefined,
    };
  });
  post('/auth/me/profile-setup', { body: completeProfileSchema }, ({ account, body }) => {
    // A body without a phone keeps the number already on the account; the setup counts as done
    // either way.
    account.phone = body.phone ?? account.phone;
    account.profileSetupRequired = false;
    return {};
  });

  post('/auth/me/photo', ({ account, form }) => {
    const photo = files.receive(form);
    // The type is checked before files.keep is called, so a refused upload does not reach it and
    // the old photo stays.
    if (!photo.type.startsWith('image/')) refuse('FILE_TYPE_NOT_ALLOWED', 'That is not a picture.');
    account.avatarUrl = files.addressOf(files.keep(photo.name, photo));
    return { photoUrl: account.avatarUrl };
  });
  remove('/auth/me/photo', ({ account }) => {
    account.avatarUrl = null;
    return {};
  });

  post('/auth/change-password', { body: changePasswordSchema }, ({ account, body }) => {
    // Must come before the assignment: a wrong current password ends the handler here with nothing
    // changed.
    checkPassword(account, body.currentPassword);
    account.password = body.newPassword;
    return {};
  });

  // The answer never tells whether there is such an account.
  post('/auth/forgot-password', { open: true, body: forgotPasswordSchema }, () => ({}));
  post('/auth/reset-password', { open: true, body: resetPasswordSchema }, ({ body }) => {
    if (body.token !== RESET_TOKEN) refuse('TOKEN_INVALID', 'This link has expired. Ask for a new one.');
    records.accounts.find(({ roles }) => roles.includes('TEACHER'))!.password = body.password;
    return {};
  });

  // An invitation counts only while the standing still awaits it. Suspending or disabling the
  // account closes it, even though the flag itself is untouched.
  const isInvited = (account: Account) => {
    const { awaitingInvitation, status } = standingOf(account);
    return awaitingInvitation && !['SUSPENDED', 'DISABLED'].includes(status);
  };
  // No list of tokens is searched here: the token is worked out for one account after another and
  // compared. An unknown token and a used one get the same refusal.
  const invitedBy = (token: string) =>
    records.accounts.find(one => invitationFor(one) === token && isInvited(one)) ??
    refuse('NOT_FOUND', 'This invitation has expired or was used already.');
  get('/auth/invitation', { query: fields('token'), open: true }, ({ query }) => {
    const { displayName, email } = invitedBy(query.token);
    // Splits at the first space: "Sara Bekele Tesfa" gives "Sara" and "Bekele Tesfa". A name of
    // one word gives an empty last name.
    const [firstName, ...rest] = displayName.split(' ');
    return { firstName, lastName: rest.join(' '), email, schoolName: records.school.name };
  });
  post('/auth/accept-invitation', { open: true, body: acceptInvitationSchema }, ({ body }) => {
    const { token, firstName, lastName, phone, password } = body;
    const invited = invitedBy(token);
    change(invited, { displayName: `${firstName} ${lastName}`, phone, password });
    // Clearing awaitingInvitation is what makes the link work once, because invitedBy tests it
    // through isInvited.
    Object.assign(standingOf(invited), { status: 'ACTIVE', awaitingInvitation: false });
    return {};
  });

  const checkCode = (code: string) => {
    if (code !== DEMO_CODE) refuse('MFA_INVALID', 'That code is not right. Try the newest one.');
  };
  // Replaces the whole list, so codes handed out earlier are no longer on the account. Confirming
  // two-step sign-in and asking for new codes both end here.
  const issueCodes = (account: Account) => {
    account.recoveryCodes = recoveryCodes();
    return { recoveryCodes: account.recoveryCodes };
  };
  get('/auth/mfa/status', ({ account }) => ({
    enabled: !!account.twoStepCode,
    recoveryCodesRemaining: account.recoveryCodes.length,
  }));
  post('/auth/mfa/setup', async ({ account }) => {
    const secret = 'JBSW Y3DP EHPK 3PXP';
    // The secret is shown in groups of four for typing by hand; the link needs it without spaces.
    // The email is encoded because it stands in the path of the link.
    const link = `otpauth://totp/${encodeURIComponent(account.email)}?secret=${secret.replaceAll(' ', '')}`;
    return { secret, qrCodeDataUrl: await toDataURL(link, { margin: 0, width: 400 }) };
  });
  post('/auth/mfa/confirm', { body: enableMfaSchema }, ({ account, body }) => {
    checkCode(body.code);
    // Setup alone leaves the account as it was. A filled twoStepCode is what the status route
    // reports as enabled, so it is set only after the code has been checked.
    account.twoStepCode = DEMO_CODE;
    return issueCodes(account);
  });
  post('/auth/mfa/disable', { body: enableMfaSchema }, ({ account, body }) => {
    checkCode(body.code);
    account.twoStepCode = null;
    // Emptied together with twoStepCode, so that the status route reports no codes remaining once
    // two-step sign-in is off.
    account.recoveryCodes = [];
    return {};
  });
  post('/auth/mfa/recovery-codes', { body: enableMfaSchema }, ({ account, body }) => {
    checkCode(body.code);
    return issueCodes(account);
  });

  // Keyed first by the account object, then by event and channel joined with a space. Each account
  // therefore holds one choice per pair, and a later choice replaces the earlier one.
  const preferences = new Map<Account, Map<string, { event: string; channel: string; enabled: boolean }>>();
  get('/notifications/preferences', ({ account }) => ({
    preferences: [...(preferences.get(account)?.values() ?? [])],
  }));
  post('/notifications/preferences', { body: fields('event', 'channel', 'enabled') }, ({ account, body }) => {
    // Unknown events and those that cannot be muted are refused whatever the enabled value says,
    // so a request to switch one on is refused as well.
    if (!(body.event in NotificationEvent) || UNMUTABLE_EVENTS.has(body.event)) {
      refuse('BAD_REQUEST', 'This alert cannot be switched off.');
    }
    const own = preferences.get(account) ?? new Map();
    preferences.set(account, own.set(`${body.event} ${body.channel}`, body));
    return body;
  });

  const mailboxOf = ({ personId }: Account) => mailboxes.get(personId ?? '') ?? null;
  get('/me/mailbox', ({ account }) => {
    const mailbox = mailboxOf(account);
    // With no mailbox, mailbox is null and so is connection; the route answers normally instead of
    // refusing.
    const connection = mailbox && {
      username: mailbox.address,
      incoming: { host: 'imap.selam.example', port: 993, security: 'SSL/TLS' },
      outgoing: { host: 'smtp.selam.example', port: 465, security: 'SSL/TLS' },
      webmailUrl: 'https://mail.selam.example',
    };
    return { mailbox, connection };
  });
  post('/me/mailbox/password', { body: setMailboxPasswordSchema }, ({ account, body }) => {
    checkPassword(account, body.accountPassword);
    const mailbox = mailboxOf(account) ?? refuse('NOT_FOUND', 'You have no mailbox.');
    mailbox.passwordSetAt = now().toISOString();
    return {};
  });

  // Compares with the slugs of the platform schools at the moment of the call. The availability
  // route and the registration share it.
  const isTaken = (address?: string) => platformSchoolsOf(school).some(({ slug }) => slug === address);
  get('/registration/slug-available', { query: fields('slug'), open: true }, ({ query }) => ({
    available: !isTaken(query.slug),
  }));
  post('/registration', { open: true, body: registerSchoolSchema }, ({ body }) => {
    const { schoolName, desiredSlug, schoolType, city, region, contactName, contactEmail } = body;
    // Asked again although the form can ask beforehand, since somebody else may have registered
    // the slug in between.
    if (isTaken(desiredSlug)) refuse('CONFLICT', 'That address is already taken.');
    platformSchoolsOf(school).push({
      ...{ schoolType, city, region, contactName, contactEmail },
      ...{ id: randomUUID(), name: schoolName, slug: desiredSlug, status: 'PENDING', domains: [] },
      ...{ createdAt: now().toISOString(), onboardedAt: null, lastActivityAt: null },
      _count: { branches: body.branchCount, users: 0 },
    });
    return { status: 'RECEIVED' };
  });
};

/**
 * A function declaration is hoisted, so the handlers above can use it. It returns nothing on
 * success and refuses otherwise, so call it before making a change.
 */
function checkPassword(account: Account, password: string) {
  if (password !== account.password) refuse('BAD_REQUEST', 'The password you sign in with is not right.');
}

export default account;

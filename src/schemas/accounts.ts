/*
 * Describes the bodies for signing in, recovering and changing passwords, accepting invitations,
 * and managing users, roles and permissions. Plain objects are checked field by field; where two
 * fields must agree, withRules adds a function that gets the body and a report callback, which
 * takes a message and the field to blame. Sign-in codes, the password rule and the user fields are
 * shared between schemas, so a change to one of them reaches several requests.
 */
import {
  changes,
  id,
  instant,
  lazy,
  matching,
  type Report,
  text,
  untrimmed,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';
import {
  emailSchema,
  ethiopianPhoneSchema,
  localeSchema,
  passwordSchema,
  personNameSchema,
  slugSchema,
} from './shared';

/** A token or a password, taken exactly as sent. */
const given = (message?: string) => z.string().min(1, message);

/**
 * Setting up a second factor needs this strict form; the recovery codes of signInCode are accepted
 * only while signing in.
 */
const sixDigits = lazy(() => matching(/^\d{6}$/, 'Enter the 6-digit code'));
/** At sign-in a recovery code does as well. */
const signInCode = lazy(() => matching(/^(\d{6}|[A-Za-z0-9-]{7,20})$/, 'Enter the 6-digit code'));

/**
 * The password is checked for length alone, so ' ' gets through here; the rules of passwordSchema
 * apply where a password is set.
 */
export const loginSchema = lazy(() =>
  z.object({
    identifier: text(3, 255, 'Enter your email, phone number or student number'),
    password: untrimmed(1, 128, 'Enter your password'),
    schoolSlug: slugSchema.optional(),
    rememberMe: yesNo.default(false),
    mfaCode: signInCode.optional(),
  }),
);

/** The second step of a sign-in that matched several accounts. */
export const completeLoginSchema = lazy(() =>
  z.object({
    choiceToken: given('Please enter your password again'),
    accountId: id,
    rememberMe: yesNo.default(false),
    mfaCode: signInCode.optional(),
  }),
);

export const refreshSchema = lazy(() => z.object({ refreshToken: given().optional() }));

export const forgotPasswordSchema = lazy(() => z.object({ identifier: text(3, 255) }));

const MISMATCH = 'The two passwords do not match';

/**
 * Serves the bodies that call the new password password; changePasswordSchema calls it newPassword
 * and so carries its own rule. An empty confirmation also ends up here, because confirmPassword
 * only has to be a string.
 */
function passwordIsConfirmed(body: { password: string; confirmPassword: string }, report: Report) {
  if (body.password !== body.confirmPassword) report(MISMATCH, 'confirmPassword');
}

export const resetPasswordSchema = lazy(() =>
  withRules(
    z.object({
      token: given('The reset link is incomplete'),
      password: passwordSchema,
      confirmPassword: z.string(),
    }),
    passwordIsConfirmed,
  ),
);

export const changePasswordSchema = lazy(() =>
  withRules(
    z.object({
      currentPassword: given('Enter your current password'),
      newPassword: passwordSchema,
      confirmPassword: z.string(),
    }),
    (body, report) => {
      // The two checks are independent, so one answer can carry both: 'Abcdefgh1!' as current and
      // new password with 'Abcdefgh1! ' as confirmation reports the mismatch first and the reuse
      // second.
      if (body.newPassword !== body.confirmPassword) report(MISMATCH, 'confirmPassword');
      // Compares just the two values in the body; whether currentPassword is the right one is not
      // decided here.
      if (body.newPassword === body.currentPassword)
        report('Choose a password you have not used before', 'newPassword');
    },
  ),
);

export const acceptInvitationSchema = lazy(() =>
  withRules(
    z.object({
      token: given(),
      firstName: personNameSchema,
      middleName: personNameSchema.optional(),
      lastName: personNameSchema,
      phone: ethiopianPhoneSchema.optional(),
      password: passwordSchema,
      confirmPassword: z.string(),
      locale: localeSchema.default('en'),
    }),
    passwordIsConfirmed,
  ),
);

export const enableMfaSchema = lazy(() =>
  z.object({ method: z.enum(['TOTP', 'SMS', 'EMAIL']).default('TOTP'), code: sixDigits }),
);

export const verifyEmailSchema = lazy(() => z.object({ token: given() }));

export const impersonateSchema = lazy(() =>
  z.object({
    targetUserId: id,
    reasonCategory: z.enum([
      'SUPPORT_TICKET',
      'BUG_INVESTIGATION',
      'DATA_CORRECTION',
      'ONBOARDING_ASSISTANCE',
      'SECURITY_INVESTIGATION',
    ]),
    reason: text(20, 1000, 'Describe the reason in at least 20 characters'),
    supportTicketId: id.optional(),
    durationMinutes: whole(5, 30).default(30),
  }),
);

export const createUserSchema = lazy(() =>
  z.object({
    email: emailSchema,
    phone: ethiopianPhoneSchema.optional(),
    firstName: personNameSchema,
    middleName: personNameSchema.optional(),
    lastName: personNameSchema,
    roles: z.array(z.string()).min(1, 'Assign at least one role'),
    branchId: id.optional(),
    locale: localeSchema.default('en'),
    sendInvitation: yesNo.default(true),
    temporaryPassword: passwordSchema.optional(),
  }),
);

/**
 * changes() makes the fields optional and leaves their defaults out, so {} stays {}; otherwise a
 * change of name would also reset the locale to 'en'. An empty list of roles is still refused.
 */
export const updateUserSchema = lazy(() =>
  changes(createUserSchema).omit({ sendInvitation: true, temporaryPassword: true }),
);

export const assignRoleSchema = lazy(() =>
  z.object({
    role: given(),
    scopedBranchIds: z.array(id).default([]),
    effectiveTo: instant.optional(),
    reason: text(10, 1000, 'Explain why this role is being granted'),
  }),
);

/**
 * Exactly one colon is allowed, with lower-case letters after it: 'id_card:view' passes,
 * 'student:view:all' does not. The form is tested, not whether such a permission exists.
 */
export const setPermissionOverrideSchema = lazy(() =>
  z.object({
    permission: z.string().regex(/^[a-z_-]+:[a-z]+$/, 'Use the form module:action'),
    grant: z.enum(['NONE', 'LIMITED', 'FULL']),
    reason: text(10, 1000),
    expiresAt: instant.optional(),
  }),
);

/** What a person adds at the first sign-in. */
export const completeProfileSchema = lazy(() =>
  z.object({
    phone: ethiopianPhoneSchema.optional(),
    emergencyContactName: text(2, 160, 'Enter their name'),
    emergencyContactPhone: ethiopianPhoneSchema,
    emergencyContactRelation: text(2, 40, 'Say who they are to you'),
  }),
);

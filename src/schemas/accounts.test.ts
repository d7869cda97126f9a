/*
 * Pins how bodies about accounts are read: sign-in, second factor, passwords, invitations, users,
 * permissions and impersonation. Each pair holds an input and either the parsed value or the
 * complaints in the order they are reported. Rules that compare two fields are covered too,
 * including what happens when a single-field check fails beside them.
 */
import {
  acceptInvitationSchema,
  changePasswordSchema,
  createUserSchema,
  enableMfaSchema,
  impersonateSchema,
  loginSchema,
  setPermissionOverrideSchema,
  updateUserSchema,
} from './accounts';
import { reads } from './testing';

const CODE = ['mfaCode: Enter the 6-digit code'];
/**
 * A single space is a valid password at sign-in, because it is not trimmed there.
 */
const login = { identifier: 'abebe', password: ' ' };
// '12345' is too short for either kind of code, 'a1b2c3' has six characters but not six digits,
// and a recovery code may hold a hyphen but no inner space. The identifier ' ab ' is measured
// after trimming, so it has 2 characters and misses the minimum of 3.
reads('a sign-in', loginSchema, [
  [
    { ...login, schoolSlug: 'BOLE' },
    { ...login, schoolSlug: 'bole', rememberMe: false },
  ],
  [
    { ...login, mfaCode: ' 123456 ' },
    { ...login, mfaCode: '123456', rememberMe: false },
  ],
  [
    { ...login, mfaCode: 'a1b2-c3d4' },
    { ...login, mfaCode: 'a1b2-c3d4', rememberMe: false },
  ],
  [{ ...login, mfaCode: '12345' }, CODE],
  [{ ...login, mfaCode: 'a1b2c3' }, CODE],
  [{ ...login, mfaCode: 'a1b2 c3d4' }, CODE],
  [
    { identifier: ' ab ', password: '' },
    ['identifier: Enter your email, phone number or student number', 'password: Enter your password'],
  ],
]);
reads('a second factor', enableMfaSchema, [
  [{ code: '123456' }, { method: 'TOTP', code: '123456' }],
  [{ method: 'SMS', code: 'a1b2-c3d4' }, ['code: Enter the 6-digit code']],
]);

// The trailing space makes the confirmation differ, since it is compared untrimmed. In the second
// case 'Abcdefgh1' has 9 characters and no symbol, yet the comparison still runs and adds its
// complaint after those of the field.
reads('a new password', changePasswordSchema, [
  [
    { currentPassword: 'Abcdefgh1!', newPassword: 'Abcdefgh1!', confirmPassword: 'Abcdefgh1! ' },
    [
      'confirmPassword: The two passwords do not match',
      'newPassword: Choose a password you have not used before',
    ],
  ],
  [
    { currentPassword: 'a', newPassword: 'Abcdefgh1', confirmPassword: '' },
    [
      'newPassword: Must be at least 10 characters',
      'newPassword: Must include a symbol',
      'confirmPassword: The two passwords do not match',
    ],
  ],
]);
reads('an invitation', acceptInvitationSchema, [
  [
    {
      token: 't',
      firstName: 'Almaz',
      lastName: 'Bekele',
      phone: '09',
      password: 'Abcdefgh1!',
      confirmPassword: 'x',
    },
    [
      'phone: Enter a valid Ethiopian mobile number, for example 0912 345 678',
      'confirmPassword: The two passwords do not match',
    ],
  ],
]);

const user = { email: 'almaz@school.example', firstName: 'Almaz', lastName: 'Bekele' };
reads('a new user', createUserSchema, [
  [
    { ...user, roles: ['TEACHER'] },
    { ...user, roles: ['TEACHER'], locale: 'en', sendInvitation: true },
  ],
  [{ ...user, roles: [] }, ['roles: Assign at least one role']],
]);
// An empty change stays empty, so the defaults of a new user do not leak into it. sendInvitation
// is dropped without a complaint.
reads('a changed user', updateUserSchema, [
  [{}, {}],
  [{ roles: [], sendInvitation: false }, ['roles: Assign at least one role']],
]);

const override = { grant: 'FULL', reason: 'Covers for a colleague' };
reads('a permission', setPermissionOverrideSchema, [
  [
    { ...override, permission: 'id_card:view' },
    { ...override, permission: 'id_card:view' },
  ],
  [{ ...override, permission: 'student:view:all' }, ['permission: Use the form module:action']],
  [{ ...override, permission: 'Student:view' }, ['permission: Use the form module:action']],
]);

const visit = { targetUserId: '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d', reasonCategory: 'BUG_INVESTIGATION' };
reads('an impersonation', impersonateSchema, [
  [
    { ...visit, reason: 'x'.repeat(20) },
    { ...visit, reason: 'x'.repeat(20), durationMinutes: 30 },
  ],
  [
    { ...visit, reason: 'x'.repeat(19), durationMinutes: 31 },
    [
      'reason: Describe the reason in at least 20 characters',
      'durationMinutes: Too big: expected number to be <=30',
    ],
  ],
]);

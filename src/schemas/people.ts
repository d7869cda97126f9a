/*
 * Checks input for listing, creating and changing people, setting their roles and status, and
 * handing work over. The small schemas at the top are shared, so a name or a role list meets the
 * same limits wherever it is sent. Creating a person is the base from which the update and the new
 * person of a handover are derived.
 */
import {
  CALENDAR_DAY,
  changes,
  email,
  lazy,
  numberFromText,
  page,
  text,
  upTo,
  whole,
  yesNo,
  yesNoFromText,
  z,
} from './fields';
import { ethiopianPhoneSchema, uuidSchema } from './shared';

const name = lazy(() => text(1, 80));
const workEmail = lazy(() => email('Enter a working email address'));
const locale = lazy(() => z.enum(['en', 'am']));
const reason = lazy(() => text(3, 500));

/**
 * The limits are checked before the transform, so they count duplicates. The Set keeps the first
 * place of a repeated code: TEACHER, HOD, TEACHER counts as three and comes out as TEACHER, HOD.
 */
const roles = lazy(() =>
  z
    .array(text(1, 40))
    .min(1, 'Choose at least one role')
    .max(6, 'Six roles is already more than anyone needs')
    .transform(codes => [...new Set(codes)]),
);

export const personQuerySchema = lazy(() =>
  z.object({
    search: upTo(120).optional(),
    role: upTo(40).optional(),
    status: z.enum(['PENDING', 'ACTIVE', 'SUSPENDED', 'DISABLED']).optional(),
    branchId: uuidSchema.optional(),
    awaitingInvitation: yesNoFromText.optional(),
    page,
    pageSize: numberFromText(whole(1, 100)).default(25),
  }),
);

/**
 * The reason is optional here, though a later change of roles or status requires one.
 */
export const createPersonSchema = lazy(() =>
  z.object({
    firstName: name,
    middleName: name.optional(),
    lastName: name,
    email: workEmail,
    phone: ethiopianPhoneSchema.optional(),
    roles,
    branchId: uuidSchema.nullish(),
    locale: locale.default('en'),
    reason: reason.optional(),
  }),
);
/**
 * The listed fields may be sent as null to empty them. Email, roles and reason are dropped from an
 * ordinary edit; roles go through setPersonRolesSchema, which demands a reason.
 */
export const updatePersonSchema = lazy(() =>
  changes(createPersonSchema, ['middleName', 'phone']).omit({ email: true, roles: true, reason: true }),
);

export const setPersonRolesSchema = lazy(() => z.object({ roles, reason }));

/** Whether a person can sign in. */
export const personStatusSchema = lazy(() =>
  z.object({ status: z.enum(['ACTIVE', 'SUSPENDED', 'DISABLED']), reason }),
);

/** Hands the work of somebody who leaves to another account, or to a new person, who is invited. */
export const handoverSchema = lazy(() =>
  z.object({
    to: z.union([
      z.object({ userId: uuidSchema }),
      createPersonSchema.pick({
        firstName: true,
        middleName: true,
        lastName: true,
        email: true,
        phone: true,
      }),
    ]),
    reason: text(5, 1000),
    effectiveOn: z.string().regex(CALENDAR_DAY, 'Use a date such as 2026-10-21').optional(),
    includeConversations: yesNo.default(true),
    leaverStatus: z.enum(['RESIGNED', 'TERMINATED', 'RETIRED']).nullable().default('RESIGNED'),
  }),
);

/*
 * Builds the request schemas for biometric readers: registering a device, enrolling a person and
 * reporting scans. A scan and an enrolment share the `templateRef` rule, so a reference accepted
 * at enrolment has a valid form in a scan too.
 */
import { lazy, list, text, upTo, withRules, z } from './fields';
import { uuidSchema } from './shared';

/**
 * The default is part of the shared schema, so a device and an enrolment that name no kind both
 * become FINGERPRINT.
 */
const kind = lazy(() => z.enum(['FINGERPRINT', 'FACE', 'CARD']).default('FINGERPRINT'));
const templateRef = lazy(() => text(4, 200));

export const biometricDeviceSchema = lazy(() =>
  withRules(
    z.object({
      name: text(2, 120),
      location: upTo(160).optional(),
      kind,
      vendor: upTo(60).optional(),
      serial: upTo(80).optional(),
      branchId: uuidSchema.nullish(),
      purpose: z.enum(['GATE', 'ENROLMENT']).default('GATE'),
      protocol: z.enum(['KEY_PUSH', 'ZK_ADMS']).default('KEY_PUSH'),
    }),
    ({ protocol, serial }, report) => {
      // Trimming comes first, so a serial of blanks is an empty text here and counts as absent.
      if (protocol === 'ZK_ADMS' && !serial)
        report(
          'A ZKTeco reader is known by its serial number. It is on the label, and under System Info on the reader.',
          'serial',
        );
    },
  ),
);

/** Starts the capture of one person at the reader on the desk. */
export const biometricDeskEnrolmentSchema = lazy(() =>
  withRules(
    z.object({
      studentId: uuidSchema.optional(),
      staffId: uuidSchema.optional(),
      deviceId: uuidSchema,
      capture: list(z.enum(['FINGERPRINT', 'FACE']), 1, 2).default(['FINGERPRINT']),
    }),
    ({ studentId, staffId }, report) => {
      // Negation turns each identifier into present or absent; the two are equal when both or
      // neither are given.
      if (!studentId === !staffId)
        report('Enrol a pupil or a member of staff, not both and not neither.', 'studentId');
    },
  ),
);

export const biometricEnrolmentSchema = lazy(() =>
  z.object({ templateRef, kind, label: upTo(40).optional() }),
);

/** What a reader saw since it last reported. */
export const biometricScanBatchSchema = lazy(() =>
  z.object({
    scans: list(
      z.object({
        templateRef,
        scannedAt: z.iso.datetime(),
        direction: z.enum(['IN', 'OUT']).default('IN'),
        externalId: upTo(120).optional(),
      }),
      1,
      500,
    ),
  }),
);

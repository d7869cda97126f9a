import { ApiError } from '@/client/http';
import { ErrorCode } from '@/domain/errorCodes';

const WITHOUT_TWO_FACTOR = 'Turn on two-factor';

const isRefusal = (error: unknown): error is ApiError =>
  error instanceof ApiError && error.errorCode === ErrorCode.MFA_REQUIRED;

/** The owner has to confirm who they are before the school takes this change. */
export const needsStepUp = (error: unknown) =>
  isRefusal(error) && error.statusCode === 403 && !error.message?.includes(WITHOUT_TWO_FACTOR);

/** The owner has no two-factor sign-in to confirm anything with. */
export const needsTwoFactor = (error: unknown) =>
  isRefusal(error) && !!error.message?.includes(WITHOUT_TWO_FACTOR);

/*
 * Wraps the calls for switching two-step sign-in on and off. `setup` yields the secret and its QR
 * image, then `confirm` sends a code and brings back the recovery codes.
 */
import { api } from '../adapter';

/** Two-step sign-in of the signed-in account. */
export const mfa = {
  status: () => api.get<{ enabled: boolean; recoveryCodesRemaining: number }>('/auth/mfa/status'),
  setup: () => api.post<{ secret: string; qrCodeDataUrl: string }>('/auth/mfa/setup'),
  confirm: (code: string) => api.post<{ recoveryCodes: string[] }>('/auth/mfa/confirm', { code }),
  disable: <T>(code: string) => api.post<T>('/auth/mfa/disable', { code }),
  regenerateRecoveryCodes: (code: string) =>
    api.post<{ recoveryCodes: string[] }>('/auth/mfa/recovery-codes', { code }),
};

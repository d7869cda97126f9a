/*
 * Covers the account from sign-in to password change through the `/auth` routes. Calls that must
 * work without a session set `skipRefresh`, while the others leave it out. Keep that split when
 * adding a call.
 */
import { api, sendFile, signInTenant, type Form, type FormFile } from '../adapter';

/** Signing in, and the account itself. Calls made before a sign-in report a 401 as it is. */
export const auth = {
  // `signInTenant()` runs inside the function, so the school is looked up at each call and not
  // once when the module loads. `selectAccount` and `forgotPassword` do the same.
  login: <T>(body: Form<'login'>) =>
    api.post<T>('/auth/login', body, { schoolSlug: signInTenant(), skipRefresh: true }),
  selectAccount: <T>(body: Form<'completeLogin'>) =>
    api.post<T>('/auth/login/select', body, { schoolSlug: signInTenant(), skipRefresh: true }),
  me: <T>() => api.get<T>('/auth/me'),

  setMyPhoto: <T>(file: FormFile) =>
    sendFile<T>('/auth/me/photo', file, 'The photograph could not be saved.'),
  removeMyPhoto: <T>() => api.delete<T>('/auth/me/photo'),
  profileSetup: <T>() => api.get<T>('/auth/me/profile-setup'),
  completeProfileSetup: <T>(body: Form<'completeProfile'>) => api.post<T>('/auth/me/profile-setup', body),

  logout: <T>() => api.post<T>('/auth/logout'),
  forgotPassword: <T>(body: Form<'forgotPassword'>) =>
    api.post<T>('/auth/forgot-password', body, { schoolSlug: signInTenant(), skipRefresh: true }),
  resetPassword: <T>(body: Form<'resetPassword'>) =>
    api.post<T>('/auth/reset-password', body, { skipRefresh: true }),
  changePassword: <T>(body: Form<'changePassword'>) => api.post<T>('/auth/change-password', body),
  // The token goes in the query, as this is a GET; accepting the invitation is a separate POST
  // with a body.
  invitation: <T>(token: string) => api.get<T>('/auth/invitation', { query: { token }, skipRefresh: true }),
  acceptInvitation: <T>(body: Form<'acceptInvitation'>) =>
    api.post<T>('/auth/accept-invitation', body, { skipRefresh: true }),
};

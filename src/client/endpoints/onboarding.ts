import { api, type Body } from '../adapter';

/** The setup wizard of a new school. */
export const onboarding = {
  state: <T>() => api.get<T>('/onboarding'),
  submit: <T>(body: Body) => api.post<T>('/onboarding/step', body),
};

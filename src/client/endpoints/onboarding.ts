import { api, type Form } from '../adapter';

/** The setup wizard of a new school. */
export const onboarding = {
  state: <T>() => api.get<T>('/onboarding'),
  submit: <T>(body: Form<'onboardingStep'>) => api.post<T>('/onboarding/step', body),
};

import { useQueryClient } from '@tanstack/react-query';
import type { Form } from '@/client/adapter';
import { apply } from '@/client/endpoints/apply';
import type { SavedApplication } from '@/client/savedApplication';
import { useChange } from '@/ui/useChange';
import { applicationKey, type PublicApplication } from './application';
import { takenOut } from './steps';
import type { StepForm } from './useTyped';

type Step = Form<'saveApplicationStep'>;
type Answer = Pick<PublicApplication, 'id' | 'trackingCode'>;

/**
 * Saves what the family has typed of a step, and taken out. The school takes a step as a whole: the rest is what it holds
 * at that moment, for the family may have changed it on another phone. Whoever goes back to the step finds what was sent,
 * even before the application has been read again.
 */
export function useSaveStep(
  saved: SavedApplication,
  step: Step['step'],
  own: StepForm,
  storedIn: (application: PublicApplication) => StepForm,
  dataOf: (form: StepForm) => Step['data'],
  onSaved: (form: StepForm, answer: Answer) => void,
) {
  const cache = useQueryClient();
  const { school, id, code } = saved;
  const key = applicationKey(saved);
  const save = async (_: StepForm) => {
    const now = await apply.resume<PublicApplication>(school, id, code);
    const data = { ...takenOut(own), ...dataOf({ ...storedIn(now), ...own }) };
    return { data, answer: await apply.saveStep<Answer>(school, id, code, step, data) };
  };
  return useChange(save, {
    touches: [key],
    onDone: ({ data, answer }, form) => {
      cache.setQueryData<PublicApplication>(key, known => known && { ...known, ...data });
      onSaved(form, answer);
    },
  });
}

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
 * Saves a step, with the texts that the family has taken out. Whoever goes back to it finds what was sent, even before
 * the application has been read again.
 */
export function useSaveStep(
  saved: SavedApplication,
  step: Step['step'],
  own: StepForm,
  dataOf: (form: StepForm) => Step['data'],
  onSaved: (form: StepForm, answer: Answer) => void,
) {
  const cache = useQueryClient();
  const { school, id, code } = saved;
  const key = applicationKey(saved);
  const allOf = (form: StepForm): Step['data'] => ({ ...takenOut(own), ...dataOf(form) });
  return useChange((form: StepForm) => apply.saveStep<Answer>(school, id, code, step, allOf(form)), {
    touches: [key],
    onDone: (answer, form) => {
      cache.setQueryData<PublicApplication>(key, known => known && { ...known, ...allOf(form) });
      onSaved(form, answer);
    },
  });
}

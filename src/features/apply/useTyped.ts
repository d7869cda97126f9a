import { useState } from 'react';
import { forgetAfterSession } from '@/client/forgetting';
import type { SavedApplication } from '@/client/savedApplication';
import { phoneDigits } from '@/ui/numbers';

/** The fields of one step: texts, and switches that are on or off. */
export type StepForm = Record<string, string | boolean>;

/**
 * What families have typed and the school does not have yet, by step. It outlives the page, for a family that goes
 * back a step, or leaves to ask somebody, finds its words again.
 */
const typed = new Map<string, StepForm>();
forgetAfterSession(() => typed.clear());

/** An application that was looked up is filled in beside the one that this phone has begun at the school. */
export const formOf = ({ school, id, isLookedUp }: SavedApplication) => (isLookedUp ? id : school);

/** For the next child of a family. */
export const forgetTyped = (formName: string) =>
  [...typed.keys()].filter(key => key.startsWith(`${formName} `)).forEach(key => typed.delete(key));

/** The pages of one form may write the same in other ways. */
const plainly = (name: string, { [name]: value }: StepForm) =>
  name === 'contactPhone' ? phoneDigits(String(value)) : String(value).trim().toLowerCase();

/** A form that shows what the school has, with everything typed since on top. */
export function useTyped(formName: string, stepNumber: number, stored: StepForm) {
  const step = `${formName} ${stepNumber}`;
  const [own, setOwn] = useState<StepForm>(() => typed.get(step) ?? {});
  const keep = (next: StepForm) => {
    typed.set(step, next);
    setOwn(next);
  };
  return {
    form: { ...stored, ...own },
    /** What of it the family has typed. */
    own,
    type: (fields: StepForm) => keep({ ...typed.get(step), ...fields }),
    /**
     * Fills in what was read from a form and is still empty at this moment, and says whether there was anything. The next
     * page of a form adds to the first; somebody else's takes the place of all that was read before.
     */
    fillEmpty: (fields: StepForm): boolean => {
      const before = typed.get(`${step} read`) ?? {};
      const written = typed.get(step) ?? {};
      // Once a page has named the child, only that name tells one form from another, also as the family has mended it.
      const known = typed.get(`${step} child`) ?? before;
      const isOther = Object.keys(known).some(
        name => fields[name] && [known, written].every(one => plainly(name, fields) !== plainly(name, one)),
      );
      if (fields.firstName) typed.set(`${step} child`, { firstName: fields.firstName });
      const rest = Object.entries(written).filter(([name, value]) => !isOther || value !== before[name]);
      const now = { ...stored, ...Object.fromEntries(rest) };
      const missing = Object.entries(fields).filter(([name, value]) => value && !now[name]);
      typed.set(`${step} read`, { ...(!isOther && before), ...Object.fromEntries(missing) });
      keep(Object.fromEntries([...rest, ...missing]));
      return missing.length > 0;
    },
    /** The school has these. False when something else has been typed meanwhile, which stays. */
    settle: (sent: StepForm): boolean => {
      const rest = Object.entries(typed.get(step) ?? {}).filter(([name, value]) => value !== sent[name]);
      keep(Object.fromEntries(rest));
      return rest.length === 0;
    },
  };
}

import { useState } from 'react';
import { localDate } from '@/device/clock';
import { dayIn } from '@/ui/calendar';

/** A week goes by its Monday. */
export function mondayOf(day: string): string {
  const date = dayIn(day);
  date.setDate(date.getDate() - ((date.getDay() + 6) % 7));
  return localDate(date);
}

const WORDS = ['title', 'objectives', 'activities'] as const;

/** The plan that somebody is writing. The page keeps it, so that a look at another tab costs nothing of it. */
export function usePlanDraft() {
  const [plan, setPlan] = useState(() => ({
    weekOf: mondayOf(localDate()),
    title: '',
    objectives: '',
    activities: '',
  }));
  const [stored, settle] = useState(plan);
  return {
    plan,
    change: (part: Partial<typeof plan>) => setPlan(now => ({ ...now, ...part })),
    /** Something is written that the school doesn't have. */
    isChanged: WORDS.some(field => plan[field].trim() !== stored[field].trim()),
    /** The school has it in these words. */
    settle,
  };
}

export type PlanDraft = ReturnType<typeof usePlanDraft>;

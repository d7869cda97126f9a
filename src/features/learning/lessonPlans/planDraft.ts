import { useState } from 'react';
import type { LessonPlan } from '@/client/endpoints/learning';
import { localDate } from '@/device/clock';
import { dayIn } from '@/ui/calendar';

/** A week goes by its Monday. */
export function mondayOf(day: string): string {
  const date = dayIn(day);
  date.setDate(date.getDate() - ((date.getDay() + 6) % 7));
  return localDate(date);
}

export type PlanWords = Record<'title' | 'objectives' | 'activities', string>;
type Written = Partial<PlanWords>;

/** The plan of a week in the school's words; empty where there is none. */
export const wordsOf = (plan?: LessonPlan): PlanWords => ({
  title: plan?.title ?? '',
  objectives: plan?.objectives ?? '',
  activities: plan?.activities ?? '',
});

/** What somebody writes into the plans of a course. The page keeps it, so that a look at another tab costs nothing of it. */
export function usePlanDraft() {
  const [weekOf, setWeekOf] = useState(() => mondayOf(localDate()));
  const [written, setWritten] = useState<Partial<Record<string, Written>>>({});
  /** As it was last saved, and when. */
  const [saved, setSaved] = useState<Partial<Record<string, { words?: Written; at: number }>>>({});
  const now = written[weekOf];
  const isUnsaved = (week: string) =>
    written[week] !== saved[week]?.words && Object.keys(written[week] ?? {}).length > 0;
  return {
    weekOf,
    /** Lies over what the school had when it was last read. Once saved, it gives way to a later reading. */
    writtenFor: (week: string, readAt: number) =>
      isUnsaved(week) || readAt <= (saved[week]?.at ?? Infinity) ? written[week] : undefined,
    write: (words: Written, stored: PlanWords) => {
      const changed = Object.entries(words).filter(
        ([field, text]) => text !== stored[field as keyof PlanWords],
      );
      setWritten({ ...written, [weekOf]: Object.fromEntries(changed) });
    },
    /** A new plan goes along to another week that is free; what is written to one that the school has stays with it. */
    goTo: (week: string, hasPlan: (week: string) => boolean) => {
      // The school's list may still lack what was just saved.
      const isNew = now && !saved[weekOf] && !hasPlan(weekOf);
      if (isNew && !hasPlan(week) && !written[week]) {
        setWritten({ ...written, [weekOf]: undefined, [week]: now });
      }
      setWeekOf(week);
    },
    /** Something is written that the school doesn't have. */
    isUnsaved,
    isChanged: Object.keys(written).some(isUnsaved),
    settle: (week: string) => setSaved({ ...saved, [week]: { words: written[week], at: Date.now() } }),
  };
}

export type PlanDraft = ReturnType<typeof usePlanDraft>;

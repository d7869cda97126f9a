import { useState } from 'react';
import { yearAfter } from '@/features/years/joining';
import { useCurriculum, useYears } from '@/ui/schoolYear';
import { isCurrentYear } from '@/ui/terms';

/** Which year group goes up, from which year into which: at first from the current one into the one after it. */
export function useCohort() {
  const years = useYears();
  const curriculum = useCurriculum();
  const [chosen, setChosen] = useState({ fromId: '', toId: '', gradeId: '' });

  const all = years.data?.items ?? [];
  const fromId = chosen.fromId || all.find(isCurrentYear)?.id || '';
  const from = all.find(({ id }) => id === fromId);
  return {
    years,
    curriculum,
    from,
    fromId,
    toId: chosen.toId || yearAfter(from, all)?.id || '',
    gradeId: chosen.gradeId,
    choose: (more: Partial<typeof chosen>) => setChosen(now => ({ ...now, ...more })),
  };
}

export type Cohort = ReturnType<typeof useCohort>;

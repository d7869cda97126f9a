import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useId } from 'react';
import { gradebook } from '@/client/endpoints/app';
import { errorText } from '@/client/errorText';
import { patiently } from '@/client/patiently';
import { NotAMark, scoresToSend, withScores, type Edits } from '@/features/gradebook/edits';
import { gridKey, type Assessment, type BookKey, type MarkGrid } from '@/features/gradebook/markGrid';
import { useI18n } from '@/i18n/app';

export const SAVING_MARKS = ['save-marks'];

type Given = {
  book: BookKey;
  assessment: Assessment;
  edits: Edits;
  /** Told whose mark holds up the others. */
  onSlip: (studentId: string) => void;
};

/** Saves the changed marks of one piece of work. Typing goes on meanwhile, and what is typed then is kept. */
export function useSaveMarks({ book, assessment, edits, onSlip }: Given) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const queryKey = gridKey(book);
  const mutationKey = [...SAVING_MARKS, useId()];

  const saving = useMutation({
    mutationKey,
    // A save that an earlier page began may still be under way: this one waits for it.
    scope: { id: `save-marks ${assessment.id}` },
    mutationFn: async () => {
      const { rows } = cache.getQueryData<MarkGrid>(queryKey)!;
      // A line that was typed back to its old mark is settled, too: it would come back over a newer one.
      const typed = edits.lines();
      const lines = edits.unsaved(rows, assessment.id);
      const scores = scoresToSend(lines, rows, assessment);
      if (scores.length) {
        edits.sending(lines);
        await gradebook.saveScores(assessment.id, scores);
      }
      return { typed, scores };
    },
    // Marks whose answer was lost may be saved all the same.
    onError: failure => {
      if (failure instanceof NotAMark) onSlip(failure.studentId);
      else void cache.invalidateQueries({ queryKey: ['gradebook'] });
    },
    onSuccess: async ({ typed, scores }) => {
      // The fields change from what was typed to what the school now holds, so that has to be there first.
      void cache.invalidateQueries({ queryKey: ['me', 'worklist'] });
      void cache.invalidateQueries({ queryKey: ['assessment'] });
      await patiently(cache.invalidateQueries({ queryKey: ['gradebook'] }));
      if (cache.getQueryState(queryKey)?.isInvalidated) {
        // It could not be read again. The marks are saved all the same; the next reading brings the rest.
        cache.setQueryData<MarkGrid>(
          queryKey,
          grid => grid && { ...grid, rows: withScores(grid.rows, assessment.id, scores) },
          { updatedAt: 1 },
        );
      }
      edits.confirm(typed);
    },
  });

  const { error } = saving;
  return {
    save: () => {
      if (!cache.isMutating({ mutationKey })) saving.mutate();
    },
    isSaving: saving.isPending,
    isSaved: saving.isSuccess,
    problem: error && (error instanceof NotAMark ? t(error.reason, error.details) : errorText(error, t)),
  };
}

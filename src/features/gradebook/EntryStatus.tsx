/*
 * Follows the shared edits and shows the save button, the number of unsaved marks and the outcome
 * of the last save. The count drives both the button and the hold on the page, while useSaveMarks
 * does the saving and reports back through isSaving, isSaved and problem. Where note is given, it
 * is shown and the button is left out.
 */
import { useDeferredValue, useSyncExternalStore } from 'react';
import { View } from 'react-native';
import type { Edits } from '@/features/gradebook/edits';
import type { Assessment, BookKey, MarkRow } from '@/features/gradebook/markGrid';
import { useSaveMarks } from '@/features/gradebook/useSaveMarks';
import { useI18n } from '@/i18n/app';
import { HeaderAction } from '@/ui/HeaderAction';
import { Text } from '@/ui/Text';
import { gutter, space } from '@/ui/tokens';
import { useHeldPage } from '@/ui/useHeldPage';
import { dotted } from '@/ui/words';

type EntryStatusProps = {
  book: BookKey;
  assessment: Assessment;
  rows: MarkRow[];
  edits: Edits;
  /**
   * MarksEntry turns this id into the slip that MarkLines passes on to its list.
   */
  onSlip: (studentId: string) => void;
  /** Why nothing can be changed; absent where it can. */
  note?: string;
};

/** How many marks are unsaved and how the last save went. It stays in sight above the lines. */
export function EntryStatus({ book, assessment, rows, edits, onSlip, note }: EntryStatusProps) {
  const { t } = useI18n();
  // useSyncExternalStore compares one snapshot with the next by identity. A number stays equal
  // while nothing changes, whereas a newly built Set would look like a change each time and keep
  // the component redrawing.
  const countUnsaved = () => edits.unsaved(rows, assessment.id).size;
  // The mark itself shows first, the count after it.
  const unsaved = useDeferredValue(useSyncExternalStore(edits.subscribe, countUnsaved));
  // The same edits object goes to the save as to the lines, so what is typed there is what gets
  // saved.
  const { save, isSaving, isSaved, problem } = useSaveMarks({ book, assessment, edits, onSlip });
  // The count is deferred, so the button may come on a moment after the first keystroke. It goes
  // off while a save runs, so a second press cannot start another.
  const canSave = unsaved > 0 && !isSaving;
  // The hold is let go when the count falls back to 0, whether the marks were saved or typed back.
  useHeldPage(unsaved > 0, { message: t('marks.discardBody') });
  return (
    <View style={{ paddingHorizontal: gutter, paddingVertical: space.sm, gap: space.xs }}>
      {!note && (
        <HeaderAction
          label={t('marks.save')}
          disabled={!canSave}
          tone={canSave ? 'accent' : 'tertiary'}
          onPress={save}
        />
      )}
      <Text variant="subhead" tone="secondary">
        {dotted(
          t('marks.outOf', { max: assessment.maxScore }),
          unsaved > 0 && t('marks.unsaved', { count: unsaved }),
        )}
      </Text>
      {note && (
        <Text variant="subhead" tone="secondary">
          {note}
        </Text>
      )}
      {problem && (
        <Text variant="subhead" tone="critical" accessibilityRole="alert">
          {problem}
        </Text>
      )}
      {isSaved && (
        <Text variant="subhead" tone="positive" accessibilityLiveRegion="polite">
          {t('marks.saved')}
        </Text>
      )}
    </View>
  );
}

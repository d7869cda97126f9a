/*
 * Opens one assessment for typing marks. It owns the two things its children share: the edits,
 * which the lines fill and EntryStatus saves, and the slip, which EntryStatus reports and
 * MarkLines brings into sight.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { makeEdits } from '@/features/gradebook/edits';
import { EntryStatus } from '@/features/gradebook/EntryStatus';
import { useMarkGrid } from '@/features/gradebook/markGrid';
import { MarkLines } from '@/features/gradebook/MarkLines';
import { useI18n } from '@/i18n/app';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { space, usePalette } from '@/ui/tokens';

type MarksEntryProps = { sectionId: string; subjectId: string; termId: string; assessmentId: string };

/** The marks of one piece of work, typed pupil by pupil. */
export function MarksEntry({ assessmentId, ...book }: MarksEntryProps) {
  const { t } = useI18n();
  const palette = usePalette();
  const grid = useMarkGrid(book);
  // makeEdits is handed over uncalled, so React runs it on the first render alone. A new object on
  // each render would lose what has been typed.
  const [edits] = useState(makeEdits);
  // The id is wrapped in an object so that the same pupil reported twice still counts as a change
  // of state.
  const [slip, setSlip] = useState<{ key: string }>();
  const assessment = grid.data?.assessments.find(({ id }) => id === assessmentId);

  // Two cases end here: the grid has not loaded, or it has and this assessment is not in it. The
  // failure message is for the second.
  if (!grid.data || !assessment) {
    return (
      <Screen title="">
        <Reading of={grid}>{() => <StateView icon="warning" title={t('common.failed')} />}</Reading>
      </Screen>
    );
  }

  const { term, rows } = grid.data;
  // All three must hold. In a writable term, work that is LOCKED gets the read-only note, while a
  // term that is not writable gets the term-locked note whatever the work's status.
  const isEditable = assessment.canEdit && assessment.status !== 'LOCKED' && term.writable;
  return (
    <View style={{ flex: 1, backgroundColor: palette.canvas }}>
      <EntryStatus
        book={book}
        assessment={assessment}
        rows={rows}
        edits={edits}
        onSlip={key => setSlip({ key })}
        note={isEditable ? undefined : t(term.writable ? 'marks.readOnly' : 'marks.termLocked')}
      />
      <Screen title={assessment.title} contentStyle={{ paddingTop: space.xs }}>
        <MarkLines rows={rows} assessment={assessment} edits={edits} isEditable={isEditable} slip={slip} />
      </Screen>
    </View>
  );
}

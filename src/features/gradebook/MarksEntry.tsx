import { Stack } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { makeEdits } from '@/features/gradebook/edits';
import { EntryStatus } from '@/features/gradebook/EntryStatus';
import { Failed } from '@/ui/Failed';
import { useMarkGrid } from '@/features/gradebook/markGrid';
import { MarkLines } from '@/features/gradebook/MarkLines';
import { useI18n } from '@/i18n/app';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { space, usePalette } from '@/ui/tokens';

type MarksEntryProps = { sectionId: string; subjectId: string; termId: string; assessmentId: string };

/** The marks of one piece of work, typed pupil by pupil. */
export function MarksEntry({ assessmentId, ...book }: MarksEntryProps) {
  const { t } = useI18n();
  const palette = usePalette();
  const grid = useMarkGrid(book);
  const [edits] = useState(makeEdits);
  const assessment = grid.data?.assessments.find(({ id }) => id === assessmentId);

  const title = <Stack.Screen options={{ title: assessment?.title ?? '' }} />;
  if (!grid.data || !assessment) {
    return (
      <Screen>
        {title}
        {grid.data ? (
          <StateView icon="warning" title={t('common.failed')} />
        ) : grid.error ? (
          <Failed error={grid.error} retry={grid.refetch} />
        ) : (
          <StateView loading />
        )}
      </Screen>
    );
  }

  const { term, rows } = grid.data;
  const isEditable = assessment.canEdit && assessment.status !== 'LOCKED' && term.writable;
  return (
    <View style={{ flex: 1, backgroundColor: palette.canvas }}>
      {title}
      <EntryStatus
        book={book}
        assessment={assessment}
        rows={rows}
        edits={edits}
        note={isEditable ? undefined : t(term.writable ? 'marks.readOnly' : 'marks.termLocked')}
      />
      <Screen contentStyle={{ paddingTop: space.xs }}>
        <MarkLines rows={rows} assessmentId={assessmentId} edits={edits} isEditable={isEditable} />
      </Screen>
    </View>
  );
}

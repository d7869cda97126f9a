import { useState } from 'react';
import type { TextInput } from 'react-native';
import type { Edits } from '@/features/gradebook/edits';
import type { Assessment, MarkRow } from '@/features/gradebook/markGrid';
import { MarkLine } from '@/features/gradebook/MarkLine';
import { LongList } from '@/ui/LongList';
import { Section } from '@/ui/Section';

type MarkLinesProps = {
  rows: MarkRow[];
  assessment: Assessment;
  edits: Edits;
  isEditable: boolean;
  /** Whose mark held up the last save. */
  slip?: { key: string };
};

/** The pupils with a field each; the keyboard's own key leads from one to the next. */
export function MarkLines({ rows, assessment, edits, isEditable, slip }: MarkLinesProps) {
  const [fields] = useState(() => new Map<string, TextInput>());
  const focusAfter = (place: number) => {
    const next = rows
      .slice(place + 1)
      .map(({ studentId }) => fields.get(studentId))
      .find(Boolean);
    if (next) next.focus();
    // The next pupil may not be drawn yet. What is typed now must not land with this one.
    else fields.get(rows[place].studentId)?.blur();
  };
  return (
    <Section>
      <LongList items={rows} keyOf={({ studentId }) => studentId} inSight={slip}>
        {(row, place) => (
          <MarkLine
            row={row}
            score={row.scores[assessment.id]}
            maxScore={assessment.maxScore}
            edits={edits}
            isEditable={isEditable}
            isLast={place === rows.length - 1}
            fields={fields}
            onNext={() => focusAfter(place)}
          />
        )}
      </LongList>
    </Section>
  );
}

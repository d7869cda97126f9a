/*
 * Puts one scanned row in front of the teacher and sends back a decision on it. Pupil, kind of
 * mark, figure and the replace switch start from the row and live in local state, so nothing
 * changes outside the sheet until Confirm runs `decide`, which sends all four together. The figure
 * counts only while the kind is SCORED; for an absence or a blank, null goes out in its place.
 */
import { useState } from 'react';
import { ai } from '@/client/endpoints/ai';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { neededFigure } from '@/ui/figure';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { FLAGS, issuesOf, markKindOf, markOf, type MarkKind, type MarkSheetScan, type ScanRow } from './scan';

const KINDS: { value: MarkKind; label: string }[] = [
  { value: 'SCORED', label: 'Mark' },
  { value: 'ABSENT', label: 'Absent' },
  { value: 'BLANK', label: 'Blank' },
];

type RowSheetProps = { scan: MarkSheetScan; row: ScanRow; onClose: () => void };

/** Whose row it is, and which mark stands in it. */
export function RowSheet({ scan, row, onClose }: RowSheetProps) {
  const { maxScore } = scan.assessment;
  const { flag, absentMarked, scoreAsWritten } = row;
  // The empty string stands for "nobody", the first option of the select, and is turned back into
  // null when the decision is sent.
  const [studentId, setStudentId] = useState(row.studentId ?? '');
  const [status, setStatus] = useState(markKindOf(row));
  // A final score goes before the parsed one. `??` passes over null and undefined only, so a read
  // mark of 0 opens as "0" and not as an empty field.
  const [typed, setTyped] = useState(String(row.finalScore ?? row.parsedScore ?? ''));
  // Anything but REPLACE, also a row nobody has decided on yet, opens with the switch off, which
  // is sent as KEEP_EXISTING.
  const [replaces, setReplaces] = useState(row.conflictResolution === 'REPLACE');

  const score = neededFigure(typed);
  // Both ends are allowed: out of 20, the figures 0 and 20 pass and 20.5 does not. NaN would fail
  // both comparisons, so it could not be confirmed as a mark.
  const isMark = score >= 0 && score <= maxScore;
  /** Only known of the pupil whom the row was read for. */
  const existingScore = studentId === row.studentId ? row.existingScore : null;
  const issues = issuesOf(row);
  // With another pupil chosen, `existingScore` is null, so the conflict is sent as null even if
  // the switch was turned on before.
  const decide = useChange(
    () =>
      ai.decide(scan.id, row.id, {
        studentId: studentId || null,
        status,
        score: status === 'SCORED' ? score : null,
        conflictResolution: existingScore === null ? null : replaces ? 'REPLACE' : 'KEEP_EXISTING',
      }),
    {
      // Also the mark in the gradebook, which may be replaced.
      writes: (now: ScanRow) => [now.studentId, markOf(now), now.existingScore],
      touches: [['ai', 'scan', scan.id]],
      failed: 'Not saved',
      onDone: onClose,
    },
  );

  return (
    <Sheet
      onClose={onClose}
      title={row.studentName ?? row.nameAsWritten ?? 'Row'}
      subtitle={scoreAsWritten === null ? undefined : `Read as “${absentMarked ? 'absent' : scoreAsWritten}”`}
      footer={
        <Button
          label="Confirm"
          disabled={status === 'SCORED' && !isMark}
          busy={decide.busy}
          onPress={decide.run}
        />
      }
    >
      {issues && (
        <Banner tone={flag === 'RED' ? 'critical' : 'caution'} title={FLAGS[flag].label} detail={issues} />
      )}
      <SelectField
        label="Pupil"
        options={[
          { value: '', label: '— nobody —' },
          ...scan.roster.map(({ studentId, name, studentNumber }) => ({
            value: studentId,
            label: name,
            detail: studentNumber,
          })),
        ]}
        value={studentId}
        onChange={setStudentId}
      />
      <Segmented options={KINDS} value={status} onChange={setStatus} />
      {status === 'SCORED' && (
        <Field
          required
          label={`Mark (out of ${maxScore})`}
          keyboardType="decimal-pad"
          problem={typed.trim() && !isMark ? 'Not a mark this assessment allows.' : null}
          value={typed}
          onChangeText={setTyped}
        />
      )}
      {existingScore !== null && (
        <Section>
          <SwitchRow
            title={`Replace the existing ${existingScore}`}
            value={replaces}
            onChange={setReplaces}
          />
        </Section>
      )}
    </Sheet>
  );
}

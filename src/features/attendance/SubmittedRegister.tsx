import { useState } from 'react';
import { CorrectionSheet } from '@/features/attendance/CorrectionSheet';
import { PupilRow } from '@/features/attendance/PupilRow';
import { recordedMarks, tallyOf, type ClassRegister, type RosterEntry } from '@/features/attendance/register';
import { Tally } from '@/features/attendance/Tally';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { LongList } from '@/ui/LongList';
import { Section } from '@/ui/Section';

/** A register that was handed in: a mark changes only through a correction that somebody else approves. */
export function SubmittedRegister({ register: { roster, section } }: { register: ClassRegister }) {
  const { t } = useI18n();
  const [sheet, setSheet] = useState<{ pupil: RosterEntry; opening: number; open: boolean }>();
  const correct = (pupil: RosterEntry) =>
    setSheet(last => ({ pupil, opening: (last?.opening ?? 0) + 1, open: true }));

  return (
    <>
      <Tally tally={tallyOf(roster, recordedMarks(roster))} />
      <Banner tone="positive" detail={t('register.submittedNote')} />
      <Section title={section.name}>
        <LongList items={roster} keyOf={({ studentId }) => studentId}>
          {(pupil, index) => (
            <PupilRow
              pupil={pupil}
              place={index + 1}
              mark={pupil.status ?? undefined}
              disabled={!pupil.recordId}
              onPress={correct}
            />
          )}
        </LongList>
      </Section>
      {sheet && (
        <CorrectionSheet
          // Each opening is a sheet of its own; the last one stays to be seen as it sinks.
          key={sheet.opening}
          pupil={sheet.pupil}
          open={sheet.open}
          onClose={() => setSheet({ ...sheet, open: false })}
        />
      )}
    </>
  );
}

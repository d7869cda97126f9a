/*
 * Shows a submitted register read-only, with a tally above the list of pupils. Both come from the
 * recorded statuses in the roster, not from marks held on screen. Pressing a pupil opens a sheet
 * to ask for a correction.
 */
import { CorrectionSheet } from '@/features/attendance/CorrectionSheet';
import { PupilRow } from '@/features/attendance/PupilRow';
import { recordedMarks, tallyOf, type ClassRegister, type RosterEntry } from '@/features/attendance/register';
import { Tally } from '@/features/attendance/Tally';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { LongList } from '@/ui/LongList';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';

/** A register that was handed in: a mark changes only through a correction that somebody else approves. */
export function SubmittedRegister({ register: { roster, section } }: { register: ClassRegister }) {
  const { t } = useI18n();
  // Its open function is each row's onPress and receives the pupil, who then reaches
  // CorrectionSheet through show.
  const correction = useSheet<RosterEntry>();

  // A row without a recordId is disabled, since a correction is asked for that record. Leaving out
  // onMore and isOpen means no extra button and no strip of marks.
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
              onPress={correction.open}
            />
          )}
        </LongList>
      </Section>
      {correction.show((pupil, close) => (
        <CorrectionSheet pupil={pupil} onClose={close} />
      ))}
    </>
  );
}

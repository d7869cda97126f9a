/*
 * Draws a titled list of pupils that the caller has already fetched, with one pressable row for
 * each. It keeps no state: the caller also says which status it asked for, whether to name the
 * class, and what opening a pupil does.
 */
import type { StudentRecord } from '@/client/endpoints/students';
import { LongList } from '@/ui/LongList';
import { fullName } from '@/ui/names';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { dotted, humanise, onlyTheFirst } from '@/ui/words';
import { studentStatus } from './status';

type StudentRowsProps = {
  title: string;
  pupils: readonly StudentRecord[];
  /** How many there are at the school, where it says so: it sends only the first of many. */
  total?: number;
  /** The status that the list was asked for. */
  status: string;
  showsClass?: boolean;
  onOpen: (id: string) => void;
};

export function StudentRows({
  title,
  pupils,
  total = 0,
  status,
  showsClass = false,
  onOpen,
}: StudentRowsProps) {
  // Reads the first enrolment alone and prefers its section name to its year group name, so a
  // pupil with no section still shows a year.
  const detailOf = ({ studentNumber, enrollments: [current], gender, fullNameAmharic }: StudentRecord) =>
    dotted(
      studentNumber,
      showsClass && (current?.section?.name || current?.gradeLevel?.name),
      humanise(gender),
      fullNameAmharic,
    );
  // The support pill wins over the status pill. The latter appears just in lists asked for with
  // another status than ACTIVE.
  return (
    <Section title={title} footer={onlyTheFirst(pupils, total)}>
      <LongList items={pupils}>
        {pupil => (
          <PersonRow
            name={fullName(pupil)}
            photoUrl={pupil.photoUrl ?? null}
            detail={detailOf(pupil)}
            pill={
              pupil.hasSpecialNeeds ? (
                <Pill tone="accent" label="Support" />
              ) : (
                status !== 'ACTIVE' && <Pill {...studentStatus(pupil.status)} />
              )
            }
            onPress={() => onOpen(pupil.id)}
          />
        )}
      </LongList>
    </Section>
  );
}

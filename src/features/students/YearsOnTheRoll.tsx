/*
 * Lists the academic years a pupil has spent at the school, one row each, with a pill for how the
 * year ended. The query is defined apart from the component and exported, so other code can read
 * the same cached history under the same key.
 */
import { useQuery } from '@tanstack/react-query';
import { students } from '@/client/endpoints/students';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { dotted, humanise } from '@/ui/words';

/** One academic year that a pupil spent at the school. */
export interface YearOnTheRoll {
  id: string;
  academicYear: string;
  ethiopianYear: number;
  gradeLevel: string;
  section?: string | null;
  stream?: string | null;
  status: string;
  finalGrade?: string | null;
  /** None while it is undecided. */
  outcome?: 'PROMOTED' | 'GRADUATED' | 'RETAINED' | null;
}

/**
 * The type argument on history is a claim about the reply and is not checked at run time, so
 * YearOnTheRoll has to keep step with what the server sends.
 */
export const historyQuery = (studentId: string) => ({
  queryKey: ['student', studentId, 'history'],
  queryFn: () => students.history<{ items: YearOnTheRoll[] }>(studentId),
});

export function YearsOnTheRoll({ studentId }: { studentId: string }) {
  const history = useQuery(historyQuery(studentId));
  // An outcome that is null or absent is neutral and reads as undecided. RETAINED is caution;
  // PROMOTED and GRADUATED fall through to positive, as would an outcome added later.
  return (
    <Section title="Years on the roll">
      <Reading of={history} loading={2} failed="No previous years">
        {({ items }) =>
          items.length ? (
            items.map(year => (
              <Row
                key={year.id}
                title={`${year.academicYear} · ${year.gradeLevel}`}
                detail={dotted(
                  `${year.ethiopianYear} E.C.`,
                  year.section,
                  year.stream && humanise(year.stream),
                  humanise(year.status),
                  year.finalGrade,
                )}
                accessory={
                  <Pill
                    label={year.outcome ? humanise(year.outcome) : 'Not decided'}
                    tone={!year.outcome ? 'neutral' : year.outcome === 'RETAINED' ? 'caution' : 'positive'}
                  />
                }
              />
            ))
          ) : (
            <Row title="No previous years" detail="This is their first year here." />
          )
        }
      </Reading>
    </Section>
  );
}

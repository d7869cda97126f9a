/*
 * Shows one class's subjects for a term, each with its teacher and the progress of its pupils'
 * results, and lets those with the right compute the term's results. The class names the year
 * group, the year group gives the subjects, and class and readiness are matched to them by subject
 * id. The term in use drives the readiness query, the chips, the link to a subject's book and the
 * compute button, so all of them change together when a chip is picked. The list waits for year,
 * class and year group, but not for readiness.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { academic } from '@/client/endpoints/academic';
import { gradebook } from '@/client/endpoints/gradebook';
import { useActiveYear } from '@/features/gradebook/activeYear';
import { handInGroups, type PupilReadiness } from '@/features/gradebook/handIn';
import { useReadiness } from '@/features/gradebook/readiness';
import { TermChips } from '@/features/gradebook/TermChips';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { compareNames } from '@/ui/names';
import { Pill } from '@/ui/Pill';
import { Reading, together } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { useYearGroup } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';
import { dotted } from '@/ui/words';

/**
 * A course ties a subject to its teacher by subject id. The teacher is null where a course exists
 * without one; a subject can also have no course at all, and both cases end in the same fallback
 * text in the row.
 */
interface ClassWithCourses {
  name: string;
  gradeLevel: { id: string };
  courses: { subject: { id: string }; teacher: { name: string } | null }[];
}

/** The subjects of one class: who teaches them, and how far their results are. */
export function MarksSubjects({ sectionId }: { sectionId: string }) {
  const { t } = useI18n();
  const can = useCan();
  const [chosen, setChosen] = useState<string>();
  const activeYear = useActiveYear();
  // A picked chip wins over the active year's term. While the year is loading, or where there is
  // none, this stays undefined: the readiness query is then disabled, the compute button is hidden
  // and the link to the book leaves the term out.
  const termId = chosen ?? activeYear.data?.term?.id;
  const section = useQuery({
    queryKey: ['academic', 'class', sectionId],
    queryFn: () => academic.class<ClassWithCourses>(sectionId),
  });
  // The id comes out of the class, so it is undefined until that query has answered.
  const grade = useYearGroup(section.data?.gradeLevel.id);
  // Rows are drawn before this arrives, with an empty list of pupils, and gain their counts
  // afterwards.
  const readiness = useReadiness({ sectionId, termId });

  return (
    <Screen title={section.data?.name ?? t('marks.title')} shows={[activeYear, section, grade, readiness]}>
      <Reading of={together(activeYear, section, grade)}>
        {([{ year }, { courses }, { subjects = [] }]) => (
          <>
            <TermChips year={year} selected={termId} onSelect={setChosen} />
            {subjects.length ? (
              <Section title="Subjects" footer="Ready means every piece of work that counts has a mark.">
                {[...subjects].sort(byName).map(({ id, name }) => (
                  <SubjectRow
                    key={id}
                    name={name}
                    teacher={courses.find(({ subject }) => subject.id === id)?.teacher?.name}
                    pupils={readiness.data?.subjects.find(({ subjectId }) => subjectId === id)?.pupils ?? []}
                    onPress={() =>
                      router.push({
                        pathname: '/gradebook/book',
                        params: { sectionId, subjectId: id, ...(termId && { termId }) },
                      })
                    }
                  />
                ))}
              </Section>
            ) : (
              <StateView icon="chart" title="No subjects are set for this year group yet." />
            )}
            {termId && can('gradebook:update') && <ComputeClass sectionId={sectionId} termId={termId} />}
          </>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * `sort` works in place, so the caller sorts a copy and leaves the loaded subjects in their own
 * order.
 */
const byName = (a: { name: string }, b: { name: string }) => compareNames(a.name, b.name);

/**
 * `pupils` is empty both while readiness is unknown and where the report has no entry for the
 * subject, so an empty list must not be read as finished.
 */
type SubjectRowProps = {
  name: string;
  teacher?: string;
  pupils: PupilReadiness[];
  onPress: () => void;
};

function SubjectRow({ name, teacher = 'No teacher assigned', pupils, onPress }: SubjectRowProps) {
  const { ready, handedIn } = handInGroups(pupils, name);
  // With no pupils this is true as well, 0 being equal to 0; the pill is therefore drawn only
  // where there are pupils. Of 30 pupils with 10 handed in and 12 ready, the row reads "12 of 30
  // ready" with "10 submitted" in the caution tone.
  const isComplete = handedIn.length === pupils.length;
  return (
    <Row
      title={name}
      detail={dotted(teacher, pupils.length > 0 && `${ready.length} of ${pupils.length} ready`)}
      accessory={
        pupils.length > 0 && (
          <Pill
            label={isComplete ? 'Submitted' : `${handedIn.length} submitted`}
            tone={isComplete ? 'positive' : ready.length ? 'caution' : 'neutral'}
          />
        )
      }
      onPress={onPress}
    />
  );
}

/** Adds the marks of every subject up into the term's results. */
function ComputeClass({ sectionId, termId }: { sectionId: string; termId: string }) {
  const toast = useToast();
  // The touched key is the prefix that the readiness and grid queries share, as the computed
  // results bear on both.
  const compute = useChange(() => gradebook.compute<{ termResults: number }>({ sectionId, termId }), {
    touches: [['gradebook']],
    // A count of 0 gives no success message; `onDone` speaks for that case instead, so exactly one
    // of the two has something to say.
    done: ({ termResults }) =>
      termResults
        ? [
            `Computed ${termResults} report cards`,
            'Every pupil has a position in the class and in each subject.',
          ]
        : undefined,
    onDone: ({ termResults }) => {
      if (!termResults) {
        toast.info('Nothing was computed', 'No saved marks were found for this class and term yet.');
      }
    },
    failed: 'Nothing was computed',
  });
  return (
    <Section
      plain
      footer="Adds every saved mark up into term results and positions. Safe to run again after a mark changes."
    >
      <Button
        icon="sparkles"
        label="Compute results for this class"
        busy={compute.busy}
        onPress={compute.run}
      />
    </Section>
  );
}

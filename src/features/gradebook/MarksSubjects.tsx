import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { router, Stack } from 'expo-router';
import { useState } from 'react';
import { academic } from '@/client/endpoints/academic';
import { gradebook } from '@/client/endpoints/gradebook';
import { errorText } from '@/client/errorText';
import { useActiveYear } from '@/features/gradebook/activeYear';
import { Failed } from '@/ui/Failed';
import { handInGroups, type PupilReadiness } from '@/features/gradebook/handIn';
import { inOneLine } from '@/features/gradebook/labels';
import { useReadiness } from '@/features/gradebook/readiness';
import { isUnanswered } from '@/features/gradebook/takeStep';
import { TermChips } from '@/features/gradebook/TermChips';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { useToast } from '@/ui/toast';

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
  const { year = null, term = null } = activeYear.data ?? {};
  const termId = chosen ?? term?.id;
  const section = useQuery({
    queryKey: ['academic', 'class', sectionId],
    queryFn: () => academic.class<ClassWithCourses>(sectionId),
  });
  const gradeId = section.data?.gradeLevel.id;
  const grade = useQuery({
    queryKey: ['academic', 'grade-level', gradeId],
    queryFn: () => academic.gradeLevel(gradeId!),
    enabled: !!gradeId,
  });
  const readiness = useReadiness({ sectionId, termId });

  const failed = [activeYear, section, grade].find(({ data, error }) => !data && error);
  const subjects = [...(grade.data?.subjects ?? [])].sort((a, b) => a.name.localeCompare(b.name));
  return (
    <Screen
      refreshing={readiness.isRefetching}
      onRefresh={() => {
        if (termId) readiness.refetch();
      }}
    >
      <Stack.Screen options={{ title: section.data?.name ?? t('marks.title') }} />
      {failed ? (
        <Failed
          error={failed.error}
          retry={() => {
            activeYear.refetch();
            section.refetch();
            if (gradeId) grade.refetch();
          }}
        />
      ) : !activeYear.data || !section.data || !grade.data ? (
        <StateView loading />
      ) : (
        <>
          <TermChips year={year} selected={termId} onSelect={setChosen} />
          {subjects.length ? (
            <Section title="Subjects" footer="Ready means every piece of work that counts has a mark.">
              {subjects.map(({ id, name }) => (
                <SubjectRow
                  key={id}
                  name={name}
                  teacher={section.data.courses.find(({ subject }) => subject.id === id)?.teacher?.name}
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
    </Screen>
  );
}

type SubjectRowProps = {
  name: string;
  teacher?: string;
  pupils: PupilReadiness[];
  onPress: () => void;
};

function SubjectRow({ name, teacher = 'No teacher assigned', pupils, onPress }: SubjectRowProps) {
  const { ready, handedIn } = handInGroups(pupils, name);
  const isComplete = handedIn.length === pupils.length;
  return (
    <Row
      title={name}
      detail={inOneLine([teacher, pupils.length > 0 && `${ready.length} of ${pupils.length} ready`])}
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
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const { mutate: compute, isPending } = useMutation({
    mutationFn: () => gradebook.compute<{ termResults: number }>({ sectionId, termId }),
    onSuccess: ({ termResults }) => {
      if (termResults === 0) {
        toast.info('Nothing was computed', 'No saved marks were found for this class and term yet.');
        return;
      }
      toast.success(
        `Computed ${termResults} report cards`,
        'Every pupil has a position in the class and in each subject.',
      );
      cache.invalidateQueries({ queryKey: ['gradebook'] });
    },
    onError: error => {
      toast.error(
        isUnanswered(error) ? 'No answer from the school' : 'Nothing was computed',
        errorText(error, t),
      );
      cache.invalidateQueries({ queryKey: ['gradebook'] });
    },
  });
  return (
    <Section
      plain
      footer="Adds every saved mark up into term results and positions. Safe to run again after a mark changes."
    >
      <Button
        icon="sparkles"
        label="Compute results for this class"
        busy={isPending}
        onPress={() => compute()}
      />
    </Section>
  );
}

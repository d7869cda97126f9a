/*
 * Shows the past papers open to an account, narrowed step by step: child, then grade, then
 * subject. The child picks what is fetched, while grade and subject only filter what has arrived.
 * With a subject that has papers in the chosen grade the page lists those papers; otherwise it
 * lists the subjects, with recent attempts below.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { practice, type PracticeAccess, type PracticeLibrary } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useLead, useNames } from './names';
import { PaperList } from './PaperList';
import { RecentPapers } from './RecentPapers';
import { bySubject, subjectKeyOf, SubjectList } from './SubjectList';

type PracticeLibraryScreenProps = {
  /** The subject whose papers are shown, as `subjectKeyOf` names it; all subjects without one. */
  subjectKey: string | null;
  /**
   * This and `gradeParam` only seed the state below. A later change of either prop has no effect
   * while the screen stays mounted.
   */
  studentId: string | null;
  gradeParam: string | null;
};

/** The past papers that an account may see: first the subjects, then the papers of one. */
export function PracticeLibraryScreen({ subjectKey, studentId, gradeParam }: PracticeLibraryScreenProps) {
  const t = useWebT('practice');
  const { name } = useNames();
  const lead = useLead();
  const [child, setChild] = useState(studentId);
  const [chosenGrade, setGrade] = useState(gradeParam);
  // The child is part of the key, so each child's library is cached apart and choosing another one
  // starts its own read.
  const library = useQuery({
    queryKey: ['practice', 'library', child],
    queryFn: () => practice.library(child),
    retry: 1,
    // The strip of children stays while another child's papers are read.
    placeholderData: keepPreviousData,
  });
  // While another child's library loads, `library.data` still holds the previous child's. It is
  // blanked here so that those papers never appear under the new child's name.
  const shown = library.isPlaceholderData ? undefined : library.data;

  const access = shown?.access;
  // Read from the data even when it is the previous child's: the family is the same, and the strip
  // for switching must not vanish during the read.
  const family = library.data?.access;
  const grades = access?.grades.map(String) ?? [];
  // The chosen grade counts only if this child has it. With '12' chosen, a child with grades 10
  // and 11 gets '10'; the choice itself is kept, so switching back shows 12 again. The last
  // fallback only matters while there are no grades.
  const grade = grades.find(each => each === chosenGrade) ?? grades[0] ?? '12';
  const papers = shown?.papers.filter(paper => String(paper.grade) === grade) ?? [];
  const ofSubject = papers.filter(paper => subjectKeyOf(paper) === subjectKey);
  // Undefined without a `subjectKey`, and also when this grade has no papers in that subject;
  // either way the page falls back to the subject list. Because it is checked first, `PaperList`
  // is never given an empty list.
  const [subject] = ofSubject;

  // Called only once the data is there and has at least one grade. The grade and paper lists it
  // uses come from the same `shown` data.
  const content = ({ attempts }: PracticeLibrary, { role, canSit, child: reader }: PracticeAccess) => (
    <>
      {grades.length > 1 && (
        <Segmented
          options={grades.map(value => ({ value, label: `${t('grade')} ${value}` }))}
          value={grade}
          onChange={setGrade}
        />
      )}
      {subject ? (
        <PaperList papers={ofSubject} canSit={canSit} />
      ) : papers.length ? (
        <SubjectList subjects={bySubject(papers)} grade={grade} studentId={child} />
      ) : (
        <StateView icon="books" title={t('practiceNoPapers')} />
      )}
      {!subject && attempts.length > 0 && (
        <RecentPapers attempts={attempts} child={role === 'parent' ? reader : null} />
      )}
    </>
  );

  return (
    <Screen title={subject ? name(subject) : t('practiceTitle')} shows={[library]} gap="xl">
      {access && !subject && (
        <Text variant="subhead" tone="secondary">
          {lead(access)}
        </Text>
      )}
      {family?.role === 'parent' && family.children.length > 1 && (
        <Segmented
          options={family.children.map(({ id, name: label }) => ({ value: id, label }))}
          value={access?.child?.id ?? child ?? ''}
          onChange={setChild}
        />
      )}
      <Reading of={{ ...library, data: shown }} unread={t('unavailable')}>
        {data => data.access.grades.length > 0 && content(data, data.access)}
      </Reading>
    </Screen>
  );
}

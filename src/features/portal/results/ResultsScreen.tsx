/*
 * Chooses which year and which term, or the whole year, of a child's results to show. The choices
 * are kept as ids and matched against the newest answer at each render, so one that no longer fits
 * falls back to a default. One reveal object is shared by the terms and the year view, which keeps
 * the year's figures back while any term has an unopened mark. A second query tells which terms
 * have a report card.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { portal } from '@/client/endpoints/app';
import { Siblings } from '@/features/portal/Siblings';
import { useI18n } from '@/i18n/app';
import { ChipPick } from '@/ui/Chip';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { Pending } from '../Pending';
import type { ChildReportCard } from './reportCard';
import { newestTerm, yearsOf, type ChildResults } from './results';
import { TermView } from './TermView';
import { useReveal } from './useReveal';
import { YearCard } from './YearCard';

interface ResultsScreenProps {
  studentId: string;
  isStudent?: boolean;
  childName?: string | null;
}

/**
 * Stands beside the term ids in the same state and the same Segmented, so it must not equal a
 * term's id.
 */
const WHOLE_YEAR = 'year';

/** A child's published results, a term at a time. */
export function ResultsScreen({ studentId, isStudent = false, childName = null }: ResultsScreenProps) {
  const { t } = useI18n();
  const reveal = useReveal(studentId);
  const [yearId, setYearId] = useState<string>();
  // Undefined until something is picked, which leads to the newest term.
  const [view, setView] = useState<string>();
  // The key begins with the pair that AskAboutIt names in touches; the two must be changed
  // together.
  const results = useQuery({
    queryKey: ['portal', 'results', studentId],
    queryFn: () => portal.results<ChildResults>(studentId),
  });
  // Asked without a term, and used here only for its list of available cards. Until it has arrived
  // no term counts as having a card, but the marks can already be drawn.
  const cards = useQuery({
    queryKey: ['portal', 'report-card', studentId, 'latest'],
    queryFn: () => portal.reportCard<ChildReportCard>(studentId),
  });

  const draw = (answer: ChildResults) => {
    const years = yearsOf(answer);
    // Covers the first visit, when nothing is picked, and a picked year that is missing from a
    // later answer.
    const year = years.find(({ id }) => id === yearId) ?? years[0];
    if (!year) return <StateView icon="chart" title={t('family.noResults')} />;

    // A year that is not ready cannot be shown whole, even if view still says so. The next line
    // then finds no term with that id and takes the newest.
    const isWholeYear = view === WHOLE_YEAR && year.isReady;
    // The assertion relies on yearsOf giving no year without terms.
    const shown = year.terms.find(({ id }) => id === view) ?? newestTerm(year.terms)!;
    // One hidden mark in one term is enough to hold back the whole year, also when the other terms
    // are fully open.
    const isAllOpen = !year.terms.some(({ subjects }) => reveal.countHidden(subjects));
    return (
      <>
        {years.length > 1 ? (
          <ChipPick
            options={years.map(({ id, label }) => ({ value: id, label, icon: 'calendar' }))}
            value={year.id}
            onChange={id => {
              // The view is cleared along with it, or a choice of the whole year would carry over
              // into the next year picked.
              setYearId(id);
              setView(undefined);
            }}
          />
        ) : (
          <Text variant="eyebrow" tone="secondary">
            {year.label}
          </Text>
        )}
        {(year.terms.length > 1 || year.isReady) && (
          <Segmented
            value={isWholeYear ? WHOLE_YEAR : shown.id}
            onChange={setView}
            options={[
              ...year.terms.map(({ id, term }) => ({ value: id, label: term?.name ?? '' })),
              ...(year.isReady ? [{ value: WHOLE_YEAR, label: t('family.wholeYear') }] : []),
            ]}
          />
        )}
        {!isWholeYear ? (
          <TermView
            key={shown.id}
            result={shown}
            studentId={studentId}
            isStudent={isStudent}
            childName={childName}
            hasCard={!!cards.data?.available?.some(({ termId }) => termId === shown.term?.id)}
            reveal={reveal}
          />
        ) : isAllOpen ? (
          <YearCard studentId={studentId} yearId={year.id} label={year.label} />
        ) : (
          <StateView icon="eye" title={t('reveal.figuresWait')} />
        )}
      </>
    );
  };

  return (
    <Screen title={t('family.resultsTitle')} shows={[results, cards]}>
      <Siblings studentId={studentId} />
      <Pending query={results}>{draw}</Pending>
    </Screen>
  );
}

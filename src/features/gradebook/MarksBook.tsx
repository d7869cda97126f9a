/*
 * Shows the gradebook of one class and subject for a term that can be switched. MarksBook settles
 * the term, loads its grid and passes it to Book, which draws the work, the weighting, the hand-in
 * section and the results. Whether the book is the reader's own decides much of Book: handing in,
 * setting work and the prompt for a weighting depend on isMine. Work, weighting and mark entry
 * open as pages of their own, with the ids passed as params.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { academic } from '@/client/endpoints/academic';
import { useActiveYear } from '@/features/gradebook/activeYear';
import { AssessmentRow } from '@/features/gradebook/AssessmentRow';
import { HandInSection } from '@/features/gradebook/HandInSection';
import { kindOfWork } from '@/features/gradebook/labels';
import { useMarkGrid, type BookKey, type MarkGrid, type MarkRow } from '@/features/gradebook/markGrid';
import { TermChips } from '@/features/gradebook/TermChips';
import { useHandIn } from '@/features/gradebook/useHandIn';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { LongList } from '@/ui/LongList';
import { PersonRow } from '@/ui/PersonRow';
import { Reading, together } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { dotted } from '@/ui/words';

type MarksBookProps = { sectionId: string; subjectId: string; termId?: string };

/** One class, subject and term: the work set, how it adds up, each pupil's result, and handing in. */
export function MarksBook({ sectionId, subjectId, termId }: MarksBookProps) {
  const { t } = useI18n();
  // The prop gives the starting term alone. After that the chips decide, and a later change of the
  // prop has no effect on a mounted screen.
  const [chosen, setChosen] = useState(termId);
  const activeYear = useActiveYear();
  // A chosen term goes before the active one. Without a choice this stays undefined until the
  // active year has loaded, and useMarkGrid is called with that.
  const termInUse = chosen ?? activeYear.data?.term?.id;
  const grid = useMarkGrid({ sectionId, subjectId, termId: termInUse });
  // Held here and not in Book, because Book is keyed by term and starts afresh at each switch. A
  // hand-in under way keeps its state that way.
  const handIn = useHandIn();

  // The message about a missing term waits for activeYear.data, so that loading is not mistaken
  // for having no term. Once the year is in, a missing term ends in that branch, which is what
  // termInUse! relies on. The key on Book drops state from the former term, such as an opened list
  // of missing pupils.
  return (
    <Screen title={t('marks.title')} shows={[activeYear, grid]}>
      {activeYear.data && !termInUse ? (
        <StateView icon="calendar" title={t('marks.noTerm')} />
      ) : (
        <Reading of={together(activeYear, grid)}>
          {([{ year, term }, marks]) => (
            <>
              <TermChips year={year} selected={termInUse} onSelect={setChosen} />
              <Book
                key={termInUse}
                book={{ sectionId, subjectId, termId: termInUse! }}
                grid={marks}
                termName={(year?.terms?.find(({ id }) => id === termInUse) ?? term)?.name ?? ''}
                handIn={handIn}
              />
            </>
          )}
        </Reading>
      )}
    </Screen>
  );
}

type BookProps = {
  book: BookKey;
  grid: MarkGrid;
  /**
   * Looked up among the year's terms first, then taken from the active term; empty if neither
   * gives a name.
   */
  termName: string;
  handIn: ReturnType<typeof useHandIn>;
};

/**
 * Draws a grid that has already loaded, so its queries and buttons can count on ownership, scheme
 * and rows being there to read. A scheme may still be empty, which means no weighting has been
 * set.
 */
function Book({ book, grid, termName, handIn }: BookProps) {
  const { t } = useI18n();
  const can = useCan();
  const { term, ownership, scheme, assessments, rows } = grid;
  const { isMine, teacherName } = ownership;
  // The book's three ids go along as params, so the page opens on the same class, subject and
  // term.
  const setWork = () => router.push({ pathname: '/assessments', params: { ...book } });
  // The class is fetched for its grade level alone, which the weighting page needs. That matters
  // just to the book's own teacher while no scheme exists, so otherwise the query stays off.
  const klass = useQuery({
    queryKey: ['academic', 'class', book.sectionId],
    // The type argument names the one part of the class that is used here.
    queryFn: () => academic.class<{ gradeLevel: { id: string } }>(book.sectionId),
    enabled: isMine && !scheme,
  });
  // The banner with this action waits for klass.isFetched, so it cannot be pressed before the
  // class has been asked for.
  const setWeighting = () =>
    router.push({
      pathname: '/gradebook/weighting',
      params: { gradeLevelId: klass.data?.gradeLevel.id },
    });
  // Owning the book is not enough without the permission, nor the permission without owning it.
  // Both the empty state and the section heading use this answer.
  const maySetWork = isMine && can('assessment:create');
  // A locked term that is still writable brings no warning. Without any assessments, the
  // weighting, hand-in and results are all left out, as there is nothing to add up. In the
  // results, a percent of 0 is shown as 0, because ?? gives way to the dash for null or undefined
  // alone.
  return (
    <>
      {term.locked && !term.writable && (
        <Section>
          <Row icon="warning" hue="amber" title={t('marks.termLocked')} />
        </Section>
      )}
      {!isMine && teacherName && (
        <Banner
          title={`${teacherName} teaches this subject here`}
          detail={`You can read these marks; only ${teacherName} can change them.`}
        />
      )}
      {isMine && !scheme && klass.isFetched && (
        <Banner
          tone="caution"
          icon="sliders"
          title="Set your weighting first"
          detail="Marks are added up under your own weighting for this year group."
          action={{ label: 'My weighting', onPress: setWeighting }}
        />
      )}
      {!assessments.length ? (
        <StateView
          icon="pencil"
          title={t('marks.noAssessments')}
          action={maySetWork ? { label: 'Set some work', onPress: setWork } : undefined}
        />
      ) : (
        <>
          {scheme && (
            <Section title="How these marks add up">
              <Row
                sentences
                title={dotted(
                  ...scheme.components.map(({ type, weight }) => `${kindOfWork(type)} ${weight}%`),
                )}
              />
            </Section>
          )}
          <Section
            title={t('marks.assessments', { term: termName })}
            action={maySetWork ? { label: 'Set work', onPress: setWork } : undefined}
          >
            {assessments.map(assessment => (
              <AssessmentRow
                key={assessment.id}
                assessment={assessment}
                rows={rows}
                onPress={() =>
                  router.push({
                    pathname: '/gradebook/entry',
                    params: { ...book, assessmentId: assessment.id },
                  })
                }
              />
            ))}
          </Section>
          {isMine && <HandInSection book={book} grid={grid} handIn={handIn} />}
          {rows.length > 0 && (
            <Section
              title="Results so far"
              footer="Out of 100, under the weighting above. “So far” means some kinds of work have no marks yet."
            >
              <LongList items={rows} keyOf={({ studentId }) => studentId}>
                {row => (
                  <PersonRow
                    name={row.name}
                    detail={madeOf(row)}
                    value={String(row.result?.percent ?? '—')}
                  />
                )}
              </LongList>
            </Section>
          )}
        </>
      )}
    </>
  );
}

/** What a pupil's result is made of. */
const madeOf = ({ result }: MarkRow) =>
  result
    ? dotted(
        ...result.components.map(
          ({ type, percent }) => percent !== null && `${kindOfWork(type)} ${percent}%`,
        ),
        result.redistributed && 'so far',
      )
    : 'Nothing marked yet';

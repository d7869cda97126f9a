/*
 * Lists the syllabuses of one school year, grouped by year group, each row leading to its own
 * screen. The year comes from the chips, or is the current one until a chip is tapped, and the
 * list is read only once a year is known. What the reader may oversee changes the introduction and
 * the words for an empty list, but not the request itself. Each group takes its heading from its
 * first syllabus, as all in a group share the same grade level.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { learning, type ListedSyllabus } from '@/client/endpoints/learning';
import { useCan } from '@/shell/access';
import { ChipPick } from '@/ui/Chip';
import { groupedBy } from '@/ui/lists';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading, together } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { useYears } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView, type StateViewProps } from '@/ui/StateView';
import { isCurrentYear } from '@/ui/terms';
import { Text } from '@/ui/Text';
import { dotted } from '@/ui/words';

const NOTHING_YET: StateViewProps = {
  icon: 'books',
  title: 'Nothing prepared for this year yet',
  detail:
    'A syllabus appears once a course space is opened for the subject, and the principal appoints somebody to prepare it.',
};
const NOTHING_OF_MINE: StateViewProps = {
  icon: 'books',
  title: 'You prepare no subjects yet',
  detail: 'The principal appoints who prepares each subject. Ask the office if you think this is wrong.',
};

/** What each year group learns, subject by subject, and who writes it. */
export function SyllabusListScreen() {
  // Decides only the wording on this screen; the same call is made with or without it.
  const overseesAll = useCan()('lms:view', 'FULL');
  const years = useYears();
  const [chosen, setChosen] = useState('');
  // A tapped year wins over the current one. If the years have loaded and none is current, this
  // stays empty, the query below never starts, and the screen shows the empty state instead of
  // waiting for a list that is not coming.
  const yearId = chosen || years.data?.items.find(isCurrentYear)?.id || '';
  // The year is part of the key, so each year is cached separately. The leading 'learning' lets a
  // refresh of everything under that key reach this list too.
  const syllabuses = useQuery({
    queryKey: ['learning', 'curricula', yearId],
    queryFn: () => learning.curricula({ academicYearId: yearId }),
    enabled: !!yearId,
  });
  const nothing = overseesAll ? NOTHING_YET : NOTHING_OF_MINE;

  return (
    <Screen title="Subject syllabus" shows={[syllabuses]} gap="xl">
      <Text variant="subhead" tone="secondary">
        {overseesAll
          ? 'One syllabus per subject per year, read by every class that takes it.'
          : 'The subjects you prepare for the school.'}
      </Text>
      <ChipPick
        options={(years.data?.items ?? []).map(year => ({
          value: year.id,
          label: isCurrentYear(year) ? `${year.label} · now` : year.label,
        }))}
        value={yearId}
        onChange={setChosen}
      />
      {years.data && !yearId ? (
        <StateView {...nothing} />
      ) : (
        <Reading of={together(years, syllabuses)} isEmpty={([, { items }]) => !items.length} empty={nothing}>
          {([, { items }]) =>
            groupedBy(items, ({ subject }) => subject.gradeLevel.id).map(group => (
              <Section key={group[0].subject.gradeLevel.id} title={group[0].subject.gradeLevel.name}>
                {group.map(syllabus => (
                  <SyllabusRow key={syllabus.id} syllabus={syllabus} />
                ))}
              </Section>
            ))
          }
        </Reading>
      )}
    </Screen>
  );
}

function SyllabusRow({
  syllabus: { id, subject, ownerName, counts, isPublished },
}: {
  syllabus: ListedSyllabus;
}) {
  // A count of 0 is passed on as 0 instead of a phrase. With 3 chapters, 0 materials and 1 quiz,
  // only the first and last become words; when nothing comes out at all, the row says 'nothing in
  // it yet'.
  const holds = dotted(
    counts.units && plural(counts.units, 'chapter'),
    counts.resources && plural(counts.resources, 'material'),
    counts.quizzes && plural(counts.quizzes, 'quiz', 'quizzes'),
  );
  return (
    <Row
      icon="book"
      hue={ownerName ? 'indigo' : 'rose'}
      title={subject.name}
      detail={`${ownerName ?? 'Nobody appointed yet'} · ${holds || 'nothing in it yet'}`}
      note={
        <Pill
          label={isPublished ? 'Published' : 'Not published'}
          tone={isPublished ? 'positive' : 'caution'}
        />
      }
      onPress={() => router.push(path('/learning/curriculum', id))}
    />
  );
}

/*
 * Lists tutors under three filters, with the account's own bookings above them. Each filter is
 * local state that goes both into the query's key and into its request, so a new choice leads to a
 * new query without any further call. The subject and grade choices come from the options query,
 * while the two modes are fixed here. Bookings load on their own and do not depend on the filters.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { tutoring } from '@/client/endpoints/tutoring';
import { useWebT } from '@/i18n/web';
import { ChipPick } from '@/ui/Chip';
import { FieldPair } from '@/ui/FieldPair';
import { LongList } from '@/ui/LongList';
import { PageHeader } from '@/ui/PageHeader';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { BookingRow } from './BookingRow';
import { bookingsQuery, optionsQuery } from './queries';
import { TutorRow } from './TutorRow';
import { useTutoringWords } from './words';

/** Where a family finds a tutor, and its own bookings. */
export function TutoringBrowseScreen({ home = false }: { home?: boolean }) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  // In all three filters the empty string means that nothing is chosen. It is the value of the
  // first entry that choices builds, so picking that entry clears the filter.
  const [subject, setSubject] = useState('');
  const [grade, setGrade] = useState('');
  const [mode, setMode] = useState('');

  // The filters work before this has loaded: until then the subject and grade fields offer just
  // their first entry.
  const options = useQuery(optionsQuery);
  const bookings = useQuery(bookingsQuery);
  // Every mix of filters has its own cache entry, so going back to an earlier choice can show its
  // tutors from the cache. A filter added to the request must be added to the key too, or a change
  // of it would not start a new query.
  const tutors = useQuery({
    queryKey: ['tutoring', 'browse', subject, grade, mode],
    queryFn: () => tutoring.browse({ subject, grade, mode, sort: 'rating' }),
  });
  // Puts the entry for no filter ahead of the codes: HOME and ONLINE become three choices, with
  // the values '', HOME and ONLINE. Codes that are still undefined count as an empty list.
  const choices = (any: string, codes: readonly string[] = [], word: (code: string) => string) => [
    { value: '', label: any },
    ...codes.map(code => ({ value: code, label: word(code) })),
  ];

  // The lede appears once either way: inside the header on the home page, or as text below the
  // title elsewhere. The bookings section is left out while there is no data and when the list is
  // empty.
  return (
    <Screen
      title={home ? undefined : t('browse.title')}
      header={home && <PageHeader title={t('browse.title')} subtitle={t('browse.lede')} />}
      shows={[bookings, tutors]}
    >
      {!home && <Text tone="secondary">{t('browse.lede')}</Text>}
      {!!bookings.data?.length && (
        <Section title={t('browse.yours')}>
          {bookings.data.map(booking => (
            <BookingRow key={booking.id} booking={booking} />
          ))}
        </Section>
      )}
      <View style={styles.filters}>
        <FieldPair>
          <SelectField
            label={t('request.subject')}
            placeholder={t('browse.anySubject')}
            options={choices(t('browse.anySubject'), options.data?.subjects, words.subject)}
            value={subject}
            onChange={setSubject}
          />
          <SelectField
            label={t('request.childGrade')}
            placeholder={t('browse.anyGrade')}
            options={choices(t('browse.anyGrade'), options.data?.gradeBands, words.grade)}
            value={grade}
            onChange={setGrade}
          />
        </FieldPair>
        <ChipPick
          options={choices(t('browse.anyMode'), ['HOME', 'ONLINE'], words.mode)}
          value={mode}
          onChange={setMode}
        />
      </View>
      <Reading
        of={{
          data: tutors.data,
          error: tutors.error,
          isFetching: tutors.isFetching,
          // The bookings have no Reading of their own, so this one's refetch reads them again
          // along with the tutors. Passing the tutors query itself would leave the bookings as
          // they were.
          refetch: () => Promise.all([bookings.refetch(), tutors.refetch()]),
        }}
        empty={{ icon: 'search', title: t('browse.empty'), detail: t('browse.emptyBody') }}
      >
        {({ items, total }) => (
          <Section title={t('browse.count', { count: total })}>
            <LongList items={items}>{tutor => <TutorRow tutor={tutor} />}</LongList>
          </Section>
        )}
      </Reading>
    </Screen>
  );
}

const styles = StyleSheet.create({
  filters: { gap: space.md },
});

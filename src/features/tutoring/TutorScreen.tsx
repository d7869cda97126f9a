/*
 * Fetches one tutor by id and draws the profile, with a button that gives way to the request form.
 * The outer component owns the query and picks between page, error and loading; the page below it
 * is mounted with data in hand and passes the reviews on to their own list. Whether the form is
 * open is state of the page, while the tutor itself stays in the query cache. The form gets the
 * same tutor object that the page draws from.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { tutoring, type TutorPage } from '@/client/endpoints/tutoring';
import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { LongList } from '@/ui/LongList';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { dotted } from '@/ui/words';
import { RequestForm } from './RequestForm';
import { birr, useTutoringDates, useTutoringWords } from './words';

/** One tutor as families see them, and the form that asks them for lessons. */
export function TutorScreen({ id }: { id: string }) {
  const t = useWebT('tutoring');
  const { t: tApp } = useI18n();
  // The id is part of the key, so each tutor has a cache entry of its own and a new id does not
  // show the previous tutor's data under its name.
  const tutor = useQuery({ queryKey: ['tutoring', 'tutor', id], queryFn: () => tutoring.tutor(id) });
  // The order of the cases matters. Data comes first, so a later refetch that fails leaves the
  // page standing. Without data, an error is shown only while nothing is being fetched: pressing
  // retry sets isFetching and turns the error into the loading state until the answer is in. The
  // title is an empty string until the name is known.
  return (
    <Screen title={tutor.data?.name ?? ''} shows={[tutor]}>
      {tutor.data ? (
        <Page tutor={tutor.data} />
      ) : tutor.error && !tutor.isFetching ? (
        <StateView
          icon="info"
          title={t('profile.gone')}
          detail={errorText(tutor.error, tApp)}
          action={{ label: tApp('common.retry'), onPress: () => void tutor.refetch() }}
        />
      ) : (
        <StateView loading />
      )}
    </Screen>
  );
}

function Page({ tutor }: { tutor: TutorPage }) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  // This goes from false to true and nothing here sets it back, so an opened form stays in place
  // of the button until the page is unmounted. The form is not handed a way to close itself.
  const [isAsking, setAsking] = useState(false);
  return (
    <>
      <View style={styles.head}>
        <Avatar name={tutor.name} uri={tutor.photoUrl} size={120} />
        <Text variant="largeTitle" role="heading" style={styles.centred}>
          {tutor.name}
        </Text>
        {tutor.headline && <Text style={styles.centred}>{tutor.headline}</Text>}
        <Text variant="footnote" tone="secondary" style={styles.centred}>
          {t('profile.checked')}
        </Text>
      </View>
      <View style={styles.figures}>
        <StatRow>
          <Stat
            icon="money"
            hue="green"
            label={t('profile.figRate')}
            value={tutor.hourlyRate ? birr(tutor.hourlyRate) : '—'}
          />
          <Stat
            icon="star"
            hue="amber"
            label={t('profile.figRating')}
            value={tutor.ratingCount ? tutor.ratingAvg.toFixed(1) : t('common.newTutor')}
          />
        </StatRow>
        <StatRow>
          <Stat icon="check" hue="teal" label={t('profile.figLessons')} value={tutor.lessonsTaught} />
          <Stat icon="calendar" hue="blue" label={t('profile.figYears')} value={tutor.experienceYears} />
        </StatRow>
      </View>
      {isAsking ? (
        <RequestForm tutor={tutor} />
      ) : (
        <Button icon="send" label={t('profile.request')} onPress={() => setAsking(true)} />
      )}
      {tutor.bio && (
        <Section plain title={t('profile.about')}>
          <Card>
            <Text>{tutor.bio}</Text>
          </Card>
        </Section>
      )}
      <Section>
        <Row sentences title={t('profile.teaches')} detail={dotted(...tutor.subjects.map(words.subject))} />
        <Row sentences title={t('profile.grades')} detail={dotted(...tutor.gradeBands.map(words.grade))} />
        <Row
          sentences
          title={t('profile.languages')}
          detail={dotted(...tutor.languages.map(words.language))}
        />
        <Row
          sentences
          title={t('profile.where')}
          detail={dotted(
            tutor.teachesHome && words.mode('HOME'),
            tutor.teachesOnline && words.mode('ONLINE'),
            tutor.area,
            tutor.city,
          )}
        />
        <Row
          sentences
          title={t('profile.free')}
          detail={dotted(...tutor.availability.map(words.availability))}
        />
      </Section>
      <Reviews reviews={tutor.reviews} />
    </>
  );
}

/**
 * Takes just the reviews out of the page's tutor, with the type picked from TutorPage so that the
 * two cannot drift apart.
 */
function Reviews({ reviews }: Pick<TutorPage, 'reviews'>) {
  const t = useWebT('tutoring');
  const { date } = useTutoringDates();
  // The stars are the rating repeated: 4 gives four stars, a fraction is cut down (4.5 also gives
  // four), and a negative number would make repeat throw. An empty or null comment is filtered out
  // before the join, so the date then stands alone without a blank line above it. An empty list
  // gets a row that says so.
  return (
    <Section title={t('profile.reviews')}>
      <LongList items={reviews}>
        {({ rating, by, comment, at }) => (
          <Row
            sentences
            title={`${'★'.repeat(rating)}  ${by}`}
            detail={[comment, date(at)].filter(Boolean).join('\n')}
          />
        )}
      </LongList>
      {!reviews.length && <Row title={t('profile.noReviews')} />}
    </Section>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: space.sm },
  centred: { textAlign: 'center' },
  figures: { gap: space.md },
});

/*
 * Draws one tutor's application from a single query, in sections that run from papers and claims
 * through vetting to bookings, reviews and payouts. Each section takes the same application object
 * and picks its own fields. Changes come back through the query cache: `Vetting` writes the
 * server's answer into the entry that this screen reads, and hiding a review names that entry as
 * touched. An application from the cache can be drawn before a new reading ends, which is why
 * `Vetting` is also told whether its data may be old.
 */
import { useQuery } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { Avatar } from '@/ui/Avatar';
import { Banner } from '@/ui/Banner';
import { LongList } from '@/ui/LongList';
import { nameOf } from '@/ui/names';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useOpenLink } from '@/ui/useOpenLink';
import { dotted, humanise } from '@/ui/words';
import type { StoredFile } from '../profile';
import { birr, bookingTone, profileTone, useTutoringDates, useTutoringWords } from '../words';
import { applicationKey, type TutorApplication } from './application';
import { openBooking } from './openBooking';
import { Vetting } from './Vetting';

/**
 * The parts take the whole application; those that also need the id get it separately, since the
 * application has no id field.
 */
type PartProps = { tutor: TutorApplication };

/** One tutor as the team sees them: papers, interview and decision, and later how they do. */
export function TutorVettingScreen({ id }: { id: string }) {
  // The key must stay the one from `applicationKey`: `Vetting` cancels readings and writes its
  // results under it, and would otherwise update an entry that nobody on this page reads.
  const tutor = useQuery({
    queryKey: applicationKey(id),
    queryFn: () => tutoringTeam.tutor<TutorApplication>(id),
    // Tutors may change their papers at any time: nobody is let in by what they showed before.
    staleTime: 0,
  });
  // The title stays blank until there is an application. `mayBeOld` is true during a refetch and
  // after a failed one, so a cached application can be read on the page while approval stays
  // closed.
  return (
    <Screen title={tutor.data ? nameOf(tutor.data) : ''} shows={[tutor]}>
      <Reading of={tutor} loading={<StateView loading />} tellsFailure>
        {application => (
          <>
            <Head tutor={application} name={nameOf(application)} />
            <Documents tutor={application} />
            <Claims tutor={application} />
            <Vetting id={id} tutor={application} mayBeOld={tutor.isFetching || tutor.isError} />
            <Families tutor={application} />
            <Reviews id={id} tutor={application} />
            <Paid tutor={application} />
          </>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * Uses the thumbnail where there is one and the full photo otherwise; with neither, the avatar has
 * only the name to go by. The banner lists the same `missing` items that keep the Approve button
 * in `Vetting` disabled.
 */
const Head = ({ tutor, name }: PartProps & { name: string }) => (
  <View style={styles.top}>
    <View style={styles.head}>
      <Avatar name={name} uri={tutor.photo?.thumbnailUrl ?? tutor.photo?.url} size={96} />
      <Text variant="largeTitle" role="heading" style={styles.centred}>
        {name}
      </Text>
      {tutor.headline && <Text style={styles.centred}>{tutor.headline}</Text>}
      <Text selectable variant="subhead" tone="secondary" style={styles.centred}>
        {dotted(tutor.email, tutor.phone)}
      </Text>
      <Pill label={humanise(tutor.status)} tone={profileTone(tutor.status)} />
    </View>
    {tutor.missing.length > 0 && (
      <Banner tone="caution" title={`Still missing: ${tutor.missing.join(', ')}`} />
    )}
  </View>
);

const Documents = ({ tutor }: PartProps) => (
  <Section title="Documents">
    <DocumentRow title="National ID" file={tutor.nationalId} />
    <DocumentRow title="University student ID" file={tutor.studentId} />
    <DocumentRow title="Degree or certificate" file={tutor.certificate} />
  </Section>
);

/**
 * A null file gives a grey row that says "Not uploaded". A file without a `url` still shows its
 * name but has no press handler.
 */
function DocumentRow({ title, file }: { title: string; file: StoredFile | null }) {
  const openLink = useOpenLink();
  // The empty object lets a null file be taken apart without throwing.
  const { url } = file ?? {};
  return (
    <Row
      icon="doc"
      hue={file ? 'green' : 'slate'}
      title={title}
      detail={file?.name ?? 'Not uploaded'}
      onPress={url ? () => openLink(url, title) : undefined}
    />
  );
}

/**
 * What the tutor has left out shows as a dash, so that a gap is visible to the team; only the text
 * on how they teach drops its whole row. "Teaches" puts subjects on the first line and grades on
 * the second.
 */
function Claims({ tutor }: PartProps) {
  const words = useTutoringWords();
  // A price of null or 0 gives a dash. Without a payout method the whole "Paid to" row is a dash,
  // even if a bank or account is filled in. With one, the empty parts are filtered out before
  // joining, so they leave no double spaces.
  const { payoutMethod, payoutBank, payoutAccount, payoutAccountName, hourlyRate } = tutor;
  return (
    <Section title="What they say">
      <Row
        sentences
        title="Qualification"
        detail={
          dotted(
            tutor.qualification && humanise(tutor.qualification),
            tutor.institution,
            tutor.fieldOfStudy,
            tutor.year && `year ${tutor.year}`,
          ) || '—'
        }
      />
      <Row
        sentences
        title="Teaches"
        detail={[tutor.subjects.map(words.subject), tutor.gradeBands.map(words.grade)]
          .map(each => each.join(', '))
          .join('\n')}
      />
      <Row
        sentences
        title="Where"
        detail={
          dotted(tutor.teachesHome && 'At home', tutor.teachesOnline && 'Online', tutor.area, tutor.city) ||
          '—'
        }
      />
      <Row title="Price" detail={hourlyRate ? `${birr(hourlyRate)} birr an hour` : '—'} />
      <Row
        sentences
        title="Paid to"
        detail={
          payoutMethod
            ? [
                humanise(payoutMethod),
                payoutBank,
                payoutAccount,
                payoutAccountName && `(${payoutAccountName})`,
              ]
                .filter(Boolean)
                .join(' ')
            : '—'
        }
      />
      {tutor.bio && <Row sentences title="How they teach" detail={tutor.bio} />}
    </Section>
  );
}

/**
 * The reference is for reading only; the booking is opened by its `id`.
 */
function Families({ tutor: { bookings } }: PartProps) {
  const words = useTutoringWords();
  return (
    <Section title="Families">
      <LongList items={bookings}>
        {({ id, reference, subject, childName, status }) => (
          <Row
            title={`${reference} · ${words.subject(subject)} for ${childName}`}
            note={<Pill label={humanise(status)} tone={bookingTone(status)} />}
            onPress={() => openBooking(id)}
          />
        )}
      </LongList>
      {!bookings.length && <Row title="No families yet" />}
    </Section>
  );
}

/**
 * The tutor's id is renamed because each review brings an `id` of its own, and the two go to
 * different places: the review's to the server, the tutor's into the cache key.
 */
function Reviews({ id: tutorId, tutor: { reviews } }: PartProps & { id: string }) {
  const { date } = useTutoringDates();
  // Sends the state that is wanted, not a request to flip it: a review drawn with `hidden` false
  // sends true. Sending the same call twice therefore asks for the same result.
  const turn = useChange(
    ({ id, hidden }: TutorApplication['reviews'][number]) => tutoringTeam.hideReview(id, !hidden),
    { touches: [applicationKey(tutorId)], about: ({ id }) => id, failed: true, waits: true },
  );
  // A rating of 4 becomes four stars; it has to be zero or more, as `repeat` throws on a negative
  // count. A review without a comment shows its date alone.
  return (
    <Section title="Reviews">
      <LongList items={reviews}>
        {review => (
          <Row
            sentences
            title={`${'★'.repeat(review.rating)}${review.hidden ? '  (hidden)' : ''}`}
            detail={[review.comment, date(review.at)].filter(Boolean).join('\n')}
            value={review.hidden ? 'Show' : 'Hide'}
            onPress={() => turn.run(review)}
          />
        )}
      </LongList>
      {!reviews.length && <Row title="No reviews yet" />}
    </Section>
  );
}

/**
 * Unlike families and reviews, which say that there are none yet, this section is left out
 * altogether when it is empty.
 */
function Paid({ tutor: { payouts } }: PartProps) {
  const { date } = useTutoringDates();
  // Must stay below the hook: React needs the same hooks in the same order on each render, also
  // when the list goes from empty to filled.
  if (!payouts.length) return null;
  return (
    <Section title="Paid">
      <LongList items={payouts}>
        {({ amount, lessonsCount, paidAt, reference }) => (
          <Row
            title={`${birr(amount)} birr · ${plural(lessonsCount, 'lesson')}`}
            detail={`${date(paidAt)} · ${reference}`}
          />
        )}
      </LongList>
    </Section>
  );
}

const styles = StyleSheet.create({
  top: { gap: space.lg },
  head: { alignItems: 'center', gap: space.sm },
  centred: { textAlign: 'center' },
});

/*
 * Puts a tutor's whole standing on one page from a single read: the application with its next
 * step, the earnings, the families and the payouts. The screen does the reading and hands each
 * part its slice, so the parts fetch nothing to draw themselves. The application part is the one
 * that changes something, as it can submit the profile, and it reads the same endpoint again to
 * see whether that went through. Editing happens on another page, which several rows and a button
 * here lead to.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { View } from 'react-native';
import { tutoring, type BookingSummary } from '@/client/endpoints/tutoring';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { LongList } from '@/ui/LongList';
import { PageHeader } from '@/ui/PageHeader';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { BookingRow } from './BookingRow';
import { birr, profileTone, useTutoringDates, useTutoringWords } from './words';

/**
 * The shape this screen expects from the endpoint, which takes it as a type argument. It is a
 * promise to the compiler and checks nothing at run time, so a change in the answer has to be
 * followed here by hand.
 */
interface TutorHome {
  profile: Application;
  /**
   * The first three are amounts of money and are formatted as such; upcoming is shown as a plain
   * number.
   */
  earnings: { due: number; waiting: number; thisMonth: number; upcoming: number };
  payouts: Payout[];
  bookings: BookingSummary[];
}

interface Application {
  status: string;
  /**
   * Null when no interview is set; a set one may still have no place.
   */
  interview: { at: string; place: string | null } | null;
  /** What the team wrote with its last decision. */
  reviewNote: string | null;
  /**
   * Codes of what the profile lacks. Each becomes a warning row that leads to the editor, and the
   * send button stays away until the list is empty.
   */
  missing: string[];
}

/**
 * One transfer to the tutor, covering a number of lessons.
 */
interface Payout {
  id: string;
  amount: number;
  lessonsCount: number;
  paidAt: string;
  sentTo: string;
  reference: string;
}

/** Where a tutor starts: how the application stands, the money, and the families. */
export function TutorHomeScreen({ home = false }: { home?: boolean }) {
  const t = useWebT('tutoring');
  // The profile editor names this same key among those its saving touches, so the key must stay
  // alike in both places.
  const reading = useQuery({
    queryKey: ['tutoring', 'tutor-home'],
    queryFn: () => tutoring.tutorHome<TutorHome>(),
  });
  return (
    <Screen
      title={home ? undefined : t('tutor.title')}
      header={home && <PageHeader title={t('tutor.title')} subtitle={t('tutor.lede')} />}
      shows={[reading]}
    >
      <Reading of={reading} tellsFailure>
        {({ profile, earnings, payouts, bookings }) => (
          <>
            <ApplicationPart application={profile} />
            <Earnings earnings={earnings} />
            <Section title={t('tutor.families')}>
              <LongList items={bookings}>{booking => <BookingRow booking={booking} />}</LongList>
              {!bookings.length && <Row sentences title={t('tutor.noFamilies')} />}
            </Section>
            <Payouts payouts={payouts} />
          </>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * Kept outside the components because it depends on nothing in them; the standing, the missing
 * items and the edit button share it.
 */
const editProfile = () => router.push('/tutor/profile');

/** It is the tutor's to mend and send. */
const isOpen = ({ status }: Application) => ['DRAFT', 'REJECTED'].includes(status);

/**
 * The step to submit shows under two conditions: the application is in the tutor's hands, as
 * isOpen tells, and nothing is missing. With a DRAFT that lacks one item, the tutor sees the
 * warning row and no send button.
 */
function ApplicationPart({ application }: { application: Application }) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  const { moment } = useTutoringDates();
  const { status, interview, reviewNote, missing } = application;
  // The look-up reads the home page again and takes the submission as done once the status is
  // neither DRAFT nor REJECTED. The touched key is the common start of the tutoring keys, so it
  // covers this page's own read as well as the profile and the bookings.
  const send = useChange(tutoring.submitProfile, {
    lookUp: async () => !isOpen((await tutoring.tutorHome<TutorHome>()).profile),
    touches: [['tutoring']],
    done: t('tutor.sent'),
    failed: true,
    // Until the new status is here, the page still offers the step.
    waits: true,
  });
  // Not every status needs a sentence of its own: without a text for it, the short name of the
  // status stands in. All three values are passed whichever sentence it is, with an empty text for
  // what is absent, and the trim takes off the space that an empty note or place can leave at the
  // end.
  const standing = t.has(`tutor.${status}`)
    ? t(`tutor.${status}`, {
        date: interview ? moment(interview.at) : '',
        place: interview?.place ?? '',
        note: reviewNote ?? '',
      }).trim()
    : words.profileStatus(status);
  return (
    <View style={{ gap: space.md }}>
      <Section title={t('tutor.application')}>
        <Row
          sentences
          title={standing}
          // An application that was sent back says here what to mend.
          detail={(status === 'DRAFT' && reviewNote) || undefined}
          note={<Pill label={words.profileStatus(status)} tone={profileTone(status)} />}
          onPress={editProfile}
        />
        {missing.map(code => (
          <Row key={code} icon="warning" hue="amber" title={words.missing(code)} onPress={editProfile} />
        ))}
      </Section>
      {isOpen(application) && !missing.length && (
        <Button icon="send" label={t('tutor.send')} busy={send.busy} onPress={send.run} />
      )}
      <Button variant="tinted" icon="edit" label={t('tutor.edit')} onPress={editProfile} />
    </View>
  );
}

/**
 * Two pairs of figures with the note about payday below. Nothing is added up here; the numbers are
 * shown as they were read.
 */
function Earnings({ earnings: { due, waiting, thisMonth, upcoming } }: Pick<TutorHome, 'earnings'>) {
  const t = useWebT('tutoring');
  return (
    <View style={{ gap: space.md }}>
      <StatRow>
        <Stat icon="money" tone="positive" label={t('tutor.due')} value={birr(due)} />
        <Stat icon="hourglass" hue="amber" label={t('tutor.waiting')} value={birr(waiting)} />
      </StatRow>
      <StatRow>
        <Stat icon="trend" hue="blue" label={t('tutor.month')} value={birr(thisMonth)} />
        <Stat icon="calendar" hue="teal" label={t('tutor.upcoming')} value={upcoming} />
      </StatRow>
      <Text variant="footnote" tone="secondary" style={{ paddingHorizontal: space.lg }}>
        {t('tutor.payday')}
      </Text>
    </View>
  );
}

/**
 * Lists the transfers in the order they were read. The title joins the amount and the number of
 * lessons, the detail joins the day, the account and the reference, and an empty list gets a row
 * that says so.
 */
function Payouts({ payouts }: { payouts: Payout[] }) {
  const t = useWebT('tutoring');
  const { date } = useTutoringDates();
  return (
    <Section title={t('tutor.payouts')}>
      <LongList items={payouts}>
        {({ amount, lessonsCount, paidAt, sentTo, reference }) => (
          <Row
            sentences
            title={[
              t('common.birr', { amount: birr(amount) }),
              t('common.lessonsGiven', { count: lessonsCount }),
            ].join(' · ')}
            detail={[date(paidAt), sentTo, reference].join(' · ')}
          />
        )}
      </LongList>
      {!payouts.length && <Row title={t('tutor.noPayouts')} />}
    </Section>
  );
}

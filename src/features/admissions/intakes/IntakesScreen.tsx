/*
 * Shows the school's intakes as cards and lets the office create one, change its places, and open
 * or close it. Each of these has a sheet of its own, and a card does no more than ask the screen
 * to open the right one. Opening and closing share a single change that derives the new status
 * from the old one and takes a reason with it. A card's pills and buttons depend on the intake's
 * status, and the link for families also needs the school's slug.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { path } from '@/client/adapter';
import { admissions } from '@/client/endpoints/admissions';
import { useSignedIn } from '@/shell/session';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { Flow } from '@/ui/Flow';
import { formatBirr } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { oneOf, standsIn } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { inOnePiece } from '@/ui/words';
import { intakesQuery, intakeStatus, type Intake } from './intake';
import { NewIntakeSheet } from './NewIntakeSheet';
import { PlacesSheet } from './PlacesSheet';

/**
 * OPEN becomes CLOSED and every other status becomes OPEN, an archived intake included. The
 * request, the look-up after a lost answer and the wording of the sheet all rest on this split, so
 * a new status has to be thought through in each of them.
 */
const turned = ({ status }: Intake) => (status === 'OPEN' ? 'CLOSED' : 'OPEN');

/** The periods in which families can apply. */
export function IntakesScreen() {
  const intakes = useQuery(intakesQuery);
  const creating = useSheet();
  const changing = useSheet<Intake>(oneOf(intakes));
  // Keeps the whole intake, since its status when the sheet was opened decides what the sheet says
  // and which way the change goes.
  const turning = useSheet<Intake>();
  // The intake travels with the reason as it was before the change. Both `lookUp` and `done` work
  // from that old status, so they agree with what was sent even if the list has been refreshed
  // meanwhile.
  const turn = useChange(
    ({ intake, reason }: { intake: Intake; reason: string }) =>
      admissions.setCycleStatus(intake.id, turned(intake), reason),
    {
      touches: [['admissions']],
      // Ties the change to one intake by its id, as this single `turn` serves all the cards.
      about: ({ intake }) => intake.id,
      lookUp: standsIn(
        intakesQuery,
        ({ id, status }, { intake }) => id === intake.id && status === turned(intake),
      ),
      // `status` is the one from before, so OPEN here means that the intake has just been closed.
      done: (_, { intake: { name, status } }) =>
        status === 'OPEN' ? `${name} is closed.` : `${name} is open for applications.`,
      waits: true,
    },
  );
  // The floating button waits until there is an intake, because the empty state brings its own
  // button for the first one.
  return (
    <>
      <Screen title="Intakes" shows={[intakes]} gap="lg">
        <Reading
          of={intakes}
          empty={{
            icon: 'calendar',
            title: 'No intakes yet',
            detail: 'Nobody can apply until one is open.',
            action: { label: 'Create the first intake', onPress: () => creating.open() },
          }}
        >
          {({ items }) =>
            items.map(intake => (
              <IntakeCard
                key={intake.id}
                intake={intake}
                onChange={() => changing.open(intake)}
                onTurn={() => turning.open(intake)}
              />
            ))
          }
        </Reading>
      </Screen>
      {!!intakes.data?.items.length && <Fab label="New intake" onPress={() => creating.open()} />}

      {creating.show((_, close) => (
        <NewIntakeSheet onClose={close} />
      ))}
      {changing.show((intake, close) => (
        <PlacesSheet intake={intake} onClose={close} />
      ))}
      {turning.show((intake, close) => (
        <ReasonSheet
          {...(intake.status === 'OPEN'
            ? {
                title: 'Close this intake',
                description: 'No new applications. Those already sent in are unaffected.',
                confirmLabel: 'Close it',
              }
            : {
                title: 'Open this intake',
                description: 'Families can apply through the school website straight away.',
                confirmLabel: 'Open it',
              })}
          about={intake.name}
          onClose={close}
          onConfirm={reason => turn.send({ intake, reason })}
        />
      ))}
    </>
  );
}

/**
 * The card gets bare callbacks. Which intake they concern is bound by the screen, where the card
 * is made.
 */
type IntakeCardProps = { intake: Intake; onChange: () => void; onTurn: () => void };

function IntakeCard({ intake, onChange, onTurn }: IntakeCardProps) {
  // May be missing. The banner with the application form then stays away even for an open intake,
  // as the form's path is built from the slug.
  const slug = useSignedIn().snapshot.school?.slug;
  // The fee goes through `Number` before it is compared, so a textual '0.00' also reads as 'no
  // fee'. A seat with nothing remaining turns its pill critical: 0 of 40 reads '0/40 left'.
  const { name, status, academicYear, opensOn, closesOn, applicationFee, requirements, seats } = intake;
  // Totals for the whole intake, whereas `seats` breaks the places down by year group.
  const { applications, offered, capacity } = intake.totals;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Text variant="title3" role="heading" style={styles.name}>
          {name}
        </Text>
        <Pill {...intakeStatus(status)} />
      </View>
      <Text variant="footnote" tone="secondary">
        {`${academicYear.label} · ${inOnePiece(formatDate(opensOn))} to ${inOnePiece(formatDate(closesOn))}`}
      </Text>
      <Text variant="footnote" tone="secondary">
        {[
          `${applications} applications`,
          `${offered} of ${capacity} places offered`,
          Number(applicationFee) > 0 ? `fee ${formatBirr(applicationFee)}` : 'no fee',
          `${requirements.length} documents asked for`,
        ].join(' · ')}
      </Text>
      <Flow>
        {seats.map(seat => (
          <Pill
            key={seat.id}
            label={`${seat.gradeLevel.name} · ${seat.remaining}/${seat.capacity} left`}
            tone={seat.remaining === 0 ? 'critical' : 'neutral'}
          />
        ))}
      </Flow>
      {status === 'OPEN' && slug && (
        <Banner
          tone="positive"
          title="Families can apply now"
          detail="Share the application form, or link it from the school website."
          action={{ label: 'Open the form', onPress: () => router.push(path('/apply', slug)) }}
        />
      )}
      <ButtonPair>
        {status !== 'ARCHIVED' && <Button variant="tinted" label="Change places" onPress={onChange} />}
        <Button
          variant={status === 'OPEN' ? 'outline' : 'filled'}
          label={status === 'OPEN' ? 'Close it' : 'Open it'}
          onPress={onTurn}
        />
      </ButtonPair>
    </Card>
  );
}

/**
 * The name takes up the width that the status pill leaves, so the pill sits at the far edge and a
 * long name wraps.
 */
const styles = StyleSheet.create({
  card: { gap: space.md },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  name: { flex: 1 },
});

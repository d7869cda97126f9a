/*
 * Shows a child's health record in the order in which somebody giving treatment needs it: consent,
 * conditions, people to reach, then immunisations. The record query carries the page, while the
 * pupil query only adds the name and student number. The record is passed down to small sections
 * that fetch nothing themselves. Those who may update health entries get two buttons, one for a
 * new immunisation and one that opens `HealthEditSheet` with the record.
 */
import { useQuery } from '@tanstack/react-query';
import { students } from '@/client/endpoints/students';
import { wellbeing, type HealthRecord, type Immunisation } from '@/client/endpoints/wellbeing';
import { utcDate } from '@/device/clock';
import { telephone } from '@/device/safeLink';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { formatDate } from '@/ui/dates';
import { nameOf } from '@/ui/names';
import { useToday } from '@/ui/now';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useOpenLink } from '@/ui/useOpenLink';
import { useSheet } from '@/ui/useSheet';
import { dotted, inOnePiece } from '@/ui/words';
import { HEALTH } from './clinic';
import { HealthEditSheet } from './HealthEditSheet';
import { ImmunisationSheet } from './ImmunisationSheet';

interface Pupil {
  firstName: string;
  lastName: string;
  studentNumber: string;
}

/** What somebody who treats a child must know, before anything else. */
export function HealthRecordScreen({ studentId }: { studentId: string }) {
  const mayUpdate = useCan()('health:update');
  // The key extends `HEALTH`, which `HealthEditSheet` names as touched when it saves.
  const record = useQuery({
    queryKey: [...HEALTH, studentId],
    queryFn: () => wellbeing.healthRecord<HealthRecord>(studentId),
  });
  // Only the data is taken, so a slow or failed answer here does not hold back the health record.
  // The title then reads "This child".
  const pupil = useQuery({
    queryKey: ['student', studentId],
    queryFn: () => students.get<Pupil>(studentId),
  }).data;
  const adding = useSheet();
  // Holds the record itself, because the edit sheet needs its texts to begin with; `adding` needs
  // only the `studentId`.
  const updating = useSheet<HealthRecord>(() => wellbeing.healthRecord(studentId));
  const name = pupil ? nameOf(pupil) : 'This child';

  return (
    <>
      <Screen title={name} shows={[record]} gap="xl">
        <Reading of={record} tellsFailure loading={<StateView loading />}>
          {health => (
            <>
              <Text variant="footnote" tone="secondary">
                {dotted(
                  'Health record',
                  pupil?.studentNumber,
                  health.bloodGroup && `blood group ${health.bloodGroup}`,
                )}
              </Text>
              <Consent isGiven={!!health.consentToTreat} name={name} />
              <KnowFirst health={health} />
              <WhoToReach health={health} />
              <Immunisations items={health.immunisations} />
              {mayUpdate && (
                <ButtonPair>
                  <Button
                    compact
                    variant="tinted"
                    icon="plus"
                    label="Add immunisation"
                    onPress={adding.open}
                  />
                  <Button
                    compact
                    variant="tinted"
                    icon="edit"
                    label="Update the record"
                    onPress={() => updating.open(health)}
                  />
                </ButtonPair>
              )}
            </>
          )}
        </Reading>
      </Screen>
      {adding.show((_, close) => (
        <ImmunisationSheet studentId={studentId} onClose={close} />
      ))}
      {updating.show((health, close) => (
        <HealthEditSheet studentId={studentId} health={health} onClose={close} />
      ))}
    </>
  );
}

/**
 * The caller turns the value into a boolean with `!!`, so a missing answer counts as no consent,
 * the same as a refusal. The warning speaks of nothing recorded, which fits both.
 */
const Consent = ({ isGiven, name }: { isGiven: boolean; name: string }) =>
  isGiven ? (
    <Banner
      tone="positive"
      icon="check"
      title={`The school has consent to obtain treatment for ${name} in an emergency`}
    />
  ) : (
    <Banner
      tone="critical"
      icon="warning"
      title="No consent to treat has been recorded"
      detail="In an emergency the school must reach a parent before obtaining treatment. Ask the family to confirm it."
    />
  );

/**
 * The order here is the order of the rows. `as const` keeps the names as literal types, so that
 * `health[field]` is checked against the record.
 */
const FACTS = [
  ['allergies', 'Allergies'],
  ['chronicConditions', 'Conditions'],
  ['regularMedication', 'Medication'],
  ['dietaryNeeds', 'Diet'],
  ['disabilities', 'Disability'],
] as const;

/**
 * Has two quite different results: a caution when none of the five facts is filled in, or a row
 * for each one that is.
 */
function KnowFirst({ health }: { health: HealthRecord }) {
  // Drops null and empty text alike, so a fact that was cleared leaves no blank row.
  const facts = FACTS.filter(([field]) => health[field]);
  // An empty section could be read as a clean bill of health, so this case is put into words
  // instead.
  if (!facts.length) {
    return (
      <Banner
        tone="caution"
        title="Nothing recorded"
        detail="No allergies, conditions, medication or dietary needs. That is either true or nobody has asked — the difference matters, so ask."
      />
    );
  }
  // The `!` on the detail holds because the filter above lets through only fields with text;
  // TypeScript does not carry that over to the lookup.
  return (
    <Section
      title="Know this first"
      footer="Written by the clinic and by the family, and shown before anything else on purpose."
    >
      {facts.map(([field, label]) => (
        <Row key={field} sentences icon="warning" hue="rose" title={label} detail={health[field]!} />
      ))}
    </Section>
  );
}

/**
 * The contact, doctor and hospital rows stay when nothing is recorded, so a gap in the record is
 * visible.
 */
function WhoToReach({ health }: { health: HealthRecord }) {
  const openLink = useOpenLink();
  const { emergencyContactName, emergencyContactPhone, doctorName, doctorPhone } = health;
  // A missing height becomes a dash, so the last row has a title even when both measures are
  // missing; a missing weight adds nothing of its own.
  const { hospitalName, heightCm, weightKg } = health;
  // Without a number this gives `undefined` instead of a handler, so the row has no press action.
  // With one, the link is built only at the press. `whom` falls back to "the family" or "the
  // doctor" when there is a number but no name, so the label still reads as a sentence.
  const call = (phone: string | null | undefined, whom: string) =>
    phone ? () => openLink(telephone(phone), `Call ${whom}`) : undefined;
  return (
    <Section title="Who to reach">
      <Row
        sentences
        icon="phone"
        hue="green"
        title={emergencyContactName || 'Nobody recorded'}
        detail={dotted('In an emergency', emergencyContactPhone)}
        onPress={call(emergencyContactPhone, emergencyContactName || 'the family')}
      />
      <Row
        sentences
        icon="medical"
        hue="teal"
        title={doctorName || '—'}
        detail={dotted('Doctor', doctorPhone)}
        onPress={call(doctorPhone, doctorName || 'the doctor')}
      />
      <Row sentences icon="buildings" hue="slate" title={hospitalName || '—'} detail="Hospital" />
      <Row
        icon="person"
        hue="slate"
        title={dotted(heightCm ? `${heightCm} cm` : '—', weightKg && `${weightKg} kg`)}
        detail="Height and weight"
      />
    </Section>
  );
}

/**
 * The section shows even for an empty list, with one row in place of the entries. Entries keep the
 * order in which they arrive.
 */
function Immunisations({ items }: { items: readonly Immunisation[] }) {
  // The day is taken in UTC, not in the time zone of the device, and the due dates below are
  // compared with it.
  const today = useToday(utcDate);
  // "Overdue" compares text: the first ten characters of `nextDueOn` are its year, month and day,
  // and dates written that way sort as they fall. The comparison is strict, so a dose due today is
  // not overdue yet, while one due yesterday is. Without a next date there is neither a due text
  // nor a pill.
  return (
    <Section title="Immunisations" footer="What has been given, and what is due next.">
      {items.length === 0 && (
        <Row
          icon="medical"
          hue="slate"
          title="Nothing recorded"
          detail="Given at school, or shown to the school on a card."
        />
      )}
      {items.map(({ id, vaccine, dose, givenOn, nextDueOn }) => (
        <Row
          key={id}
          sentences
          icon="medical"
          hue="sky"
          title={dotted(vaccine, dose)}
          detail={dotted(
            `Given ${formatDate(givenOn)}`,
            nextDueOn && inOnePiece(`next due ${formatDate(nextDueOn)}`),
          )}
          note={nextDueOn && nextDueOn.slice(0, 10) < today && <Pill tone="caution" label="Overdue" />}
        />
      ))}
    </Section>
  );
}

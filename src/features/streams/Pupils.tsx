/*
 * Lists the pupils of a cohort, sorted by what is still to be done for them, with their standing,
 * their wishes and a pill for the outcome. Pressing a row hands the whole preference back to the
 * caller. Pupils who are already assigned cannot be pressed, so a decision is not started twice
 * from here.
 */
import type { StreamCohort, StreamPreference } from '@/client/endpoints/streams';
import { streamLabel } from '@/domain/streams';
import { LongList } from '@/ui/LongList';
import { asNumber } from '@/ui/numbers';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

/**
 * A status that is not listed gives an undefined tone, which the type makes plain to whoever reads
 * it.
 */
const TONES: { readonly [status: string]: Tone | undefined } = {
  SUBMITTED: 'accent',
  UNDER_REVIEW: 'caution',
  ASSIGNED: 'positive',
};

/** Who waits for the school comes first. */
const ORDER: readonly string[] = ['SUBMITTED', 'NOT_STARTED', 'ASSIGNED'];
/**
 * `indexOf` gives -1 for a status outside `ORDER`, which would sort it to the very top. It gets 3
 * instead and lands behind ASSIGNED, as UNDER_REVIEW does.
 */
const rankOf = ({ status }: StreamPreference) => {
  const place = ORDER.indexOf(status);
  return place < 0 ? ORDER.length : place;
};

type PupilsProps = {
  preferences: readonly StreamPreference[];
  streams: StreamCohort['streams'];
  onPress: (preference: StreamPreference) => void;
};

export function Pupils({ preferences, streams, onPress }: PupilsProps) {
  // Sorted as a copy, because `sort` works in place and the list belongs to the caller. The sort
  // is stable, so pupils of equal rank keep the order they came in.
  const ordered = [...preferences].sort((a, b) => rankOf(a) - rankOf(b));
  return (
    <Section title={`${preferences.length} pupils`} footer="Waiting first, then those who have not answered.">
      <LongList items={ordered}>
        {preference => {
          // Once a stream is assigned, its label takes the place of the status in the pill, while
          // the colour still follows the status.
          const { studentName, status, assignedStream } = preference;
          return (
            <PersonRow
              name={studentName}
              detail={`${standingOf(preference)}\n${wishOf(preference)}`}
              pill={
                <Pill
                  label={assignedStream ? streamLabel(streams, assignedStream) : humanise(status)}
                  tone={TONES[status]}
                />
              }
              onPress={status === 'ASSIGNED' ? undefined : () => onPress(preference)}
            />
          );
        }}
      </LongList>
    </Section>
  );
}

/**
 * Parts that are missing leave no stray dot behind. An average of 78.46 shows as "78.5%"; null is
 * left out, but zero is not.
 */
const standingOf = ({ studentNumber, currentSection, averagePercent }: StreamPreference) =>
  [
    studentNumber,
    ...(currentSection ? [currentSection] : []),
    ...(averagePercent === null ? [] : [`${asNumber(averagePercent).toFixed(1)}%`]),
  ].join(' · ');

/**
 * A second choice is mentioned only after a first.
 */
function wishOf({ firstChoiceLabel, secondChoiceLabel, intendedField }: StreamPreference) {
  const choice = firstChoiceLabel
    ? `Asked for ${firstChoiceLabel}${secondChoiceLabel ? `, then ${secondChoiceLabel}` : ''}`
    : 'Has not chosen';
  return intendedField ? `${choice} · hoping to ${intendedField}` : choice;
}

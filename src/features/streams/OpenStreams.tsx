/*
 * Collects a deadline, optional limits for the streams and optional guidance, then opens the
 * choice for one year group from today on. The streams on offer are read first, to draw a field of
 * places for each; the deadline alone is enough to submit, even before they arrive. Whether the
 * opening took effect can also be read back from the cohort, in the same shape that the closing
 * message uses.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { streams } from '@/client/endpoints/streams';
import { localDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';

/**
 * Both ids are fixed by the caller. Together they name the cohort that is opened here and looked
 * up again afterwards.
 */
type OpenStreamsProps = { academicYearId: string; gradeLevelId: string; onClose: () => void };

/** Invites a year group to choose its streams until a day. */
export function OpenStreams({ academicYearId, gradeLevelId, onClose }: OpenStreamsProps) {
  // Null until a day is picked. The button is disabled for as long, and its handler tests again so
  // that a string is certain to be sent.
  const [closesOn, setClosesOn] = useState<string | null>(null);
  /** By stream, as typed. */
  const [places, setPlaces] = useState<Record<string, string>>({});
  // Sent trimmed, and left out of the request altogether when nothing but spaces remains.
  const [typed, setGuidance] = useState('');
  const offered = useQuery({ queryKey: ['streams', 'offered'], queryFn: streams.offered });

  // A stream whose field was emptied again still has an entry in `places`, so blanks are dropped
  // here. "40" for one stream and " " for another leave one limit, and the second stream goes
  // without. A typed "0" is text like any other and stays in as a limit.
  const limits = Object.entries(places).filter(([, text]) => text.trim());
  const guidance = typed.trim();
  const open = useChange(streams.open, {
    touches: [['streams']],
    // Rebuilds the result from the cohort: a window that is open counts as opened, and the pupils
    // listed in it as invited. In any other state it yields a falsy value, not a result.
    lookUp: async () => {
      const { window, items } = await streams.cohort(academicYearId, gradeLevelId);
      return window?.status === 'OPEN' && { invited: items.length, window };
    },
    // Takes the deadline from the window in the answer, not from the field, so the message shows
    // what was recorded.
    done: ({ invited, window }) => [
      'Opened',
      `${invited} pupils can now choose, until ${formatDate(window.closesOn)}.`,
    ],
    failed: 'Not opened',
    onDone: onClose,
  });

  return (
    <Sheet
      onClose={onClose}
      title="Ask a year group to choose"
      subtitle="Every pupil is invited, so you can see who has not answered."
      footer={
        <Button
          label="Open it"
          disabled={!closesOn}
          busy={open.busy}
          onPress={() =>
            closesOn &&
            open.run({
              academicYearId,
              gradeLevelId,
              opensOn: localDate(),
              closesOn,
              ...(limits.length && {
                capacities: Object.fromEntries(limits.map(([code, text]) => [code, readCount(text)])),
              }),
              ...(guidance && { guidance }),
            })
          }
        />
      }
    >
      <DateField
        required
        label="Deadline"
        hint="Pupils can change their answer until this day."
        minimum={localDate()}
        value={closesOn}
        onChange={setClosesOn}
      />
      {!!offered.data?.streams.length && (
        <>
          <Text variant="headline" role="heading">
            Places in each stream
          </Text>
          <Text variant="footnote" tone="secondary">
            Leave empty for no limit. Where a stream fills up, pupils fall back on their second choice.
          </Text>
        </>
      )}
      {offered.data?.streams.map(({ code, label }) => (
        <Field
          key={code}
          label={label}
          figure="count"
          maxLength={4}
          value={places[code] ?? ''}
          onChangeText={text => setPlaces(now => ({ ...now, [code]: text }))}
        />
      ))}
      <Field
        label="What to tell them"
        hint="Shown at the top of the pupil's form."
        placeholder="Talk to your form tutor before you choose."
        multiline
        maxLength={2000}
        value={typed}
        onChangeText={setGuidance}
      />
    </Sheet>
  );
}

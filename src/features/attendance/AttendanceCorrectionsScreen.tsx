/*
 * Shows requests to change marks in submitted registers, filtered by their status, and lets an
 * approver accept or refuse them. The filter picks the query, the query fills the cards, and a
 * button on a card opens a sheet with that request and the chosen decision. The sheet asks for a
 * reason, and only its confirmation sends the review. Until then nothing has left the screen, so
 * closing the sheet leaves the request undecided.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { attendance } from '@/client/endpoints/attendance';
import {
  CorrectionCard,
  type AttendanceCorrection,
  type Decision,
} from '@/features/attendance/CorrectionCard';
import { correctionsQuery } from '@/features/attendance/queries';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { LongList } from '@/ui/LongList';
import { nameOf } from '@/ui/names';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';

const FILTERS = [
  { value: 'PENDING', label: 'Waiting' },
  { value: 'APPROVED', label: 'Approved' },
  { value: 'REJECTED', label: 'Refused' },
  { value: '', label: 'All' },
] as const;

/**
 * Keyed by the two values of `Decision`, so one lookup gives both the wording of the sheet and the
 * message afterwards. `words` is spread straight into `ReasonSheet`, which means its keys have to
 * match the props of that component. A further decision would need its own entry here.
 */
const STEPS = {
  APPROVED: {
    words: {
      title: 'Approve this correction',
      description:
        'The mark will change, the register’s totals will be adjusted, and the change will be recorded as a correction rather than as an original mark.',
      confirmLabel: 'Approve',
    },
    done: ['Approved', 'The mark has been changed and the register’s totals adjusted.'],
  },
  REJECTED: {
    words: {
      title: 'Refuse this correction',
      description: 'The mark stays as it is. Say why, so the person who asked knows what to do next.',
      confirmLabel: 'Refuse',
    },
    done: ['Refused', 'The mark is unchanged. The person who asked has been told.'],
  },
} as const;

/** What people have asked to have corrected in submitted registers, for somebody else to decide. */
export function AttendanceCorrectionsScreen() {
  const decides = useCan()('attendance:approve', 'FULL');
  // Needed to recognise the reader's own requests: where `requestedById` equals this id, the card
  // offers no buttons, even to somebody who may approve.
  const { user } = useSignedIn().snapshot;
  const [filter, setFilter] = useState<(typeof FILTERS)[number]['value']>('PENDING');
  // The sheet is handed the correction itself rather than a position in the list, so its pupil and
  // id do not depend on which items the current filter holds.
  const deciding = useSheet<{ correction: AttendanceCorrection; decision: Decision }>();

  const corrections = useQuery(correctionsQuery(filter));
  // The decision travels in the body and the reason as a separate argument. The three values come
  // in as one object because the look-up and the closing message need the id or the decision
  // again.
  const review = useChange(
    ({ id, decision, reason }: { id: string; decision: Decision; reason: string }) =>
      attendance.reviewCorrection(id, { decision }, reason),
    {
      touches: [['attendance'], ['approvals'], ['me', 'worklist']],
      // Reads the list for the decided status, not the one on screen. An approved request is
      // sought among the APPROVED ones, and finding its id there shows that the decision was taken
      // in. Calling `queryFn` directly fetches the list anew instead of answering from what the
      // query has cached.
      lookUp: async ({ id, decision }) =>
        (await correctionsQuery(decision).queryFn()).items.find(correction => correction.id === id),
      about: ({ id }) => id,
      waits: true,
      // A function rather than a fixed text, since one change serves both outcomes and the message
      // has to match the decision that was sent.
      done: (_, { decision }) => STEPS[decision].done,
    },
  );

  return (
    <>
      <Screen title="Corrections" shows={[corrections]} gap="lg">
        <Text variant="subhead" tone="secondary">
          A submitted mark changes only when somebody other than the person who asked agrees.
        </Text>
        <Segmented options={FILTERS} value={filter} onChange={setFilter} />
        <Reading
          of={corrections}
          empty={{
            icon: 'check',
            title: 'Nothing waiting',
            detail: 'Correction requests appear here as teachers raise them.',
          }}
        >
          {({ items }) => (
            <>
              <Text variant="footnote" tone="secondary">
                {`${plural(items.length, 'request')} · every decision is recorded with its reason.`}
              </Text>
              <LongList items={items}>
                {correction => (
                  <View style={{ paddingBottom: space.md }}>
                    <CorrectionCard
                      correction={correction}
                      decides={decides}
                      isOwn={correction.requestedById === user.id}
                      onDecide={(correction, decision) => deciding.open({ correction, decision })}
                    />
                  </View>
                )}
              </LongList>
            </>
          )}
        </Reading>
      </Screen>
      {deciding.show(({ correction: { id, record }, decision }, close) => (
        <ReasonSheet
          {...STEPS[decision].words}
          about={nameOf(record.student)}
          onClose={close}
          destructive={decision === 'REJECTED'}
          onConfirm={reason => review.send({ id, decision, reason })}
        />
      ))}
    </>
  );
}

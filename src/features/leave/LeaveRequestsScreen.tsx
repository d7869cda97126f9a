/*
 * Lists leave requests by status and lets those with full staff:update rights answer them. The
 * chosen chip is part of the query key, so switching it reads another list. A card's button hands
 * the request and the answer to one shared decision sheet, which sends them. Adding a kind of
 * leave hangs on a different right, staff:create, so a person may have one ability without the
 * other. The yearly set-up button comes with the right to decide and works from the school years,
 * not from the requests.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hr, type LeaveRequest } from '@/client/endpoints/hr';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { ChipPick } from '@/ui/Chip';
import { Fab } from '@/ui/Fab';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { useYears } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { DecideLeaveSheet, type Decision } from './DecideLeaveSheet';
import { isWaiting, kindOf, leaveYears, nameOf, spanOf, standingOf } from './leave';
import { LeaveKindSheet } from './LeaveKindSheet';

/**
 * Shared by the filter, the starting state and the empty title, so that the three agree on what
 * waiting means.
 */
const WAITING = 'REQUESTED';
/**
 * The const assertion keeps each status as a literal, and the state type below is built from those
 * literals. A status added here becomes a permitted filter with no other edit. The empty status
 * stands for no filter, and CANCELLED is shown to people as "Withdrawn".
 */
const FILTERS = [
  { status: WAITING, label: 'Waiting' },
  { status: 'APPROVED', label: 'Approved' },
  { status: 'REFUSED', label: 'Refused' },
  { status: 'CANCELLED', label: 'Withdrawn' },
  { status: '', label: 'All' },
] as const;

/** The time off that people have asked for. */
export function LeaveRequestsScreen() {
  const can = useCan();
  // Governs the intro text, the set-up button and whether cards receive onDecide. Without it the
  // screen is read-only for requests.
  const mayDecide = can('staff:update', 'FULL');
  const [status, setStatus] = useState<(typeof FILTERS)[number]['status']>(WAITING);
  // The status in the key gives each filter its own cache entry. The key starts with "hr", the
  // prefix that both sheets name in their touches.
  const list = useQuery({
    queryKey: ['hr', 'leave', 'office', status],
    // The empty status of "All" is falsy, so no parameters are passed, instead of a filter on an
    // empty status.
    queryFn: () => hr.leaveRequests<{ items: LeaveRequest[] }>(status ? { status } : undefined),
  });
  // The sheet carries its request and answer as one value, so a single sheet serves all the cards
  // and both buttons.
  const deciding = useSheet<Decision>();
  const addingKind = useSheet();

  return (
    <>
      <Screen title="Leave requests" shows={[list]} gap="lg">
        <Text variant="footnote" tone="secondary">
          {mayDecide
            ? 'Approving takes the days from their balance and tells them.'
            : 'Time off asked for in your department. The school office decides them.'}
        </Text>
        {mayDecide && <SetUpYear />}
        <ChipPick
          options={FILTERS.map(filter => ({ value: filter.status, label: filter.label }))}
          value={status}
          onChange={setStatus}
        />
        <Reading
          of={list}
          empty={{
            icon: 'calendar',
            title: status === WAITING ? 'Nothing waiting' : 'None',
            detail: 'A request appears here as soon as somebody asks for time off from “My leave”.',
          }}
        >
          {({ items }) => (
            <LongList items={items}>
              {request => (
                <RequestCard
                  request={request}
                  onDecide={mayDecide ? answer => deciding.open({ request, answer }) : undefined}
                />
              )}
            </LongList>
          )}
        </Reading>
      </Screen>
      {can('staff:create', 'FULL') && <Fab label="Add a kind of leave" onPress={addingKind.open} />}

      {deciding.show((decision, close) => (
        <DecideLeaveSheet decision={decision} onClose={close} />
      ))}
      {addingKind.show((_, close) => (
        <LeaveKindSheet onClose={close} />
      ))}
    </>
  );
}

/** Gives everybody their days of leave for the present year. */
function SetUpYear() {
  const years = useYears();
  // Until the years have loaded the list is empty, which gives undefined, just as a school without
  // an active year does.
  const found = leaveYears(years.data?.items ?? []);
  const label = found?.active.label;
  // The years come in as an argument, so the call works with a pair already known to exist. A
  // first year has no previous one, and its id is then passed as undefined, with nothing named to
  // carry over from.
  const setUp = useChange(
    ({ active, previous }: NonNullable<typeof found>) =>
      hr.openLeaveYear<{ created: number; staff: number; types: number }>(active.id, previous?.id),
    {
      // A run that creates nothing still counts as done. With created 0, staff 12 and types 3 it
      // reads "Already set up", then "12 people, 3 kinds of leave".
      done: ({ created, staff, types }) => [
        created > 0 ? `${created} balances set up` : 'Already set up',
        `${staff} people, ${types} kinds of leave for ${label}.`,
      ],
      failed: 'Not set up',
    },
  );
  // Must stay below the hooks, since React needs the same hooks to run in the same order on every
  // render.
  if (!found) return null;
  return (
    <Button
      variant="tinted"
      icon="calendar"
      label={`Set up ${label} leave`}
      busy={setUp.busy}
      onPress={() => setUp.run(found)}
    />
  );
}

/**
 * Leaving out onDecide makes the card read-only.
 */
type RequestCardProps = { request: LeaveRequest; onDecide?: (answer: Decision['answer']) => void };

/**
 * Buttons need both a handler and a request that is still waiting, so under "All" an answered
 * request shows its status and note but no buttons.
 */
function RequestCard({ request, onDecide }: RequestCardProps) {
  const { staff, reason, decisionNote } = request;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Text variant="headline" style={styles.name}>
          {nameOf(request)}
        </Text>
        <Pill {...standingOf(request)} />
      </View>
      <Text variant="subhead" tone="secondary">
        {dotted(staff.jobTitle, kindOf(request))}
      </Text>
      <Text variant="subhead">{spanOf(request)}</Text>
      <Text variant="subhead">{reason}</Text>
      {!!decisionNote && (
        <Text variant="footnote" tone="secondary">
          {`Note: ${decisionNote}`}
        </Text>
      )}
      {onDecide && isWaiting(request) && (
        <ButtonPair>
          <Button compact variant="outline" label="Refuse" onPress={() => onDecide('REFUSED')} />
          <Button compact label="Approve" onPress={() => onDecide('APPROVED')} />
        </ButtonPair>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: space.md },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  name: { flex: 1 },
});

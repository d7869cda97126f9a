/*
 * Shows the signed-in person's leave requests and lets them ask for more or withdraw one that is
 * waiting. The staff record is read first, and its id switches on the requests query, the button
 * and the sheet. A person without a record gets an explanation instead of an error. Within the
 * list, banners sum up what is waiting and what is unpaid, and a long press withdraws a waiting
 * request.
 */
import { useQuery } from '@tanstack/react-query';
import { hr, type LeaveRequest, type StaffMember } from '@/client/endpoints/hr';
import { ApiError } from '@/client/http';
import { Banner } from '@/ui/Banner';
import { Fab } from '@/ui/Fab';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { standsIn } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { AskLeaveSheet } from './AskLeaveSheet';
import { isUnpaid, isWaiting, kindOf, spanOf, standingOf, unpaidDays } from './leave';
import { ownLeaveQuery } from './queries';

/** Null without a staff record. A school that gives no answer has not said that there is none. */
async function ownRecord(): Promise<StaffMember | null> {
  try {
    // An undefined answer becomes null because TanStack Query does not accept undefined as data;
    // null is a valid result meaning no record.
    return (await hr.me<StaffMember | null>()) ?? null;
  } catch (failure) {
    // Only these two statuses are read as "no record". A 500 or a lost connection is thrown on, so
    // the query fails and the person is not told that their record is missing.
    if (failure instanceof ApiError && [403, 404].includes(failure.statusCode)) return null;
    throw failure;
  }
}

/** The signed-in person's own time off. */
export function MyLeaveScreen() {
  const me = useQuery({ queryKey: ['hr', 'me'], queryFn: ownRecord });
  const staffId = me.data?.id;
  // Stays idle until the record supplies an id. With no record it never runs, and the screen shows
  // the "No staff record" view instead.
  const requests = useQuery({ ...ownLeaveQuery(staffId), enabled: !!staffId });
  // The id travels with the opened sheet, so the sheet gets a definite string although staffId
  // itself may be undefined.
  const asking = useSheet<string>();

  return (
    <>
      <Screen title="My leave" shows={[me, requests]} gap="lg">
        <Reading of={me} loading={<StateView loading />}>
          {record =>
            record ? (
              <>
                <Text variant="footnote" tone="secondary">
                  {`${record.jobTitle} · ${record.employeeNumber}`}
                </Text>
                <Reading
                  of={requests}
                  empty={{
                    icon: 'calendar',
                    title: 'Nothing booked',
                    detail:
                      'Ask for leave and it goes to whoever decides. Your balance only moves once it is approved.',
                  }}
                >
                  {({ items }) => <Requests items={items} />}
                </Reading>
              </>
            ) : (
              <StateView
                icon="person"
                title="No staff record"
                detail="Leave is booked against a staff record, and yours has not been set up yet. The school office can add it."
              />
            )
          }
        </Reading>
      </Screen>
      {staffId && <Fab label="Ask for leave" onPress={() => asking.open(staffId)} />}
      {asking.show((id, close) => (
        <AskLeaveSheet staffId={id} onClose={close} />
      ))}
    </>
  );
}

/**
 * Rendered only once the requests have been read, so the items are always a real list here.
 */
function Requests({ items }: { items: LeaveRequest[] }) {
  // A withdrawn request keeps its id and changes status, so the look-up tests both. The id alone
  // would also match a request that is still waiting. The touched key is a prefix of this person's
  // list and of the office lists, which show the same request.
  const withdraw = useChange((id: string) => hr.cancelLeave(id), {
    touches: [['hr', 'leave']],
    lookUp: standsIn(ownLeaveQuery(), (now, id) => now.id === id && now.status === 'CANCELLED'),
    done: 'Withdrawn.',
    failed: 'Not withdrawn',
    // Until the list is read again, it still offers the step.
    waits: true,
  });
  // Drives both the banner and the long-press hint, so neither appears when no row offers the
  // withdrawal.
  const waiting = items.filter(isWaiting).length;
  // Counts days, not requests: approved unpaid requests of "1.00" and "0.50" give 1.5. Paid and
  // waiting ones add nothing.
  const unpaid = unpaidDays(items);
  return (
    <>
      {waiting > 0 && (
        <Banner
          title={`${plural(waiting, 'request')} waiting on a decision`}
          detail="You can withdraw one until it has been answered."
        />
      )}
      {unpaid > 0 && (
        <Banner
          tone="caution"
          title={`${plural(unpaid, 'approved day')} of unpaid leave`}
          detail="These are pro-rated out of the month they fall in when payroll runs."
        />
      )}
      <Section
        title="Requests"
        footer={waiting > 0 ? 'Press and hold a waiting request to withdraw it.' : undefined}
      >
        <LongList items={items}>
          {request => (
            <Row
              icon="calendar"
              hue={isUnpaid(request) ? 'amber' : 'sky'}
              title={kindOf(request)}
              sentences
              detail={dotted(spanOf(request), request.decisionNote)}
              accessory={<Pill {...standingOf(request)} />}
              onLongPress={isWaiting(request) ? () => withdraw.run(request.id) : undefined}
            />
          )}
        </LongList>
      </Section>
    </>
  );
}

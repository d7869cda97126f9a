/*
 * Shows the sheet on which a member of staff asks for leave and sends the request. The kinds of
 * leave come from a query, and the chosen kind and the end date are worked out on each render from
 * what was picked, with a fallback until something is. The same list of kinds is used again on
 * sending, to recognise a request that is already there.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { hr } from '@/client/endpoints/hr';
import { utcDate } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Reading } from '@/ui/Reading';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { dotted } from '@/ui/words';
import type { LeaveType } from './leave';
import { leaveTypesQuery, ownLeaveQuery } from './queries';

/**
 * A yearly allowance of 0 is not mentioned, and neither is paid leave; a paid kind without an
 * allowance passes on nothing but false values.
 */
const describe = ({ daysPerYear, isPaid }: LeaveType) =>
  dotted(daysPerYear > 0 && `${daysPerYear} days a year`, !isPaid && 'unpaid');

type AskLeaveSheetProps = { staffId: string; onClose: () => void };

export function AskLeaveSheet({ staffId, onClose }: AskLeaveSheetProps) {
  const types = useQuery(leaveTypesQuery);
  const [picked, setPicked] = useState('');
  const [startsOn, setStartsOn] = useState(() => utcDate());
  // Most ask for one day: the end follows the beginning until somebody picks it.
  const [pickedEnd, setPickedEnd] = useState<string>();
  // With nothing picked, moving the start from the 3rd to the 5th moves the end to the 5th too.
  // Once an end has been picked it stays put, so a later start can overtake it.
  const endsOn = pickedEnd ?? startsOn;
  const [reason, setReason] = useState('');
  const kinds = types.data?.items ?? [];
  // Until something is picked, the first kind counts as chosen, and the same goes if the picked
  // one is no longer in the list. With no kinds read yet this is undefined, which keeps the button
  // disabled.
  const kind = kinds.find(({ id }) => id === picked) ?? kinds[0];
  // Days written as year, month and day sort as text in the order of the calendar, so a plain
  // comparison will do. Equal days are fine: that is leave for one day.
  const endsEarly = endsOn < startsOn;

  const send = useSave({
    list: ownLeaveQuery(staffId),
    body: (typeId: string) => ({ typeId, startsOn, endsOn, reason }),
    add: hr.requestLeave,
    // The type of a listed request is matched by name, so the id that was sent is first looked up
    // among the kinds. The dates are cut to their first ten characters, which drops any time of
    // day. The reason is not compared: the same kind and days with other words still count as the
    // same request.
    isIt: ({ type, ...request }, sent) =>
      // Who has withdrawn a request may ask anew.
      request.status !== 'CANCELLED' &&
      kinds.some(({ id, name }) => id === sent.typeId && name === type.name) &&
      request.startsOn.slice(0, 10) === sent.startsOn &&
      request.endsOn.slice(0, 10) === sent.endsOn,
    touches: [['hr', 'leave']],
    done: ['Sent', 'You will hear back once somebody has decided.'],
    failed: 'Not sent',
    onDone: onClose,
  });

  // The button needs a kind, a reason of three characters without the outer spaces, and an end
  // that is not before the start. The minimum on the end field does not cover a start moved later,
  // hence the separate check.
  return (
    <Sheet
      onClose={onClose}
      title="Ask for leave"
      footer={
        <Button
          label="Send the request"
          disabled={!kind || reason.trim().length < 3 || endsEarly}
          busy={send.busy}
          onPress={() => kind && send.run(kind.id)}
        />
      }
    >
      {kind?.isPaid === false && (
        <Banner
          tone="caution"
          title={`${kind.name} is unpaid`}
          detail="Days approved under it are taken out of that month’s pay."
        />
      )}
      <Reading of={types} loading={1} inForm>
        {({ items }) => (
          <SelectField
            label="Kind of leave"
            options={items.map(type => ({ value: type.id, label: type.name, detail: describe(type) }))}
            value={kind?.id}
            onChange={setPicked}
          />
        )}
      </Reading>
      <DateField label="From" value={startsOn} onChange={day => day && setStartsOn(day)} />
      <DateField
        label="To"
        value={endsOn}
        minimum={startsOn}
        problem={endsEarly ? 'Leave cannot end before it starts.' : undefined}
        onChange={day => day && setPickedEnd(day)}
      />
      <Field
        label="Why"
        required
        atLeast={3}
        multiline
        maxLength={2000}
        value={reason}
        onChangeText={setReason}
      />
    </Sheet>
  );
}

/*
 * Requests leave for a boarder to be away between two days. The form keeps the house, child, kind,
 * dates and reason, and pressing the button passes the child's id to `request.run`, which builds
 * the pass from it. The house is not part of the pass itself but says where the request is sent. A
 * return before the departure blocks the request and is explained at the field.
 */
import { useState } from 'react';
import { wellbeing, type Hostel } from '@/client/endpoints/wellbeing';
import { utcDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { optionsOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { StudentPick, type PickedStudent } from '@/ui/StudentPick';
import { useSave } from '@/ui/useSave';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { passesQuery } from './boarding';

const KINDS = [
  { value: 'WEEKEND', label: 'Weekend' },
  { value: 'HOLIDAY', label: 'Holiday' },
  { value: 'MEDICAL', label: 'Medical' },
  { value: 'FAMILY', label: 'Family' },
  { value: 'OTHER', label: 'Something else' },
] as const;

export function OutPassSheet({ houses, onClose }: { houses: readonly Hostel[]; onClose: () => void }) {
  // Starts on the first house. With no houses it is '', which keeps the button disabled.
  const [houseId, setHouseId] = useState(houses[0]?.id ?? '');
  const [pupil, setPupil] = useState<PickedStudent | null>(null);
  const [kind, setKind] = useState<(typeof KINDS)[number]['value']>('WEEKEND');
  const [collectedBy, setCollectedBy] = useState('');
  const [leavesOn, setLeavesOn] = useState(() => utcDate());
  // Starts as the day of leaving, making a same-day pass the default. Only the first value is
  // shared; afterwards the two dates change separately.
  const [returnsOn, setReturnsOn] = useState(leavesOn);
  const [reason, setReason] = useState('');
  // Needed although the return field has a minimum: moving the departure later does not move the
  // return. With both on the 5th, setting the departure to the 8th makes this true until the
  // return is changed as well.
  const isBackBefore = returnsOn < leavesOn;

  const request = useSave({
    list: passesQuery,
    // An empty collector becomes undefined. The reason is sent as typed, though the button
    // measures its trimmed length.
    body: (studentId: string) => ({
      ...{ studentId, kind, reason, leavesOn, returnsOn },
      collectedBy: collectedBy || undefined,
    }),
    add: pass => wellbeing.requestLeave(houseId, pass),
    // Only the first ten characters of the listed date are compared, which drops any time after
    // the day so that it can equal the plain day that was sent. Child and departure day decide the
    // match; the return and kind are not looked at.
    isIt: (pass, sent) => pass.student.id === sent.studentId && pass.leavesOn.slice(0, 10) === sent.leavesOn,
    about: sent => sent.studentId,
    touches: [['wellbeing']],
    done: ['Requested', 'Somebody senior approves it before the child leaves.'],
    failed: 'Not requested',
    onDone: onClose,
  });
  // The button waits for a child, a house, a reason of three characters after trimming, and dates
  // in order. Clearing either date is ignored, so both always hold a day.
  return (
    <Sheet
      onClose={onClose}
      title="Request an out pass"
      footer={
        <>
          <StillMissing fields={missingOf({ 'Which boarder': pupil?.id, Why: reason })} />
          <Button
            label="Request it"
            disabled={!pupil || !houseId || reason.trim().length < 3 || isBackBefore}
            busy={request.busy}
            onPress={() => pupil && request.run(pupil.id)}
          />
        </>
      }
    >
      <SelectField label="House" options={optionsOf(houses)} value={houseId} onChange={setHouseId} />
      <StudentPick required label="Which boarder" value={pupil} onChange={setPupil} />
      <SelectField label="Kind" options={KINDS} value={kind} onChange={setKind} />
      <Field
        label="Collected by"
        hint="Optional. Who is picking them up."
        maxLength={160}
        value={collectedBy}
        onChangeText={setCollectedBy}
      />
      <DateField label="Leaves" value={leavesOn} onChange={day => day && setLeavesOn(day)} />
      <DateField
        label="Back by"
        minimum={leavesOn}
        value={returnsOn}
        onChange={day => day && setReturnsOn(day)}
        problem={isBackBefore ? 'They cannot be back before they leave' : undefined}
      />
      <Field
        label="Why"
        required
        atLeast={3}
        multiline
        maxLength={1000}
        value={reason}
        onChangeText={setReason}
      />
    </Sheet>
  );
}

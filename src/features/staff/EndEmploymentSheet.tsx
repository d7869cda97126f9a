/*
 * Ends the employment of one member, with the way it ended, the last day and a reason. The first
 * two are state here; the reason is collected by the surrounding sheet and joined to them on
 * confirming.
 */
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { hr, type StaffMember } from '@/client/endpoints/hr';
import { utcDate } from '@/device/clock';
import { DateField } from '@/ui/DateField';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { SelectField } from '@/ui/SelectField';
import { useChange } from '@/ui/useChange';
import { hasEnded, nameOf, WAYS_TO_END } from './staff';

type EndEmploymentSheetProps = { member: StaffMember; onClose: () => void };

export function EndEmploymentSheet({ member, onClose }: EndEmploymentSheetProps) {
  const [status, setStatus] = useState<Form<'endEmployment'>['status']>('RESIGNED');
  // Passed as a function, so the clock is read once, when the sheet opens, and not at each render.
  const [leftOn, setLeftOn] = useState(() => utcDate());
  const end = useChange((sent: Form<'endEmployment'>) => hr.endEmployment(member.id, sent), {
    touches: [['hr']],
    // Settles whether the change went through by reading the record again: the record itself if
    // the employment has ended, `false` if not.
    lookUp: async () => {
      const now = await hr.member<StaffMember>(member.id);
      return hasEnded(now) && now;
    },
    done: 'Employment ended.',
  });
  // A cleared date is ignored, so `leftOn` always holds a day to send.
  return (
    <ReasonSheet
      onClose={onClose}
      title={`End ${nameOf(member)}'s employment`}
      description="Their record is kept, they leave the staff list, and they come off the next payroll run."
      confirmLabel="End employment"
      destructive
      onConfirm={reason => end.send({ status, leftOn, reason })}
    >
      <SelectField label="How it ended" options={WAYS_TO_END} value={status} onChange={setStatus} />
      <DateField label="Last day" value={leftOn} onChange={day => day && setLeftOn(day)} />
    </ReasonSheet>
  );
}

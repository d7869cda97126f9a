/*
 * Lets somebody pick the member of staff who writes a syllabus, or nobody. The choice starts at
 * the present owner and is sent only on Save, and the sheet closes once that has succeeded.
 */
import { useState } from 'react';
import { learning, type Syllabus } from '@/client/endpoints/learning';
import { Button } from '@/ui/Button';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { useStaff } from '@/ui/useStaff';

const NOBODY = { value: '', label: 'Nobody' };

export function AppointSheet({ syllabus, onClose }: { syllabus: Syllabus; onClose: () => void }) {
  const { id, ownerUserId, ownerName } = syllabus;
  const [chosen, setChosen] = useState(ownerUserId ?? '');
  const staff = useStaff().data ?? [];
  // While the staff list is loading, or when the owner is not in it, the owner is added as an
  // extra option below, so that the current choice still has a label. Without an owner nothing is
  // added.
  const isListed = !ownerUserId || staff.some(({ value }) => value === ownerUserId);
  const present = isListed ? [] : [{ value: ownerUserId, label: ownerName ?? 'Whoever writes it now' }];

  // The Nobody option goes out as null, which removes the appointment.
  const save = useChange(() => learning.appointCurriculumOwner(id, chosen || null), {
    writes: (now: Syllabus) => now.ownerUserId,
    touches: [['learning']],
    done: chosen ? ['Appointed', 'They can now write this syllabus.'] : 'Appointment removed',
    failed: 'Nothing changed',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title="Who prepares this subject"
      subtitle="One person writes the syllabus that every class in the year group reads. They do not have to teach it."
      footer={<Button label="Save" busy={save.busy} onPress={save.run} />}
    >
      <SelectField
        label="Member of staff"
        options={[NOBODY, ...present, ...staff]}
        value={chosen}
        onChange={setChosen}
      />
    </Sheet>
  );
}

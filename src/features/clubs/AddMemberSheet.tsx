/*
 * Enrols a single pupil in a club, in a school year that can be chosen. The button passes the
 * pupil and year to the save, which adds the role and the day before calling joinClub. A club
 * short of places gets a warning here, but the form does not block the request.
 */
import { useState } from 'react';
import { operations, type ClubRole } from '@/client/endpoints/operations';
import { utcDate } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { optionsOf } from '@/ui/lists';
import { useChosenYear } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { StudentPick, type PickedStudent } from '@/ui/StudentPick';
import { useSave } from '@/ui/useSave';
import { membersQuery, placesLine, ROLE_OPTIONS, touchedBy, type Club } from './club';

export function AddMemberSheet({ club, onClose }: { club: Club; onClose: () => void }) {
  const { id, name, placesLeft } = club;
  const [pupil, setPupil] = useState<PickedStudent | null>(null);
  const [role, setRole] = useState<ClubRole>('MEMBER');
  const { years, yearId, setYearId } = useChosenYear();
  const add = useSave({
    list: membersQuery(id),
    // Pupil and year arrive as arguments because the button has already checked them. The joining
    // day is read when the body is built, so a sheet left open overnight does not send
    // yesterday's.
    body: (chosen: { studentId: string; academicYearId: string }) => ({
      ...chosen,
      role,
      joinedOn: utcDate(),
    }),
    add: sent => operations.joinClub(id, sent),
    // Matches on the pupil alone; role and joining day are left out of the comparison.
    isIt: ({ student }, { studentId }) => student.id === studentId,
    about: ({ studentId }) => studentId,
    touches: touchedBy(id),
    done: 'Added',
    failed: 'Not added',
    onDone: onClose,
  });
  // The banner shows from 3 places down to 0. Null is tested first because null <= 3 is true in
  // JavaScript and would bring up the banner for a club without a figure.
  return (
    <Sheet
      onClose={onClose}
      title={`Add a member to ${name}`}
      footer={
        <Button
          label="Add them"
          disabled={!pupil || !yearId}
          busy={add.busy}
          onPress={() => pupil && add.run({ studentId: pupil.id, academicYearId: yearId })}
        />
      }
    >
      {placesLeft !== null && placesLeft <= 3 && (
        <Banner
          tone="caution"
          title={placesLine(placesLeft)}
          detail="The system refuses the one that would go over."
        />
      )}
      <StudentPick value={pupil} onChange={setPupil} />
      <SelectField label="Role" options={ROLE_OPTIONS} value={role} onChange={setRole} />
      <SelectField
        label="School year"
        options={optionsOf(years.data?.items)}
        value={yearId}
        onChange={setYearId}
      />
    </Sheet>
  );
}

/*
 * Enrols many pupils in a club with a single request. The roster supplies the ids, and the role,
 * the present school year and today's date apply to the whole group. Some pupils can be refused
 * while others get in, so the result is a batch outcome that counts successes and reports
 * refusals.
 */
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { operations, type ClubRole } from '@/client/endpoints/operations';
import { utcDate } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { forMany, outcomeIn, refusals, type BatchOutcome } from '@/ui/batch';
import { Button } from '@/ui/Button';
import { RosterPick } from '@/ui/RosterPick';
import { usePresentYear } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { membersQuery, placesLine, ROLE_OPTIONS, touchedBy, type Club } from './club';

/** Adds a class, or most of it, at once. */
export function AddGroupSheet({ club, onClose }: { club: Club; onClose: () => void }) {
  const { id, name, placesLeft, memberships } = club;
  // Taken once when the sheet opens, so the set of pupils marked unavailable stays the same object
  // and does not shift while staff are ticking names.
  const [members] = useState(() => new Set(memberships.map(({ student }) => student.id)));
  const [studentIds, setStudentIds] = useState<string[]>([]);
  const [role, setRole] = useState<ClubRole>('MEMBER');
  const { data: year } = usePresentYear();
  const add = useChange(
    forMany((sent: Form<'joinClubMany'>) => operations.joinClubMany<BatchOutcome>(id, sent)),
    {
      touches: touchedBy(id),
      // Calls the query's function directly to get the member list, then works out from it what
      // became of the ids that were sent.
      lookUp: async sent => outcomeIn(await membersQuery(id).queryFn(), sent.studentIds),
      done: outcome => [`${outcome.succeeded} added to ${name}`, refusals(outcome)],
      failed: 'Nobody was added',
      onDone: onClose,
    },
  );
  // The year may still be loading, so the button waits for it as well as for a ticked name. Too
  // many names do not block it: with 5 places left and 8 ticked the banner appears, and with
  // exactly 5 it does not. A null placesLeft never brings up the banner.
  return (
    <Sheet
      onClose={onClose}
      title={`Add a group to ${name}`}
      subtitle="Pick the class, then untick anybody who is not joining."
      footer={
        <Button
          label={studentIds.length ? `Add ${studentIds.length}` : 'Add'}
          disabled={!studentIds.length || !year}
          busy={add.busy}
          onPress={() => year && add.run({ studentIds, academicYearId: year.id, role, joinedOn: utcDate() })}
        />
      }
    >
      <SelectField label="Role" options={ROLE_OPTIONS} value={role} onChange={setRole} />
      {placesLeft !== null && studentIds.length > placesLeft && (
        <Banner
          tone="caution"
          title={placesLine(placesLeft)}
          detail="The ones that fit are added and the rest are named — the club is never overfilled."
        />
      )}
      <RosterPick value={studentIds} onChange={setStudentIds} unavailable={members} />
    </Sheet>
  );
}

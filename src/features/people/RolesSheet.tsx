/*
 * Edits the set of roles that somebody holds and asks for a reason before saving. The choice
 * starts from the roles on the account, RolePicker changes it, and the save sends the whole set
 * with the trimmed reason. Roles that the viewer can't grant have no row in the picker, so a
 * banner names them instead.
 */
import { useState } from 'react';
import { people } from '@/client/endpoints/people';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { useChange } from '@/ui/useChange';
import type { PersonAccount, RoleOptions } from './accounts';
import { RolePicker } from './RolePicker';
import { roleList } from './roles';

type RolesSheetProps = { person: PersonAccount; options: RoleOptions; onClose: () => void };

/** Changes what somebody may do. */
export function RolesSheet({ person, options, onClose }: RolesSheetProps) {
  // Read once, when the sheet opens; a later change to person doesn't reset what was chosen. Roles
  // without a row in the picker are in it, too.
  const [chosen, setChosen] = useState(person.roles);
  const [reason, setReason] = useState('');
  const why = reason.trim();
  // Which roles are out of reach is known only once the school has said which are not.
  const within = options.data?.items.map(({ role }) => role);
  // With PRINCIPAL and TEACHER held and only TEACHER on offer, this is PRINCIPAL. It stays empty
  // while the options load, so the banner doesn't name roles too early.
  const above = within ? person.roles.filter(role => !within.includes(role)) : [];
  // Sends the full list and not the difference, so a role left out of chosen is one to be taken
  // away.
  const save = useChange(() => people.setRoles<PersonAccount>(person.id, { roles: chosen, reason: why }), {
    writes: ({ roles }: PersonAccount) => roles,
    touches: [['people']],
    done: ({ fullName }) => `${fullName} updated`,
    failed: 'Could not change their roles',
    onDone: onClose,
  });
  // A reason of two letters, or one padded with spaces to three, counts as missing. So does an
  // empty choice of roles.
  const missing = missingOf({ 'Their job': chosen.join(), Why: why.length < 3 ? '' : why });
  return (
    <Sheet
      onClose={onClose}
      title={`What ${person.firstName} may do`}
      footer={
        <>
          <StillMissing fields={missing} />
          <Button label="Save" disabled={missing.length > 0} busy={save.busy} onPress={save.run} />
        </>
      }
    >
      {above.length > 0 && (
        <Banner
          title={`${person.firstName} also holds ${roleList(above)}`}
          detail="That is above your own level. Only somebody who could grant it can take it away."
        />
      )}
      <RolePicker options={options} chosen={chosen} onChange={setChosen} />
      <Field
        required
        label="Why"
        atLeast={3}
        hint="Kept on the record. A role change is asked about later."
        value={reason}
        onChangeText={setReason}
      />
    </Sheet>
  );
}

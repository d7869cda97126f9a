/*
 * Shows one account and offers the steps that its status and the viewer's rights allow. Sending
 * the invitation again and restoring the account run straight from their buttons; changing roles,
 * suspending and removing each open a further sheet on top. Suspending and restoring share one
 * change, setStatus. When one of those three further sheets closes, this one closes with it,
 * because the person it was given may be out of date by then. The sheet with an invitation link
 * closes alone.
 */
import { people } from '@/client/endpoints/people';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { readAccount, rolesOf, signInName, type PersonAccount, type RoleOptions } from './accounts';
import { InvitedSheet, type Invited } from './AddPersonSheet';
import { RolesSheet } from './RolesSheet';

/**
 * Covers the list, the roles and the searches by address, whose keys all begin with 'people'. It
 * stands outside the component, so both changes below share one array.
 */
const touches = [['people']];

/**
 * What setStatus sends. An account can also be PENDING or DISABLED, but only these two can be
 * asked for from here.
 */
type Standing = { status: 'ACTIVE' | 'SUSPENDED'; reason: string };
type PersonSheetProps = {
  person: PersonAccount;
  options: RoleOptions;
  onClose: () => void;
};

/** One account, and what can be done with it. */
export function PersonSheet({ person, options, onClose }: PersonSheetProps) {
  const can = useCan();
  // Needed for changing roles, suspending and restoring. Sending the invitation again asks for
  // user:create instead, and removing for user:delete.
  const mayEdit = can('user:update', 'FULL');
  // The status picks the button: ACTIVE offers "Suspend", SUSPENDED and DISABLED offer "Restore
  // the account", and PENDING offers neither.
  const { id, fullName, status } = person;
  // Takes readAccount because RolesSheet saves the whole set of roles: starting from an old copy
  // could undo a change made by somebody else.
  const changingRoles = useSheet<PersonAccount>(readAccount);
  const suspending = useSheet();
  const removing = useSheet();

  const invited = useSheet<Invited>();
  // Has two good outcomes. Without a token in the answer the link went by mail and a message says
  // so; with one, InvitedSheet opens to hand the link out.
  const invite = useChange(() => people.reinvite<Pick<Invited, 'invitationToken'> | undefined>(id), {
    // Gives no message when there is a token, since the sheet that opens already tells the
    // outcome.
    done: answer => (answer?.invitationToken ? undefined : 'Invitation sent again'),
    failed: 'Could not send the invitation',
    // The answer holds at most the token, so the person is added to make up a full Invited.
    onDone: answer => answer?.invitationToken && invited.open({ ...answer, person }),
  });
  // The restore button starts this with run, while the sheet for suspending hands its reason to
  // send.
  const setStatus = useChange((body: Standing) => people.setStatus<PersonAccount>(id, body), {
    touches,
    // Worded from the account that came back and not from what was asked for: SUSPENDED reads "is
    // now suspended".
    done: answer => `${answer.fullName} is now ${answer.status.toLowerCase()}`,
    failed: 'Could not change the account',
    onDone: onClose,
  });
  const remove = useChange((reason: string) => people.remove(id, reason), {
    touches,
    // True once the account is gone: readAccount then finds no match and gives undefined. This
    // tells whether a removal went through when its own answer can't.
    lookUp: async () => !(await readAccount(person)),
    done: `${fullName} no longer has an account`,
  });
  /** Whoever is done with a step, or goes back from it, is back at the list. */
  const closing = (close: () => void) => () => {
    // The step's own sheet closes first, then the one beneath it.
    close();
    onClose();
  };

  return (
    <Sheet onClose={onClose} title={fullName} subtitle={signInName(person)}>
      <Card>
        <Text>{dotted(rolesOf(person), person.branchName)}</Text>
        <Text variant="footnote" tone="secondary">
          {dotted(
            person.phone,
            person.lastLoginAt ? `Last signed in ${formatDate(person.lastLoginAt)}` : 'Has never signed in',
          )}
        </Text>
      </Card>
      {person.awaitingInvitation && (
        <Banner
          tone="caution"
          title="Invitation not yet followed"
          detail="Until they choose a password the account cannot be signed in to."
        />
      )}
      {person.awaitingInvitation && can('user:create', 'FULL') && (
        <Button
          variant="tinted"
          icon="mail"
          label="Send the invitation again"
          busy={invite.busy}
          onPress={invite.run}
        />
      )}
      {mayEdit && (
        <Button
          variant="tinted"
          icon="key"
          label="Change what they may do"
          onPress={() => changingRoles.open(person)}
        />
      )}
      {mayEdit && status === 'ACTIVE' && (
        <Button variant="outline" icon="lock" label="Suspend" onPress={suspending.open} />
      )}
      {mayEdit && ['SUSPENDED', 'DISABLED'].includes(status) && (
        <Button
          variant="tinted"
          icon="refresh"
          label="Restore the account"
          busy={setStatus.busy}
          onPress={() =>
            setStatus.run({ status: 'ACTIVE', reason: 'Account restored from the people screen' })
          }
        />
      )}
      {can('user:delete') && (
        <Button variant="destructive" icon="trash" label="Remove their account" onPress={removing.open} />
      )}

      {invited.show((answer, close) => (
        <InvitedSheet {...answer} onClose={close} />
      ))}
      {changingRoles.show((account, close) => (
        <RolesSheet person={account} options={options} onClose={closing(close)} />
      ))}
      {suspending.show((_, close) => (
        <ReasonSheet
          onClose={closing(close)}
          title={`Suspend ${fullName}`}
          description="They are signed out and cannot sign in until the account is restored. Nothing they did is lost."
          confirmLabel="Suspend"
          destructive
          onConfirm={reason => setStatus.send({ status: 'SUSPENDED', reason })}
        />
      ))}
      {removing.show((_, close) => (
        <ReasonSheet
          onClose={closing(close)}
          title={`Remove ${fullName}`}
          description="Their sign-in is closed for good. The record of what they did stays with the school."
          confirmLabel="Remove"
          destructive
          onConfirm={remove.send}
        />
      ))}
    </Sheet>
  );
}

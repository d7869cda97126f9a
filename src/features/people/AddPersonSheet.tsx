/*
 * Collects somebody's details and roles, sends them as an invitation and then reports what came of
 * it. The typed fields are trimmed into one person object, which serves as the request body, and
 * the save hook's callbacks work from it as sent. A reply that holds a person goes straight to
 * onInvited; an account found in the list instead is either written to again through inviteAgain
 * or only named in a toast. The second sheet shows what onInvited was given, so it needs an owner
 * that outlives the first, which closes before its result is passed on.
 */
import { useState } from 'react';
import { people } from '@/client/endpoints/people';
import { fieldProblems } from '@/client/fieldProblems';
import { WEB_URL } from '@/client/server';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { ReadButton } from '@/ui/ReadButton';
import { ShareButton } from '@/ui/ShareButton';
import { Sheet } from '@/ui/Sheet';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { accountsWith, type PersonAccount, type RoleOptions } from './accounts';
import { RolePicker } from './RolePicker';

/**
 * Both the reply to a new invitation and the props of InvitedSheet. Its person key is what tells
 * it from a bare PersonAccount in onDone below.
 */
export interface Invited {
  person: PersonAccount;
  /** Only where the school has nothing to send mail with. */
  invitationToken?: string | null;
}

/**
 * Ignores the case of letters but not spaces, so whatever was typed has to be trimmed first, as it
 * is in person.
 */
const isSameAddress = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();

type AddPersonSheetProps = {
  options: RoleOptions;
  onClose: () => void;
  /** The link is given only now. */
  onInvited: (invited: Invited) => void;
};

/** Invites somebody to the school. They choose their own password. */
export function AddPersonSheet({ options, onClose, onInvited }: AddPersonSheetProps) {
  const toast = useToast();
  const [firstName, setFirstName] = useState('');
  const [lastName, setLastName] = useState('');
  const [email, setEmail] = useState('');
  const [phone, setPhone] = useState('');
  // Holds role codes, not labels. RolePicker hands back a whole new array on each press.
  const [roles, setRoles] = useState<string[]>([]);

  // Built anew on each render from what is typed. A phone of nothing but spaces trims to an empty
  // text and becomes undefined, so it is left out of the JSON rather than sent as a blank number.
  const person = {
    firstName: firstName.trim(),
    lastName: lastName.trim(),
    email: email.trim(),
    phone: phone.trim() || undefined,
    roles,
  };
  const inviteAgain = useChange(
    ({ id }: PersonAccount) => people.reinvite<Pick<Invited, 'invitationToken'> | undefined>(id),
    {
      failed: 'Could not send the invitation',
      // The answer can be undefined, and spreading that adds nothing, so onInvited still gets its
      // person. That comes last, so the account that was written to stands whatever the answer
      // holds.
      onDone: (answer, invited) => onInvited({ ...answer, person: invited }),
    },
  );
  const invite = useSave({
    // Searches by the address that was sent, because the list on the screen may be filtered or may
    // stop before this account.
    list: sent => accountsWith(sent.email),
    body: () => person,
    add: people.create<Invited>,
    // The list is a search result, so being in it is not enough: the whole address has to match.
    isIt: (account, sent) => isSameAddress(account.email, sent.email),
    // Another name is another person; another address puts the first one right.
    about: sent => `${sent.firstName} ${sent.lastName}`,
    // Whoever works here is on the staff list, too.
    touches: [['people'], ['hr']],
    failed: 'Could not add them',
    // The answer is either a fresh Invited or an account that was already in the list, and the
    // branches below tell them apart. The order matters: only an Invited has a person key, and the
    // test for the address needs a PersonAccount.
    onDone: (answer, sent) => {
      onClose();
      if ('person' in answer) onInvited(answer);
      // Their link may have been lost with the answer.
      else if (isSameAddress(answer.email, sent.email)) inviteAgain.run(answer);
      // It was put right since: whoever reads the first address is not written to again.
      else toast.info('Invited already, at the first address', answer.email);
    },
  });

  const problems = fieldProblems(invite.failure);
  // An address without an @ is passed on as blank, so it is named as missing and the button stays
  // disabled. The roles are joined for the same reason: none chosen gives an empty text, while one
  // or more gives a filled one.
  const missing = missingOf({
    'First name': firstName,
    'Last name': lastName,
    Email: email.includes('@') ? email : '',
    'Their job': roles.join(),
  });
  return (
    <Sheet
      onClose={onClose}
      title="Add someone"
      subtitle="They are emailed an invitation and choose their own password."
      footer={
        <>
          <StillMissing fields={missing} />
          <Button
            label="Send the invitation"
            disabled={missing.length > 0}
            busy={invite.busy}
            onPress={invite.run}
          />
        </>
      }
    >
      <Field
        label="First name"
        required
        value={firstName}
        problem={problems.firstName}
        onChangeText={setFirstName}
      />
      <Field
        label="Last name"
        required
        value={lastName}
        problem={problems.lastName}
        onChangeText={setLastName}
      />
      <Field
        label="Email"
        required
        keyboardType="email-address"
        verbatim
        value={email}
        problem={problems.email}
        onChangeText={setEmail}
      />
      <Field
        label="Phone"
        hint="Optional."
        keyboardType="phone-pad"
        value={phone}
        problem={problems.phone}
        onChangeText={setPhone}
      />
      <RolePicker options={options} chosen={roles} onChange={setRoles} />
    </Sheet>
  );
}

type InvitedSheetProps = Invited & { onClose: () => void };

/** Says that somebody is invited, and hands out their link where it can't be mailed. */
export function InvitedSheet({ person, invitationToken, onClose }: InvitedSheetProps) {
  // Made even when there is no token, and would then end in "undefined" or "null". It may be shown
  // or shared only inside the check for invitationToken below.
  const link = `${WEB_URL}/accept-invitation?token=${invitationToken}`;
  return (
    <Sheet
      onClose={onClose}
      title={`${person.fullName} has been invited`}
      footer={<ReadButton label="Done" onPress={onClose} />}
    >
      <Text>
        They have been emailed a link to choose a password. Until they follow it the account cannot be signed
        in to.
      </Text>
      {invitationToken && (
        <Card>
          <Text variant="subhead" tone="secondary">
            There is no mail server here, so the link is here instead:
          </Text>
          <Text selectable>{link}</Text>
          <ShareButton label="Share the link" text={link} />
        </Card>
      )}
    </Sheet>
  );
}

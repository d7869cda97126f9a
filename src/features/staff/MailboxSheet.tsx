/*
 * Shows the school mailbox of one member and lets it be made, suspended, used again or deleted.
 * One query says whether there is a mailbox, whether an address is suggested and whether the
 * employment has ended; the sheet picks its view from that. Each change touches the same query, so
 * making or deleting a mailbox moves the sheet to its other view once the state is read again. The
 * changes also ask the server through that query function to learn whether they took effect.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { hr, type StaffMember } from '@/client/endpoints/hr';
import { sizeOf, type Mailbox } from '@/shell/account/mailbox';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { nameOf } from './staff';

/**
 * What the office sees of a mailbox beyond the fields of `Mailbox`.
 */
interface StaffMailbox extends Mailbox {
  createdAt: string;
  suspendedReason?: string | null;
}

interface Suggestion {
  localPart: string;
  domain: string;
  /** "OWN", or a domain of the platform. */
  domainKind: string;
}

interface MailboxState {
  mailbox: StaffMailbox | null;
  /** None where the school has no mail domain. */
  suggestion: Suggestion | null;
  /**
   * Matters with a mailbox as well as without: it warns about one still open and prevents a new
   * one.
   */
  employmentEnded: boolean;
}

/**
 * Key and request stand together so that the sheet, the `touches` and the look-ups below all speak
 * of the same state.
 */
const mailboxQuery = (id: string) => ({
  queryKey: ['hr', 'mailbox', id],
  queryFn: () => hr.mailbox<MailboxState>(id),
});

type MailboxSheetProps = { member: StaffMember; onClose: () => void };

/** The school mailbox of somebody who works here. Nobody but they ever knows its password. */
export function MailboxSheet({ member, onClose }: MailboxSheetProps) {
  const state = useQuery(mailboxQuery(member.id));
  return (
    <Sheet onClose={onClose} title="School email" subtitle={nameOf(member)}>
      <Reading of={state} loading={<StateView loading />}>
        {({ mailbox, suggestion, employmentEnded }) => {
          // Comes first, before the end of employment is looked at: somebody who has left may
          // still have a mailbox, and it must remain possible to suspend or delete it.
          if (mailbox) {
            return <InUse member={member} mailbox={mailbox} employmentEnded={employmentEnded} />;
          }
          // Stands before the suggestion, or somebody who has left would be offered a new mailbox
          // whenever the server suggests an address.
          if (employmentEnded) {
            return (
              <Banner
                tone="caution"
                title="Their employment has ended"
                detail="They cannot be given a mailbox."
              />
            );
          }
          if (suggestion) return <NewMailbox member={member} suggestion={suggestion} />;
          return (
            <StateView
              icon="mail"
              title="School email is not set up"
              detail="The platform has no mail domain for this school yet."
            />
          );
        }}
      </Reading>
    </Sheet>
  );
}

type InUseProps = { member: StaffMember; mailbox: StaffMailbox; employmentEnded: boolean };

function InUse({ member: { id }, mailbox, employmentEnded }: InUseProps) {
  const { address, status, createdAt, passwordSetAt, suspendedReason } = mailbox;
  // Chooses the pill and the button: Suspend for an active mailbox, "Use it again" for one in any
  // other status.
  const isActive = status === 'ACTIVE';
  const touches = [mailboxQuery(id).queryKey];
  const suspending = useSheet();
  const deleting = useSheet();
  // Makes the look-up for a wanted status. It calls the request directly and not the cache, which
  // may still hold the state from before the change.
  const mailboxIf = (wanted: Mailbox['status']) => async () => {
    const { mailbox: now } = await mailboxQuery(id).queryFn();
    // After a suspension, a mailbox found SUSPENDED is returned and counts as success; one still
    // ACTIVE gives `false`, and so does no mailbox at all, since undefined equals neither status.
    return now?.status === wanted && now;
  };
  // Started from the reason sheet, which passes the reason to `send`, as for deleting.
  const suspend = useChange((reason: string) => hr.suspendMailbox(id, reason), {
    touches,
    lookUp: mailboxIf('SUSPENDED'),
    done: 'Suspended.',
  });
  const remove = useChange((reason: string) => hr.deleteMailbox(id, reason), {
    touches,
    // Here success is that nothing is left: a null mailbox gives `true`. `mailboxIf` cannot tell
    // this, as it needs a mailbox to compare.
    lookUp: async () => !(await mailboxQuery(id).queryFn()).mailbox,
    done: 'Deleted.',
  });
  // Needs no reason, so it has no sheet and runs straight from its button, which shows it as busy.
  const resume = useChange(() => hr.resumeMailbox(id), {
    touches,
    lookUp: mailboxIf('ACTIVE'),
    done: 'Mailbox back in use.',
    failed: 'Nothing changed',
  });

  // An empty reason for the suspension falls back to the general sentence, just as a missing one
  // does. The warning about an ended employment is limited to an active mailbox, because a
  // suspended one already lets nobody sign in.
  return (
    <>
      <Card>
        <Text variant="headline" selectable>
          {address}
        </Text>
        <Pill label={isActive ? 'Active' : 'Suspended'} tone={isActive ? 'positive' : 'critical'} />
        <Text variant="footnote" tone="secondary">
          {`Made ${formatDate(createdAt)}, ${sizeOf(mailbox)}. ${
            passwordSetAt
              ? `They set their password on ${formatDate(passwordSetAt)}.`
              : 'They have not set its password yet.'
          }`}
        </Text>
      </Card>
      {status === 'SUSPENDED' && (
        <Banner
          tone="critical"
          title="Suspended"
          detail={suspendedReason || 'Nobody can sign in to it; its mail is kept.'}
        />
      )}
      {employmentEnded && isActive && (
        <Banner
          tone="caution"
          title="Their employment has ended but the mailbox is still open"
          detail="The mail server could not be reached when it ended. Suspend or delete it now."
        />
      )}
      {isActive ? (
        <Button variant="outline" icon="lock" label="Suspend" onPress={suspending.open} />
      ) : (
        <Button
          variant="tinted"
          icon="refresh"
          label="Use it again"
          busy={resume.busy}
          onPress={resume.run}
        />
      )}
      <Button variant="destructive" icon="trash" label="Delete mailbox" onPress={deleting.open} />

      {suspending.show((_, close) => (
        <ReasonSheet
          onClose={close}
          title={`Suspend ${address}`}
          description="Nobody can sign in to it. Its mail is kept and it can be used again."
          confirmLabel="Suspend"
          destructive
          onConfirm={suspend.send}
        />
      ))}
      {deleting.show((_, close) => (
        <ReasonSheet
          onClose={close}
          title={`Delete ${address}`}
          description="The mailbox and every message in it are deleted from the mail server. This cannot be undone. To stop sign-in but keep the mail, suspend it instead."
          confirmLabel="Delete"
          destructive
          onConfirm={remove.send}
        />
      ))}
    </>
  );
}

/**
 * Offers the suggested address for editing and creates the mailbox. The domain is fixed by the
 * suggestion and shown as a hint; only the part before the @ is typed and sent.
 */
function NewMailbox({ member, suggestion }: { member: StaffMember; suggestion: Suggestion }) {
  // Only until somebody types: a field that was emptied stays empty.
  const [typed, setTyped] = useState<string>();
  const name = nameOf(member);
  // `??` and not `||`: with the latter, deleting the last letter would bring the suggestion
  // straight back.
  const localPart = typed ?? suggestion.localPart;
  // Spaces around the name are cut off before sending, and the button tests the same trimmed text,
  // so an address of spaces cannot be submitted.
  const create = useChange(() => hr.createMailbox<{ address: string }>(member.id, localPart.trim()), {
    touches: [mailboxQuery(member.id).queryKey],
    // Gives the mailbox itself and not a bare `true`, since `done` reads an address from the
    // result. Null means that none was made.
    lookUp: async () => (await mailboxQuery(member.id).queryFn()).mailbox,
    // The address is the one that the server reports, not one put together from the typed text and
    // the domain.
    done: ({ address }) => [
      `${address} is ready`,
      `${name} sets its password under Settings → School email.`,
    ],
    failed: 'Not created',
    waits: true,
  });
  const problems = fieldProblems(create.failure);
  // The field is closed during the request, so the address on the screen stays the one that was
  // sent.
  return (
    <>
      <Fields closed={create.busy}>
        <Field
          label="Address"
          required
          problem={problems.localPart}
          hint={`@${suggestion.domain}`}
          letters="small"
          value={localPart}
          onChangeText={setTyped}
        />
      </Fields>
      <Text variant="footnote" tone="secondary">
        {suggestion.domainKind === 'OWN'
          ? 'On the school’s own domain. '
          : 'On the platform address. Once the school’s own domain sends its mail here, new mailboxes use it instead. '}
        {`It is made with a random password; ${name} sets their own.`}
      </Text>
      <Button
        icon="mail"
        label="Create mailbox"
        disabled={!localPart.trim()}
        busy={create.busy}
        onPress={create.run}
      />
    </>
  );
}

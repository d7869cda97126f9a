/*
 * Lists the applications that wait for an answer and opens a sheet on the one that is tapped,
 * where it can be approved or declined. The list comes from `waitingQuery`; the sheet works on the
 * application it was opened with and keeps the decision, fee and note as local state until they
 * are sent. Both decisions can look the application up again under its new status, and both close
 * the sheet when done. Without `canDecide` the sheet can still be read, but has neither fields nor
 * buttons.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { idCards, type IdCardApplication } from '@/client/endpoints/idCards';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { amountIn } from '@/ui/figure';
import { LongList } from '@/ui/LongList';
import { PersonRow } from '@/ui/PersonRow';
import { oneOf } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { APPLIED_BY, reasonOf, shortDay } from './words';

/**
 * The first part of `waitingQuery`'s key. React Query matches keys by their beginning, so this one
 * entry covers the waiting list along with the other queries whose keys start with 'id-cards'.
 */
const touches = [['id-cards']];

/**
 * The status stands in the key and in the call, and the two have to agree, or one status would be
 * cached under the name of another.
 */
export const waitingQuery = {
  queryKey: ['id-cards', 'applications', 'PENDING'],
  queryFn: () => idCards.applications('PENDING'),
};

/** Who has asked for a new card and waits for an answer. It takes no room while nobody does. */
export function ApplicationsQueue({ canDecide }: { canDecide: boolean }) {
  const waiting = useQuery(waitingQuery);
  // What is being decided is shown outside the condition on the list's length, so an emptied queue
  // takes away the section but not the sheet with it.
  const deciding = useSheet<IdCardApplication>(oneOf(waiting));
  return (
    <>
      {!!waiting.data?.items.length && (
        <Section title="Applications for a new card" footer="The old card keeps working until you approve.">
          <LongList items={waiting.data.items}>
            {application => {
              const { holder, place, happenedOn, requestedBy, createdAt } = application;
              return (
                <PersonRow
                  name={holder.name}
                  detail={dotted(
                    reasonOf(application),
                    place,
                    happenedOn && shortDay(happenedOn),
                    `${APPLIED_BY[requestedBy.as]}, ${shortDay(createdAt)}`,
                  )}
                  onPress={() => deciding.open(application)}
                />
              );
            }}
          </LongList>
        </Section>
      )}
      {deciding.show((application, close) => (
        <ApplicationSheet application={application} canDecide={canDecide} onClose={close} />
      ))}
    </>
  );
}

/**
 * `as const` keeps the values as literals, so that what the segments hand back fits the type of
 * `decision`.
 */
const DECISIONS = [
  { value: 'approve', label: 'Approve' },
  { value: 'decline', label: 'Decline' },
] as const;

type ApplicationSheetProps = { application: IdCardApplication; canDecide: boolean; onClose: () => void };

function ApplicationSheet({ application, canDecide, onClose }: ApplicationSheetProps) {
  const { id, holder, place, happenedOn, details, createdAt, requestedBy, feeAllowed } = application;
  const [decision, setDecision] = useState<'approve' | 'decline'>('approve');
  // Kept as typed and turned into an amount on approval. Blank text is sent as undefined, not as
  // zero. Where `feeAllowed` is false the field is not drawn, so this stays empty and no fee goes
  // along.
  const [fee, setFee] = useState('');
  // One text for two purposes: an optional word to the holder when approving, where blank becomes
  // undefined, and the required reason when declining. The Decline button counts trimmed
  // characters, so " ok " has 2 and leaves it disabled, while "lost" has 4 and enables it.
  const [note, setNote] = useState('');
  const isApproval = decision === 'approve';

  // Asks the server for the applications with the given status and looks for this one by id, so
  // the answer does not rest on the cached waiting list.
  const isNow = async (status: 'APPROVED' | 'DECLINED') =>
    (await idCards.applications(status)).items.some(application => application.id === id);
  const approve = useChange((body: Form<'idCardApprove'>) => idCards.approve(id, body), {
    touches,
    about: () => id,
    // The lookup can tell that the approval went through, but not how billing went. It therefore
    // gives an empty object in place of the server's answer, and false when the application is not
    // among the approved.
    lookUp: async () => (await isNow('APPROVED')) && {},
    // Compared with false strictly: an answer that says nothing about billing, such as the empty
    // object above, gets the ordinary message. Only an explicit `feeBilled: false` asks for the
    // fee to be added by hand.
    done: answer => [
      'Approved',
      answer?.feeBilled === false
        ? 'The new card is queued, but the fee could not be billed. Add it from Fees.'
        : `A new card for ${holder.name} is waiting to be printed.`,
    ],
    failed: 'Could not approve',
    onDone: onClose,
  });
  const decline = useChange((why: string) => idCards.decline(id, why), {
    touches,
    about: () => id,
    // Here the plain true or false is enough, since the message for a declined application uses
    // nothing from an answer.
    lookUp: () => isNow('DECLINED'),
    done: ['Declined', `${holder.name} has been told why.`],
    failed: 'Could not decline',
    onDone: onClose,
  });

  return (
    <Sheet
      onClose={onClose}
      title={holder.name}
      subtitle={dotted(holder.number, holder.detail)}
      footer={
        canDecide &&
        (isApproval ? (
          <Button
            label="Approve"
            busy={approve.busy}
            onPress={() =>
              approve.run({ fee: fee.trim() ? amountIn(fee) : undefined, note: note.trim() || undefined })
            }
          />
        ) : (
          <Button
            label="Decline"
            variant="destructive"
            disabled={note.trim().length < 3}
            busy={decline.busy}
            onPress={() => decline.run(note.trim())}
          />
        ))
      }
    >
      <Text variant="headline">{reasonOf(application)}</Text>
      <Text variant="subhead">{dotted(place || 'Place not given', happenedOn && shortDay(happenedOn))}</Text>
      {!!details && <Text>{`“${details}”`}</Text>}
      <Text variant="footnote" tone="secondary">
        {`Applied ${shortDay(createdAt)} ${APPLIED_BY[requestedBy.as]}`}
        {!!requestedBy.name && requestedBy.as !== 'SELF' && ` (${requestedBy.name})`}
      </Text>
      {canDecide && (
        <>
          <Segmented
            options={DECISIONS}
            value={decision}
            onChange={next => {
              setDecision(next);
              // A friendly note written for an approval must not go out as the reason for
              // declining, or the other way round. The field is keyed by the decision too, so it
              // is mounted afresh with the empty text.
              setNote('');
            }}
          />
          {isApproval && (
            <Text variant="footnote" tone="secondary">
              The old card stops working now and a new one joins the print queue. The holder is told.
            </Text>
          )}
          {isApproval && feeAllowed && (
            <Field
              label="Replacement fee (ETB), optional"
              hint="Leave empty for no fee. A fee is added to the pupil’s fees as a bill."
              figure="amount"
              placeholder="0.00"
              value={fee}
              onChangeText={setFee}
            />
          )}
          <Field
            key={decision}
            multiline
            required={!isApproval}
            atLeast={isApproval ? undefined : 3}
            label={isApproval ? 'Note to the holder, optional' : 'Why?'}
            hint={isApproval ? undefined : 'The holder (and, for a pupil, the family) reads this.'}
            maxLength={500}
            value={note}
            onChangeText={setNote}
          />
        </>
      )}
    </Sheet>
  );
}

/*
 * Lists the documents issued about a pupil, opens them for printing, and issues or withdraws them.
 * Rows, the withdrawal picker and the checks on earlier changes all rest on issuedQuery for the
 * same pupil. Single documents go through IssueSheet, while transfer papers are issued here as a
 * pair, one after the other. The first paper of an unfinished pair is remembered, so that a second
 * attempt can go on from it.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { documents, type IssuedDocument } from '@/client/endpoints/documents';
import { notBegun } from '@/client/unanswered';
import { documentType } from '@/domain/officialDocuments';
import { usePrinting } from '@/features/requests/usePrinting';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { formatRelative } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { standsIn } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { IssueSheet } from './IssueSheet';
import { issuedQuery, useIssue } from './useIssue';

const touches = [['documents']];

/** The papers that the school has issued about a pupil. */
export function IssuedDocuments({ studentId }: { studentId: string }) {
  // Governs only the withdrawal picker; listing, printing and issuing are drawn without it.
  const mayWithdraw = useCan()('document:manage', 'FULL');
  const issued = useQuery(issuedQuery(studentId));
  const issue = useIssue(studentId);
  const printing = usePrinting();
  // Holds the whole document, since the sheet needs its reference and the change its id.
  const withdrawing = useSheet<IssuedDocument>();
  const issuing = useSheet();

  /** The first of the transfer papers, where the line broke before the second. It may be withdrawn since. */
  const [halfway, setHalfway] = useState<IssuedDocument | null>(null);
  // Two separate requests, so the first can succeed and the second fail. Say record A is issued
  // and the letter fails: A stays in halfway, and the next press checks A and asks only for the
  // letter. The remembered paper is component state and is lost when this component unmounts.
  const issueTransferPapers = useChange(
    async () => {
      // Looks for the remembered record in the issued list and accepts it only if it hasn't been
      // withdrawn, so a new letter isn't paired with a withdrawn record.
      const isValid = standsIn(
        issuedQuery(studentId),
        ({ id, revokedAt }) => id === halfway?.id && !revokedAt,
      );
      // Stays null when no earlier attempt broke off, and then no check is made.
      const held = halfway && (await isValid().catch(notBegun));
      // Issues a new record only when held is null or undefined. The kind must be one that
      // documentType knows, as it must for the letter below.
      const record = held ?? (await issue(documentType('ACADEMIC_RECORD')!));
      // Must come before the letter is issued: if that throws, the lines after it don't run, and
      // this is what the next attempt finds.
      setHalfway(record);
      const letter = await issue(documentType('TRANSFER_LETTER')!);
      // Both papers exist now, so a later press starts a fresh pair.
      setHalfway(null);
      return { record, letter };
    },
    {
      touches,
      done: ({ record, letter }) => [
        `${record.reference} and ${letter.reference} issued`,
        'The academic record opens to print.',
      ],
      failed: 'Transfer papers not issued',
      // Opens only the academic record; the letter can be opened from its own row in the list.
      onDone: ({ record }) => printing.run(record.id),
    },
  );
  // Its lookUp takes the withdrawal as made when the list shows this same document with a
  // revokedAt.
  const withdraw = useChange(
    ({ document, reason }: { document: IssuedDocument; reason: string }) =>
      documents.revoke(document.id, reason),
    {
      about: ({ document }) => document.id,
      lookUp: standsIn(
        issuedQuery(studentId),
        ({ id, revokedAt }, { document }) => id === document.id && revokedAt,
      ),
      touches,
      done: (_, { document }) => [`${document.reference} withdrawn`, 'Its verification page now says so.'],
    },
  );
  // What may still be withdrawn. With three issued and one already withdrawn, the picker offers
  // two; it is hidden while the list is unloaded or nothing is left. The picked id comes from this
  // same list, which is why the find further down expects a match.
  const valid = issued.data?.items.filter(({ revokedAt }) => !revokedAt) ?? [];

  return (
    <>
      <Section
        title="Documents"
        action={{ label: 'Issue one', onPress: () => issuing.open() }}
        footer="What the school has issued about this pupil. Tap to open and print."
      >
        <Reading of={issued} loading={<Row title="Loading…" />} failed="Nothing issued">
          {({ items }) =>
            items.length ? (
              items.map(({ id, title, reference, issuedAt, verificationCode, revokedAt }) => (
                <Row
                  key={id}
                  icon="doc"
                  hue={revokedAt ? 'slate' : 'blue'}
                  title={title}
                  detail={dotted(reference, formatRelative(issuedAt), verificationCode)}
                  note={!!revokedAt && <Pill label="Withdrawn" />}
                  onPress={() => printing.run(id)}
                />
              ))
            ) : (
              <Row
                sentences
                title="Nothing issued"
                detail="A pupil leaving for another school needs transfer papers."
              />
            )
          }
        </Reading>
      </Section>
      <Button
        variant="tinted"
        icon="print"
        label="Issue transfer papers"
        busy={issueTransferPapers.busy}
        onPress={issueTransferPapers.run}
      />
      {mayWithdraw && valid.length > 0 && (
        <SelectField
          label="Withdraw a document"
          hint="Anybody who checks its code is told the school withdrew it, with your reason."
          placeholder="Choose one to withdraw"
          options={valid.map(({ id, reference, title }) => ({ value: id, label: reference, detail: title }))}
          onChange={chosen => withdrawing.open(valid.find(({ id }) => id === chosen)!)}
        />
      )}
      {issuing.show((_, close) => (
        <IssueSheet studentId={studentId} onClose={close} onIssued={printing.run} />
      ))}
      {withdrawing.show((document, close) => (
        <ReasonSheet
          onClose={close}
          title={`Withdraw ${document.reference}`}
          description="The paper itself cannot be recalled, and this cannot be undone."
          confirmLabel="Withdraw it"
          destructive
          placeholder="Issued with the wrong year group; replaced by a corrected letter"
          onConfirm={reason => withdraw.send({ document, reason })}
        />
      ))}
    </>
  );
}

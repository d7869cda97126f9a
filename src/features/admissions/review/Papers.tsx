/*
 * Lists the papers of an application and lets the office judge them. A tap opens the file; a long
 * press accepts a paper, or starts a rejection if it is already verified. A rejection can also
 * start from the select field, and both ways meet in the same `ReasonSheet`. Accepting and
 * rejecting both go out through `check`, which differs only in the verdict it is given.
 */
import { admissions } from '@/client/endpoints/admissions';
import { approvals } from '@/client/endpoints/app';
import type { Form } from '@/client/adapter';
import { openFoundPage } from '@/device/links';
import { formatDate } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { CLOSED_STATUSES } from '../status';
import type { AdmissionApplication, ApplicationDocument } from './application';

/**
 * Only these two statuses have a look of their own. The casts at the lookups do not check anything
 * at run time, so the fallbacks to 'caution' and 'amber' are what covers every other status.
 */
const TONES = { VERIFIED: 'positive', REJECTED: 'critical' } as const;
const HUES = { VERIFIED: 'green', REJECTED: 'rose' } as const;

/** The papers that the family has sent, each to be accepted or sent back. */
export function Papers({ application }: { application: AdmissionApplication }) {
  const { id, documents, status } = application;
  // Guards both ways of judging, the long press and the select field. Once the application is
  // closed, papers can still be opened by a tap.
  const isOpen = !CLOSED_STATUSES.includes(status);
  // Carries the chosen document into the reason sheet, so the sheet knows which paper the reason
  // belongs to.
  const rejecting = useSheet<ApplicationDocument>();
  // The promise of the address is passed on without being awaited, so `openFoundPage` is called
  // before the address is known.
  const read = useChange(
    (fileId: string) =>
      openFoundPage(
        approvals.file(fileId).then(({ url }) => url),
        { outside: true },
      ),
    { failed: 'It could not be opened' },
  );
  // The document's id is split off to name the paper in the call; what remains is the body, such
  // as a status of 'REJECTED' with its reason.
  const check = useChange(
    ({ documentId, ...verdict }: Form<'verifyDocument'> & { documentId: string }) =>
      admissions.verifyDocument(id, documentId, verdict),
    { touches: [['admissions']], failed: 'Not saved', about: ({ documentId }) => documentId },
  );
  // Rejected papers do not count as checked: one verified, one rejected and one waiting give "1 of
  // 3 checked".
  const checked = documents.filter(document => document.status === 'VERIFIED').length;
  // Verified papers stay in this list, so an acceptance can still be reversed. The select field
  // offers only papers from here, all of them drawn from `documents`, which is why the `find` on
  // the chosen id can be asserted with `!`.
  const rejectable = documents.filter(document => document.status !== 'REJECTED');

  return (
    <>
      <Section
        title="Documents"
        footer={
          documents.length
            ? `${checked} of ${documents.length} checked. Tap to open; long-press to accept or reject.`
            : undefined
        }
      >
        {documents.map(document => (
          <Row
            key={document.id}
            icon="doc"
            hue={HUES[document.status as keyof typeof HUES] ?? 'amber'}
            title={humanise(document.documentType)}
            detail={
              document.rejectionReason ||
              (document.verifiedAt ? `Checked ${formatDate(document.verifiedAt)}` : undefined)
            }
            note={
              <Pill
                label={humanise(document.status)}
                tone={TONES[document.status as keyof typeof TONES] ?? 'caution'}
              />
            }
            onPress={() => read.run(document.fileId)}
            onLongPress={
              isOpen
                ? () =>
                    document.status === 'VERIFIED'
                      ? rejecting.open(document)
                      : check.run({ documentId: document.id, status: 'VERIFIED' })
                : undefined
            }
          />
        ))}
        {!documents.length && <Row title="Nothing uploaded" />}
      </Section>
      {isOpen && rejectable.length > 0 && (
        <SelectField
          label="Reject a document"
          placeholder="Choose one to reject"
          options={rejectable.map(({ id: value, documentType }) => ({
            value,
            label: humanise(documentType),
          }))}
          onChange={chosen => rejecting.open(documents.find(document => document.id === chosen)!)}
        />
      )}
      {rejecting.show((document, close) => (
        <ReasonSheet
          onClose={close}
          title="Reject this document"
          about={humanise(document.documentType)}
          description="The family sees what you write, and it is what tells them how to fix it."
          confirmLabel="Reject the document"
          destructive
          placeholder="The photograph is too blurred to read the date of birth."
          onConfirm={reason =>
            check.send({ documentId: document.id, status: 'REJECTED', rejectionReason: reason })
          }
        />
      ))}
    </>
  );
}

/*
 * Lists the papers of an application, uploads or removes each as soon as the family chooses, and
 * sends the whole application once they have confirmed it. Uploading, removing and sending are
 * separate changes that share one set of settings, naming the cached readings they touch. Which
 * button a row has follows from the application passed in, so a row changes when that application
 * does. The confirmation is the only state held here, and it is off again each time the step
 * mounts.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { ApplicationDocumentType } from '@/client/endpoints/admissions';
import { apply } from '@/client/endpoints/apply';
import { pickDocument, type PickedFile } from '@/client/files';
import type { SavedApplication } from '@/client/savedApplication';
import { APPLICATION_DOCUMENT_TYPES } from '@/schemas/admissions';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { FormProblem } from '@/ui/FormProblem';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { SwitchField } from '@/ui/SwitchRow';
import type { HueName } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { humanise } from '@/ui/words';
import {
  applicationKey,
  SENT_STATUSES,
  uploadPaper,
  type ApplicationPaper,
  type Intake,
  type PublicApplication,
} from './application';
import { StepButtons } from './StepButtons';

type DocumentStepProps = {
  saved: SavedApplication;
  application: PublicApplication;
  intake: Intake | null;
  onBack: () => void;
};

/** The last step: the papers that the school asks for, and sending it all. */
export function DocumentStep({ saved, application, intake, onBack }: DocumentStepProps) {
  const { school, id, code } = saved;
  const cache = useQueryClient();
  // Only unlocks the send button: submit is called without it, and papers can be uploaded or
  // removed before it is on.
  const [isTrue, setTrue] = useState(false);
  const requirements = papersFor(application, intake);
  const read = () => apply.resume<PublicApplication>(school, id, code);
  // The second key is the start of the one TrackScreen builds, with the code left off, so it
  // covers this school's lookups whatever code they were made with.
  const asRead = { touches: [applicationKey(saved), ['apply', school, 'track']], waits: true };

  const upload = useChange(
    ({ documentType, file }: { documentType: ApplicationDocumentType; file: PickedFile }) =>
      uploadPaper(saved, documentType, file),
    {
      ...asRead,
      // Names a running upload by its document type, the same value the rows hand to isBusyWith,
      // so the other types do not look busy. For remove the argument itself is the paper's id,
      // which its row passes likewise.
      about: ({ documentType }) => documentType,
      // A row offers Upload only while it has no paper of that type, so one found in a fresh
      // reading is taken as the upload that arrived.
      lookUp: async ({ documentType }) => paperOf(await read(), documentType),
    },
  );
  const remove = useChange((paperId: string) => apply.removeDocument(school, id, code, paperId), {
    ...asRead,
    lookUp: goneFrom(async () => (await read()).documents),
  });
  const choose = async (documentType: ApplicationDocumentType) => {
    // A picker that fails is treated like one that gave no file: the error becomes undefined and
    // nothing is uploaded.
    const file = await pickDocument(['image/*', 'application/pdf']).catch(() => undefined);
    if (file) upload.run({ documentType, file });
  };
  // On success only the status in the cached application changes; its number and date stay as they
  // were until it is read again. Where nothing is cached the updater returns undefined, and the
  // query client then leaves the cache alone.
  const send = useChange(() => apply.submit(school, id, code), {
    ...asRead,
    // Gives the freshly read application if its status is among SENT_STATUSES and false otherwise,
    // which tells a submit that did arrive from one that did not.
    lookUp: async () => {
      const now = await read();
      return SENT_STATUSES.includes(now.status) && now;
    },
    // The sent card stands at once, also where the next reading fails.
    onDone: () =>
      cache.setQueryData<PublicApplication>(
        applicationKey(saved),
        known => known && { ...known, status: 'SUBMITTED' },
      ),
  });

  return (
    <>
      <FormProblem error={send.error} />
      <FormProblem error={upload.error} />
      <FormProblem error={remove.error} />
      <Banner
        icon="info"
        title="Upload what you have."
        detail="The school will tell you if anything is missing, and you can come back with your tracking code to add it."
      />
      <Section
        title="Documents"
        footer={requirements.length ? undefined : 'This school has not asked for any documents.'}
      >
        {requirements.map(({ documentType, label, isRequired }) => {
          // Looked up by type alone, so two requirements of one type with different labels show
          // the same paper. The label in the row's key keeps such rows apart for React.
          const paper = paperOf(application, documentType);
          // No paper gives Upload, a VERIFIED one just the pill, and any other, a REJECTED one
          // included, gives Remove. Replacing a paper therefore takes two presses: Remove, then
          // the Upload that comes back once the application no longer lists it. A row marked
          // Required does not hold back the send button.
          return (
            <Row
              key={`${documentType} ${label}`}
              sentences
              icon="doc"
              title={label}
              {...(paper ? standing(paper) : { hue: 'slate', detail: isRequired ? 'Required' : 'Optional' })}
              accessory={
                !paper ? (
                  <Button
                    compact
                    variant="tinted"
                    label="Upload"
                    busy={upload.isBusyWith(documentType)}
                    onPress={() => void choose(documentType)}
                  />
                ) : paper.status === 'VERIFIED' ? (
                  <Pill tone="positive" label="Checked" />
                ) : (
                  <Button
                    compact
                    variant="plain"
                    label="Remove"
                    busy={remove.isBusyWith(paper.id)}
                    onPress={() => remove.run(paper.id)}
                  />
                )
              }
            />
          );
        })}
      </Section>
      <SwitchField
        title="Everything I have entered is accurate and complete, and I accept the school's terms."
        value={isTrue}
        onChange={setTrue}
      />
      <StepButtons
        onBack={onBack}
        icon="send"
        label="Send the application"
        disabled={!isTrue}
        busy={send.busy}
        onPress={send.run}
      />
    </>
  );
}

/** What the school asks everybody for. Once it has the application it may ask for any paper, also after the intake. */
function papersFor({ submittedAt }: PublicApplication, intake: Intake | null): Intake['requirements'] {
  // Without an intake nothing is usual, so an application not yet sent gets an empty list and the
  // section shows its footer instead.
  const usual = intake?.requirements ?? [];
  if (!submittedAt) return usual;
  // Adds only the types that the intake does not name. With the types A, B and C and an intake
  // that asks for B, the list is B in the intake's own words, then A and C as optional.
  const others = APPLICATION_DOCUMENT_TYPES.filter(type => usual.every(paper => paper.documentType !== type));
  return [
    ...usual,
    ...others.map(documentType => ({ documentType, label: humanise(documentType), isRequired: false })),
  ];
}

/** What the family sent last of a kind. */
const paperOf = ({ documents }: PublicApplication, kind: ApplicationDocumentType) =>
  documents.findLast(({ documentType }) => documentType === kind);

/** What the school says of a paper that it has. */
function standing({ status, rejectionReason }: ApplicationPaper): { hue: HueName; detail: string } {
  if (status === 'VERIFIED') return { hue: 'green', detail: 'Checked by the school' };
  // Any status other than VERIFIED and REJECTED reads as merely uploaded, so only a rejected paper
  // gets to the last line.
  if (status !== 'REJECTED') return { hue: 'green', detail: 'Uploaded' };
  // The filter drops a missing or empty reason together with its dash: the reason "Blurred" gives
  // "Please replace — Blurred", and none gives "Please replace".
  return { hue: 'rose', detail: ['Please replace', rejectionReason].filter(Boolean).join(' — ') };
}

import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { apply } from '@/client/endpoints/apply';
import { pickDocument } from '@/client/files';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { FormProblem } from '@/ui/FormProblem';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SwitchField } from '@/ui/SwitchRow';
import type { HueName } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import {
  applicationKey,
  SENT_STATUSES,
  uploadPaper,
  type ApplicationPaper,
  type Intake,
  type PublicApplication,
} from './application';
import type { SavedApplication } from '@/client/savedApplication';
import { StepButtons } from './StepButtons';

type Requirement = Intake['requirements'][number];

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
  const [isTrue, setTrue] = useState(false);
  const requirements = intake?.requirements ?? [];
  const touches = [applicationKey(saved)];

  // Each paper goes its own way; the last attempt says what went wrong.
  const change = useChange(({ step }: { about: string; step: () => Promise<unknown> }) => step(), {
    about: ({ about }) => about,
    touches,
    waits: true,
  });
  const upload = async ({ documentType }: Requirement) => {
    const file = await pickDocument(['image/*', 'application/pdf']).catch(() => undefined);
    if (file) change.run({ about: documentType, step: () => uploadPaper(saved, documentType, file) });
  };
  const remove = ({ documentType, id: documentId }: ApplicationPaper) =>
    change.run({ about: documentType, step: () => apply.removeDocument(school, id, code, documentId) });
  const send = useChange(() => apply.submit(school, id, code), {
    touches,
    waits: true,
    lookUp: async () => {
      const now = await apply.resume<PublicApplication>(school, id, code);
      return SENT_STATUSES.includes(now.status) ? now : undefined;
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
      <FormProblem error={change.error} />
      <Banner
        icon="info"
        title="Upload what you have."
        detail="The school will tell you if anything is missing, and you can come back with your tracking code to add it."
      />
      <Section
        title="Documents"
        footer={requirements.length ? undefined : 'This school has not asked for any documents.'}
      >
        {requirements.map(requirement => {
          const { documentType, label, isRequired } = requirement;
          const paper = application.documents.findLast(document => document.documentType === documentType);
          const busy = change.isBusyWith(documentType);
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
                    busy={busy}
                    onPress={() => void upload(requirement)}
                  />
                ) : paper.status === 'VERIFIED' ? (
                  <Pill tone="positive" label="Checked" />
                ) : (
                  <Button compact variant="plain" label="Remove" busy={busy} onPress={() => remove(paper)} />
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

/** What the school says of a paper that it has. */
function standing({ status, rejectionReason }: ApplicationPaper): { hue: HueName; detail: string } {
  if (status === 'VERIFIED') return { hue: 'green', detail: 'Checked by the school' };
  if (status !== 'REJECTED') return { hue: 'green', detail: 'Uploaded' };
  return { hue: 'rose', detail: ['Please replace', rejectionReason].filter(Boolean).join(' — ') };
}

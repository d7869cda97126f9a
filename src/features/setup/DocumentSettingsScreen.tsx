/*
 * Shows the letterhead, stamps, signatures and report card design of a school, and which documents
 * it can issue. Three queries feed the screen, and each `Reading` hands its part the data it
 * needs. The list of documents combines two of them, since whether a type is ready depends on the
 * signatures on file.
 */
import { useQuery } from '@tanstack/react-query';
import type { DocumentType } from '@/domain/officialDocuments';
import { ReportCardDesignSection } from '@/features/reportCardDesign/ReportCardDesignSection';
import { Pill } from '@/ui/Pill';
import { Reading, together } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import {
  letterheadQuery,
  signaturesQuery,
  typesQuery,
  type LetterheadSettings,
  type OfficeSignature,
} from './documents';
import { LetterheadSheet } from './LetterheadSheet';
import { signaturesMissing } from './readiness';
import { Signatures } from './Signatures';
import { StampsCard } from './StampsCard';

/** How the papers look that the school gives out, and who signs them. */
export function DocumentSettingsScreen() {
  // None of the three reads needs the answer of another. `signatures` is used twice: alone for its
  // own section, and together with `types` for the rows at the end.
  const letterhead = useQuery(letterheadQuery);
  const signatures = useQuery(signaturesQuery);
  const types = useQuery(typesQuery);
  return (
    <Screen title="Official documents" shows={[letterhead, signatures, types]}>
      <Reading of={letterhead}>
        {current => (
          <>
            <Letterhead current={current} />
            <StampsCard current={current} />
          </>
        )}
      </Reading>
      <Reading of={signatures} loading={2}>
        {({ items }) => <Signatures items={items} />}
      </Reading>
      <ReportCardDesignSection />
      <Reading of={together(types, signatures)}>
        {([{ items }, onFile]) => (
          <Section
            title="What the school can issue"
            footer="A document is available once every signature it requires has been uploaded."
          >
            {items.map(type => (
              <IssuableRow key={type.kind} type={type} onFile={onFile.items} />
            ))}
          </Section>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * `||` treats an empty text like a null one. The footer names what stands in for it, where the
 * other rows say “Not set”.
 */
function Letterhead({ current }: { current: LetterheadSettings }) {
  // The sheet is opened with `current` but drawn from the record that `show` hands over, so its
  // form starts from that one and not directly from the prop of this section.
  const editing = useSheet<LetterheadSettings>(letterheadQuery.queryFn);
  return (
    <>
      <Section
        title="The letterhead"
        footer="The school's name, address, telephone and logo come from school setup. These are the extras a printed document needs."
        action={{ label: 'Change', onPress: () => editing.open(current) }}
      >
        <Row title="Line above the rule" detail={current.headerLine || 'Not set'} />
        <Row title="Footer" detail={current.footerLine || "The school's name"} />
        <Row title="Registration number" detail={current.registrationNumber || 'Not set'} />
        <Row title="Website" detail={current.website || 'Not set'} />
      </Section>
      {editing.show((letterhead, close) => (
        <LetterheadSheet current={letterhead} onClose={close} />
      ))}
    </>
  );
}

function IssuableRow({ type, onFile }: { type: DocumentType; onFile: OfficeSignature[] }) {
  // This one list decides the colour and the pill: empty means green and “Ready”, while the
  // entries Principal and Registrar would read “Needs Principal and Registrar”.
  const missing = signaturesMissing(type, onFile);
  // Names every signer the type asks for, whether on file or not. With the prefix TC, two captions
  // and a seal the detail reads “TC-… · signed by Principal, Registrar · sealed”.
  const signers = type.signatures.map(({ caption }) => caption).join(', ');
  return (
    <Row
      icon="doc"
      hue={missing.length ? 'amber' : 'green'}
      title={type.title}
      detail={`${type.prefix}-… · signed by ${signers}${type.sealed ? ' · sealed' : ''}`}
      note={
        missing.length ? (
          <Pill label={`Needs ${missing.join(' and ')}`} tone="caution" />
        ) : (
          <Pill label="Ready" tone="positive" />
        )
      }
    />
  );
}

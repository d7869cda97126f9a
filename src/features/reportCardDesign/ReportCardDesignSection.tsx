/*
 * Sums up a school's report card design in a few rows and opens the sheet that edits it. One read
 * function feeds both the rows and the editor. Whether the reader may edit is settled in a single
 * value, which the section's action and the first row share.
 */
import { useQuery } from '@tanstack/react-query';
import { reportCardDesign } from '@/client/endpoints/reportCardDesign';
import type { ReportCardDesign } from '@/schemas/reportCardDesign';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { DesignSheet } from './DesignSheet';
import { nameOf } from './labels';

type ReportCardDesignSectionProps = {
  /** Whose cards; those of the own school, when absent. */
  schoolId?: string;
  mayEdit?: boolean;
};

/** How a school's report cards look. Until that is known there is nothing to see. */
export function ReportCardDesignSection({ schoolId, mayEdit = true }: ReportCardDesignSectionProps) {
  const read = () => reportCardDesign.get(schoolId);
  // The editor gets a way to read the design anew, besides the copy handed to `open`.
  const editor = useSheet<ReportCardDesign>(async () => (await read()).design);
  // The key begins with 'report-card-design', the same word that the sheet names in `touches` when
  // it saves; the two have to stay alike.
  const setting = useQuery({ queryKey: ['report-card-design', schoolId ?? 'mine'], queryFn: read });
  // Holds while the first read runs and also when it has failed without earlier data.
  if (!setting.data) return null;

  const { design, chosen } = setting.data;
  // Undefined takes away the "Change" action and the row's press together.
  const change = mayEdit ? () => editor.open(design) : undefined;
  return (
    <>
      <Section
        title="Report card design"
        footer="How the school's report cards look, on paper and on a family's phone."
        action={change && { label: 'Change', onPress: change }}
      >
        <Row
          icon="medal"
          hue="violet"
          title={nameOf(design.theme)}
          detail={`${nameOf(design.frame)} frame · ${nameOf(design.paper)} paper · ${nameOf(design.header)} heading`}
          note={<Pill label={chosen ? 'In use' : 'Classic card'} tone={chosen ? 'positive' : 'neutral'} />}
          onPress={change}
        />
        <Row icon="flag" hue="slate" title="Motto" detail={design.motto || 'Not set'} />
        {design.footerNote && (
          <Row icon="doc" hue="slate" title="Foot of the card" detail={design.footerNote} />
        )}
      </Section>
      {editor.show((current, close) => (
        <DesignSheet current={current} schoolId={schoolId} onClose={close} />
      ))}
    </>
  );
}

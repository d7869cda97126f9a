/*
 * Lets the teacher choose an assessment, print a mark sheet for it, and start a scan, or go back
 * into a recent one. The chosen assessment and the printed template together decide what `start`
 * sends: with a template that belongs to the choice, the scan is tied to that layout, otherwise
 * the template is null. Both ways end in `onOpen` with a scan id. Recent scans can be pressed only
 * while `isOpenScan` holds for their status.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { ai } from '@/client/endpoints/ai';
import { printPage } from '@/device/paper';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDateTime } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useChosen } from '@/ui/useChosen';
import { useSave } from '@/ui/useSave';
import { isOpenScan, scanStatusLabel } from './scan';

/**
 * What the select needs to name an assessment. Its title and class name also serve to recognise a
 * scan in the recent list.
 */
interface ScanAssessment {
  id: string;
  className: string;
  subject: string;
  title: string;
  maxScore: number;
}

/**
 * It carries no assessment id, and `assessment` may be null, in which case the list falls back to
 * a general title.
 */
interface RecentScan {
  id: string;
  status: string;
  assessment: { className: string; title: string } | null;
  createdAt: string;
  pages: number;
}

/**
 * Shared by the list on the screen and by `start`, so that both work with the same key and the
 * same request.
 */
const scansQuery = { queryKey: ['ai', 'scans'], queryFn: () => ai.scans<RecentScan[]>() };

/** Begins a scan, or goes on with an earlier one. */
export function ScanStart({ onOpen }: { onOpen: (scanId: string) => void }) {
  /** The sheet that was printed: photos of it are read best by its layout. */
  const [printed, setPrinted] = useState<{ assessmentId: string; templateId: string }>();
  const assessments = useQuery({
    queryKey: ['ai', 'scan-assessments'],
    queryFn: () => ai.scanAssessments<ScanAssessment[]>(),
  });
  const scans = useQuery(scansQuery);
  const [assessment, choose] = useChosen(assessments.data);
  // Empty until there is an assessment to choose, which keeps both the print and the scan button
  // disabled.
  const assessmentId = assessment?.id ?? '';
  // Another assessment may have been chosen while the sheet was still being made.
  const templateId = printed?.assessmentId === assessmentId ? printed.templateId : null;

  const print = useChange(
    async () => {
      // `assessmentId` stays the one from the render in which printing began, both for this
      // request and for the pair stored below, even if the choice changes during the wait.
      const sheet = await ai.sheet<{ html: string; templateId: string }>(assessmentId);
      // Stored before the print dialogue is awaited, so the template is known even if printing
      // then fails. If A is being made and B is chosen meanwhile, A's template lands here, but the
      // comparison above yields null for B.
      setPrinted({ assessmentId, templateId: sheet.templateId });
      await printPage(sheet.html);
    },
    { failed: 'Could not make the sheet' },
  );
  const start = useSave({
    list: scansQuery,
    // Assessment and template travel as one object. The steps below read from `sent` and not from
    // the state, which may have moved on by then.
    body: () => ({ assessmentId, templateId }),
    add: sent => ai.startScan<{ id: string }>(sent.assessmentId, sent.templateId),
    // The sent id is first looked up among the loaded assessments, then title and class name are
    // compared with the listed scan. The parameter `assessment` here is the scan's own and hides
    // the chosen one outside.
    isIt: ({ assessment }, sent) => {
      const into = assessments.data?.find(({ id }) => id === sent.assessmentId);
      return assessment?.title === into?.title && assessment?.className === into?.className;
    },
    about: sent => sent.assessmentId,
    touches: [scansQuery.queryKey],
    failed: 'Could not start',
    // Works for a newly started scan and for one from the recent list alike, since only the id is
    // needed.
    leave: ({ id }) => onOpen(id),
  });

  return (
    <Screen title="Marks scan" shows={[assessments, scans]} gap="xl">
      <Text variant="callout" tone="secondary">
        Photograph a filled-in mark sheet and the marks are read for you. You check every highlighted row
        before anything reaches the gradebook.
      </Text>
      <Reading
        of={assessments}
        empty={{
          icon: 'camera',
          title: 'No assessments to scan into',
          detail:
            'Set an assessment in the gradebook first. Only the teacher who set it can enter its marks.',
        }}
      >
        {items => (
          <Section
            title="Start a scan"
            footer="The printed sheet reads best: its rows are already the class in order."
            plain
          >
            <Card gap="lg">
              <SelectField
                label="Assessment"
                options={items.map(({ id, className, subject, title, maxScore }) => ({
                  value: id,
                  label: `${className} · ${subject} · ${title}`,
                  detail: `Out of ${maxScore}`,
                }))}
                value={assessmentId}
                onChange={id => {
                  // A new choice also drops the printed sheet, so the scan button goes back to
                  // "Scan my own sheet". A sheet still being made arrives after this and is held
                  // off by the comparison in `templateId`.
                  choose(id);
                  setPrinted(undefined);
                }}
              />
              <Button
                variant="tinted"
                icon="print"
                label="Print mark sheet"
                disabled={!assessmentId}
                busy={print.busy}
                onPress={print.run}
              />
              <Button
                icon="camera"
                label={templateId ? 'Scan the printed sheet' : 'Scan my own sheet'}
                disabled={!assessmentId}
                busy={start.busy}
                onPress={start.run}
              />
            </Card>
          </Section>
        )}
      </Reading>
      {!!scans.data?.length && (
        <Section title="Recent scans">
          <LongList items={scans.data}>
            {({ id, status, assessment, createdAt, pages }) => (
              <Row
                title={assessment ? `${assessment.className} · ${assessment.title}` : 'Assessment'}
                detail={`${formatDateTime(createdAt)} · ${pages} page(s)`}
                accessory={<Pill label={scanStatusLabel(status)} />}
                onPress={isOpenScan(status) ? () => onOpen(id) : undefined}
              />
            )}
          </LongList>
        </Section>
      )}
    </Screen>
  );
}

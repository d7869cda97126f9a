/*
 * Fetches a written summary of a term and brings its two forms, one for parents and one for
 * pupils, into a single shape of title, sections, note and signature. One piece of markup then
 * draws both. While the read is under way, when it has failed, or when there is no summary,
 * nothing is drawn at all.
 */
import { useQuery } from '@tanstack/react-query';
import { Fragment } from 'react';
import { ai } from '@/client/endpoints/ai';
import { useI18n } from '@/i18n/app';
import { Card } from '@/ui/Card';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { sentences } from '@/ui/words';

/**
 * Paragraphs are drawn before bullets, and either may be left out. The heading serves as the React
 * key, so no two sections of a summary may share one.
 */
interface SummarySection {
  heading: string;
  paragraphs?: string[];
  bullets?: string[];
}

/**
 * Told apart first by available, then by audience. Only the parents' form can be available and
 * still lack its content.
 */
type FamilySummary =
  | { available: false }
  | {
      available: true;
      audience: 'PARENT';
      page?: {
        title: string;
        disclaimer: string | null;
        sections: SummarySection[];
        signedLine: string;
      };
    }
  | {
      available: true;
      audience: 'STUDENT';
      headings: { didWell: string; workOn: string; goals: string; message: string };
      student: {
        what_you_did_well: string;
        what_to_work_on: string;
        goals_for_next_term: string[];
        message_for_you: string;
      };
      footer: string | null;
    };

/** The term in a few sentences, for the family or for the pupil. It shows only when there is one. */
export function TermSummary({ studentId, termId }: { studentId: string; termId: string }) {
  const { t } = useI18n();
  // A failed read is not repeated, as the screen does without the summary. An answer counts as
  // fresh for 300,000 ms, or five minutes, so going back and forth between terms does not ask
  // again.
  const { data } = useQuery({
    queryKey: ['ai', 'family-summary', studentId, termId],
    queryFn: () => ai.family<FamilySummary>(studentId, termId),
    retry: false,
    staleTime: 300_000,
  });
  if (!data?.available) return null;

  const isForParents = data.audience === 'PARENT';
  // The assertions on data.page below rest on this return.
  if (isForParents && !data.page) return null;
  // A pupil's summary has no signature; null leaves that line out.
  const { title, note, sections, signed } = isForParents
    ? {
        title: data.page!.title,
        note: data.page!.disclaimer,
        sections: data.page!.sections,
        signed: data.page!.signedLine,
      }
    : { title: t('reportCard.summaryTitle'), note: data.footer, sections: forPupil(data), signed: null };
  return (
    <Section plain title={title} footer={sentences(t('reportCard.summaryNote'), note)}>
      <Card>
        {sections.map(({ heading, paragraphs = [], bullets = [] }) => (
          <Fragment key={heading}>
            <Text variant="headline">{heading}</Text>
            {[...paragraphs, ...bullets.map(bullet => `• ${bullet}`)].map((text, place) => (
              <Text key={place}>{text}</Text>
            ))}
          </Fragment>
        ))}
        {signed && (
          <Text variant="subhead" tone="secondary">
            {signed}
          </Text>
        )}
      </Card>
    </Section>
  );
}

/**
 * The order here is the order on the screen. The goals are a list and become bullets, while the
 * other three are single texts and are wrapped as one paragraph each.
 */
const forPupil = ({
  headings,
  student,
}: Extract<FamilySummary, { audience: 'STUDENT' }>): SummarySection[] => [
  { heading: headings.didWell, paragraphs: [student.what_you_did_well] },
  { heading: headings.workOn, paragraphs: [student.what_to_work_on] },
  { heading: headings.goals, bullets: student.goals_for_next_term },
  { heading: headings.message, paragraphs: [student.message_for_you] },
];

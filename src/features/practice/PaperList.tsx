/*
 * Lists the papers of one subject and leads from a row to an attempt. What a row says and whether
 * it can be pressed hang on `canSit`; a press either carries on a running attempt or opens the
 * `StartSheet` for that paper.
 */
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import type { PracticePaper } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { useNames } from './names';
import { StartSheet } from './StartSheet';

/** The papers of one subject. Those who may not sit them see how often they were tried. */
export function PaperList({ papers, canSit }: { papers: readonly PracticePaper[]; canSit: boolean }) {
  // `papers` needs at least one entry, all of the same subject, as the first one gives the section
  // its title.
  const t = useWebT('practice');
  const { name, when } = useNames();
  const start = useSheet<PracticePaper>();

  const standing = ({ runningAttemptId, tries }: PracticePaper) => {
    if (canSit) return runningAttemptId ? t('practiceCarryOn') : t('practiceStart');
    // No tries gives undefined rather than a zero, so the row gets no value.
    return tries > 0 ? `${t('practiceTries')} ${tries}` : undefined;
  };
  // A running attempt is opened directly, without the sheet, so no second one is begun beside it
  // from here.
  const open = (paper: PracticePaper) =>
    paper.runningAttemptId ? router.push(path('/exam-practice', paper.runningAttemptId)) : start.open(paper);
  return (
    <>
      <Section title={name(papers[0])} footer={t('practiceSubjectLead')}>
        {papers.map(paper => {
          // `best` is compared with null and not just tested for truth, so a best result of 0% is
          // still shown.
          const { id, questionCount, durationMinutes, best } = paper;
          return (
            <Row
              key={id}
              title={when(paper)}
              detail={dotted(
                `${questionCount} ${t('questions')}`,
                `${durationMinutes} ${t('minutes')}`,
                best !== null && `${t('practiceBest')} ${best}%`,
              )}
              value={standing(paper)}
              onPress={canSit ? () => open(paper) : undefined}
            />
          );
        })}
      </Section>
      {start.show((paper, close) => (
        <StartSheet paper={paper} onClose={close} />
      ))}
    </>
  );
}

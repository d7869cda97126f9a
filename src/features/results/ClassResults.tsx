/*
 * Shows one class's term from a single list of cards: where it stands with its next move, the
 * subjects, the figures and a row for each pupil's report card. Everything is derived from those
 * cards on each render, so the sections agree with one another. The parent supplies the cards and
 * the text on what is lacking. Without any cards, a pointer to the mark book takes the place of
 * the whole page.
 */
import { router } from 'expo-router';
import { RESULT_CHAIN, toneOf } from '@/features/results/chain';
import {
  cardDetail,
  classFigures,
  isRanked,
  pupilName,
  statusLabel,
  subjectStages,
  waitingOn,
  type TermReportCard,
} from '@/features/results/classResults';
import { ClassStage } from '@/features/results/ClassStage';
import { ReviewSubmitted } from '@/features/results/ReviewSubmitted';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';

export type ClassResultsProps = {
  title: string;
  sectionId: string;
  termId: string;
  cards: TermReportCard[];
  /** The subjects in which pupils have no result yet; undefined until that is known. */
  lacking?: string;
};

/** The results of one class in one term. */
export function ClassResults({ title, sectionId, termId, cards, lacking }: ClassResultsProps) {
  // Asks for the FULL level, so somebody who may approve at a lower level does not see the review
  // section.
  const checks = useCan()('gradebook:approve', 'FULL');
  const { user } = useSignedIn().snapshot;
  // Comes after the hooks, which must run in the same order on every render, and before the
  // figures, which are therefore never worked out from an empty list.
  if (!cards.length) {
    return (
      <StateView
        icon="chart"
        title="Nothing computed yet"
        detail="Nothing has been computed for this class and term. Enter marks and compute the results in the mark book."
        action={{ label: 'Open the mark book', onPress: () => router.push('/gradebook') }}
      />
    );
  }
  const stages = subjectStages(cards);
  const { average, highest, passedAll } = classFigures(cards);
  // Decided once for the whole class, so that the rank column is there for all rows or for none.
  // In a ranked class a card without a rank shows a dash and the names stay aligned.
  const hasRanks = isRanked(cards);

  return (
    <>
      <ClassStage title={title} sectionId={sectionId} termId={termId} cards={cards} lacking={lacking} />

      {stages.length > 0 && (
        <Section
          title="Subject by subject"
          footer={lacking === undefined ? undefined : waitingOn(stages, lacking)}
        >
          {stages.map(({ id, name, teacherId, teacher, rank }) => {
            // Marks the subjects of the person signed in, by id and not by name, since two
            // teachers can share a name.
            const isOwn = teacherId === user.id;
            // The rank is used as an index into the chain, so it must be one of its positions;
            // anything else would make this destructuring throw.
            const { status, label } = RESULT_CHAIN[rank];
            return (
              <Row
                key={id}
                icon="book"
                hue={isOwn ? 'indigo' : 'slate'}
                title={isOwn ? `${name} · yours` : name}
                detail={teacher ?? 'No teacher recorded'}
                accessory={<Pill label={label} tone={toneOf(status)} />}
              />
            );
          })}
        </Section>
      )}

      {checks && <ReviewSubmitted sectionId={sectionId} termId={termId} cards={cards} />}

      <StatRow>
        <Stat label="Class average" value={average} icon="chart" hue="indigo" />
        <Stat label="Highest" value={highest} icon="trend" hue="green" />
        <Stat label="Passed all" value={passedAll} icon="check" hue="teal" />
      </StatRow>

      <Section title="Report cards">
        <LongList items={cards}>
          {card => (
            <Row
              icon="medal"
              hue="violet"
              leading={
                hasRanks && (
                  <Text variant="headline" tone="secondary" style={{ width: 30, textAlign: 'center' }}>
                    {card.classRank ?? '—'}
                  </Text>
                )
              }
              title={pupilName(card)}
              detail={cardDetail(card)}
              note={<Pill label={statusLabel(card.status)} tone={toneOf(card.status)} />}
              onPress={() =>
                router.push({
                  pathname: '/results/cards/[enrollmentId]',
                  params: { enrollmentId: card.enrollmentId, termId },
                })
              }
            />
          )}
        </LongList>
      </Section>
    </>
  );
}

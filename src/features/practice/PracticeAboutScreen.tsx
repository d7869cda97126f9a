/*
 * Presents exam practice to visitors: an introduction with a way to sign in, three cards on how it
 * works, and the papers on offer by grade. Only the last part depends on the network. `Reading`
 * wraps that part alone, so the text and the sign-in button are there while the overview loads or
 * when it fails.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { practice, type PracticeOverview } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { ToSignIn } from '@/shell/entry/ToSignIn';
import { Card } from '@/ui/Card';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useNames } from './names';

/**
 * These numbers are built into translation keys such as `pubPillar1Title`. `as const` keeps them
 * literal, so the keys stay exact types; a fourth pillar needs its own title and body texts.
 */
const PILLARS = [1, 2, 3] as const;

/** What exam practice is and which papers there are, for people without an account. */
export function PracticeAboutScreen() {
  const t = useWebT('practice');
  // The key begins with 'practice' like that of the library, so invalidating ['practice'] reaches
  // both queries. A list of grades that is empty shows the same title as a failure.
  const overview = useQuery({ queryKey: ['practice', 'overview'], queryFn: practice.overview });
  return (
    <Screen title={t('practiceTitle')}>
      <Text tone="secondary">{t('pubLede')}</Text>
      <ToSignIn variant="filled" label={t('pubSignIn')} />
      <Section title={t('pubHowTitle')} plain>
        {PILLARS.map(number => (
          <Card key={number}>
            <Text variant="headline">{t(`pubPillar${number}Title`)}</Text>
            <Text variant="callout" tone="secondary">
              {t(`pubPillar${number}Body`)}
            </Text>
          </Card>
        ))}
      </Section>
      <View style={{ gap: space.xs }}>
        <Text variant="title2" role="heading">
          {t('pubWhatTitle')}
        </Text>
        <Text tone="secondary">{t('pubWhatLede')}</Text>
      </View>
      <Reading
        of={overview}
        failed={t('pubNone')}
        empty={{ icon: 'books', title: t('pubNone') }}
        isEmpty={({ grades }) => !grades.length}
      >
        {({ grades }) => grades.map(each => <Grade key={each.grade} {...each} />)}
      </Reading>
      <Text variant="footnote" tone="secondary">
        {t('pubWho')}
      </Text>
    </Screen>
  );
}

/**
 * Takes one entry of the overview's grades, spread into props. `papers` and `questions` are the
 * totals for the heading; each subject's own `papers` is renamed `count` below so that it doesn't
 * hide the total.
 */
function Grade({ grade, papers, questions, subjects }: PracticeOverview['grades'][number]) {
  const t = useWebT('practice');
  const { name } = useNames();
  // The row key joins subject and stream, since the subject alone need not be unique within a
  // grade. The detail is a span such as 2019–2023, a single year when both ends are equal, and is
  // left out when either end is missing.
  return (
    <Section title={`${t('pubGrade', { grade })} · ${t('pubCounts', { papers, questions })}`}>
      {subjects.map(({ subject, stream, papers: count, from, to }) => (
        <Row
          key={`${subject} ${stream}`}
          title={name({ subject, stream })}
          detail={from && to ? `${from === to ? to : `${from}–${to}`} ${t('practiceEc')}` : undefined}
          value={t('pubSubjectLine', { papers: count })}
        />
      ))}
    </Section>
  );
}

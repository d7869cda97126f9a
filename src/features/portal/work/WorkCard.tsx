/*
 * Draws one piece of work as a card to tap: a strip in the colour of its kind, badges, title,
 * group, and a last line with the due text and either the score or the state. All of it is derived
 * from the work and the moment passed in. The card reads no clock and keeps no state, so it
 * changes only with its props, the language or the palette.
 */
import { StyleSheet, View } from 'react-native';
import type { ChildWork } from '@/client/endpoints/portal';
import { useI18n } from '@/i18n/app';
import { Card } from '@/ui/Card';
import { Flow } from '@/ui/Flow';
import { Icon } from '@/ui/Icon';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { HUES, space, usePalette } from '@/ui/tokens';
import { Badge } from '../Badge';
import { dueLine, kindOf, STATES, stateOf, subjectHue } from './homework';

interface WorkCardProps {
  work: ChildWork;
  /**
   * The moment that both the state and the due line are judged by; pass the one the list was
   * bucketed with, or the card may contradict its heading.
   */
  now: Date;
  onPress: () => void;
}

export function WorkCard({ work, now, onPress }: WorkCardProps) {
  const { t, locale } = useI18n();
  const palette = usePalette();
  const { title, subject, isGroupWork, group, submission, maxScore } = work;
  const kind = kindOf(work, t);
  // "marked" needs a score and not just the status GRADED: a score of 0 counts, null leaves the
  // piece at "handedIn". That is why the score can be read below without a null check.
  const state = stateOf(work, now);
  const { label, tone, icon } = STATES[state];
  // True only for work that is still owed. A piece that was handed in late has the state
  // "handedIn" and isn't drawn as critical; its lateness is told in the words of dueLine.
  const isLate = state === 'overdue';
  return (
    <Card
      padded={false}
      onPress={onPress}
      accessibilityLabel={[kind.label, subject.name, title, t(label)].join(', ')}
    >
      <View style={styles.card}>
        <View style={{ width: 4, backgroundColor: HUES[kind.hue][0] }} />
        <View style={styles.content}>
          <Flow>
            <Badge {...kind} />
            <Badge hue={subjectHue(subject.id)} label={subject.name} />
          </Flow>
          <Text variant="headline" numberOfLines={2}>
            {title}
          </Text>
          {isGroupWork && group && (
            <Text variant="footnote" tone="secondary" numberOfLines={1}>
              {t('family.groupWork', { group: group.name })}
            </Text>
          )}
          <View style={styles.line}>
            <Icon name={icon} size={15} color={isLate ? palette.critical : palette.secondaryLabel} />
            <Text
              variant="footnote"
              tone={isLate ? 'critical' : 'secondary'}
              numberOfLines={2}
              style={{ flex: 1 }}
            >
              {dueLine(work, now, t, locale)}
            </Text>
            {state === 'marked' ? (
              <Text
                variant="headline"
                tone="positive"
              >{`${Number(submission!.score)}/${Number(maxScore)}`}</Text>
            ) : (
              <Pill label={t(label)} tone={tone} />
            )}
          </View>
        </View>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row' },
  content: { flex: 1, padding: space.md, gap: space.sm },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});

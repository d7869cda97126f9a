/*
 * Shows how one subject result came about, and swaps its body for the question form when a pupil
 * wants to ask. The subject decides what is possible: with an appeal open, the form and its button
 * give way to a note. Below the marks, grouped by kind of work, come the teacher's comment and the
 * answer to an appeal, where there are any. Sending a question closes the sheet, while cancelling
 * returns to the marks.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { shortDate } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { dotted } from '@/ui/words';
import { AskAboutIt } from './AskAboutIt';
import { percentOf, type Appeal, type MarkComponent, type MarkItem, type SubjectResult } from './results';

interface SubjectMarksSheetProps {
  studentId: string;
  subject: SubjectResult;
  /**
   * May be empty, in which case the sheet says that the marks are not released.
   */
  components: readonly MarkComponent[];
  isStudent: boolean;
  onClose: () => void;
}

/** The marks behind a result, what the teacher says, and for pupils the way to ask about it. */
export function SubjectMarksSheet({
  studentId,
  subject,
  components,
  isStudent,
  onClose,
}: SubjectMarksSheetProps) {
  const { t } = useI18n();
  const results = useWebT('portal.results');
  const [wantsToAsk, setAsking] = useState(false);
  const { finalPercent, letter, subjectRank, openAppealId, teacherComment, appeal } = subject;
  // The wish alone is not enough. If a fresh read brings an openAppealId while the form is up, the
  // form closes, so a question that did arrive is not asked twice.
  const isAsking = wantsToAsk && !openAppealId;
  // Drops an empty decimal: 82.0% becomes 82%, while 82.5% stays.
  const percent = percentOf(finalPercent, 1).replace('.0%', '%');

  // The footer has three cases: nothing for a parent or while the form is open, a note when a
  // question is waiting, and otherwise the button to ask.
  return (
    <Sheet
      title={subject.subject.name}
      subtitle={dotted(percent, letter, subjectRank && t('subjectMarks.position', { rank: subjectRank }))}
      onClose={onClose}
      footer={
        !isStudent || isAsking ? undefined : openAppealId ? (
          <Text variant="footnote" tone="secondary" style={{ textAlign: 'center' }}>
            {t('subjectMarks.asked')}
          </Text>
        ) : (
          <Button
            variant="tinted"
            icon="chat"
            label={results('looksWrong')}
            onPress={() => setAsking(true)}
          />
        )
      }
    >
      {isAsking ? (
        <AskAboutIt
          studentId={studentId}
          subject={subject}
          onDone={onClose}
          onCancel={() => setAsking(false)}
        />
      ) : (
        <>
          {components.length === 0 && <Text tone="secondary">{t('subjectMarks.notReleased')}</Text>}
          {components.map(component => (
            <Component key={component.type} component={component} />
          ))}
          {teacherComment && (
            <View style={{ gap: space.xs }}>
              <Text variant="eyebrow" tone="secondary">
                {t('subjectMarks.teacher')}
              </Text>
              <Text>{teacherComment}</Text>
            </View>
          )}
          {appeal && <Answer appeal={appeal} />}
        </>
      )}
    </Sheet>
  );
}

/** All work of one kind. */
function Component({ component }: { component: MarkComponent }) {
  const { t } = useI18n();
  // Items may be left out; the card then shows the totals of this kind of work with no rows
  // beneath.
  const { label, count, scored, outOf, percent, items = [] } = component;
  // Only exactly 1 takes the singular, so 0 is worded with the plural.
  const pieces = count === 1 ? t('subjectMarks.onePiece') : t('subjectMarks.pieces', { count });
  // A percent of 50 is positive and 49.9 is critical. Null is tested first, because null >= 50 is
  // false and would paint a missing mark as a failed one.
  return (
    <Card>
      <View style={styles.line}>
        <View style={styles.words}>
          <Text variant="headline">{label}</Text>
          <Text variant="footnote" tone="secondary">
            {`${pieces} · ${scored} / ${outOf}`}
          </Text>
        </View>
        <Pill
          label={percentOf(percent)}
          tone={percent === null ? 'neutral' : percent >= 50 ? 'positive' : 'critical'}
        />
      </View>
      {items.map((item, place) => (
        <Item key={item.assessmentId} item={item} isFirst={!place} />
      ))}
    </Card>
  );
}

function Item({ item, isFirst }: { item: MarkItem; isFirst: boolean }) {
  const { t, locale } = useI18n();
  const { separator } = usePalette();
  // An absence takes the place of the score, even if one is given. Otherwise a score of 0 is shown
  // as 0, and only a missing one as a dash.
  const { title, date, isAbsent, score, maxScore } = item;
  // The line above a row separates it from the one before, so the first has none. That style must
  // stay last in the list, as later styles win.
  return (
    <View style={[styles.line, styles.item, { borderTopColor: separator }, isFirst && { borderTopWidth: 0 }]}>
      <View style={styles.words}>
        <Text variant="subhead" numberOfLines={2}>
          {title}
        </Text>
        {date && (
          <Text variant="caption" tone="secondary">
            {shortDate(date, locale)}
          </Text>
        )}
      </View>
      {isAbsent ? (
        <Pill tone="critical" label={t('marks.absent')} />
      ) : (
        <Text variant="headline" style={styles.score}>
          {score ?? '—'}
          <Text variant="footnote" tone="secondary">{` / ${maxScore}`}</Text>
        </Text>
      )}
    </View>
  );
}

/**
 * Keyed by the status of a single change, not by that of the appeal. Any status not listed here is
 * shown as waiting.
 */
const CHANGES = { APPROVED: 'subjectMarks.changed', REJECTED: 'subjectMarks.notChanged' } as const;

/** What the teacher said to an earlier question. */
function Answer({ appeal: { status, response, changes } }: { appeal: Appeal }) {
  const { t } = useI18n();
  const results = useWebT('portal.results');
  const { accentSoft } = usePalette();
  // Only UPHELD is worded as agreement; every other status gets the neutral heading. A change from
  // 12 to 15 out of 20 for "Essay" reads "Essay: 12 → 15 / 20", followed by where it stands, and a
  // missing earlier score becomes a dash.
  return (
    <View style={[styles.answer, { backgroundColor: accentSoft }]}>
      <Text variant="headline">
        {status === 'UPHELD' ? t('subjectMarks.agreed') : results('teacherAnswered')}
      </Text>
      {response && <Text>{response}</Text>}
      {changes.map(({ title, fromScore, toScore, maxScore, status: stage }, place) => (
        <Text key={place} variant="footnote" tone="secondary">
          {`${title}: ${fromScore ?? '—'} → ${toScore} / ${maxScore} · ${t(CHANGES[stage as keyof typeof CHANGES] ?? 'subjectMarks.waiting')}`}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1, gap: 2 },
  item: { paddingTop: space.sm, borderTopWidth: StyleSheet.hairlineWidth },
  score: { fontVariant: ['tabular-nums'] },
  answer: { padding: space.lg, gap: space.xs, borderRadius: radius.lg, borderCurve: 'continuous' },
});

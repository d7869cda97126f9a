/*
 * Shows one piece of work in a sheet, from its dates and instructions to its mark and feedback,
 * and ends with a hand-in button or the reason why there is none. The state and due text come from
 * homework and the permission from handIn; the code here decides which sections appear. The button
 * closes the sheet and moves to the hand-in route, passing on only ids.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import type { ChildWork } from '@/client/endpoints/portal';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { shortDate } from '@/ui/dates';
import { useNow } from '@/ui/now';
import { Pill } from '@/ui/Pill';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { dotted, listed } from '@/ui/words';
import { Badge } from '../Badge';
import { canHandIn, handInBlocked } from './handIn';
import { dueLine, kindOf, STATES, stateOf, subjectHue, timeOf } from './homework';

interface WorkSheetProps {
  work: ChildWork;
  studentId: string;
  onClose: () => void;
}

/** A piece of work with all that is known of it, and the way to hand it in. */
export function WorkSheet({ work, studentId, onClose }: WorkSheetProps) {
  const { t, locale } = useI18n();
  // Serves the state and the due line. canHandIn and handInBlocked take no moment and read the
  // clock themselves.
  const now = useNow();
  const { title, subject, dueAt, maxScore, isGroupWork, instructions, handedIn, submission } = work;
  // Decides with submittedAt whether the result section opens: either is enough, so a mark without
  // a hand-in time still shows. As "marked" implies a score, the submission is there to read.
  const state = stateOf(work, now);
  const kind = kindOf(work, t);
  // Asked only while nothing is handed in. A piece that is in and can't be replaced any more, say
  // after its due date, gets neither a button nor a reason. The reason can also be null for work
  // not handed in, as with graded work.
  const reason = handedIn ? null : handInBlocked(work, t);
  // Closes first, so that the sheet isn't still open when the pupil comes back from the form.
  // HandInScreen looks the work up again by its id.
  const toHandIn = () => {
    onClose();
    router.push({
      pathname: '/portal/[studentId]/hand-in',
      params: { studentId, assignmentId: work.id },
    });
  };

  return (
    <Sheet title={title} subtitle={`${subject.name} · ${dueLine(work, now, t, locale)}`} onClose={onClose}>
      <View style={styles.badges}>
        <Badge {...kind} />
        <Badge hue={subjectHue(subject.id)} label={subject.name} />
        <Pill label={t(STATES[state].label)} tone={STATES[state].tone} />
      </View>
      <View style={{ gap: space.sm }}>
        <Line label={t('work.due')} value={`${shortDate(dueAt, locale)} · ${timeOf(dueAt, locale)}`} />
        <Line label={t('work.outOf')} value={String(Number(maxScore))} />
      </View>
      {isGroupWork && <Group work={work} />}
      {instructions && <Words title={t('family.instructions')}>{instructions}</Words>}
      {(submission?.submittedAt || state === 'marked') && (
        <View style={{ gap: space.sm }}>
          {submission?.submittedAt && (
            <Line
              label={t('work.handedIn')}
              value={dotted(shortDate(submission.submittedAt, locale), submission.isLate && t('work.late'))}
            />
          )}
          {state === 'marked' && (
            <Line
              label={t('work.marked')}
              value={t('handIn.marked', { score: Number(submission!.score), max: Number(maxScore) })}
            />
          )}
        </View>
      )}
      {submission?.feedback && <Words title={t('handIn.feedback')}>{submission.feedback}</Words>}
      {canHandIn(work) ? (
        <Button
          icon="send"
          variant={handedIn ? 'tinted' : 'filled'}
          label={t(handedIn ? 'handIn.handInAgain' : 'handIn.handIn')}
          onPress={toHandIn}
        />
      ) : (
        reason && (
          <Text variant="footnote" tone="secondary">
            {reason}
          </Text>
        )
      )}
    </Sheet>
  );
}

/**
 * One fact on one line, with its label on the left and its value on the right.
 */
const Line = ({ label, value }: { label: string; value: string }) => (
  <View style={styles.line}>
    <Text variant="subhead" tone="secondary">
      {label}
    </Text>
    <Text variant="subhead" style={styles.value}>
      {value}
    </Text>
  </View>
);

/**
 * A heading over free text by the teacher, which can be selected for copying; the children must be
 * a plain string.
 */
const Words = ({ title, children }: { title: string; children: string }) => (
  <View style={{ gap: space.xs }}>
    <Text variant="eyebrow" tone="secondary">
      {title}
    </Text>
    <Text selectable>{children}</Text>
  </View>
);

/**
 * Group work can come without a group, and then a notice stands in place of the names. The leader
 * is marked with a star, so Dawit, if he leads, reads "Dawit ★".
 */
function Group({ work: { group } }: { work: ChildWork }) {
  const { t } = useI18n();
  return (
    <View style={{ gap: space.xs }}>
      <Text variant="eyebrow" tone="secondary">
        {t('work.group')}
      </Text>
      {group ? (
        <Text>
          {`${group.name}: ${listed(group.members.map(({ name, isLeader }) => (isLeader ? `${name} ★` : name)))}`}
        </Text>
      ) : (
        <Text tone="secondary">{t('work.noGroup')}</Text>
      )}
    </View>
  );
}

/**
 * The value may shrink, which React Native doesn't do by default, so a long one wraps within its
 * own space and doesn't run over the edge.
 */
const styles = StyleSheet.create({
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: space.lg },
  value: { flexShrink: 1, textAlign: 'right', fontWeight: '600' },
});

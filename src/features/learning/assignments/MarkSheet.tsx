/*
 * Shows one handed-in piece of work with its text, link and files, and saves a score and feedback
 * for it. The hand-in on screen comes from the latest list by id, and what the teacher types lies
 * over its saved values as edits, so score, feedback and the unsaved-changes check all follow from
 * those two. Both footer buttons run the same save with 'next' or 'stop', and that word decides
 * afterwards whether the sheet moves to another waiting hand-in or closes.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { learning, type AssignmentToMark, type HandIn } from '@/client/endpoints/learning';
import { webLink } from '@/device/safeLink';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDateTime } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { neededFigure } from '@/ui/figure';
import { nameOf } from '@/ui/names';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useOpenLink } from '@/ui/useOpenLink';
import { waitingIn } from './waiting';

type MarkSheetProps = {
  /** The assignment as it was last read. */
  work: AssignmentToMark;
  /** What was tapped, or the first that waits. */
  first: HandIn;
  /**
   * Called after a successful save and before the sheet moves on or closes, with the hand-in as it
   * now stands.
   */
  onMarked: (handIn: HandIn) => void;
  onClose: () => void;
};

/**
 * Turns the saved mark into the text the fields hold, so a missing score and a score of 0 stay
 * apart: null gives empty text, 0 gives '0'.
 */
const asTyped = ({ score, feedback }: HandIn) => ({
  score: score?.toString() ?? '',
  feedback: feedback ?? '',
});

/** Marks one hand-in, and then, without a way back to the list, the next that waits. */
export function MarkSheet({ work, first, onMarked, onClose }: MarkSheetProps) {
  const { maxScore } = work;
  const cache = useQueryClient();
  const openPage = useOpenLink(webLink);
  const [opened, setOpened] = useState(first);
  // Holds only the fields that were touched. With a saved feedback of 'Good' and edits of { score:
  // '7' }, the sheet shows 7 and still 'Good'.
  const [edits, setEdits] = useState<Partial<ReturnType<typeof asTyped>>>({});
  // A refreshed list wins over the copy that was opened; that copy serves only when the list no
  // longer holds the id.
  const handIn = work.submissions.find(({ id }) => id === opened.id) ?? opened;
  const before = asTyped(handIn);
  const typed = { ...before, ...edits };
  // The search starts at the top of the list, not after the current one: with A, B and C waiting
  // and B open, the next is A. The open one is left out because it may still count as waiting.
  const next = waitingIn(work.submissions).find(({ id }) => id !== handIn.id);

  const score = neededFigure(typed.score);
  // The full mark itself is allowed: out of 20, a 20 passes and 20.5 does not.
  const isTooHigh = score > maxScore;

  const feedback = typed.feedback.trim();
  const save = useChange(
    (_: 'next' | 'stop') => learning.grade(handIn.id, { score, feedback: feedback || undefined }),
    {
      writes: (now: HandIn) => [now.score, now.feedback],
      touches: [['learning']],
      done: (_, then) =>
        then === 'next' && next ? ['Marked', `On to ${next.student.firstName}.`] : 'Marked',
      failed: 'Not saved',
      // The edits must be cleared together with the move, or the score typed for one student would
      // lie over the next one's fields.
      onDone: (_, then) => {
        onMarked({ ...handIn, status: 'GRADED', score, feedback: feedback || null });
        if (then === 'stop' || !next) return onClose();
        setOpened(next);
        setEdits({});
      },
    },
  );
  // Only the pressed button shows as busy while the other is disabled, so one save runs at a time.
  // The test is written as !(score >= 0) because NaN fails every comparison and is therefore
  // refused along with negative numbers.
  const saving = (then: 'next' | 'stop') => ({
    busy: save.isBusyWith(then),
    disabled: !(score >= 0) || isTooHigh || (save.busy && !save.isBusyWith(then)),
    onPress: () => save.run(then),
  });

  const { student, submittedAt, isLate, body, linkUrl, files } = handIn;
  return (
    <Sheet
      part={handIn.id}
      holds={typed.score !== before.score || typed.feedback !== before.feedback}
      stays={save.busy}
      onClose={() => {
        void cache.invalidateQueries({ queryKey: ['learning'] });
        onClose();
      }}
      title={nameOf(student)}
      subtitle={submittedAt ? `Handed in ${formatDateTime(submittedAt)}` : undefined}
      footer={
        next ? (
          <ButtonPair>
            <Button variant="outline" label="Save and stop" {...saving('stop')} />
            <Button label="Save and next" {...saving('next')} />
          </ButtonPair>
        ) : (
          <Button label="Save the mark" {...saving('stop')} />
        )
      }
    >
      {isLate && (
        <Banner
          tone="caution"
          title="Handed in after the deadline."
          detail="That is recorded and does not change."
        />
      )}
      {body && (
        <Card>
          <Text variant="headline">What they wrote</Text>
          <Text selectable>{body}</Text>
        </Card>
      )}
      {linkUrl && (
        <Section title="The link they gave">
          <Row
            icon="external"
            hue="indigo"
            title={linkUrl}
            onPress={() => openPage(linkUrl, 'The link they gave')}
          />
        </Section>
      )}
      {files.length > 0 && (
        <Section title={`What they attached · ${files.length}`}>
          {files.map(({ id, name, url }) => (
            <Row
              key={id}
              icon="doc"
              hue="indigo"
              title={name}
              detail={url ? 'Opens in the browser' : 'This file is no longer there'}
              onPress={url ? () => openPage(url, name) : undefined}
            />
          ))}
        </Section>
      )}
      <Field
        label={`Mark out of ${maxScore}`}
        required
        figure="decimal"
        problem={isTooHigh ? `This assignment is marked out of ${maxScore}` : undefined}
        value={typed.score}
        onChangeText={text => setEdits({ ...edits, score: text })}
      />
      <Field
        label="Feedback (optional)"
        hint="The student sees this."
        multiline
        value={typed.feedback}
        onChangeText={text => setEdits({ ...edits, feedback: text })}
      />
    </Sheet>
  );
}

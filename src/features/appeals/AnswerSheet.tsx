/*
 * Lets a teacher answer one query about a mark, either by explaining it or by admitting the
 * mistake and proposing new marks. Choosing UPHELD is what loads the marks behind the result and
 * shows a box beside each. The typed text stays raw in one record, which isSlip checks while the
 * teacher types and proposed turns into corrections on sending. The answer then goes out through
 * useChange, and the sheet closes once that is done.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { gradebook } from '@/client/endpoints/gradebook';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { confirm } from '@/ui/confirm';
import { Field } from '@/ui/Field';
import { FigureBox } from '@/ui/FigureBox';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { standsIn } from '@/ui/schoolLists';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { dotted, humanise } from '@/ui/words';
import { hasAnswer, isChangeable, isSlip, proposed, type AppealMark, type MarkAppeal } from './appeal';
import { Quote } from './Quote';

/**
 * The const assertion keeps the values as literals, from which the type of the decision state is
 * derived.
 */
const DECISIONS = [
  { value: 'DECLINED', label: 'The mark stands' },
  { value: 'UPHELD', label: 'They were right' },
] as const;

/**
 * Keyed by the values of DECISIONS, so a new decision needs an example here as well, or the
 * placeholder lookup no longer compiles.
 */
const EXAMPLES = {
  DECLINED: 'I have checked all four assessments and the total is right.',
  UPHELD: 'You were right — the second test was out of 25, not 20. I have asked for it to be corrected.',
};

/** An answer changes no mark by itself, and there is only one to each query. */
const mayChangeNothing = (name: string) =>
  confirm(
    `Answer ${name} without a new mark?`,
    'Send',
    'Not yet',
    'No mark changes unless you type what it should be beside it. A query is answered only once.',
  );

export function AnswerSheet({ appeal, onClose }: { appeal: MarkAppeal; onClose: () => void }) {
  const [decision, setDecision] = useState<(typeof DECISIONS)[number]['value']>('DECLINED');
  const [response, setResponse] = useState('');
  /** The new marks, by the mark that each is to replace. */
  const [typed, setTyped] = useState<Partial<Record<string, string>>>({});
  // Everything about new marks hangs on this: the loading, the boxes, the checks and whether
  // corrections are sent at all.
  const isRight = decision === 'UPHELD';
  // Nothing is fetched while the mark is said to stand. Going back to DECLINED only disables the
  // query and its data may remain, which is why the uses below test isRight as well.
  const marks = useQuery({
    queryKey: ['gradebook', 'appeals', appeal.id, 'marks'],
    queryFn: () => gradebook.appealMarks<{ items: AppealMark[] }>(appeal.id),
    enabled: isRight,
  });

  // What was typed before the mark turned out to stand is neither sent nor looked at.
  const questioned = (isRight && marks.data?.items) || [];
  // One bad entry is enough to hold back the whole answer. Blank boxes are no slips, so leaving
  // the other marks empty does not block it.
  const hasSlip = questioned.some(mark => isSlip(mark, typed));

  const { student, subject, result, reason } = appeal;
  // The match given to standsIn accepts a held appeal only if it is this one and its decision,
  // words and proposed marks all equal what was sent. The words are compared exactly, so the
  // response has to be trimmed before it is handed to run, not later.
  const answer = useChange((sent: Form<'decideGradeAppeal'>) => gradebook.decideAppeal(appeal.id, sent), {
    touches: [['gradebook']],
    lookUp: standsIn(
      gradebook.appeals<{ items: MarkAppeal[] }>,
      (held, sent) => held.id === appeal.id && hasAnswer(held, sent),
    ),
    // A declined answer carries no corrections, hence the empty default, and then there is no
    // second line. One correction gets the singular sentence; three give "3 changes go to whoever
    // approves results."
    done: (_, { corrections: changes = [] }) => [
      `${student.name} has been told`,
      changes.length === 1
        ? 'The change goes to whoever approves results.'
        : changes.length
          ? `${changes.length} changes go to whoever approves results.`
          : undefined,
    ],
    failed: 'It was not sent',
    onDone: onClose,
  });

  // The warning has to come before run, because nothing has left the phone until then and "Not
  // yet" simply leaves the sheet open with all that was typed.
  const send = async () => {
    const corrections = proposed(questioned, typed);
    // Asks only where a new mark was possible: with all boxes blank and every mark either another
    // teacher's or already pending, the answer goes without a question. For DECLINED the
    // questioned list is empty, so this is false.
    const isForgotten = !corrections.length && questioned.some(isChangeable);
    if (isForgotten && !(await mayChangeNothing(student.name))) return;
    // The corrections key is left out entirely for DECLINED. For UPHELD it is present even when
    // empty, which is what a confirmed answer without a new mark sends.
    answer.run({ decision, response: response.trim(), ...(isRight && { corrections }) });
  };

  // The button counts the trimmed text, so nine letters and a space are still too short. It also
  // waits for the marks when UPHELD: without them the questioned list would be empty, and the
  // answer would go with neither corrections nor the warning.
  return (
    <Sheet
      onClose={onClose}
      title={`${student.name} · ${subject.name}`}
      footer={
        <Button
          icon="send"
          label="Send the answer"
          // It is answered once: whoever was right must not go without the mark that is to change.
          disabled={response.trim().length < 10 || hasSlip || (isRight && !marks.data)}
          busy={answer.busy}
          onPress={send}
        />
      }
    >
      <Quote>{reason}</Quote>
      <Text variant="callout">{`They have ${result.finalPercent}% (${result.letter}).`}</Text>
      <Segmented options={DECISIONS} value={decision} onChange={setDecision} />
      {isRight && (
        <>
          <Text variant="callout" tone="secondary">
            Which mark was wrong? Type what it should be. Leave the rest blank.
          </Text>
          <Reading of={marks} inForm loading={2}>
            {({ items }) =>
              items.length ? (
                <Card padded={false}>
                  {items.map(mark => (
                    <Row
                      key={mark.scoreId}
                      sentences
                      title={mark.assessment.title}
                      detail={describe(mark)}
                      accessory={
                        <FigureBox
                          wide
                          label={`What ${mark.assessment.title} should be`}
                          placeholder="Should be"
                          editable={isChangeable(mark)}
                          isWrong={isSlip(mark, typed)}
                          value={typed[mark.scoreId] ?? ''}
                          onChangeText={text => setTyped(now => ({ ...now, [mark.scoreId]: text }))}
                        />
                      }
                    />
                  ))}
                </Card>
              ) : (
                <Banner title="There are no marks behind this result to change." />
              )
            }
          </Reading>
          {hasSlip && (
            <Banner
              tone="caution"
              title="A new mark has to be a number between 0 and that piece of work’s maximum, and different from what it is now."
            />
          )}
        </>
      )}
      <Field
        required
        label="What to tell them"
        atLeast={10}
        placeholder={EXAMPLES[decision]}
        multiline
        maxLength={1000}
        value={response}
        onChangeText={setResponse}
      />
    </Sheet>
  );
}

/**
 * The two middle parts, another teacher's work and a change awaiting approval, are the same two
 * reasons for which isChangeable locks the box beside this text, so the row explains why nothing
 * can be typed there.
 */
function describe({ assessment, yours, pending, isAbsent, isExempt, score }: AppealMark) {
  // Absent wins over exempt, and both over a score. Only a missing score becomes a dash; a score
  // of 0 is shown as 0, as in "now 0 / 20".
  const now = isAbsent ? 'Absent' : isExempt ? 'Exempt' : (score ?? '—');
  return dotted(
    humanise(assessment.type),
    !yours && 'another teacher’s',
    pending && `${pending.toScore} awaiting approval`,
    `now ${now} / ${assessment.maxScore}`,
  );
}

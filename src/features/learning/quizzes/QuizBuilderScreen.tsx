/*
 * Shows one quiz to its teacher and, with the right to edit, lets it be published, closed and
 * given or relieved of questions. QuizBuilderScreen reads the quiz and hands the same data to
 * Standing, Paper and Attempts, so the three parts agree with each other. Standing changes the
 * status, Paper lists the questions and removes them, and the floating button opens the sheet for
 * a new one. The changes made here name the 'learning' key, with which the quiz's own query key
 * begins.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { learning, type ContentStatus, type Quiz, type QuizQuestion } from '@/client/endpoints/learning';
import { mayCloseQuiz } from '@/features/learning/mayClose';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Fab } from '@/ui/Fab';
import { Icon } from '@/ui/Icon';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { goneFrom } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { stillAsRead } from '@/ui/stillAsRead';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { AddQuestion } from './AddQuestion';
import { Attempts } from './Attempts';
import { quizQuery } from './quizQuery';

/** A quiz as its teacher has it: the paper, whether the class can sit it, and what came back. */
export function QuizBuilderScreen({ id }: { id: string }) {
  // Without this right the screen can still be read in full; the buttons to publish, close, add
  // and remove are what disappears.
  const mayEdit = useCan()('lms:update');
  const quiz = useQuery(quizQuery(id));
  const newQuestion = useSheet();
  // Undefined until the quiz has been read. The title is then empty, and the add button stays away
  // because no status is known to be DRAFT.
  const shown = quiz.data;
  return (
    <>
      <Screen title={shown?.title ?? ''} shows={[quiz]} gap="xl">
        <Reading of={quiz} loading={<StateView loading />}>
          {paper => (
            <>
              <Standing id={id} quiz={paper} mayEdit={mayEdit} />
              <Paper id={id} quiz={paper} mayEdit={mayEdit} />
              <Attempts quiz={paper} />
            </>
          )}
        </Reading>
      </Screen>
      {mayEdit && shown?.status === 'DRAFT' && <Fab label="Add a question" onPress={newQuestion.open} />}
      {newQuestion.show((_, close) => (
        <AddQuestion quizId={id} onClose={close} />
      ))}
    </>
  );
}

type PartProps = { id: string; quiz: Quiz; mayEdit: boolean };

function Standing({ id, quiz, mayEdit }: PartProps) {
  const { status, questions, attempts, instructions, timeLimitMinutes } = quiz;
  const isOpen = status === 'PUBLISHED';
  // A submittedAt is what makes an attempt count as handed in. Of three attempts, one still
  // running and one of the others flagged for marking, the figures below are 2 handed in and 1
  // awaiting marking.
  const handedIn = attempts.filter(({ submittedAt }) => submittedAt);
  const toMark = handedIn.filter(({ needsMarking }) => needsMarking).length;
  // The status given to `run` reaches the request, the message and the look-up alike, so one
  // change serves both publishing and closing. Both buttons also share its busy state.
  const change = useChange((next: ContentStatus) => learning.setQuizStatus(id, next), {
    touches: [['learning']],
    // Any status but PUBLISHED is named in lower case, so CLOSED reads "Quiz closed".
    done: (_, next) =>
      next === 'PUBLISHED' ? 'Published — the class can sit it now' : `Quiz ${next.toLowerCase()}`,
    failed: 'That did not work',
    waits: true,
    // Asks the endpoint itself and not the cached quiz, which may still hold the status from
    // before the change. The answer is yes only if the quiz now has the very status that was asked
    // for.
    lookUp: async next => (await learning.quiz(id)).status === next,
  });
  // For a status that is neither published nor draft, the sentence comes out as false, which React
  // draws as nothing, and neither button appears. The pill alone then tells the status.
  return (
    <>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: space.md }}>
        <Text variant="subhead" tone="secondary" style={{ flex: 1 }}>
          {isOpen
            ? 'The class can sit this now. Questions cannot be changed while it is open.'
            : status === 'DRAFT' && 'A draft. Nobody can see it until you publish it.'}
        </Text>
        <Pill label={humanise(status)} tone={isOpen ? 'positive' : 'neutral'} />
      </View>
      {mayEdit && isOpen && (
        <Button
          variant="outline"
          label="Close it"
          busy={change.busy}
          onPress={async () => {
            // The question has to be answered before anything is sent, and a no leaves the quiz
            // open. Publishing asks nothing, but its button is disabled until the paper has a
            // question.
            if (await mayCloseQuiz(quiz)) change.run('CLOSED');
          }}
        />
      )}
      {mayEdit && status === 'DRAFT' && (
        <Button
          icon="send"
          label={questions.length ? 'Publish it' : 'Write a question first'}
          disabled={!questions.length}
          busy={change.busy}
          onPress={() => change.run('PUBLISHED')}
        />
      )}
      {instructions && (
        <Card>
          <Text>{instructions}</Text>
        </Card>
      )}
      <StatRow>
        <Stat icon="list" hue="indigo" label={plural(quiz.totalPoints, 'mark')} value={questions.length} />
        <Stat icon="tray" hue="teal" label="Handed in" value={handedIn.length} />
        <Stat
          icon="medal"
          hue="green"
          label={`Pass · ${quiz.maxAttempts} tries`}
          value={`${Math.round(Number(quiz.passMarkPercent))}%`}
        />
      </StatRow>
      <Text variant="footnote" tone="secondary">
        {`Time limit: ${timeLimitMinutes ? `${timeLimitMinutes} minutes` : 'none'}`}
        {toMark > 0 && ` · ${toMark} awaiting your marking`}
      </Text>
    </>
  );
}

function Paper({ id, quiz: { questions, status, attempts }, mayEdit }: PartProps) {
  // A question that was answered takes its answers and their marks along.
  const mayRemove = mayEdit && status !== 'PUBLISHED' && !attempts.length;
  // This has the same key as the screen's query and so shares its cache entry. It is here because
  // stillAsRead takes the query itself, and the `quiz` prop holds just the data.
  const reading = useQuery(quizQuery(id));
  const remove = useChange(
    async (questionId: string) => {
      // mayRemove was judged on the paper as drawn, and a pupil may have begun since. The number
      // of attempts is therefore checked again first, and if that check rejects, removeQuestion is
      // never called. Swapping the two would let answers go before anybody looked.
      const words = 'The class has sat this quiz since the page was read.';
      await stillAsRead(reading, words, { of: now => now.attempts.length });
      return learning.removeQuestion(id, questionId);
    },
    {
      touches: [['learning']],
      done: 'Question removed',
      failed: 'Could not remove it',
      waits: true,
      lookUp: goneFrom(quizQuery(id)),
    },
  );
  // This early return has to stay below the hooks, because React needs them to run in the same
  // order on each render, with questions or without.
  if (!questions.length) {
    return (
      <StateView
        icon="edit"
        title="No questions yet"
        detail="A published quiz with no questions is a trap, so this one cannot be published until it has at least one."
      />
    );
  }
  // The numbers come from the position in the list and not from `sequence`, which may have gaps:
  // questions with sequences 0 and 2 are shown as 1 and 2. Busy is asked for by question id, so a
  // removal marks its own card and not the others.
  return (
    <Section
      plain
      title="The paper"
      footer="Marked by the server the moment a pupil hands in — except short answers it cannot settle, which come to you."
    >
      {questions.map((question, index) => (
        <Card key={question.id}>
          <Text variant="headline">{`${index + 1}. ${question.prompt}`}</Text>
          <View style={{ flexDirection: 'row', alignItems: 'center', minHeight: 28 }}>
            <Text variant="caption" tone="secondary" style={{ flex: 1 }}>
              {`${humanise(question.kind)} · ${plural(Number(question.points), 'mark')}`}
            </Text>
            {mayRemove && (
              <Button
                variant="plain"
                compact
                label="Remove"
                style={{ marginRight: -space.md }}
                busy={remove.isBusyWith(question.id)}
                onPress={() => remove.run(question.id)}
              />
            )}
          </View>
          <Answers question={question} />
        </Card>
      ))}
    </Section>
  );
}

/**
 * Short answers have no options to list, so their accepted answers are joined into one line. The
 * other kinds come through the options, including true or false, which questionToSend turns into
 * the two options True and False.
 */
function Answers({ question: { kind, acceptedAnswers, options } }: { question: QuizQuestion }) {
  const { positive, tertiaryLabel } = usePalette();
  if (kind === 'SHORT_ANSWER') {
    return (
      <Text variant="footnote" tone="secondary">
        {`Accepted: ${acceptedAnswers.join(' · ')}`}
      </Text>
    );
  }
  // A right option is spoken as "Addis Ababa, right", since the tick and the colour say nothing to
  // a screen reader. A wrong one gets no aria-label of its own.
  return options.map(({ id, label, isCorrect }) => (
    <View key={id} style={{ flexDirection: 'row', gap: space.sm }}>
      <View style={{ paddingTop: 2 }}>
        <Icon name={isCorrect ? 'tick' : 'x'} size={16} color={isCorrect ? positive : tertiaryLabel} />
      </View>
      <Text
        variant="subhead"
        tone={isCorrect ? 'positive' : 'label'}
        aria-label={isCorrect ? `${label}, right` : undefined}
        style={{ flex: 1, minWidth: 0, fontWeight: isCorrect ? '600' : '400' }}
      >
        {label}
      </Text>
    </View>
  ));
}

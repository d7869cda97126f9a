import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';
import { practice, type MarkedAttempt, type RunningAttempt } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Screen } from '@/ui/Screen';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { putAway, sheetOf } from './answerSheet';
import { ExamClock, TICK_MS } from './ExamClock';
import { useNames } from './names';
import { Options } from './Options';
import { PaperBar } from './PaperBar';
import { Passage, QuestionText } from './QuestionText';
import { QuestionGrid } from './QuestionGrid';

type RunningProps = { attempt: RunningAttempt; onFinished: (marked: MarkedAttempt) => void };

/** A paper under the clock, one question at a time. */
export function Running({ attempt, onFinished }: RunningProps) {
  const { id, paper, questions } = attempt;
  const t = useWebT('practice');
  const { name } = useNames();
  const cache = useQueryClient();
  const [sheet] = useState(() =>
    sheetOf(id, attempt.answers, (questionId, option) => practice.answer(id, questionId, option)),
  );
  const { answers, isUnsaved } = useSyncExternalStore(sheet.watch, sheet.read, sheet.read);
  // The school's clock counts, whatever the phone's says.
  const [timeLeft] = useState(() => {
    const offset = attempt.now - Date.now();
    return () => new Date(attempt.endsAt).getTime() - (Date.now() + offset);
  });
  const [index, setIndex] = useState(0);
  const [isBusy, setBusy] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const isUnderWay = useRef(false);
  const grid = useSheet();
  const ending = useSheet();

  const handIn = async () => {
    if (isUnderWay.current) return;
    isUnderWay.current = true;
    setBusy(true);
    try {
      const marked = await practice.submit(id);
      putAway(id);
      onFinished(marked);
      void cache.invalidateQueries({ queryKey: ['practice', 'library'] });
    } catch {
      setFailed(true);
    }
    isUnderWay.current = false;
    setBusy(false);
  };
  /** Somebody who hands in has time: first the school gets every answer. */
  const handInByHand = async () => {
    setBusy(true);
    setFailed(false);
    if (await sheet.sendRest()) await handIn();
    else setBusy(false);
  };

  const tick = useEffectEvent(() => {
    if (timeLeft() <= 0 || sheet.read().isClosed) void handIn();
  });
  useEffect(() => {
    const ticking = setInterval(() => tick(), TICK_MS);
    return () => clearInterval(ticking);
  }, []);

  const question = questions[index];
  const answered = `${Object.keys(answers).length}/${questions.length} ${t('practiceAnswered')}`;
  const unanswered = questions.length - Object.keys(answers).length;
  const notSaved = (isUnsaved || hasFailed) && (
    <Text variant="subhead" tone="critical" role="alert">
      {t('practiceSaveFailed')}
    </Text>
  );
  return (
    <>
      <ExamClock timeLeft={timeLeft} />
      <Screen
        title={name(paper)}
        part={question.id}
        contentStyle={{ gap: space.lg, paddingBottom: space.xxl }}
        footer={
          <PaperBar
            index={index}
            questions={questions}
            onGo={setIndex}
            onOverview={grid.open}
            onHandIn={ending.open}
          />
        }
      >
        {notSaved}
        <Passage text={question.passage} isKnown={question.passage === questions[index - 1]?.passage} />
        <Text variant="footnote" tone="secondary">
          {`${t('practiceQuestion')} ${question.number} · ${answered}`}
        </Text>
        <QuestionText attemptId={id} question={question} studentId={null} />
        <Options
          question={question}
          chosen={answers[question.id]}
          onChoose={option => {
            setFailed(false);
            sheet.choose(question.id, option);
          }}
        />
      </Screen>

      {grid.show((_, close) => (
        <QuestionGrid
          title={answered}
          questions={questions}
          answers={answers}
          current={question.id}
          onClose={close}
          onGo={place => {
            setIndex(place);
            close();
          }}
          onHandIn={() => {
            close();
            ending.open();
          }}
        />
      ))}
      {ending.show((_, close) => (
        <Sheet
          onClose={close}
          title={t('practiceHandIn')}
          footer={<Button label={t('practiceHandIn')} busy={isBusy} onPress={handInByHand} />}
        >
          <Text>{t('practiceHandInConfirm')}</Text>
          {unanswered > 0 && <Text tone="critical">{`${unanswered} ${t('practiceUnanswered')}`}</Text>}
          {notSaved}
        </Sheet>
      ))}
    </>
  );
}

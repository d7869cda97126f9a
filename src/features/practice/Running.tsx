/*
 * Runs an unfinished paper: it shows one question, passes each choice to the answer sheet, and
 * hands the paper in when the pupil asks or the time is up. The sheet lives outside the component
 * and is read as a store, while the timer is made once for each mounting. A steady tick checks
 * both and starts endByItself, which sets a doubtful clock, sends the remaining answers and then
 * submits. Whichever way the marked paper arrives, it passes through end, which closes the sheet
 * and tells the parent.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';
import { practice, type MarkedAttempt, type RunningAttempt } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { finish, sheetOf } from './answerSheet';
import { ExamClock, TICK_MS } from './ExamClock';
import { HandInSheet } from './HandInSheet';
import { useNames } from './names';
import { Options } from './Options';
import { PaperBar } from './PaperBar';
import { Passage, QuestionText } from './QuestionText';
import { QuestionGrid } from './QuestionGrid';
import { longerPause, timerOf } from './time';

/** How long a paper whose time is up waits for answers that the school does not take. */
const LONGEST_WAIT_MS = 5 * 60_000;

type RunningProps = { attempt: RunningAttempt; onFinished: (marked: MarkedAttempt) => void };

/** A paper under the clock, one question at a time. */
export function Running({ attempt, onFinished }: RunningProps) {
  const { id, paper, questions } = attempt;
  const t = useWebT('practice');
  const { name } = useNames();
  const cache = useQueryClient();
  // Made once for each mounting. A sheet that still has choices to send comes back as it was, and
  // then attempt.answers is not used.
  const [sheet] = useState(() => sheetOf(id, attempt.answers));
  // read gives the same object until a change replaces it, as useSyncExternalStore requires; a
  // fresh object at each call would render without end.
  const { answers, isUnsaved } = useSyncExternalStore(sheet.watch, sheet.read, sheet.read);
  const [timer] = useState(() => timerOf(attempt));
  const [index, setIndex] = useState(0);
  const [hasFailed, setFailed] = useState(false);
  // A ref, not state: ticks must see it at once, and it changes nothing on the page.
  const isEnding = useRef(false);
  const pause = useRef(TICK_MS);
  const handingIn = useRef<Promise<void>>(null);
  const grid = useSheet();
  const ending = useSheet();
  // The parent renders this component only with at least one question, so index 0 exists.
  const question = questions[index];

  // Both a submit and a read that finds the paper finished already come here. The library is read
  // anew, since its list of attempts is now out of date.
  const end = (marked: MarkedAttempt) => {
    finish(id);
    onFinished(marked);
    void cache.invalidateQueries({ queryKey: ['practice', 'library'] });
  };
  const send = async () => {
    try {
      end(await practice.submit(id));
    } catch {
      setFailed(true);
      // The school may have the paper all the same: it says so as soon as it answers.
      void sheet.sendAgain(question.id);
    }
    // Cleared after success and failure alike, so that a failed hand-in can be tried again; until
    // then all callers share one promise.
    handingIn.current = null;
  };
  /** The pupil and the clock may ask for it at the same moment. */
  const submit = () => (handingIn.current = handingIn.current ?? send());

  // Asks the school where the paper stands. A failed read leaves timer and pause untouched, and a
  // later round asks again if the clock is still in doubt.
  const setTimer = async () => {
    const now = await practice.attempt(id, null).catch(() => undefined);
    if (now?.finished) end(now);
    else if (now) {
      timer.setBy(now.now);
      pause.current = TICK_MS;
    }
  };
  /** The last answers may still count, so they go first. None of them holds the end up for ever. */
  const endByItself = async () => {
    // Ticks go on during the requests and the pause below, so this lets only one round run at a
    // time.
    if (isEnding.current) return;
    isEnding.current = true;
    // Setting the clock takes up the whole round, so the paper isn't handed in on a time that may
    // be wrong.
    if (timer.isInDoubt()) await setTimer();
    else if ((await sheet.sendRest()) || timer.left() < -LONGEST_WAIT_MS) await submit();
    await new Promise(resolve => setTimeout(resolve, pause.current));
    pause.current = longerPause(pause.current);
    isEnding.current = false;
  };
  // An effect event sees the values of the latest render, so the interval below can be set just
  // once and still never works with old ones.
  const tick = useEffectEvent(() => {
    if (timer.isInDoubt() || timer.left() <= 0 || sheet.read().isClosed) void endByItself();
  });
  useEffect(() => {
    const ticking = setInterval(() => tick(), TICK_MS);
    return () => clearInterval(ticking);
  }, []);

  // Unanswered questions have no key in `answers`: 12 keys for 40 questions give 12/40, and 28
  // unanswered.
  const answered = `${Object.keys(answers).length}/${questions.length} ${t('practiceAnswered')}`;
  const unanswered = questions.length - Object.keys(answers).length;
  const notSaved = (isUnsaved || hasFailed) && (
    <Text variant="subhead" tone="critical" role="alert">
      {t('practiceSaveFailed')}
    </Text>
  );
  return (
    <>
      <ExamClock timeLeft={timer.left} />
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
            // Takes back the warning of a failed hand-in; from here it depends on the sheet's
            // isUnsaved alone.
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
        <HandInSheet
          unanswered={unanswered}
          prepare={() => {
            // Sends the current choice even if it was saved before, so that the result rests on a
            // fresh reply from the school.
            setFailed(false);
            return sheet.sendAgain(question.id);
          }}
          submit={submit}
          onClose={() => {
            setFailed(false);
            close();
          }}
        >
          {notSaved}
        </HandInSheet>
      ))}
    </>
  );
}

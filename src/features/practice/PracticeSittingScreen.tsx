/*
 * Reads one attempt through readPaper and chooses what to show by its state: a finished paper goes
 * to Marked, an unfinished one with questions to Running. Running gives the marked result back
 * through setHandedIn, so the screen changes over without a second read. A refused read and a
 * paper without questions both end in a locked notice, while loading and other failures are left
 * to Reading.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { practice, type MarkedAttempt } from '@/client/endpoints/practice';
import { ApiError } from '@/client/http';
import { useWebT } from '@/i18n/web';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { readPaper } from './answerSheet';
import { Marked } from './Marked';
import { Running } from './Running';

type PracticeSittingScreenProps = {
  attemptId: string;
  /** The child whose paper a parent looks at. */
  studentId: string | null;
};

/** One paper from its first question until it is marked. */
export function PracticeSittingScreen({ attemptId, studentId }: PracticeSittingScreenProps) {
  const t = useWebT('practice');
  const [handedIn, setHandedIn] = useState<MarkedAttempt>();
  // The clock and the answers count as of each opening.
  const attempt = useQuery(
    useReadAtOpening({
      queryKey: ['practice', 'attempt', attemptId, studentId],
      queryFn: () => readPaper(attemptId, () => practice.attempt(attemptId, studentId)),
      retry: false,
      staleTime: Infinity,
    }),
  );

  // The result from Running goes first, because the query data may still hold the unfinished
  // paper.
  const shown = handedIn ?? attempt.data;
  if (shown?.finished) return <Marked attempt={shown} studentId={studentId} />;
  if (shown?.questions.length) return <Running attempt={shown} onFinished={setHandedIn} />;

  // A 403 or 404 says that the paper isn't theirs. An unfinished paper with no questions passes
  // both returns above and gets the general wording.
  const isRefused = attempt.error instanceof ApiError && [403, 404].includes(attempt.error.statusCode);
  return (
    <Screen title={t('practiceTitle')}>
      {isRefused || shown ? (
        <StateView
          icon="lock"
          title={t(isRefused ? 'notYours' : 'unavailable')}
          action={{ label: t('practiceBack'), onPress: () => router.replace('/exam-practice') }}
        />
      ) : (
        <Reading of={attempt} unread={t('unavailable')} />
      )}
    </Screen>
  );
}

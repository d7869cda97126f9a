import { useRef } from 'react';
import { courses } from '@/client/endpoints/app';
import { learning } from '@/client/endpoints/learning';
import { isUnanswered } from '@/client/unanswered';
import { isRunning, type answersToSend, type QuizAttempt } from './quiz';

/**
 * Hands a quiz in. A lost answer says nothing about it, so the school is asked what became of the attempt: what has
 * arrived is not sent again, neither at once nor at the next press.
 */
export function useHandInOnce(studentId: string, attemptId: string) {
  const isInDoubt = useRef(false);
  const arrived = async () => {
    const attempt = await learning.attempt<QuizAttempt>(studentId, attemptId).catch(() => null);
    return attempt && !isRunning(attempt) ? attempt : null;
  };
  return async (answers: ReturnType<typeof answersToSend>): Promise<QuizAttempt> => {
    const earlier = isInDoubt.current && (await arrived());
    if (earlier) return earlier;
    try {
      return await courses.submitAttempt<QuizAttempt>(studentId, attemptId, answers);
    } catch (failure) {
      // A refusal after a lost answer may mean that the school has it from then.
      if (!isUnanswered(failure) && !isInDoubt.current) throw failure;
      isInDoubt.current = true;
      const now = await arrived();
      if (!now) throw failure;
      return now;
    }
  };
}

import { practice } from '@/client/endpoints/practice';
import { useChange, type ChangeOptions } from '@/ui/useChange';

interface Begun {
  attemptId: string;
}

/** Starts the clock of a paper. Where it runs already, as after a start whose answer was lost, that attempt goes on. */
export function useBegin(
  paperId: string,
  options: Pick<ChangeOptions<void, Begun>, 'failed' | 'onDone' | 'leave'>,
) {
  const running = async (): Promise<Begun | undefined> => {
    const { papers } = await practice.library(null);
    const attemptId = papers.find(({ id }) => id === paperId)?.runningAttemptId;
    return attemptId ? { attemptId } : undefined;
  };
  return useChange(async () => (await running()) ?? practice.start(paperId), {
    touches: [['practice', 'library']],
    lookUp: running,
    ...options,
  });
}

import { practice } from '@/client/endpoints/practice';

/** Starts the clock of a paper. Where it runs already, as after a start whose answer was lost, that attempt goes on. */
export async function begin(paperId: string): Promise<{ attemptId: string }> {
  const { papers } = await practice.library(null);
  const running = papers.find(({ id }) => id === paperId)?.runningAttemptId;
  return running ? { attemptId: running } : practice.start(paperId);
}

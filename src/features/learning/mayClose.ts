import { presentMoment } from '@/device/clock';
import { confirm } from '@/ui/confirm';
import { formatDateTime } from '@/ui/dates';

type Homework = { title: string; dueAt: string; allowsLate?: boolean };

/** Whether the teacher means to close homework that can still be handed in. Late work is taken, unless it says otherwise. */
export async function mayCloseHomework({ title, dueAt, allowsLate = true }: Homework) {
  const isDue = new Date(dueAt) <= presentMoment();
  if (isDue && !allowsLate) return true;
  return confirm(
    isDue ? 'Close it to late work?' : 'Close it before it is due?',
    'Close it',
    'Keep it open',
    `${title} ${isDue ? 'was' : 'is'} due ${formatDateTime(dueAt)}. Once it is closed, nobody can hand it in, and it cannot be opened again.`,
  );
}

/** Whether the teacher means to close a quiz, which pupils may be about to sit at any time. */
export const mayCloseQuiz = ({ title }: { title: string }) =>
  confirm(
    'Close this quiz?',
    'Close it',
    'Keep it open',
    `${title}: once it is closed, nobody can begin it, and it cannot be opened again.`,
  );

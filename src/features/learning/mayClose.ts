import { presentMoment } from '@/device/clock';
import { confirm } from '@/ui/confirm';
import { formatDateTime } from '@/ui/dates';

/** Whether the teacher means to close homework that is not due yet. */
export const mayCloseHomework = async ({ title, dueAt }: { title: string; dueAt: string }) =>
  new Date(dueAt) <= presentMoment() ||
  confirm(
    'Close it before it is due?',
    'Close it',
    'Keep it open',
    `${title} is due ${formatDateTime(dueAt)}. Once it is closed, nobody can hand it in, and it cannot be opened again.`,
  );

/** Whether the teacher means to close a quiz, which pupils may be about to sit at any time. */
export const mayCloseQuiz = ({ title }: { title: string }) =>
  confirm(
    'Close this quiz?',
    'Close it',
    'Keep it open',
    `${title}: once it is closed, nobody can begin it, and it cannot be opened again.`,
  );

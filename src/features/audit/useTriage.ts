import { audit, type SecurityAlert } from '@/client/endpoints/audit';
import { standsIn } from '@/ui/schoolLists';
import { useChange } from '@/ui/useChange';

type Decision = {
  id: string;
  status: 'ACKNOWLEDGED' | 'RESOLVED' | 'DISMISSED';
  note?: string;
  /** Closes the sheet that it was taken in. */
  onDone?: () => void;
};

export const isOpen = ({ status }: SecurityAlert) => ['OPEN', 'ACKNOWLEDGED'].includes(status);

/** Records what became of an alert, one at a time. The events behind it stay as they are. */
export const useTriage = () =>
  useChange(({ id, status, note }: Decision) => audit.triage(id, { status, note }), {
    touches: [['audit', 'alerts']],
    // What is closed has its end, and takes no other.
    lookUp: standsIn(
      audit.alerts,
      (alert, { id, status }) => alert.id === id && (alert.status === status || !isOpen(alert)),
    ),
    done: ['Recorded', 'The alert has been marked. The events behind it are unchanged.'],
    failed: 'Nothing changed',
    onDone: (_, { onDone }) => onDone?.(),
    about: ({ id }) => id,
    waits: true,
  });

export type Triage = ReturnType<typeof useTriage>;

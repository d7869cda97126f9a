import { audit } from '@/client/endpoints/audit';
import { useChange } from '@/ui/useChange';

type Decision = {
  id: string;
  status: 'ACKNOWLEDGED' | 'RESOLVED' | 'DISMISSED';
  note?: string;
  /** Closes the sheet that it was taken in. */
  onDone?: () => void;
};

/** Records what became of an alert, one at a time. The events behind it stay as they are. */
export const useTriage = () =>
  useChange(({ id, status, note }: Decision) => audit.triage(id, { status, note }), {
    touches: [['audit', 'alerts']],
    lookUp: async ({ id, status }) => {
      const { items } = await audit.alerts({ status });
      return items.find(alert => alert.id === id);
    },
    done: ['Recorded', 'The alert has been marked. The events behind it are unchanged.'],
    failed: 'Nothing changed',
    onDone: (_, { onDone }) => onDone?.(),
    about: ({ id }) => id,
    waits: true,
  });

export type Triage = ReturnType<typeof useTriage>;

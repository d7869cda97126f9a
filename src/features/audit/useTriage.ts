import { audit } from '@/client/endpoints/audit';
import { unlessUnanswered } from '@/client/unanswered';
import { useChange } from '@/ui/useChange';

type Decision = { status: 'ACKNOWLEDGED' | 'RESOLVED' | 'DISMISSED'; note?: string };

/** Records what became of an alert. The events behind it stay as they are. */
export const useTriage = (id: string, onDone?: () => void) =>
  useChange((decision: Decision) => audit.triage(id, decision), {
    touches: [['audit', 'alerts']],
    done: ['Recorded', 'The alert has been marked. The events behind it are unchanged.'],
    failed: unlessUnanswered('Nothing changed'),
    onDone,
    waits: true,
  });

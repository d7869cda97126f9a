import { Pill } from '@/ui/Pill';
import { humanise } from '@/ui/words';

/** Whether visitors of the website see something. */
export const StatusPill = ({ status }: { status: string }) =>
  status === 'PUBLISHED' ? <Pill tone="positive" label="Live" /> : <Pill label={humanise(status)} />;

import { Pill } from '@/ui/Pill';
import { humanise } from '@/ui/words';

type StatusPillProps = {
  status: string;
  /** What is said of something that visitors don't see. */
  otherwise?: string;
};

/** Whether visitors of the website see something. */
export const StatusPill = ({ status, otherwise = humanise(status) }: StatusPillProps) =>
  status === 'PUBLISHED' ? <Pill tone="positive" label="Live" /> : <Pill label={otherwise} />;

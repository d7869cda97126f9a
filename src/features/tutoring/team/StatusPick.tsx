import { ChipPick } from '@/ui/Chip';
import { humanise } from '@/ui/format';

type StatusPickProps = { statuses: readonly string[]; value: string; onChange: (status: string) => void };

/** Narrows a list to one status; the last chip shows all of them. */
export const StatusPick = ({ statuses, ...choice }: StatusPickProps) => (
  <ChipPick
    {...choice}
    options={[...statuses.map(value => ({ value, label: humanise(value) })), { value: '', label: 'All' }]}
  />
);

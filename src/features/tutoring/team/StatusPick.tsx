import { ChipPick } from '@/ui/Chip';
import { choicesOf } from '@/ui/lists';

type StatusPickProps = { statuses: readonly string[]; value: string; onChange: (status: string) => void };

/** Narrows a list to one status; the last chip shows all of them. */
export const StatusPick = ({ statuses, ...choice }: StatusPickProps) => (
  <ChipPick {...choice} options={[...choicesOf(statuses), { value: '', label: 'All' }]} />
);

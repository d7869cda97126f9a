import { Chip, ChipRow } from '@/ui/Chip';
import { humanise } from '@/ui/format';

type StatusChipsProps = { statuses: readonly string[]; value: string; onChange: (status: string) => void };

/** Narrows a list to one status; the last chip shows all of them. */
export const StatusChips = ({ statuses, value, onChange }: StatusChipsProps) => (
  <ChipRow>
    {[...statuses, ''].map(status => (
      <Chip
        key={status}
        label={status ? humanise(status) : 'All'}
        selected={status === value}
        onPress={() => onChange(status)}
      />
    ))}
  </ChipRow>
);

import type { AcademicYear } from '@/client/endpoints/academic';
import { ChipPick } from '@/ui/Chip';
import { optionsOf } from '@/ui/lists';

type TermChipsProps = {
  year: AcademicYear | null;
  /** A term's id. */
  selected?: string;
  onSelect: (termId: string) => void;
};

/** The terms of a year to choose from; nothing where there is no choice. */
export function TermChips({ year, selected, onSelect }: TermChipsProps) {
  const terms = year?.terms ?? [];
  if (terms.length < 2) return null;
  return <ChipPick options={optionsOf(terms)} value={selected} onChange={onSelect} />;
}

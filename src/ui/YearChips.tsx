/*
 * Offers the years as chips, marks the current one in its label and reports the id of the one
 * picked.
 */
import type { AcademicYear } from '@/client/endpoints/academic';
import { ChipPick } from '@/ui/Chip';
import { isCurrentYear } from '@/ui/terms';

export type YearChipsProps = {
  /**
   * Undefined counts as an empty list and, like a single year, draws no chips.
   */
  years: readonly Pick<AcademicYear, 'id' | 'label' | 'status'>[] | undefined;
  selected: string;
  onChange: (yearId: string) => void;
};

/** Nothing to choose for a school with one year. */
export const YearChips = ({ years = [], selected, onChange }: YearChipsProps) =>
  years.length > 1 && (
    <ChipPick
      options={years.map(year => ({
        value: year.id,
        label: isCurrentYear(year) ? `${year.label} · current` : year.label,
      }))}
      value={selected}
      onChange={onChange}
    />
  );

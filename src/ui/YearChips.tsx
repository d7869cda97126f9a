import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { academic, type AcademicYear } from '@/client/endpoints/academic';
import { Chip, ChipRow } from '@/ui/Chip';
import { isCurrentYear } from '@/ui/lists';

/** The year that an office page is about: the chosen one, at first the current one. */
export function useYear() {
  const years = useQuery({ queryKey: ['academic', 'years'], queryFn: academic.years });
  const [chosen, setYearId] = useState('');
  const items = years.data?.items ?? [];
  const selected = chosen || (items.find(isCurrentYear) ?? items[0])?.id || '';
  return { years, items, selected, setYearId };
}

export type YearChipsProps = {
  years: readonly AcademicYear[];
  selected: string;
  onChange: (yearId: string) => void;
};

/** Nothing to choose for a school with one year. */
export const YearChips = ({ years, selected, onChange }: YearChipsProps) =>
  years.length > 1 && (
    <ChipRow>
      {years.map(year => (
        <Chip
          key={year.id}
          label={isCurrentYear(year) ? `${year.label} · current` : year.label}
          selected={year.id === selected}
          onPress={() => onChange(year.id)}
        />
      ))}
    </ChipRow>
  );

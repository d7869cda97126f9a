import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { academic, type AcademicYear, type ClassSection } from '@/client/endpoints/academic';
import type { StateViewProps } from '@/ui/StateView';
import { byGrade, isCurrentYear } from '@/ui/terms';

export const yearsQuery = { queryKey: ['academic', 'years'], queryFn: academic.years };
export const curriculumQuery = { queryKey: ['academic', 'curriculum'], queryFn: academic.curriculum };

/** All years of the school. */
export const useYears = () => useQuery(yearsQuery);

/** What the school teaches by, with its year groups. */
export const useCurriculum = () => useQuery(curriculumQuery);

/** A year group with its subjects, once it is known which. */
export const useYearGroup = (id: string | undefined) =>
  useQuery({
    queryKey: ['academic', 'grade-level', id],
    queryFn: () => academic.gradeLevel(id!),
    enabled: !!id,
  });

const presentYear = ({ items }: { items: AcademicYear[] }) => items.find(isCurrentYear) ?? items[0] ?? null;
const sorted = ({ items }: { items: ClassSection[] }) => [...items].sort(byGrade);

/** The year that office pages work in: the current one, else the first listed; null where the school has none. */
export const usePresentYear = () => useQuery({ ...yearsQuery, select: presentYear });

/** The year of a page that offers them all, with `YearChips`: the chosen one, at first the present one. */
export function useChosenYear() {
  const years = useYears();
  const [chosen, setYearId] = useState('');
  const yearId = chosen || (years.data && presentYear(years.data)?.id) || '';
  return { years, yearId, setYearId };
}

/** What a page says in a school without a year, and why it needs one. */
export const noYear = (why: string): StateViewProps => ({
  icon: 'calendar',
  title: 'No open academic year',
  detail: `${why} Open one first, under Academic years.`,
});

export const classesQuery = (yearId: string | undefined) => ({
  queryKey: ['academic', 'classes', yearId],
  queryFn: () => academic.classes({ academicYearId: yearId }),
});

/** The classes of a year, the youngest first, once the year is known. */
export const useClasses = (yearId: string | undefined) =>
  useQuery({ ...classesQuery(yearId), select: sorted, enabled: !!yearId });

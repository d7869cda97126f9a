import type { Area } from '../../area';
import { activeYear, type AcademicYear } from '../../data/years';

const years: Area = ({ records, get }) => {
  const describe = (year: AcademicYear) => ({ ...year, ethiopianYear: Number.parseInt(year.label, 10) });

  get('/academic/years', () => ({ items: records.years.map(describe) }));
  get('/academic/years/active', () => {
    const year = activeYear(records);
    return year ? describe(year) : {};
  });
};

export default years;

/*
 * Describes the query for the timetable versions of one academic year, cached by that year's id.
 */
import { timetable } from '@/client/endpoints/timetable';
import type { TimetableVersion } from './week';

export const versionsQuery = (academicYearId: string) => ({
  queryKey: ['timetable', 'list', academicYearId],
  queryFn: () => timetable.list<{ items: TimetableVersion[] }>({ academicYearId }),
});

import { timetable } from '@/client/endpoints/timetable';

/** Who teaches what to one class. */
export const classLoadsQuery = (academicYearId: string, sectionId: string) => ({
  queryKey: ['teaching-loads', academicYearId, sectionId],
  queryFn: () => timetable.teachingLoads({ academicYearId, sectionId }),
});

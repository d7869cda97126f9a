import { REPORT_CARD_THEME_PRESETS, readReportCardDesign, type ReportCardDesign } from '@/schemas';
import { perSchool } from './perSchool';

/** How report cards look, by school. Whoever has chosen nothing gets the classic card. */
export const reportCardDesignsOf = perSchool(({ records }) => {
  const chosen = new Map<string, ReportCardDesign>([
    [
      records.school.id,
      {
        ...REPORT_CARD_THEME_PRESETS.HERITAGE,
        theme: 'HERITAGE',
        motto: 'እውቀት ብርሃን ነው · Knowledge is light',
        footerNote: null,
      },
    ],
  ]);
  return {
    chosen,
    designOf: (schoolId = records.school.id) => readReportCardDesign(chosen.get(schoolId)),
  };
});

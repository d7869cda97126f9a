import type { ReportCardDesign } from '@/schemas/reportCardDesign';
import { api, path, type Form } from '../adapter';

export interface ReportCardDesignSetting {
  design: ReportCardDesign;
  /** The school has chosen a design of its own; until then its cards are the classic ones. */
  chosen: boolean;
}

const designAt = (schoolId?: string) =>
  schoolId ? path`/platform/schools/${schoolId}/report-card-design` : '/report-cards/design';

/** How report cards look: those of the own school, or of the one that an operator of the service looks at. */
export const reportCardDesign = {
  get: (schoolId?: string) => api.get<ReportCardDesignSetting>(designAt(schoolId)),
  save: (body: Form<'reportCardDesign'>, schoolId?: string) =>
    api.put<ReportCardDesignSetting>(designAt(schoolId), body),
  /** One whole page: the card of a sample pupil. */
  preview: (body: Form<'reportCardDesign'>, schoolId?: string) =>
    api.post<{ html: string }>(`${designAt(schoolId)}/preview`, body),
};

import { useQuery } from '@tanstack/react-query';
import type { PortalChild } from '@/client/endpoints/portal';
import { useWebT } from '@/i18n/web';
import { childrenQuery } from '@/shell/childrenQuery';

/** In a route, stands for the account's own child: the first of a family, or the student themselves. */
export const ME = 'me';

export type Enrolment = NonNullable<PortalChild['enrollment']>;

export type ChildContext = ReturnType<typeof useChild>;

/** The child that a page is about, as its route names it, among the children of the account. */
export function useChild(route?: string | null) {
  const query = useQuery(childrenQuery);
  const children = query.data?.children ?? [];
  const named = route && route !== ME ? route : null;
  const studentId = query.isLoading ? null : (named ?? children[0]?.id ?? null);
  return {
    query,
    studentId,
    child: children.find(({ id }) => id === studentId) ?? null,
    children,
    isStudent: query.data?.role === 'STUDENT',
    isLoading: query.isLoading,
    isEmpty: !query.isLoading && children.length === 0,
  };
}

type TitleKey =
  | 'attendance'
  | 'behaviour'
  | 'clubs'
  | 'homework'
  | 'library'
  | 'reportCard'
  | 'results'
  | 'subjects'
  | 'timetable'
  | 'idCard';

/** "My results", "Sara’s results", or "Results" where the child has no name here. */
export function useChildTitle({ isStudent, child }: ChildContext, key: TitleKey): string {
  const t = useWebT('portal.titles');
  if (isStudent) return t(`${key}.mine`);
  return child?.firstName ? t(`${key}.theirs`, { name: child.firstName }) : t(`${key}.plain`);
}

/** "Grade 7 B · 2019 E.C."; a section that already carries its grade stands alone. */
export function classLabel(enrolment?: Enrolment | null): string | null {
  if (!enrolment) return null;
  const { gradeLevel, section, academicYear } = enrolment;
  const group = !section
    ? gradeLevel.name
    : section.name.startsWith(gradeLevel.name)
      ? section.name
      : `${gradeLevel.name} ${section.name}`;
  return `${group} · ${academicYear.label}`;
}

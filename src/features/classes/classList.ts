import type { ClassSection } from '@/client/endpoints/academic';
import { byGrade } from '@/ui/terms';
import type { HueName } from '@/ui/tokens';

/** The classes under the name of their year group, the youngest first. */
export function byYearGroup(classes: readonly ClassSection[]) {
  const groups = new Map<string, ClassSection[]>();
  for (const klass of [...classes].sort(byGrade)) {
    const { name } = klass.gradeLevel;
    groups.set(name, [...(groups.get(name) ?? []), klass]);
  }
  return [...groups];
}

/** Indigo while there is room, amber when hardly a place is left, rose when there are more pupils than desks. */
export function fillHue({
  enrolledCount,
  capacity,
}: Pick<ClassSection, 'enrolledCount' | 'capacity'>): HueName {
  const fill = capacity > 0 ? enrolledCount / capacity : 0;
  return fill > 1 ? 'rose' : fill >= 0.95 ? 'amber' : 'indigo';
}

/** Some write "4", some "Room 4". */
export const roomLabel = (room: string) => (/^room\b/i.test(room) ? room : `Room ${room}`);

import type { ClassSection } from '@/client/endpoints/academic';
import { groupedBy } from '@/ui/lists';
import type { HueName } from '@/ui/tokens';

/** The classes, in the order in which they come, under the names of their year groups: for `LongSections`. */
export const byYearGroup = (classes: readonly ClassSection[]) =>
  groupedBy(classes, ({ gradeLevel }) => gradeLevel.name).map(items => {
    const title = items[0].gradeLevel.name;
    return { key: title, title, items };
  });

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

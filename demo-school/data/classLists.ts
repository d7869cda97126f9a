import { perSchool } from './perSchool';
import { pupilsOf } from './pupils';

/** Who was in which class when the school was started. What happened before is written by these lists. */
export const classListsOf = perSchool(({ records }) => {
  const lists = new Map(records.sections.map(({ id }) => [id, pupilsOf(records, id)]));
  const classOf = new Map(
    [...lists].flatMap(([sectionId, pupils]) => pupils.map(({ id }) => [id, sectionId] as const)),
  );
  return { lists, classOf };
});

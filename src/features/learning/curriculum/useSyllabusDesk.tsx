/*
 * Gives a page the handlers of its desk and the sheets they open, which the page has to render for
 * those handlers to show anything. A tap on a chapter or a material first opens a sheet of
 * actions. From there the path leads either straight to a change, as when hiding or moving, or on
 * to a second sheet, as when editing or removing. Changes made without a form run through
 * useSyllabusChanges; the forms are components of their own that get the record they start from.
 * The syllabus passed in supplies the positions and the chapters to choose from.
 */
import { learning, type Chapter, type LearningResource, type Syllabus } from '@/client/endpoints/learning';
import { chapterTitle } from '@/domain/courseMaterials';
import { NoteSheet, openMaterial, type ShownMaterial } from '@/features/learning/MaterialRow';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { useSheet } from '@/ui/useSheet';
import { ActionSheet, type SheetAction } from './ActionSheet';
import { AppointSheet } from './AppointSheet';
import { ChapterSheet } from './ChapterSheet';
import { MaterialSheet } from './MaterialSheet';
import { materialsOf, withChapterMoved, withMaterialMoved, type Step } from './order';
import { syllabusQuery, useSyllabusChanges, type Removal } from './useSyllabusChanges';

/** The desk at which a syllabus is written, and the sheets that it opens. */
export function useSyllabusDesk(syllabus: Syllabus) {
  const { id, units } = syllabus;
  const changes = useSyllabusChanges(id);
  const chapterActions = useSheet<Chapter>();
  // The chapter is looked up again by its id in a new answer from the school, because the one on
  // the page may have been changed since it was read. If it is gone by then, the result is
  // undefined. A new chapter is opened with undefined and has no id to look up.
  const chapterForm = useSheet<Chapter | undefined>(async chapter =>
    (await learning.curriculum(id)).units.find(unit => unit.id === chapter.id),
  );
  const materialActions = useSheet<LearningResource>();
  /** It begins in the chapter whose row was tapped. */
  const newMaterial = useSheet<string | null>();
  // Looked up again for the same reason as a chapter: an edit that starts from old words could put
  // them back over a colleague's.
  const changedMaterial = useSheet<LearningResource>(async material =>
    (await learning.curriculum(id)).resources.find(each => each.id === material.id),
  );
  // This is the function that also fills the page's query, so it reads the whole syllabus again
  // and adds the same `items` to it.
  const appointment = useSheet<Syllabus>(syllabusQuery(id).queryFn);
  const removal = useSheet<Removal>();
  const note = useSheet<ShownMaterial>();

  /** What moves a record among its neighbours, and shows or hides it. */
  const placing = (
    ids: readonly string[],
    record: { id: string; isPublished: boolean },
    flip: () => void,
    orderWith: typeof withChapterMoved,
  ): (SheetAction | false)[] => {
    // The place on screen decides only which moves are offered. Of three records the first, at
    // place 0, gets no “Move up”, the last, at place 2, no “Move down”, and the middle one gets
    // both. A move that isn't offered leaves `false` in the list. For a material the ids are those
    // of its own group, so it is never offered a move past the materials of another chapter.
    const place = ids.indexOf(record.id);
    // Gives back the handler for the press. Only the id, the step and the ordering function go
    // along, not the ids above: the change works out the new order from a syllabus that it reads
    // when its turn comes.
    const move = (step: Step) => () => changes.move.run({ id: record.id, step, orderWith });
    return [
      record.isPublished
        ? { icon: 'eyeOff', title: 'Hide from pupils', onPress: flip }
        : { icon: 'eye', title: 'Show to pupils', onPress: flip },
      place > 0 && { icon: 'arrowUp', title: 'Move up', onPress: move(-1) },
      place < ids.length - 1 && { icon: 'arrowDown', title: 'Move down', onPress: move(1) },
    ];
  };

  return {
    desk: {
      publish: changes.publish,
      appoint: () => appointment.open(syllabus),
      addChapter: () => chapterForm.open(undefined),
      /** Asks what to do with a chapter, as `changeMaterial` does with a material. */
      changeChapter: chapterActions.open,
      /** To this chapter, or without one to the whole subject. */
      addMaterial: newMaterial.open,
      changeMaterial: materialActions.open,
      readNote: note.open,
    },
    sheets: (
      <>
        {chapterActions.show((unit, close) => (
          <ActionSheet
            title={chapterTitle(unit.title)}
            subtitle={`Chapter ${units.findIndex(({ id: each }) => each === unit.id) + 1}`}
            onClose={close}
            actions={[
              { icon: 'edit', title: 'Edit chapter', onPress: () => chapterForm.open(unit) },
              ...placing(
                units.map(each => each.id),
                unit,
                () => changes.flipChapter.run(unit),
                withChapterMoved,
              ),
              {
                icon: 'trash',
                title: 'Remove chapter',
                destructive: true,
                // Nothing is removed yet. This opens the sheet that asks for a reason, and its
                // onConfirm sends these three fields with the reason added. `what` picks the
                // wording there and the endpoint in the change.
                onPress: () => removal.open({ what: 'chapter', id: unit.id, title: unit.title }),
              },
            ]}
          />
        ))}
        {materialActions.show((material, close) => (
          <ActionSheet
            title={material.title}
            onClose={close}
            actions={[
              {
                icon: 'external',
                title: 'Open',
                // A TEXT material carries its words in the record itself, so a sheet on this page
                // can show them. The other kinds go to openMaterial, and nothing here waits for
                // its result.
                onPress: () => (material.kind === 'TEXT' ? note.open(material) : void openMaterial(material)),
              },
              {
                icon: 'edit',
                title: 'Edit, or move to another chapter',
                // The form is given the material's present chapter as well as the list of
                // chapters, which is how one sheet serves for editing and for moving.
                onPress: () => changedMaterial.open(material),
              },
              ...placing(
                materialsOf(syllabus, material.unitId).map(each => each.id),
                material,
                () => changes.flipMaterial.run(material),
                withMaterialMoved,
              ),
              {
                icon: 'trash',
                title: 'Remove',
                destructive: true,
                onPress: () => removal.open({ what: 'material', id: material.id, title: material.title }),
              },
            ]}
          />
        ))}
        {newMaterial.show((unitId, close) => (
          <MaterialSheet syllabusId={id} chapters={units} unitId={unitId} onClose={close} />
        ))}
        {changedMaterial.show((material, close) => (
          <MaterialSheet
            syllabusId={id}
            chapters={units}
            unitId={material.unitId}
            material={material}
            onClose={close}
          />
        ))}
        {appointment.show((shown, close) => (
          <AppointSheet syllabus={shown} onClose={close} />
        ))}
        {removal.show((removed, close) => (
          <ReasonSheet
            {...(removed.what === 'chapter'
              ? {
                  title: 'Remove this chapter',
                  description: `${removed.title} goes, with the record of which classes had covered it. Its materials move to “For the whole subject”.`,
                  placeholder: 'Replaced by the revised chapter 4 from the new textbook.',
                }
              : {
                  title: 'Remove this material',
                  description: `${removed.title} disappears from every pupil’s page.`,
                  placeholder: 'Uploaded the wrong version; the corrected handout is above.',
                })}
            confirmLabel="Remove it"
            destructive
            onConfirm={reason => changes.remove.send({ ...removed, reason })}
            onClose={close}
          />
        ))}
        {note.show((material, close) => (
          <NoteSheet material={material} onClose={close} />
        ))}
        {chapterForm.show((chapter, close) => (
          <ChapterSheet syllabusId={id} chapter={chapter} onClose={close} />
        ))}
      </>
    ),
  };
}

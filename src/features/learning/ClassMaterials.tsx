/*
 * Shows a course's materials chapter by chapter, followed by those that belong to no chapter. The
 * resources come as one flat list and are sorted into sections by their unitId. Whoever may do so
 * can mark a chapter as covered or undo it, through one change shared by all chapters. Notes from
 * either kind of section open in the same sheet.
 */
import { learning, type CourseDetail, type CourseUnit } from '@/client/endpoints/learning';
import { chapterTitle } from '@/domain/courseMaterials';
import { formatDate } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { MaterialRow, NoteSheet, type ShownMaterial } from './MaterialRow';

/**
 * mayCover decides whether the chapters carry the button for marking them; the progress is shown
 * either way.
 */
type ClassMaterialsProps = { course: CourseDetail; mayCover: boolean };

/** The chapters of the syllabus with their materials, and how far this class has got. */
export function ClassMaterials({ course: { id, units, resources }, mayCover }: ClassMaterialsProps) {
  const note = useSheet<ShownMaterial>();
  // Sends the opposite of what the chapter shows now: one with a coveredOn date is sent false, one
  // without is sent true.
  const cover = useChange(
    ({ id: unitId, coveredOn }: CourseUnit) => learning.setCoverage(id, unitId, !coveredOn),
    {
      touches: [['learning']],
      // The unit here is the one from before the change. If it had a date, the press has just
      // taken that away, hence the wording that seems reversed.
      done: (_, { coveredOn }) => (coveredOn ? 'Marked as not yet covered' : 'Marked as covered'),
      failed: 'Nothing changed',
      about: unit => unit.id,
    },
  );

  // Materials without a unitId are for the whole subject. They also count as content: a course
  // with no chapters but one such material still gets its list and not the empty view.
  const forAll = resources.filter(({ unitId }) => !unitId);
  if (!units.length && !forAll.length) {
    return (
      <StateView
        icon="books"
        title="Nothing here yet"
        detail="The member of staff preparing this subject adds chapters, PDFs, slides, notes and videos in the syllabus builder."
      />
    );
  }
  return (
    <>
      {units.length > 0 && (
        <Text variant="subhead" tone="secondary">
          {`This class has covered ${units.filter(({ coveredOn }) => coveredOn).length} of ${units.length} chapters. Pupils see the same progress.`}
        </Text>
      )}
      {units.map((unit, index) => {
        // A chapter keeps its section even when this comes out empty, with a row that says so, so
        // that it can still be marked as covered. Chapter numbers come from the position in units,
        // so the first, at index 0, is Chapter 1.
        const materials = resources.filter(({ unitId }) => unitId === unit.id);
        return (
          <Section
            key={unit.id}
            title={`Chapter ${index + 1} · ${chapterTitle(unit.title)}`}
            action={
              mayCover
                ? {
                    label: unit.coveredOn ? 'Undo covered' : 'Mark covered',
                    onPress: () => cover.run(unit),
                  }
                : undefined
            }
            footer={dotted(
              unit.coveredOn && `Covered ${formatDate(unit.coveredOn)}`,
              !unit.isPublished && 'Hidden from pupils',
            )}
          >
            {materials.map(material => (
              <MaterialRow
                key={material.id}
                material={material}
                hidden={!material.isPublished}
                accessory={!material.isPublished && <Pill label="Hidden" tone="caution" />}
                onNote={note.open}
              />
            ))}
            {!materials.length && <Row icon="info" hue="slate" title="No materials in this chapter yet" />}
          </Section>
        );
      })}
      {forAll.length > 0 && (
        <Section title="For the whole subject">
          {forAll.map(material => (
            <MaterialRow
              key={material.id}
              material={material}
              hidden={!material.isPublished}
              onNote={note.open}
            />
          ))}
        </Section>
      )}
      {note.show((material, close) => (
        <NoteSheet material={material} onClose={close} />
      ))}
    </>
  );
}

import { useQuery } from '@tanstack/react-query';
import { learning, type Chapter, type LearningResource, type Syllabus } from '@/client/endpoints/learning';
import { chapterTitle } from '@/domain/courseMaterials';
import { MaterialRow, NoteSheet, openMaterial, type ShownMaterial } from '@/features/learning/MaterialRow';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { ActionSheet, type SheetAction } from './ActionSheet';
import { AppointSheet } from './AppointSheet';
import { ChapterSheet } from './ChapterSheet';
import { MaterialSheet } from './MaterialSheet';
import { materialsOf, withChapterMoved, withMaterialMoved, type Step } from './order';
import { syllabusQuery, useSyllabusChanges, type Removal } from './useSyllabusChanges';

/** Where the syllabus of a subject is written, for all classes of the year group. */
export function SyllabusScreen({ id }: { id: string }) {
  const isManager = useCan()('lms:manage', 'FULL');
  const userId = useSignedIn().snapshot.user.id;
  const reading = useQuery(syllabusQuery(id));
  const chapterForm = useSheet<Chapter | undefined>(async chapter =>
    (await learning.curriculum(id)).units.find(unit => unit.id === chapter.id),
  );
  const syllabus = reading.data;
  const mayWrite = isManager || (!!syllabus && syllabus.ownerUserId === userId);

  return (
    <>
      <Screen title={syllabus?.subject.name ?? ''} shows={[reading]} gap="xl">
        <Reading of={reading} loading={<StateView loading />}>
          {shown => (
            <Content
              syllabus={shown}
              isManager={isManager}
              mayWrite={mayWrite}
              onEditChapter={chapterForm.open}
            />
          )}
        </Reading>
      </Screen>
      {mayWrite && syllabus && <Fab label="Add a chapter" onPress={() => chapterForm.open(undefined)} />}
      {chapterForm.show((chapter, close) => (
        <ChapterSheet syllabusId={id} chapter={chapter} onClose={close} />
      ))}
    </>
  );
}

type ContentProps = {
  syllabus: Syllabus;
  isManager: boolean;
  mayWrite: boolean;
  onEditChapter: (chapter: Chapter) => void;
};

function Content({ syllabus, isManager, mayWrite, onEditChapter }: ContentProps) {
  const { id, subject, units, isPublished } = syllabus;
  const changes = useSyllabusChanges(id);
  const chapterActions = useSheet<Chapter>();
  const materialActions = useSheet<LearningResource>();
  /** It begins in the chapter whose row was tapped. */
  const newMaterial = useSheet<string | null>();
  const changedMaterial = useSheet<LearningResource>(async material =>
    (await learning.curriculum(id)).resources.find(each => each.id === material.id),
  );
  const appointment = useSheet<Syllabus>(syllabusQuery(id).queryFn);
  const removal = useSheet<Removal>();
  const note = useSheet<ShownMaterial>();

  const materials = (unitId: string | null) =>
    materialsOf(syllabus, unitId).map(material => (
      <MaterialRow
        key={material.id}
        material={material}
        hidden={!material.isPublished}
        accessory={!material.isPublished && <Pill label="Hidden" tone="caution" />}
        onNote={note.open}
        onPress={mayWrite ? () => materialActions.open(material) : undefined}
      />
    ));
  const forAll = materials(null);

  /** What moves a record among its neighbours, and shows or hides it. */
  const placing = (
    ids: readonly string[],
    record: { id: string; isPublished: boolean },
    flip: () => void,
    orderWith: typeof withChapterMoved,
  ): (SheetAction | false)[] => {
    const place = ids.indexOf(record.id);
    const move = (step: Step) => () => changes.move.run({ id: record.id, step, orderWith });
    return [
      record.isPublished
        ? { icon: 'eyeOff', title: 'Hide from pupils', onPress: flip }
        : { icon: 'eye', title: 'Show to pupils', onPress: flip },
      place > 0 && { icon: 'arrowUp', title: 'Move up', onPress: move(-1) },
      place < ids.length - 1 && { icon: 'arrowDown', title: 'Move down', onPress: move(1) },
    ];
  };

  return (
    <>
      <Text variant="subhead" tone="secondary">
        {`${subject.gradeLevel.name} · ${syllabus.academicYear.label}`}
        {syllabus.description && `\n${syllabus.description}`}
      </Text>
      <Preparer syllabus={syllabus} onAppoint={isManager ? () => appointment.open(syllabus) : undefined} />
      {mayWrite && (
        <SwitchField
          title="Pupils can read this"
          detail={
            isPublished
              ? `Live for every class in ${subject.gradeLevel.name}.`
              : 'Not visible to any pupil yet. Turn this on when the syllabus is ready.'
          }
          value={isPublished}
          disabled={changes.publish.busy}
          onChange={changes.publish.run}
        />
      )}
      {!units.length && !forAll.length && (
        <StateView
          icon="books"
          title="Start with the first chapter"
          detail="A chapter is one unit of the subject. Under it go the PDFs, slides, notes and videos that belong to it."
        />
      )}
      {units.map((unit, index) => {
        const rows = materials(unit.id);
        return (
          <Section
            key={unit.id}
            title={`Chapter ${index + 1} · ${chapterTitle(unit.title)}`}
            action={mayWrite ? { label: 'Edit', onPress: () => chapterActions.open(unit) } : undefined}
            footer={dotted(
              unit.startsOn && `From ${formatDate(unit.startsOn)}`,
              unit.endsOn && `until ${formatDate(unit.endsOn)}`,
              !unit.isPublished && 'Hidden from pupils',
            )}
          >
            {rows}
            {mayWrite && (
              <Row
                icon="plus"
                hue="blue"
                title="Add PDF, slides, note or video"
                onPress={() => newMaterial.open(unit.id)}
              />
            )}
            {!mayWrite && !rows.length && <Row icon="info" hue="slate" title="Nothing in this chapter yet" />}
          </Section>
        );
      })}
      {(forAll.length > 0 || (mayWrite && units.length > 0)) && (
        <Section
          title="For the whole subject"
          footer="The syllabus document, past papers, a textbook — anything not tied to one chapter."
        >
          {forAll}
          {mayWrite && (
            <Row
              icon="plus"
              hue="blue"
              title="Add to the whole subject"
              onPress={() => newMaterial.open(null)}
            />
          )}
        </Section>
      )}

      {chapterActions.show((unit, close) => (
        <ActionSheet
          title={chapterTitle(unit.title)}
          subtitle={`Chapter ${units.findIndex(({ id: each }) => each === unit.id) + 1}`}
          onClose={close}
          actions={[
            { icon: 'edit', title: 'Edit chapter', onPress: () => onEditChapter(unit) },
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
              onPress: () => (material.kind === 'TEXT' ? note.open(material) : void openMaterial(material)),
            },
            {
              icon: 'edit',
              title: 'Edit, or move to another chapter',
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
    </>
  );
}

/** Who writes it, and how much there is of it. */
function Preparer({ syllabus, onAppoint }: { syllabus: Syllabus; onAppoint?: () => void }) {
  const { subject, ownerName, units, resources } = syllabus;
  const { name, gradeLevel } = subject;
  return (
    <Card>
      <Text variant="headline">{`Prepared by ${ownerName ?? 'nobody yet'}`}</Text>
      <Text variant="footnote" tone="secondary">
        {`${plural(units.length, 'chapter')} · ${plural(resources.length, 'material')} · every class taking ${name} in ${gradeLevel.name} reads this one syllabus.`}
      </Text>
      {onAppoint && (
        <Button
          variant="tinted"
          label={ownerName ? 'Change who prepares it' : 'Appoint somebody'}
          onPress={onAppoint}
        />
      )}
    </Card>
  );
}

/*
 * Shows one syllabus with its chapters, their materials and the material for the whole subject,
 * and offers the editing controls to those who may write it. The outer screen reads the syllabus
 * and hands it to the page once there is data. The page works out the reader's rights, then draws
 * the same layout for everybody and adds switches, edit actions and add rows only where those
 * rights allow. Changes go through the desk, which also supplies the sheets drawn beside the
 * screen.
 */
import { useQuery } from '@tanstack/react-query';
import type { Syllabus } from '@/client/endpoints/learning';
import { chapterTitle } from '@/domain/courseMaterials';
import { MaterialRow } from '@/features/learning/MaterialRow';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen, type ScreenProps } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { dotted } from '@/ui/words';
import { materialsOf } from './order';
import { syllabusQuery } from './useSyllabusChanges';
import { useSyllabusDesk } from './useSyllabusDesk';

/** Where the syllabus of a subject is written, for all classes of the year group. */
export function SyllabusScreen({ id }: { id: string }) {
  const reading = useQuery(syllabusQuery(id));
  // Data is looked at before anything else, so a syllabus read earlier stays on screen while it is
  // read again or if that fails. The page is a component of its own so that its hooks always have
  // a syllabus to work with.
  if (reading.data) return <SyllabusPage syllabus={reading.data} shows={[reading]} />;
  return (
    <Screen title="" shows={[reading]}>
      <Reading of={reading} loading={<StateView loading />} />
    </Screen>
  );
}

function SyllabusPage({ syllabus, shows }: { syllabus: Syllabus } & Pick<ScreenProps, 'shows'>) {
  // The publish switch shows this value and keeps no state of its own, so it moves when the
  // syllabus does and not merely because it was tapped.
  const { subject, units, isPublished, ownerUserId } = syllabus;
  // Managers may also appoint the preparer; an owner without this right can write the syllabus but
  // gets no button to hand it on.
  const isManager = useCan()('lms:manage', 'FULL');
  const userId = useSignedIn().snapshot.user.id;
  // Either is enough: a manager may write a syllabus that somebody else prepares, and the
  // appointed person needs no managing right.
  const mayWrite = isManager || ownerUserId === userId;
  // The desk holds the actions and the sheets are what they open, so the sheets must be rendered
  // below or tapping an action would show nothing.
  const { desk, sheets } = useSyllabusDesk(syllabus);

  // Builds the rows of one chapter, or of the whole subject when given null. Readers who may not
  // write get no edit action, yet they keep onNote, so notes can still be opened. Unpublished
  // material is not filtered out here but marked 'Hidden'.
  const materials = (unitId: string | null) =>
    materialsOf(syllabus, unitId).map(material => (
      <MaterialRow
        key={material.id}
        material={material}
        hidden={!material.isPublished}
        accessory={!material.isPublished && <Pill label="Hidden" tone="caution" />}
        onNote={desk.readNote}
        onPress={mayWrite ? () => desk.changeMaterial(material) : undefined}
      />
    ));
  // Built once because it is needed three times: to tell whether the syllabus is empty, whether
  // the last section appears, and what stands in it.
  const forAll = materials(null);

  return (
    <>
      <Screen title={subject.name} shows={shows} gap="xl">
        <Text variant="subhead" tone="secondary">
          {`${subject.gradeLevel.name} · ${syllabus.academicYear.label}`}
          {syllabus.description && `\n${syllabus.description}`}
        </Text>
        <Preparer syllabus={syllabus} onAppoint={isManager ? desk.appoint : undefined} />
        {mayWrite && (
          <SwitchField
            title="Pupils can read this"
            detail={
              isPublished
                ? `Live for every class in ${subject.gradeLevel.name}.`
                : 'Not visible to any pupil yet. Turn this on when the syllabus is ready.'
            }
            value={isPublished}
            disabled={desk.publish.busy}
            onChange={desk.publish.run}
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
          // Kept apart from the markup because its length is needed too: a reader who cannot write
          // gets a line saying the chapter is empty, while a writer gets the row for adding
          // instead.
          const rows = materials(unit.id);
          return (
            <Section
              key={unit.id}
              title={`Chapter ${index + 1} · ${chapterTitle(unit.title)}`}
              action={mayWrite ? { label: 'Edit', onPress: () => desk.changeChapter(unit) } : undefined}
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
                  onPress={() => desk.addMaterial(unit.id)}
                />
              )}
              {!mayWrite && !rows.length && (
                <Row icon="info" hue="slate" title="Nothing in this chapter yet" />
              )}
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
                onPress={() => desk.addMaterial(null)}
              />
            )}
          </Section>
        )}
      </Screen>
      {mayWrite && <Fab label="Add a chapter" onPress={desk.addChapter} />}
      {sheets}
    </>
  );
}

/** Who writes it, and how much there is of it. */
function Preparer({ syllabus, onAppoint }: { syllabus: Syllabus; onAppoint?: () => void }) {
  // The totals count everything in the syllabus as it was read, unpublished chapters and materials
  // included, so they can be higher than what pupils see.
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

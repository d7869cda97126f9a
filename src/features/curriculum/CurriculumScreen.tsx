/*
 * Shows the year groups of the adopted curriculum, grouped by stage, and offers templates to adopt
 * where there is none yet. The answer of useCurriculum decides which of the two appears, and the
 * right to manage decides whether somebody without a curriculum sees the templates or only a
 * notice. Tapping a year group opens its subjects on a sheet, which receives the same right.
 * Adopting goes through useChange, which is told that everything under the academic key is
 * touched.
 */
import type { Form } from '@/client/adapter';
import { academic, type Curriculum, type GradeLevel } from '@/client/endpoints/academic';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { useCurriculum } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/tone';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { byStage } from './stages';
import { SubjectsSheet } from './SubjectsSheet';

/**
 * Taken from the request's own type, so a template can name only a framework that the request
 * accepts.
 */
type Framework = Form<'applyCurriculum'>['framework'];

/**
 * The framework is also the React key of its card and the value by which the busy button is found,
 * so no two entries may share one.
 */
const TEMPLATES: { framework: Framework; title: string; text: string }[] = [
  {
    framework: 'ETHIOPIAN_MOE_2025',
    title: '6-2-4, with kindergarten',
    text: 'Proclamation 1368/2025 — six years primary, two middle, four secondary, no Grade 10 national exam.',
  },
  {
    framework: 'ETHIOPIAN_LEGACY',
    title: '8-2-2, the older structure',
    text: 'Eight years primary, two secondary and two preparatory.',
  },
];

/**
 * Other exam authorities have no entry, so their pill gets no tone.
 */
const EXAM_TONES: Partial<Record<string, Tone>> = { NATIONAL: 'critical', REGIONAL: 'caution' };

/** The year groups of the school, and behind each what it is taught. */
export function CurriculumScreen() {
  const mayManage = useCan()('curriculum:manage');
  const curriculum = useCurriculum();
  // Holds the whole year group, since the sheet needs its name for titles as well as its id for
  // requests.
  const subjects = useSheet<GradeLevel>();

  // A missing answer and an answer without gradeLevels both count as nothing adopted. An empty
  // list of year groups does not: it is truthy, so YearGroups appears and says 0.
  return (
    <>
      <Screen title="Curriculum" shows={[curriculum]}>
        <Reading of={curriculum} loading={<StateView loading />}>
          {answer =>
            answer?.gradeLevels ? (
              <YearGroups curriculum={answer} onPress={subjects.open} />
            ) : mayManage ? (
              <Templates />
            ) : (
              <StateView
                icon="books"
                title="No curriculum adopted yet"
                detail="Somebody with curriculum permissions needs to adopt one before classes can be created."
              />
            )
          }
        </Reading>
      </Screen>
      {subjects.show((gradeLevel, close) => (
        <SubjectsSheet gradeLevel={gradeLevel} mayManage={mayManage} onClose={close} />
      ))}
    </>
  );
}

type YearGroupsProps = { curriculum: Curriculum; onPress: (gradeLevel: GradeLevel) => void };

/**
 * The order comes from byStage: stages from the youngest up, and year groups by sequence within
 * each. A stage occurs once in its result, so it can serve as the key of its section.
 */
function YearGroups({ curriculum: { name, isCurrent, gradeLevels }, onPress }: YearGroupsProps) {
  return (
    <>
      <Card>
        <Text variant="headline">{`${name} — ${gradeLevels.length} year groups.`}</Text>
        {isCurrent && <Pill label="In use" tone="positive" />}
      </Card>
      {byStage(gradeLevels).map(([stage, levels]) => (
        <Section key={stage} title={humanise(stage)}>
          {levels.map(level => (
            <Row
              key={level.id}
              icon="school"
              title={level.name}
              detail={dotted(
                level.code,
                `taught in ${humanise(level.mediumOfInstruction)}`,
                level.hasStreams && 'streamed',
              )}
              accessory={
                <Pill label={humanise(level.examAuthority)} tone={EXAM_TONES[level.examAuthority]} />
              }
              onPress={() => onPress(level)}
            />
          ))}
        </Section>
      ))}
    </>
  );
}

/**
 * Lists the templates, with one change shared by all their buttons. While one framework is being
 * adopted its own button is busy and the others are disabled, so a second adoption cannot be
 * started beside the first.
 */
function Templates() {
  const adopt = useChange((framework: Framework) => academic.adoptCurriculum<Curriculum>(framework), {
    touches: [['academic']],
    // Reads the name and the year groups from the result, so whatever adopt ends with, be it the
    // answer to the request or what lookUp found, must be a full curriculum.
    done: ({ name, gradeLevels }) => [`${name} adopted`, `${gradeLevels.length} year groups created.`],
    failed: 'Could not adopt that curriculum',
    // Finds out from the school itself whether a curriculum is in place.
    lookUp: async () => {
      const adopted = await academic.curriculum();
      // Gives the curriculum only if it has year groups, the same test the screen uses; otherwise
      // the result is falsy and stands for not adopted.
      return adopted?.gradeLevels && adopted;
    },
  });
  return (
    <>
      {TEMPLATES.map(({ framework, title, text }) => (
        <Card key={framework}>
          <Text variant="title3" role="heading">
            {title}
          </Text>
          <Text variant="callout" tone="secondary">
            {text}
          </Text>
          <Button
            variant="tinted"
            label="Adopt this"
            busy={adopt.isBusyWith(framework)}
            disabled={adopt.busy && !adopt.isBusyWith(framework)}
            onPress={() => adopt.run(framework)}
          />
        </Card>
      ))}
      <Text variant="footnote" tone="secondary">
        The template is copied into rows this school owns — a starting point, not a subscription.
      </Text>
    </>
  );
}

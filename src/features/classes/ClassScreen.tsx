/*
 * Shows one class from two reads: the class itself, and then its roster once the class has
 * arrived. The class detail feeds the figures at the top, the sheets to place pupils or change the
 * class, and the list of subjects; the roster feeds only the list of pupils and its count. Each
 * part asks for its own permissions and leaves out, or makes unpressable, what the user may not
 * do. The shortcuts lead to other pages, and one of them takes the class along.
 */
import { useQuery } from '@tanstack/react-query';
import { router, type Href } from 'expo-router';
import { path } from '@/client/adapter';
import { View } from 'react-native';
import { academic, type ClassRosterEntry, type ClassSection } from '@/client/endpoints/academic';
import type { PermissionKey } from '@/domain';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import type { IconName } from '@/ui/Icon';
import { LongList } from '@/ui/LongList';
import { fullName } from '@/ui/names';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { Tile, TileGrid } from '@/ui/Tile';
import { space, type HueName } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { listed, placesLeft, taughtSubjects, type ClassDetail } from './classDetail';
import { ClassSheet } from './ClassSheet';
import { PlaceSheet } from './PlaceSheet';

/** One class: its roll, its daily work, its pupils and what it is taught. */
export function ClassScreen({ id }: { id: string }) {
  // React Query matches keys by prefix, so invalidating this key reaches the roster below as well,
  // and invalidating everything academic reaches both.
  const klass = useQuery({
    queryKey: ['academic', 'class', id],
    queryFn: () => academic.class<ClassDetail>(id),
  });
  // Held back until the class has been read, so a class that is closed to the user causes no
  // second request and shows one failure instead of two.
  const roster = useQuery({
    queryKey: ['academic', 'class', id, 'roster'],
    queryFn: () => academic.roster(id),
    enabled: klass.isSuccess,
  });
  return (
    <Screen title={klass.data?.name ?? 'Class'} shows={[klass, roster]}>
      <Reading of={klass} loading={<StateView loading />} failed="This class is not open to you">
        {detail => (
          <>
            <Overview klass={detail} />
            <Shortcuts classId={id} />
            <Section
              title={`The class list${roster.data?.students.length ? ` · ${roster.data.students.length}` : ''}`}
              footer="In the order a register is called — by given name."
            >
              <Reading of={roster} loading={3} failed="Nobody in this class yet">
                {({ students }) => <Pupils students={students} />}
              </Reading>
            </Section>
            <TaughtHere klass={detail} />
          </>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * The two permissions are independent: somebody may place pupils without being allowed to change
 * the class, and the other way round. With neither, the pair of buttons is left out altogether.
 */
function Overview({ klass }: { klass: ClassDetail }) {
  const may = useCan();
  const mayChange = may('academic:update', 'FULL');
  const mayPlace = may('student:update', 'FULL');
  const placing = useSheet();
  // The form works on the shape that the list of classes has, not on the detail shown here. So the
  // class that is read by id goes through the same conversion as the one handed over when the
  // button is pressed.
  const changing = useSheet<ClassSection>(async ({ id }) => listed(await academic.class<ClassDetail>(id)));
  const { capacity, enrolledCount, classTeacher } = klass;
  // Drives both the words and the colour. With 38 of 40 desks taken and 2 left, the roll reads
  // 38/40 with "2 left" and the bar stands at 95 in indigo; with 0 left it says "Full" and the bar
  // turns rose. A capacity of zero would divide by zero, so the bar is then set to 0.
  const left = placesLeft(klass);
  return (
    <>
      <Text variant="subhead" tone="secondary">
        {dotted(klass.gradeLevel.name, klass.branch?.name, klass.academicYear.label)}
      </Text>
      <View style={{ gap: space.md }}>
        <StatRow>
          <Stat
            icon="students"
            hue="indigo"
            label="Roll"
            value={`${enrolledCount}/${capacity}`}
            detail={left ? `${left} left` : 'Full'}
          />
          <Stat
            icon="teacher"
            hue="teal"
            label="Class teacher"
            value={classTeacher?.name ?? '—'}
            detail={classTeacher ? undefined : 'Nobody assigned'}
          />
        </StatRow>
        <ProgressBar value={capacity ? (100 * enrolledCount) / capacity : 0} hue={left ? 'indigo' : 'rose'} />
        <StatRow>
          <Stat icon="door" hue="slate" label="Room" value={klass.roomName ?? '—'} />
          <Stat icon="layers" hue="violet" label="Stream" value={humanise(klass.stream)} />
        </StatRow>
      </View>
      {(mayPlace || mayChange) && (
        <ButtonPair>
          {mayPlace && <Button icon="plus" label="Add students" onPress={() => placing.open()} />}
          {mayChange && (
            <Button variant="outline" label="Change the class" onPress={() => changing.open(listed(klass))} />
          )}
        </ButtonPair>
      )}
      {placing.show((_, close) => (
        <PlaceSheet klass={klass} onClose={close} />
      ))}
      {changing.show((editing, close) => (
        <ClassSheet academicYearId={klass.academicYear.id} editing={editing} onClose={close} />
      ))}
    </>
  );
}

/**
 * The order here is the order of the tiles. A target is either a fixed page or a function that is
 * given the class id; only the register uses the latter, to open with this class already chosen.
 * An entry without a permission, such as the timetable, is shown to everybody. Labels serve as
 * keys, so they have to differ.
 */
const SHORTCUTS: readonly [
  label: string,
  icon: IconName,
  hue: HueName,
  href: Href | ((section: string) => Href),
  permission?: PermissionKey,
][] = [
  [
    'Register',
    'attendance',
    'green',
    section => ({ pathname: '/attendance', params: { section } }),
    'attendance:create',
  ],
  ['Mark book', 'pencil', 'indigo', '/gradebook', 'gradebook:update'],
  ['Courses', 'books', 'violet', '/learning', 'lms:create'],
  ['Behaviour', 'shield', 'orange', '/wellbeing/behaviour', 'discipline:create'],
  ['Message families', 'chat', 'teal', '/messages', 'communication:create'],
  ['Timetable', 'timetable', 'slate', '/timetable'],
];

/**
 * Filters first and draws afterwards, so a shortcut that is not permitted leaves no gap in the
 * grid. The target is worked out only when a tile is pressed.
 */
function Shortcuts({ classId }: { classId: string }) {
  const may = useCan();
  return (
    <TileGrid>
      {SHORTCUTS.filter(([, , , , permission]) => !permission || may(permission)).map(
        ([label, icon, hue, href]) => (
          <Tile
            key={label}
            icon={icon}
            hue={hue}
            label={label}
            onPress={() => router.push(typeof href === 'function' ? href(classId) : href)}
          />
        ),
      )}
    </TileGrid>
  );
}

/**
 * An empty roster is a normal answer, not a failure, and gets a row of its own. Its advice depends
 * on the user: those who may place pupils are pointed to the button above, the others to the
 * office.
 */
function Pupils({ students }: { students: readonly ClassRosterEntry[] }) {
  const may = useCan();
  if (!students.length) {
    return (
      <Row
        icon="students"
        hue="slate"
        title="Nobody in this class yet"
        detail={
          may('student:update', 'FULL') ? 'Use “Add students”.' : 'The office places children into classes.'
        }
      />
    );
  }
  // Asked once for the whole list. Without this permission the names are still shown, but a row
  // has no press handler and leads nowhere.
  const opensRecords = may('student:view');
  return (
    <LongList items={students}>
      {pupil => (
        <PersonRow
          name={fullName(pupil)}
          detail={dotted(pupil.studentNumber, humanise(pupil.gender), pupil.fullNameAmharic)}
          photoUrl={pupil.photoUrl ?? null}
          pill={pupil.hasSpecialNeeds && <Pill label="Needs" tone="caution" />}
          onPress={opensRecords ? () => router.push(path('/students', pupil.id)) : undefined}
        />
      )}
    </LongList>
  );
}

/**
 * Lists the subjects that taughtSubjects derives from the class, whether or not they have a
 * course. The pill needs both a course and the indigo hue, so the hue chosen there is more than
 * decoration: another colour for such a row would also hide its "Course" or "Draft" mark.
 */
function TaughtHere({ klass }: { klass: ClassDetail }) {
  // Decides only whether a row opens its course. The pill doesn't depend on it, so a user without
  // this permission still sees that a course exists.
  const opensCourses = useCan()('lms:view');
  const subjects = taughtSubjects(klass);
  return (
    <Section
      title="Taught here"
      footer="What the timetable says is taught, and which subjects have a course space."
    >
      {subjects.map(({ key, hue, title, detail, course }) => (
        <Row
          key={key}
          icon="book"
          hue={hue}
          title={title}
          detail={detail}
          note={
            course &&
            hue === 'indigo' && (
              <Pill
                label={course.isPublished ? 'Course' : 'Draft'}
                tone={course.isPublished ? 'positive' : 'neutral'}
              />
            )
          }
          onPress={course && opensCourses ? () => router.push(path('/learning', course.id)) : undefined}
        />
      ))}
      {!subjects.length && <Row icon="books" hue="slate" title="Nothing timetabled yet" />}
    </Section>
  );
}

/*
 * Shows the classes of one academic year with their fill, and opens the sheet that adds or changes
 * a class. The chosen year drives the rest: `yearId` goes into `useClasses`, and the list that
 * comes back feeds the totals and the sections grouped by year group. A press on a row leads to
 * that class's own page, while a long press opens `ClassSheet` on it. The same sheet serves a new
 * class when it is opened with `undefined`. Permissions decide the wording, the floating button
 * and the long press.
 */
import { router } from 'expo-router';
import { academic, type ClassSection } from '@/client/endpoints/academic';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Fab } from '@/ui/Fab';
import { LongSections } from '@/ui/LongSections';
import { formatNumber } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { oneOf } from '@/ui/schoolLists';
import { noYear, useChosenYear, useClasses } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { YearChips } from '@/ui/YearChips';
import { byYearGroup, fillHue, roomLabel } from './classList';
import { ClassSheet } from './ClassSheet';

/** The classes of a year and how full each is. */
export function ClassesScreen() {
  const may = useCan();
  // Changes only the wording on this screen. `useClasses` is not told of it, so it does not narrow
  // or widen the list.
  const seesAll = may('academic:view', 'FULL');
  const mayOpen = may('academic:create');
  const mayChange = may('academic:update');
  const { years, yearId, setYearId } = useChosenYear();
  const classes = useClasses(yearId);
  // The subject of the sheet is the class being changed, or `undefined` for a new one.
  // `ClassSheet` therefore gets `editing` unset in the second case, and no recount button.
  const form = useSheet<ClassSection | undefined>(oneOf(classes));

  // Stands in two places: instead of the list when the years have loaded and none is chosen, and
  // under the zero totals when the chosen year has no classes. Only somebody who may open classes
  // is told that a year is missing.
  const none = (
    <StateView
      {...(mayOpen && !yearId
        ? noYear('Classes are opened per academic year.')
        : {
            icon: 'school',
            title: seesAll ? 'No classes in this year' : 'You have no classes this year',
            detail: mayOpen
              ? 'Open one: a year group, a section and a campus. Students are enrolled into it afterwards.'
              : 'A class appears once you are its class teacher or teach it.',
          })}
    />
  );

  // Without a `yearId`, `Reading` gets the state of the years query with its data removed. Loading
  // or failure of the years shows that way, and the years are never taken for classes. Row colour
  // follows the fill: 38 of 40 is 0.95 and amber, 41 of 40 is rose.
  return (
    <>
      <Screen title="Classes" shows={[classes]}>
        <Text variant="footnote" tone="secondary">
          {seesAll
            ? 'Every class in the year, with how full it is.'
            : 'Your form group and the classes you teach.'}
        </Text>
        <YearChips years={years.data?.items} selected={yearId} onChange={setYearId} />
        {years.data && !yearId ? (
          none
        ) : (
          <Reading of={yearId ? classes : { ...years, data: undefined }}>
            {items => (
              <>
                <StatRow>
                  <Stat icon="school" hue="indigo" label="Classes" value={items.length} />
                  <Stat
                    icon="students"
                    hue="teal"
                    label="Students"
                    value={formatNumber(items.reduce((sum, { enrolledCount }) => sum + enrolledCount, 0))}
                  />
                </StatRow>
                {!items.length && none}
                <LongSections sections={byYearGroup(items)} keyOf={({ id }) => id}>
                  {klass => (
                    <Row
                      icon="school"
                      hue={fillHue(klass)}
                      title={klass.name}
                      detail={dotted(
                        klass.branch?.name,
                        klass.roomName && roomLabel(klass.roomName),
                        klass.stream && humanise(klass.stream),
                      )}
                      value={`${klass.enrolledCount}/${klass.capacity}`}
                      onPress={() =>
                        router.push({ pathname: '/academic/classes/[id]', params: { id: klass.id } })
                      }
                      onLongPress={mayChange ? () => form.open(klass) : undefined}
                    />
                  )}
                </LongSections>
                {mayChange && items.length > 0 && (
                  <Text variant="footnote" tone="secondary">
                    Long-press a class to change its capacity, teacher or room, or to recount its roll.
                  </Text>
                )}
              </>
            )}
          </Reading>
        )}
      </Screen>
      {mayOpen && !!yearId && <Fab label="Open a class" onPress={() => form.open(undefined)} />}

      {form.show((klass, close) => (
        <ClassSheet
          academicYearId={yearId}
          editing={klass}
          onClose={close}
          extra={klass && <Recount id={klass.id} />}
        />
      ))}
    </>
  );
}

/**
 * Has a `useChange` of its own, so its busy state belongs to this button and not to the form
 * around it.
 */
function Recount({ id }: { id: string }) {
  const recount = useChange(() => academic.recountClass<{ was: number; now: number }>(id), {
    touches: [['academic']],
    // Equal numbers mean that nothing had to be corrected. With `was` 31 and `now` 30 the message
    // reads "It said 31; there are 30."
    done: ({ was, now }) =>
      was === now
        ? ['The count was right', `${now} enrolled.`]
        : ['Roll corrected', `It said ${was}; there are ${now}.`],
    failed: 'Could not recount',
  });
  return (
    <Button
      variant="outline"
      icon="refresh"
      label="Recount the roll"
      busy={recount.busy}
      onPress={recount.run}
    />
  );
}

/*
 * Shows the timetable of a year by class or for oneself, and lets a manager edit, generate and
 * publish drafts. Data follows a chain: the year gives the versions, the version gives the campus
 * and classes, and version, view and class give the week. Queries further down wait for the ids
 * from above. A tap on a period of a draft reads that week afresh before the lesson sheet opens,
 * and the check of the version feeds the readiness part, the draft's buttons and the publish
 * sheet.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { academic, type ClassSection } from '@/client/endpoints/academic';
import { timetable } from '@/client/endpoints/timetable';
import { useCan } from '@/shell/access';
import { ChipPick } from '@/ui/Chip';
import { formatDate } from '@/ui/dates';
import { useToday } from '@/ui/now';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { useChosenYear } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SkeletonList } from '@/ui/Skeleton';
import { StateView } from '@/ui/StateView';
import { byGrade } from '@/ui/terms';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChosen } from '@/ui/useChosen';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { YearChips } from '@/ui/YearChips';
import { ClassChips } from './ClassChips';
import { DayList } from './DayList';
import { DraftActions, type Strategy } from './DraftActions';
import { PublishSheet } from './PublishSheet';
import { Readiness, type TimetableCheck } from './Readiness';
import { SlotSheet, type SlotSheetProps } from './SlotSheet';
import {
  cellAt,
  dayLabel,
  dayToShow,
  TIMETABLE_STATUS_TONES,
  versionToShow,
  type TimetableVersion,
} from './week';
import { useWeek, weekOf, type WeekView } from './useWeek';
import { versionsQuery } from './versionsQuery';

const VIEWS: { value: WeekView; label: string }[] = [
  { value: 'class', label: 'By class' },
  { value: 'mine', label: 'My week' },
];

/**
 * Copies first, because `sort` works in place and would reorder the array in the query cache.
 * Being defined outside the component, it stays the same function between renders, so the query
 * need not select again each time.
 */
const inOrder = ({ items }: { items: ClassSection[] }) => [...items].sort(byGrade);

/** A year's timetables: the week of each class, and for who makes them, what is missing. */
export function TimetableScreen() {
  const cache = useQueryClient();
  // Decides on editing and on whether the check is asked for at all; without a check neither the
  // readiness part nor the draft's buttons appear.
  const isManager = useCan()('timetable:manage', 'FULL');
  const { years, yearId, setYearId } = useChosenYear();
  // Empty means that nobody has picked a version, and `versionToShow` settles which one is shown.
  const [versionId, setVersionId] = useState('');
  const [view, setView] = useState<WeekView>('class');
  const today = useToday();
  // Undefined until a day is tapped. `dayToShow` gets it together with today and the week that was
  // read.
  const [chosenDay, setDay] = useState<number>();
  // Held here because the draft's buttons are unmounted when another version is shown, and the
  // choice would go with them.
  const [strategy, setStrategy] = useState<Strategy>('COMPACT');
  const [acceptShortfall, setAcceptShortfall] = useState(false);
  // Each stays with what it was opened for: a list that is read meanwhile may have another class or version first.
  const slot = useSheet<Omit<SlotSheetProps, 'onClose'>>(async ({ target, ...place }) => {
    // `staleTime: 0` makes this ask the server even if the week is cached. The class view is
    // fixed, as editing is possible in no other.
    const now = await cache.fetchQuery({
      ...weekOf(place.timetableId, 'class', place.sectionId),
      staleTime: 0,
    });
    // Keeps the period and day that were tapped but takes the cell as it now is. Without such a
    // cell the result is falsy, and there is no new target.
    const cell = cellAt(now, target);
    return cell && { target: { ...target, cell }, ...place };
  });
  // Keeps the version and the check from the moment of the press. The sheet prefers the current
  // check and falls back on `found` while there is none.
  const publishing = useSheet<{ version: TimetableVersion; found: TimetableCheck }>();

  const versions = useQuery({ ...versionsQuery(yearId), enabled: !!yearId });
  const version = versionToShow(versions.data?.items ?? [], versionId);
  // A version may have no campus. Null becomes undefined, which both the key and the request below
  // take as "not limited".
  const branchId = version?.branchId ?? undefined;
  // With campus b1 the key has four parts, without one it has three, so the two lists do not share
  // a cache entry. The query waits for the version, since the campus comes from it.
  const classes = useQuery({
    queryKey: ['academic', 'classes', yearId, ...(branchId ? [branchId] : [])],
    queryFn: () => academic.classes({ academicYearId: yearId, branchId }),
    select: inOrder,
    enabled: !!version,
  });
  // Picks from the sorted list, so the order by grade bears on it. Until the classes are read
  // nothing is picked and the section id is empty.
  const [shownClass, chooseClass] = useChosen(classes.data);
  const sectionId = shownClass?.id ?? '';
  const week = useWeek(version?.id, view, classes.data, sectionId);
  const check = useQuery({
    queryKey: ['timetable', version?.id, 'check'],
    // The `!` holds because the query is enabled only with a version.
    queryFn: () => timetable.check<TimetableCheck>(version!.id),
    enabled: isManager && !!version,
  });

  // The order counts: `isSuccess` ensures that there is data before its status is read.
  // Placeholder data is ruled out because it may belong to the week shown before, and a tap would
  // then act on the wrong cell. The status comes from the week itself, not from the list of
  // versions, so it fits the lessons on the screen.
  const isEditable =
    isManager &&
    view === 'class' &&
    week.isSuccess &&
    !week.isPlaceholderData &&
    week.data.timetable.status === 'DRAFT';

  return (
    <>
      <Screen title="Timetable" shows={[versions, week, check]} gap="xl">
        <YearChips
          years={years.data?.items}
          selected={yearId}
          onChange={id => {
            setYearId(id);
            // The picked version belongs to the year that is being left, so the pick is cleared
            // along with it.
            setVersionId('');
          }}
        />
        <Reading<unknown> of={yearId ? versions : years}>
          {() =>
            version ? (
              <>
                <VersionHead version={version} />
                <Segmented options={VIEWS} value={view} onChange={setView} />
                <View style={{ gap: space.md }}>
                  {view === 'class' && !!classes.data?.length && (
                    <ClassChips classes={classes.data} selected={sectionId} onChange={chooseClass} />
                  )}
                  {week.isEnabled && (
                    <Reading
                      of={week}
                      strict
                      loading={<SkeletonList rows={9} />}
                      {...(view === 'mine'
                        ? { failed: 'You have no lessons here' }
                        : { unread: 'This week is unavailable' })}
                    >
                      {data => {
                        // Worked out from the week at hand on each render instead of being stored,
                        // so another class or version with other days gets a fitting one.
                        const day = dayToShow(data, chosenDay, today);
                        // Fixes version, class and year for the tap. They travel into the sheet
                        // with the target, and later choices on the screen do not change what it
                        // writes to.
                        const place = { timetableId: version.id, sectionId, academicYearId: yearId };
                        return (
                          <>
                            <ChipPick
                              options={data.days.map(({ dayOfWeek }) => ({
                                value: dayOfWeek,
                                label: dayLabel(dayOfWeek),
                              }))}
                              value={day}
                              onChange={setDay}
                            />
                            {week.isPlaceholderData ? (
                              <SkeletonList rows={9} />
                            ) : (
                              <DayList
                                week={data}
                                day={day}
                                showClass={view === 'mine'}
                                onSelect={isEditable ? target => slot.open({ target, ...place }) : undefined}
                              />
                            )}
                          </>
                        );
                      }}
                    </Reading>
                  )}
                  {isEditable && (
                    <Text variant="footnote" tone="secondary">
                      This is a draft: tap a period to place, replace or remove a lesson.
                    </Text>
                  )}
                </View>
                <Versions items={versions.data!.items} shown={version} onPress={setVersionId} />
                {check.data && (
                  <Readiness check={check.data}>
                    {version.status === 'DRAFT' && (
                      <DraftActions
                        draft={version}
                        check={check}
                        strategy={strategy}
                        onStrategy={setStrategy}
                        onPublish={
                          check.data.clashes.length
                            ? undefined
                            : () => publishing.open({ version, found: check.data })
                        }
                      />
                    )}
                  </Readiness>
                )}
              </>
            ) : (
              <StateView
                icon="timetable"
                title="No timetable for this year"
                detail="A timetable is built from the teaching assignments and the campus bell schedule."
              />
            )
          }
        </Reading>
      </Screen>

      {slot.show((lesson, close) => (
        <SlotSheet {...lesson} onClose={close} />
      ))}
      {publishing.show(({ version: draft, found }, close) => (
        <PublishSheet
          draft={draft}
          academicYearId={yearId}
          // A week that is being made or mended meanwhile may lack less, or more.
          check={check.data ?? found}
          acceptShortfall={acceptShortfall}
          onAcceptShortfall={setAcceptShortfall}
          onClose={close}
        />
      ))}
    </>
  );
}

/**
 * Shows the start date only if there is one. Version 3 gets " · v3" after its status, in the same
 * pill.
 */
const VersionHead = ({ version }: { version: TimetableVersion }) => (
  <View style={{ gap: space.xs }}>
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: space.md }}>
      <Text variant="title2" role="heading" style={{ flex: 1 }}>
        {version.name}
      </Text>
      <StatusPill {...version} after={` · v${version.version}`} />
    </View>
    {version.effectiveFrom && (
      <Text variant="footnote" tone="secondary">
        {`In effect from ${formatDate(version.effectiveFrom)}.`}
      </Text>
    )}
  </View>
);

/**
 * Shared by the heading, which adds the version number, and by the list, where the number is
 * already in the row's title.
 */
const StatusPill = ({ status, after = '' }: { status: string; after?: string }) => (
  <Pill label={humanise(status) + after} tone={TIMETABLE_STATUS_TONES[status]} />
);

type VersionsProps = {
  items: readonly TimetableVersion[];
  /**
   * The version on the screen, whether picked or settled on by default, so one row is marked even
   * before a tap.
   */
  shown: TimetableVersion;
  onPress: (id: string) => void;
};

/**
 * Draws nothing for a single version, as there is no other to go to. A press hands up the id only;
 * the screen then derives the version, its classes and its week anew.
 */
const Versions = ({ items, shown, onPress }: VersionsProps) =>
  items.length > 1 && (
    <Section title="Versions">
      {items.map(({ id, name, status, version }) => (
        <Row
          key={id}
          icon="layers"
          title={`v${version} · ${name}`}
          accessory={<StatusPill status={status} />}
          selected={id === shown.id}
          onPress={() => onPress(id)}
        />
      ))}
    </Section>
  );

/*
 * Switches between four views of the school's attendance: one day, the pupils at risk, everyone's
 * standing, and the days without a register. The present academic year is read first; until its id
 * is known, none of the four view queries is enabled, and without a year the page says so instead.
 * After that only the query of the chosen view is enabled. The day, the class and the unfinished
 * declaration are held at this level, so they outlast a change of view.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { attendance } from '@/client/endpoints/attendance';
import { ChipPick } from '@/ui/Chip';
import { formatDate } from '@/ui/dates';
import { optionsOf } from '@/ui/lists';
import { useShownDay } from '@/ui/now';
import { Reading } from '@/ui/Reading';
import { useClasses, usePresentYear } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { StateView, type StateViewProps } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { Closures, useDeclaration } from './Closures';
import { NeedsAttention, type ChronicAbsenceReport } from './NeedsAttention';
import { closuresQuery } from './queries';
import { SchoolDay, type AttendanceDay } from './SchoolDay';
import { Standings, type Standing } from './Standings';

const VIEWS = [
  { value: 'day', label: 'Today' },
  { value: 'chronic', label: 'Needs attention' },
  { value: 'everyone', label: 'Everyone' },
  { value: 'closures', label: 'Days without a register' },
] as const;
/**
 * Derived from `VIEWS`, so a view added there is accepted by the state and by `isShown` without a
 * second list to keep in step.
 */
type Shown = (typeof VIEWS)[number]['value'];

/**
 * Serves twice: whole, as the panel when the years were read but none is present, and by its title
 * alone when reading them failed.
 */
const NO_YEAR: StateViewProps = {
  icon: 'calendar',
  title: 'No academic year',
  detail: 'Open an academic year before looking at attendance.',
};

/** How the whole school comes to its lessons: today, this year, and who needs somebody to ask after them. */
export function AttendanceOverviewScreen() {
  const [view, setView] = useState<Shown>('day');
  const [date, setDate, today] = useShownDay();
  /** A class, or empty for all of them. */
  const [sectionId, setSectionId] = useState('');
  // Called by the page because `Closures` is mounted only while its view is chosen; the same hook
  // inside it would start from a blank form on each visit.
  const declaration = useDeclaration();

  const years = usePresentYear();
  const academicYearId = years.data?.id;
  const classes = useClasses(academicYearId);
  // Both halves are needed. The year guards against asking without an id, and the name keeps
  // hidden views from loading: with a known year and "chronic" chosen, the day, standings and
  // closures queries all stay disabled.
  const isShown = (name: Shown) => !!academicYearId && view === name;
  // With no class chosen, the filter carries undefined in place of an empty id.
  const filter = { academicYearId, sectionId: sectionId || undefined };
  // The key holds the date, so each day is cached on its own. The class is left out because the
  // day view offers no choice of class and the request does not send one.
  const day = useQuery({
    queryKey: ['attendance', 'day', academicYearId, date],
    queryFn: () => attendance.day<AttendanceDay>({ academicYearId, date }),
    enabled: isShown('day'),
  });
  // Year and class are both in the key because both are in `filter`. Without the class there,
  // picking another one would keep showing the figures of the class before it.
  const chronic = useQuery({
    queryKey: ['attendance', 'chronic', academicYearId, sectionId],
    queryFn: () => attendance.chronic<ChronicAbsenceReport>(filter),
    enabled: isShown('chronic'),
  });
  const standings = useQuery({
    queryKey: ['attendance', 'standings', academicYearId, sectionId],
    queryFn: () => attendance.standings<{ items: Standing[] }>(filter),
    enabled: isShown('everyone'),
  });
  const closures = useQuery({
    ...closuresQuery,
    enabled: isShown('closures'),
  });

  // One element for the two views that can be narrowed to a class. They share `sectionId`, so a
  // class picked under "Needs attention" is still picked under "Everyone".
  const classChips = (
    <ChipPick
      options={[{ value: '', label: 'Every class' }, ...optionsOf(classes.data)]}
      value={sectionId}
      onChange={setSectionId}
    />
  );

  return (
    <Screen title="Attendance" shows={[years, classes, day, chronic, standings, closures]} gap="xl">
      <Reading of={years} failed={NO_YEAR.title} loading={<StateView loading />}>
        {year =>
          !year ? (
            <StateView {...NO_YEAR} />
          ) : (
            <>
              <View style={{ gap: space.md }}>
                <Text variant="subhead" tone="secondary">
                  {`${year.label} · ${formatDate(date)}`}
                </Text>
                <ChipPick options={VIEWS} value={view} onChange={setView} />
              </View>
              {view === 'day' && <SchoolDay of={day} date={date} today={today} onDate={setDate} />}
              {view === 'chronic' && (
                <>
                  {classChips}
                  <Reading of={chronic}>{report => <NeedsAttention {...report} />}</Reading>
                </>
              )}
              {view === 'everyone' && (
                <>
                  {classChips}
                  <Reading of={standings}>{({ items }) => <Standings items={items} />}</Reading>
                </>
              )}
              {view === 'closures' && <Closures of={closures} declaration={declaration} />}
            </>
          )
        }
      </Reading>
    </Screen>
  );
}

/*
 * Shows the pupils of one standing at a time, with counts for the whole, and leads from there to
 * reminders or to a single pupil's fees. The column, year group and delayed search text together
 * form the query key, so changing one of them asks a new question. Until that is answered the
 * previous data stays as a placeholder: its counts and year groups remain on the page, but the
 * list treats it as not loaded. Ticks hold pupil ids for RemindSheet, while a tapped row goes
 * whole to StudentFees.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { mayRemindAbout } from '@/features/fees/remindAbout';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { formatRelative } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { formatBirr, formatBirrCompact } from '@/ui/money';
import { MoneyRow } from '@/ui/MoneyRow';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { TickBar } from '@/ui/TickBar';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { useTicks } from '@/ui/useTicks';
import { dotted } from '@/ui/words';
import { RemindSheet } from './RemindSheet';
import { classOf, STANDING_COLUMNS, standingQuery, type Standing, type StandingRow } from './standing';
import { StudentFees } from './StudentFees';

/** Who has paid and who has not, and the reminders for those who have not. */
export function FeeStandingScreen() {
  const [column, setColumn] = useState<Standing>('UNPAID');
  // The empty string stands for every year group; it is the value of the first chip and the
  // default in standingQuery.
  const [gradeLevelId, setGradeLevelId] = useState('');
  const [typed, setTyped] = useState('');
  // The search field follows the typed text at once, but the query follows this copy, which lags
  // by 250 ms, so that not every keystroke becomes a request.
  const search = useDebounced(typed, 250);
  // These are ids and not rows, so they outlast a change of year group or search. The number in
  // the footer can therefore include pupils who are not in the list just now.
  const ticks = useTicks();
  // Carries no subject, as RemindSheet takes its families from the ticks. The other sheet is
  // opened with the row it shows.
  const reminding = useSheet();
  const looking = useSheet<StandingRow>();
  const standing = useQuery({
    ...standingQuery(column, gradeLevelId, search),
    // The figures stay while something else is looked for; the rows are only shown for their own question.
    placeholderData: keepPreviousData,
  });
  // Before the first answer the empty object leaves counts undefined, which hides the figures and
  // shortens the chip labels, and byGrade falls back to an empty list, which hides the year group
  // chips.
  const { counts, owedTotal, byGrade = [] } = standing.data ?? {};
  // Sends nothing itself. It waits for mayRemindAbout, and the sheet opens only on a truthy
  // answer; the sending happens in RemindSheet.
  const remind = async () => {
    const question = `Remind ${plural(ticks.ids.length, 'family', 'families')} again?`;
    if (await mayRemindAbout(ticks.ids, question)) reminding.open();
  };

  return (
    <>
      <Screen
        title="Paid & unpaid"
        shows={[standing]}
        footer={
          ticks.ids.length > 0 && (
            <TickBar>
              <Button variant="outline" label="Clear" onPress={ticks.clear} />
              <Button label={`Remind ${ticks.ids.length}`} onPress={() => void remind()} />
            </TickBar>
          )
        }
      >
        {counts && (
          <StatRow>
            {STANDING_COLUMNS.map(
              ({ value, label, figure }) =>
                figure && (
                  <Stat
                    key={value}
                    {...figure}
                    label={label}
                    value={counts[value]}
                    detail={value === 'UNPAID' ? `${formatBirrCompact(owedTotal)} due` : undefined}
                    onPress={() => setColumn(value)}
                  />
                ),
            )}
          </StatRow>
        )}
        <ChipPick
          options={STANDING_COLUMNS.map(({ value, label }) => ({
            value,
            label: counts ? `${label} · ${counts[value]}` : label,
          }))}
          value={column}
          onChange={chosen => {
            setColumn(chosen);
            ticks.clear();
          }}
        />
        {byGrade.length > 1 && (
          <ChipPick
            options={[
              { value: '', label: 'Every year group' },
              ...byGrade.map(({ gradeLevel, counts: { UNPAID } }) => ({
                value: gradeLevel.id,
                label: `${gradeLevel.name} · ${UNPAID}`,
              })),
            ]}
            value={gradeLevelId}
            onChange={setGradeLevelId}
          />
        )}
        <SearchBar value={typed} onChangeText={setTyped} placeholder="A student's name or number" />
        <Reading
          of={{ ...standing, data: standing.isPlaceholderData ? undefined : standing.data }}
          empty={{
            icon: 'people',
            title: 'Nobody here',
            detail: typed ? 'Try a different search.' : 'No student is in this column.',
          }}
        >
          {({ academicYear, items }) => (
            <Section
              title={academicYear.label}
              footer={
                column === 'UNPAID'
                  ? 'Long-press to tick several families and remind them together.'
                  : undefined
              }
            >
              <LongList items={items} keyOf={({ student }) => student.id}>
                {row => {
                  // The tap handler opens the pupil's fees. Outside the unpaid column the
                  // long-press is overwritten with undefined below, so ticking cannot be started
                  // there while a tap keeps working. The override has to come after the spread, or
                  // the original handler would win.
                  const taps = ticks.row(row.student.id, () => looking.open(row));
                  return (
                    <PupilRow
                      row={row}
                      isTicked={ticks.has(row.student.id)}
                      taps={column === 'UNPAID' ? taps : { ...taps, onLongPress: undefined }}
                    />
                  );
                }}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      {reminding.show((_, close) => (
        <RemindSheet studentIds={ticks.ids} onClose={close} onSent={ticks.remove} />
      ))}
      {looking.show((row, close) => (
        <StudentFees row={row} onClose={close} />
      ))}
    </>
  );
}

type PupilRowProps = {
  row: StandingRow;
  isTicked: boolean;
  /**
   * Taken from the hook's own return type, so a change to the handlers there shows up here as a
   * type error.
   */
  taps: ReturnType<ReturnType<typeof useTicks>['row']>;
};

/**
 * What is owed now comes before what falls due next: with owedNow "1500" the row shows that sum,
 * with "0" it shows "next" and the coming amount, and with neither it shows no value. The
 * comparison goes through Number because a text such as "0.00" is truthy.
 */
function PupilRow({ row, isTicked, taps }: PupilRowProps) {
  const { student, standing, owedNow, next } = row;
  return (
    <MoneyRow
      {...taps}
      icon={isTicked ? 'check' : 'people'}
      hue={isTicked ? 'green' : standing === 'UNPAID' ? 'rose' : 'indigo'}
      title={student.fullName}
      detail={describe(row)}
      value={Number(owedNow) > 0 ? formatBirr(owedNow) : next ? `next ${formatBirr(next.amount)}` : undefined}
    />
  );
}

/**
 * Parts that do not apply reach dotted as a falsy value instead of text. A pupil with 2 of 4
 * periods paid and 12 days late gives the class, "2/4 paid", the names of the owed periods and
 * "12d late". The class and the paid count are passed for every pupil, even at 0 paid.
 */
function describe(row: StandingRow): string {
  const { periodsPaid, periodsTotal, owedPeriods, daysOverdue, lastRemindedAt, familyAccounts } = row;
  return dotted(
    classOf(row),
    `${periodsPaid}/${periodsTotal} paid`,
    owedPeriods.length && `owes ${owedPeriods.join(', ')}`,
    daysOverdue > 0 && `${daysOverdue}d late`,
    lastRemindedAt && `reminded ${formatRelative(lastRemindedAt)}`,
    !familyAccounts && 'no family login — telephone',
  );
}

/*
 * Lists the applications under an intake, status and search filter, shows the intake's figures
 * above them, and lets the office tick several to decide or enrol together. The filters live in
 * local state and form part of the query keys, so changing one asks for another list. Ticks are
 * kept apart from the list; what a batch works on is the overlap of the two. That overlap goes to
 * `BatchSheet`, which sorts out who fits the step, and closing the sheet clears the ticks.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { path } from '@/client/adapter';
import { admissions, type ApplicationListItem, type ApplicationStatus } from '@/client/endpoints/admissions';
import { APPLICATION_STATUSES } from '@/schemas';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { formatDate } from '@/ui/dates';
import { optionsOf } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { TickBar } from '@/ui/TickBar';
import { space, usePalette } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { useTicks } from '@/ui/useTicks';
import { dotted, inOnePiece, onlyTheFirst, sentences } from '@/ui/words';
import { BatchSheet, type BatchSheetProps } from './BatchSheet';
import { intakesQuery } from './intakes/intake';
import { applicationStatus, DECIDABLE_STATUSES } from './status';

interface AdmissionsSummary {
  total: number;
  /** They wait for the office. */
  pending: number;
  accepted: number;
  enrolled: number;
  waitlisted: number;
  /**
   * Printed with a percent sign and not multiplied, so 42 reads as 42%.
   */
  conversionRate: number;
}

/**
 * With `isAccepted` this settles which rows can be ticked, and it counts what the Decide button
 * offers. `BatchSheet` picks by the same list of statuses, so the number on the button matches
 * what the sheet will send.
 */
const isDecidable = ({ status }: ApplicationListItem) => DECIDABLE_STATUSES.includes(status);
const isAccepted = ({ status }: ApplicationListItem) => status === 'ACCEPTED';

/**
 * Leaves a zero out: 3 gives 'Decide 3', 0 gives plain 'Decide' on a disabled button.
 */
const counted = (word: string, count: number) => (count ? `${word} ${count}` : word);

/** The applications that families have sent, and decisions about many of them at once. */
export function AdmissionsScreen() {
  // The empty string stands for every intake, here and in the chip of that name. The same goes for
  // `status`.
  const [cycleId, setCycleId] = useState('');
  const [status, setStatus] = useState<ApplicationStatus | ''>('');
  const [typed, setTyped] = useState('');
  // The search box shows `typed` and the list asks with `search`, which follows after a pause, so
  // that not every keystroke becomes a request.
  const search = useDebounced(typed, 250);
  const ticks = useTicks();
  // Holds the mode and the applications as they were when the button was pressed.
  const batch = useSheet<Pick<BatchSheetProps, 'mode' | 'chosen'>>();

  const intakes = useQuery(intakesQuery);
  // Follows the intake but not the status or the search, so the figures stay put while the list
  // below is narrowed.
  const summary = useQuery({
    queryKey: ['admissions', 'summary', cycleId],
    // An empty id is turned into undefined, which stands for no particular intake.
    queryFn: () => admissions.summary<AdmissionsSummary>(cycleId || undefined),
  });
  // Serves as both the query key and the request. A filter added here reaches both; one added to
  // the request alone would show an old answer from the cache.
  const filter = { cycleId, status, search };
  // Asks for the first 50 matches and no more. `total` can be larger, and the section footer is
  // given both so that it can say so.
  const list = useQuery({
    queryKey: ['admissions', 'applications', filter],
    queryFn: () =>
      admissions.applications<{ items: ApplicationListItem[]; total: number }>({
        ...filter,
        page: 1,
        pageSize: 50,
      }),
  });

  // What the filters hide stays ticked, but nothing is done to it unseen.
  const chosen = (list.data?.items ?? []).filter(({ id }) => ticks.has(id));
  // The bar appears as soon as anything is ticked, even if the filters hide it. With five ticked,
  // of which the list shows two awaiting a decision and one accepted, it reads '5 ticked · 2
  // awaiting a decision · 1 accepted'. Both buttons hand over all three that are shown.
  const decidable = chosen.filter(isDecidable).length;
  const accepted = chosen.filter(isAccepted).length;
  const figures = summary.data;

  return (
    <>
      <Screen
        title="Admissions"
        shows={[list, summary]}
        gap="lg"
        footer={
          ticks.ids.length > 0 && (
            <TickBar
              label={`${ticks.ids.length} ticked · ${decidable} awaiting a decision · ${accepted} accepted`}
            >
              <Button variant="outline" label="Clear" onPress={ticks.clear} />
              <Button
                variant="tinted"
                label={counted('Decide', decidable)}
                disabled={!decidable}
                onPress={() => batch.open({ mode: 'DECIDE', chosen })}
              />
              <Button
                label={counted('Enrol', accepted)}
                disabled={!accepted}
                onPress={() => batch.open({ mode: 'ENROL', chosen })}
              />
            </TickBar>
          )
        }
      >
        {figures && (
          <View style={{ gap: space.md }}>
            <StatRow>
              <Stat
                icon="doc"
                label="Applications"
                value={figures.total}
                detail={`${figures.pending} waiting on us`}
                onPress={() => setStatus('SUBMITTED')}
              />
              <Stat
                icon="check"
                tone="positive"
                label="Accepted"
                value={figures.accepted}
                detail={`${figures.enrolled} enrolled`}
                onPress={() => setStatus('ACCEPTED')}
              />
            </StatRow>
            <StatRow>
              <Stat
                icon="hourglass"
                tone="caution"
                label="Waitlisted"
                value={figures.waitlisted}
                onPress={() => setStatus('WAITLISTED')}
              />
              <Stat icon="trend" label="Taken up" value={`${figures.conversionRate}%`} />
            </StatRow>
          </View>
        )}
        <Button
          variant="tinted"
          icon="calendar"
          label="Intakes"
          onPress={() => router.push('/admissions/cycles')}
        />
        <SearchBar value={typed} onChangeText={setTyped} placeholder="Name, number or phone" />
        {!!intakes.data?.items.length && (
          <ChipPick
            options={[{ value: '', label: 'Every intake' }, ...optionsOf(intakes.data.items)]}
            value={cycleId}
            onChange={setCycleId}
          />
        )}
        <ChipPick
          options={[
            { value: '', label: 'Any status' },
            ...APPLICATION_STATUSES.map(value => ({ value, label: applicationStatus(value).label })),
          ]}
          value={status}
          onChange={setStatus}
        />

        <Reading
          of={list}
          empty={{
            icon: 'doc',
            title: 'No applications',
            detail:
              cycleId || status || search
                ? 'Nothing matches those filters.'
                : 'Open an intake and share the application link — applications appear here as families send them in.',
          }}
        >
          {({ items, total }) => (
            <Section
              title={plural(total, 'application')}
              footer={sentences(
                onlyTheFirst(items, total),
                'Long-press to tick several, then decide or enrol them together.',
              )}
            >
              <LongList items={items}>
                {application => (
                  <ApplicationRow
                    application={application}
                    taps={ticks.row(application.id, () => router.push(path('/admissions', application.id)), {
                      canTick: isDecidable(application) || isAccepted(application),
                    })}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      {batch.show((subject, close) => (
        <BatchSheet
          {...subject}
          onClose={() => {
            // Runs after a finished batch and after a dismissed sheet alike, as `BatchSheet` uses
            // this one callback for both.
            ticks.clear();
            close();
          }}
        />
      ))}
    </>
  );
}

type ApplicationRowProps = {
  application: ApplicationListItem;
  /**
   * Taken from what `useTicks` returns, so the row follows the hook without a second definition of
   * its props.
   */
  taps: ReturnType<ReturnType<typeof useTicks>['row']>;
};

/**
 * `taps` is spread last, so its props win over any of the same name set before it. A ticked row
 * swaps the person for a check mark, and an application without a number says 'Not sent in'.
 */
function ApplicationRow({ application, taps }: ApplicationRowProps) {
  const palette = usePalette();
  const { studentName, applicationNumber, gradeLevel, submittedAt, contactPhone, status } = application;
  return (
    <Row
      icon={taps.selected ? 'check' : 'person'}
      iconTint={taps.selected ? palette.positive : palette.tertiaryLabel}
      title={studentName}
      detail={dotted(
        applicationNumber ?? 'Not sent in',
        gradeLevel?.name ?? '—',
        submittedAt && inOnePiece(formatDate(submittedAt)),
        contactPhone,
      )}
      note={<Pill {...applicationStatus(status)} />}
      {...taps}
    />
  );
}

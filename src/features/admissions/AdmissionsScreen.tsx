import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { path } from '@/client/adapter';
import { admissions, type ApplicationListItem, type ApplicationStatus } from '@/client/endpoints/admissions';
import { APPLICATION_STATUSES } from '@/schemas';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { ChipPick } from '@/ui/Chip';
import { formatDate } from '@/ui/dates';
import { toggled } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { gutter, space, usePalette } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { dotted, onlyTheFirst } from '@/ui/words';
import { BatchSheet, type BatchSheetProps } from './BatchSheet';
import { applicationStatus, DECIDABLE_STATUSES } from './status';

interface AdmissionsSummary {
  total: number;
  /** They wait for the office. */
  pending: number;
  accepted: number;
  enrolled: number;
  waitlisted: number;
  conversionRate: number;
}

const isDecidable = ({ status }: ApplicationListItem) => DECIDABLE_STATUSES.includes(status);
const isAccepted = ({ status }: ApplicationListItem) => status === 'ACCEPTED';

/** The applications that families have sent, and decisions about many of them at once. */
export function AdmissionsScreen() {
  const [cycleId, setCycleId] = useState('');
  const [status, setStatus] = useState<ApplicationStatus | ''>('');
  const [typed, setTyped] = useState('');
  const search = useDebounced(typed, 250);
  const [ticked, setTicked] = useState<readonly string[]>([]);
  const batch = useSheet<Pick<BatchSheetProps, 'mode' | 'chosen'>>();

  const cycles = useQuery({
    queryKey: ['admissions', 'cycles'],
    queryFn: () => admissions.cycles<{ items: { id: string; name: string }[] }>(),
  });
  const summary = useQuery({
    queryKey: ['admissions', 'summary', cycleId],
    queryFn: () => admissions.summary<AdmissionsSummary>(cycleId || undefined),
  });
  const filter = { cycleId, status, search };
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
  const chosen = (list.data?.items ?? []).filter(({ id }) => ticked.includes(id));
  const toggle = (id: string) => setTicked(now => toggled(now, id));
  const figures = summary.data;

  return (
    <>
      <Screen
        title="Admissions"
        shows={[list, summary]}
        gap="lg"
        footer={
          ticked.length > 0 && (
            <Ticked
              count={ticked.length}
              decidable={chosen.filter(isDecidable).length}
              accepted={chosen.filter(isAccepted).length}
              onClear={() => setTicked([])}
              onDecide={() => batch.open({ mode: 'DECIDE', chosen })}
              onEnrol={() => batch.open({ mode: 'ENROL', chosen })}
            />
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
        {!!cycles.data?.items.length && (
          <ChipPick
            options={[{ id: '', name: 'Every intake' }, ...cycles.data.items].map(({ id, name }) => ({
              value: id,
              label: name,
            }))}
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
              footer={[
                onlyTheFirst(items, total),
                'Long-press to tick several, then decide or enrol them together.',
              ]
                .filter(Boolean)
                .join(' ')}
            >
              <LongList items={items}>
                {application => (
                  <ApplicationRow
                    application={application}
                    isTicking={ticked.length > 0}
                    isTicked={ticked.includes(application.id)}
                    onTick={() => toggle(application.id)}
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
            setTicked([]);
            close();
          }}
        />
      ))}
    </>
  );
}

type ApplicationRowProps = {
  application: ApplicationListItem;
  /** Something is ticked: a tap ticks, too, instead of opening. */
  isTicking: boolean;
  isTicked: boolean;
  onTick: () => void;
};

function ApplicationRow({ application, isTicking, isTicked, onTick }: ApplicationRowProps) {
  const palette = usePalette();
  const { id, studentName, applicationNumber, gradeLevel, submittedAt, contactPhone, status } = application;
  const canTick = isDecidable(application) || isAccepted(application);
  return (
    <Row
      icon={isTicked ? 'check' : 'person'}
      iconTint={isTicked ? palette.positive : palette.tertiaryLabel}
      title={studentName}
      detail={dotted(
        applicationNumber ?? 'Not sent in',
        gradeLevel?.name ?? '—',
        submittedAt && formatDate(submittedAt),
        contactPhone,
      )}
      note={<Pill {...applicationStatus(status)} />}
      selected={isTicked}
      onPress={isTicking ? (canTick ? onTick : undefined) : () => router.push(path`/admissions/${id}`)}
      onLongPress={canTick ? onTick : undefined}
    />
  );
}

type TickedProps = {
  count: number;
  decidable: number;
  accepted: number;
  onClear: () => void;
  onDecide: () => void;
  onEnrol: () => void;
};

function Ticked({ count, decidable, accepted, onClear, onDecide, onEnrol }: TickedProps) {
  const palette = usePalette();
  const counted = (word: string, number: number) => (number ? `${word} ${number}` : word);
  return (
    <View style={[styles.ticked, { backgroundColor: palette.canvas, borderTopColor: palette.separator }]}>
      <Text variant="footnote" tone="secondary">
        {`${count} ticked · ${decidable} awaiting a decision · ${accepted} accepted`}
      </Text>
      <ButtonPair>
        <Button variant="plain" label="Clear" onPress={onClear} />
        <Button
          variant="tinted"
          label={counted('Decide', decidable)}
          disabled={!decidable}
          onPress={onDecide}
        />
        <Button label={counted('Enrol', accepted)} disabled={!accepted} onPress={onEnrol} />
      </ButtonPair>
    </View>
  );
}

const styles = StyleSheet.create({
  ticked: {
    gap: space.md,
    paddingHorizontal: gutter,
    paddingVertical: space.md,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
});

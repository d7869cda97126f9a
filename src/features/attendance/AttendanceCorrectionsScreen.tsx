import { useQuery, useQueryClient } from '@tanstack/react-query';
import { Stack } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { attendance } from '@/client/endpoints/attendance';
import { errorText } from '@/client/errorText';
import {
  CorrectionCard,
  type AttendanceCorrection,
  type Decision,
} from '@/features/attendance/CorrectionCard';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { plural } from '@/ui/format';
import { LongList } from '@/ui/LongList';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { SkeletonList } from '@/ui/Skeleton';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { space } from '@/ui/tokens';
import { withErrorText } from '@/ui/withErrorText';

const FILTERS = [
  { value: 'PENDING', label: 'Waiting' },
  { value: 'APPROVED', label: 'Approved' },
  { value: 'REJECTED', label: 'Refused' },
  { value: '', label: 'All' },
] as const;

const STEPS = {
  APPROVED: {
    title: 'Approve this correction',
    description:
      'The mark will change, the register’s totals will be adjusted, and the change will be recorded as a correction rather than as an original mark.',
    confirmLabel: 'Approve',
    done: 'Approved',
    effect: 'The mark has been changed and the register’s totals adjusted.',
  },
  REJECTED: {
    title: 'Refuse this correction',
    description: 'The mark stays as it is. Say why, so the person who asked knows what to do next.',
    confirmLabel: 'Refuse',
    done: 'Refused',
    effect: 'The mark is unchanged. The person who asked has been told.',
  },
} as const;

/** What people have asked to have corrected in submitted registers, for somebody else to decide. */
export function AttendanceCorrectionsScreen() {
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const decides = useCan()('attendance:approve', 'FULL');
  const { user } = useSignedIn().snapshot;
  const [filter, setFilter] = useState<(typeof FILTERS)[number]['value']>('PENDING');
  const [step, setStep] = useState<{ correction: AttendanceCorrection; decision: Decision }>();
  const [isAsking, setAsking] = useState(false);

  const corrections = useQuery({
    queryKey: ['attendance', 'corrections', filter],
    queryFn: () =>
      attendance.corrections<{ items: AttendanceCorrection[] }>(filter ? { status: filter } : undefined),
  });
  const items = corrections.data?.items ?? [];

  const { title, description, confirmLabel, done, effect } = STEPS[step?.decision ?? 'APPROVED'];
  const decide = async (reason: string) => {
    if (!step) return;
    await attendance.reviewCorrection(step.correction.id, { decision: step.decision }, reason);
    toast.success(done, effect);
    cache.invalidateQueries({ queryKey: ['attendance'] });
  };

  return (
    <Screen
      contentStyle={{ gap: space.lg }}
      refreshing={corrections.isRefetching}
      onRefresh={corrections.refetch}
    >
      <Stack.Screen options={{ title: 'Corrections' }} />
      <Text variant="subhead" tone="secondary">
        A submitted mark changes only when somebody other than the person who asked agrees.
      </Text>
      <Segmented options={FILTERS} value={filter} onChange={setFilter} />
      {corrections.isPending ? (
        <SkeletonList />
      ) : corrections.isError ? (
        <StateView icon="wifiOff" title={errorText(corrections.error, t)} />
      ) : !items.length ? (
        <StateView
          icon="check"
          title="Nothing waiting"
          detail="Correction requests appear here as teachers raise them."
        />
      ) : (
        <>
          <Text variant="footnote" tone="secondary">
            {`${plural(items.length, 'request')} · every decision is recorded with its reason.`}
          </Text>
          <LongList items={items} keyOf={({ id }) => id}>
            {correction => (
              <View style={{ paddingBottom: space.md }}>
                <CorrectionCard
                  correction={correction}
                  decides={decides}
                  isOwn={correction.requestedById === user.id}
                  onDecide={(asked, decision) => {
                    setStep({ correction: asked, decision });
                    setAsking(true);
                  }}
                />
              </View>
            )}
          </LongList>
        </>
      )}
      <ReasonSheet
        open={isAsking}
        onClose={() => setAsking(false)}
        title={title}
        description={description}
        confirmLabel={confirmLabel}
        destructive={step?.decision === 'REJECTED'}
        onConfirm={withErrorText(t, decide)}
      />
    </Screen>
  );
}

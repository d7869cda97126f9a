import { useMutation, useQueryClient } from '@tanstack/react-query';
import { router, Stack } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { errorText } from '@/client/errorText';
import { ApiError } from '@/client/http';
import { useI18n } from '@/i18n/app';
import { Failed } from '@/ui/Failed';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { Field } from '@/ui/Field';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { KINDS, type DecisionKind, type PendingDecision } from './decisions';
import { Facts } from './Facts';
import { Receipt } from './Receipt';
import { SlipCheck } from './SlipCheck';
import { useApprovalsRefresh, useDecisions } from './useDecisions';

const SHORTEST_NOTE = 10;

interface Step {
  entry: PendingDecision;
  approve: boolean;
  note: string;
}

/** One thing to decide, with all that is known about it. */
export function DecisionScreen({ kind, id }: { kind: DecisionKind; id: string }) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const refreshApprovals = useApprovalsRefresh();
  const decisions = useDecisions();
  const [note, setNote] = useState('');
  const [problem, setProblem] = useState('');

  const refresh = async () => {
    await refreshApprovals();
    void cache.invalidateQueries({ queryKey: ['me', 'worklist'] });
  };
  const decide = useMutation({
    mutationFn: async (step: Step) => {
      await KINDS[kind].decide(id, step.approve, step.note);
      await refresh();
    },
    onError: error => {
      const isDecided = error instanceof ApiError && [404, 409].includes(error.statusCode);
      setProblem(isDecided ? t('approvals.alreadyDecided') : errorText(error, t));
      if (isDecided) void refresh();
    },
  });
  // Once decided on, the entry leaves the queue; this page and the note on it stay until the person goes.
  const entry = decide.variables?.entry ?? decisions.items.find(item => item.kind === kind && item.id === id);

  if (!entry) {
    const failure = decisions.failureOf(kind);
    return (
      <Screen>
        <Stack.Screen options={{ title: '' }} />
        {decisions.isPending ? (
          <StateView loading />
        ) : failure ? (
          <Failed error={failure} retry={decisions.refetch} />
        ) : (
          <StateView icon="check" title={t('approvals.alreadyDecided')} />
        )}
      </Screen>
    );
  }

  const { label, noteOnApprove } = KINDS[kind];
  const press = async (approve: boolean) => {
    const trimmed = note.trim();
    if ((!approve || noteOnApprove) && trimmed.length < SHORTEST_NOTE) {
      setProblem(t('approvals.noteRequired'));
      return;
    }
    setProblem('');
    const [question, yes] = approve
      ? (['approvals.confirmApprove', 'approvals.approve'] as const)
      : (['approvals.confirmRefuse', 'approvals.refuse'] as const);
    if (await confirm(t(question), t(yes), t('common.cancel'))) {
      decide.mutate(
        { entry, approve, note: trimmed },
        // Said here, it holds only while this page is open: who has gone on to the next one stays there.
        { onSuccess: () => (router.canGoBack() ? router.back() : router.replace('/inbox')) },
      );
    }
  };
  // Until the page has gone, so that nobody decides twice.
  const busy = decide.isPending || decide.isSuccess;

  return (
    <Screen>
      <Stack.Screen options={{ title: t(label) }} />
      <Text variant="title1" accessibilityRole="header">
        {entry.title}
      </Text>
      <Facts facts={entry.facts} />
      {kind === 'payment' && (
        <>
          <Receipt fileId={entry.receiptFileId ?? null} />
          <SlipCheck paymentId={id} hasSlip={!!entry.receiptFileId} />
        </>
      )}
      <Field
        label={t('approvals.note')}
        placeholder={t('approvals.notePlaceholder')}
        value={note}
        onChangeText={setNote}
        problem={problem}
        multiline
        maxLength={1000}
      />
      <View style={{ flexDirection: 'row', gap: space.md }}>
        <Button
          variant="tinted"
          label={t('approvals.refuse')}
          disabled={busy}
          onPress={() => press(false)}
          style={{ flex: 1 }}
        />
        <Button label={t('approvals.approve')} busy={busy} onPress={() => press(true)} style={{ flex: 1 }} />
      </View>
    </Screen>
  );
}

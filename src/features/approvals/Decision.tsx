/*
 * Shows one pending approval and lets a person approve or refuse it with a note. Decision finds
 * the entry in the shared queue by kind and id, and owns the mutation; Entry holds the note,
 * checks its length and asks for confirmation before calling back. After the decision the queue is
 * refreshed, the worklist is marked stale and the page goes back. Because the entry may vanish
 * from the queue along the way, it travels in the mutation's own variables.
 */
import { useMutation, useQueryClient } from '@tanstack/react-query';
import { router, Stack } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { errorText } from '@/client/errorText';
import { ApiError } from '@/client/http';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { Field } from '@/ui/Field';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { KINDS, type DecisionKind, type Fact, type PendingDecision } from './decisions';
import { Receipt } from './Receipt';
import { SlipCheck } from './SlipCheck';
import { useApprovalsRefresh, useDecisions } from './useDecisions';

/**
 * Counted after trimming, so ten spaces do not pass for a note.
 */
const SHORTEST_NOTE = 10;

interface DecisionProps {
  kind: DecisionKind;
  id: string;
}

/** One thing to decide, with all that is known about it. */
export function Decision({ kind, id }: DecisionProps) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const refreshApprovals = useApprovalsRefresh();
  const decisions = useDecisions();
  // Both are compared, so an id that occurs under two kinds still finds the right entry.
  const found = decisions.items.find(item => item.kind === kind && item.id === id);

  const decide = useMutation({
    mutationFn: async ({ approve, note }: { entry: PendingDecision; approve: boolean; note: string }) => {
      await KINDS[kind].decide(id, approve, note);
      // Awaited inside the mutation, so the buttons stay busy until the queue has been refreshed,
      // and the page goes back after that.
      await refreshApprovals();
    },
    onSuccess: () => {
      // Not awaited: the worklist can reload while the page is already closing.
      void cache.invalidateQueries({ queryKey: ['me', 'worklist'] });
      router.back();
    },
  });
  // The entry leaves the queue with the decision, and this page only afterwards.
  const entry = decide.isPending || decide.isSuccess ? decide.variables.entry : found;

  // Tested before the loading and failure states, so an entry that was found can be decided even
  // while another part of the queue is incomplete.
  if (entry) {
    return (
      <Entry
        entry={entry}
        busy={decide.isPending || decide.isSuccess}
        problem={decide.error && decidedText(decide.error, t)}
        onDecide={(approve, note) => decide.mutate({ entry, approve, note })}
      />
    );
  }
  if (decisions.isPending) return <StateView loading />;
  // Has to come before the last return. An entry missing because the queue did not load fully
  // would otherwise be reported as already decided.
  if (decisions.isIncomplete) {
    return (
      <StateView
        icon="wifiOff"
        title={errorText(decisions.error, t)}
        action={{ label: t('common.retry'), onPress: () => void decisions.refetch() }}
      />
    );
  }
  return <StateView icon="check" title={t('approvals.alreadyDecided')} />;
}

/**
 * 404 and 409 are read as the entry having been settled elsewhere, so the person is told that
 * instead of a general error.
 */
const decidedText = (error: Error, t: ReturnType<typeof useI18n>['t']) =>
  error instanceof ApiError && [404, 409].includes(error.statusCode)
    ? t('approvals.alreadyDecided')
    : errorText(error, t);

interface EntryProps {
  entry: PendingDecision;
  /**
   * Stays true after success as well, which keeps the buttons from being pressed again before the
   * page has gone.
   */
  busy: boolean;
  problem: string | null;
  onDecide: (approve: boolean, note: string) => void;
}

function Entry({ entry, busy, problem, onDecide }: EntryProps) {
  const { t } = useI18n();
  const [note, setNote] = useState('');
  const [isTooShort, setTooShort] = useState(false);
  const { label, noteOnApprove } = KINDS[entry.kind];

  // Checks the note first and confirms second, so nobody confirms a decision that is then turned
  // down for its note.
  const press = async (approve: boolean) => {
    const trimmed = note.trim();
    // A refusal needs a note whatever the kind; an approval needs one only where the kind says so.
    // Elsewhere an approval with the note "ok" goes through, and "ok" is sent along.
    const needsNote = !approve || noteOnApprove;
    // Set on both outcomes, so a press with a long enough note clears the earlier complaint.
    // Typing alone does not clear it.
    setTooShort(needsNote && trimmed.length < SHORTEST_NOTE);
    if (needsNote && trimmed.length < SHORTEST_NOTE) return;
    const sure = await confirm(
      t(approve ? 'approvals.confirmApprove' : 'approvals.confirmRefuse'),
      t(approve ? 'approvals.approve' : 'approvals.refuse'),
      t('common.cancel'),
    );
    if (sure) onDecide(approve, trimmed);
  };
  // The complaint about the note outranks a failure from the school. While a new attempt runs, the
  // failure of the previous one is hidden.
  const shownProblem = isTooShort ? t('approvals.noteRequired') : busy ? null : problem;

  return (
    <Screen>
      <Stack.Screen options={{ title: t(label) }} />
      <Text variant="title1" accessibilityRole="header">
        {entry.title}
      </Text>
      <Facts facts={entry.facts} />
      {entry.kind === 'payment' && (
        <>
          <Receipt fileId={entry.receiptFileId ?? null} />
          <SlipCheck paymentId={entry.id} hasSlip={!!entry.receiptFileId} />
        </>
      )}
      <View style={{ gap: space.sm }}>
        <Field
          label={t('approvals.note')}
          placeholder={t('approvals.notePlaceholder')}
          value={note}
          onChangeText={setNote}
          multiline
          maxLength={1000}
        />
        {shownProblem && (
          <Text variant="footnote" tone="critical" role="alert">
            {shownProblem}
          </Text>
        )}
      </View>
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

/**
 * Labels serve as React keys, so they must differ within one entry. Those beginning with
 * "approvals." are translation keys and the rest is shown as it stands. The last row has no line
 * beneath it.
 */
function Facts({ facts }: { facts: Fact[] }) {
  const { t } = useI18n();
  const palette = usePalette();
  return (
    <Section>
      {facts.map(([label, value], index) => (
        <View
          key={label}
          style={[
            styles.fact,
            index < facts.length - 1 && {
              borderBottomWidth: StyleSheet.hairlineWidth,
              borderBottomColor: palette.separator,
            },
          ]}
        >
          <Text variant="footnote" tone="secondary">
            {label.startsWith('approvals.') ? t(label) : label}
          </Text>
          <Text selectable>{value}</Text>
        </View>
      ))}
    </Section>
  );
}

const styles = StyleSheet.create({
  fact: { gap: 2, paddingHorizontal: space.lg, paddingVertical: space.md },
});

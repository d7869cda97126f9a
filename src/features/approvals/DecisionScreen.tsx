/*
 * Shows one pending approval with its facts and a note field, and sends the decision once the
 * person has confirmed it. The entry comes from the queue until a decision is made; from then on a
 * copy held in state keeps the page filled. Pressing a button checks the note, asks for
 * confirmation, stores the entry and then runs the change, in that order. The change names the
 * queries that it affects, can look up whether the decision was made, and says how to leave the
 * page.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { errorText } from '@/client/errorText';
import { ApiError } from '@/client/http';
import { useI18n } from '@/i18n/app';
import { Failed } from '@/ui/Failed';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { confirm } from '@/ui/confirm';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import { isMuch } from '@/ui/written';
import { KINDS, type DecisionKind, type PendingDecision } from './decisions';
import { Facts } from './Facts';
import { Receipt } from './Receipt';
import { SlipCheck } from './SlipCheck';
import { useDecisions } from './useDecisions';

const SHORTEST_NOTE = 10;

/**
 * Either status is shown as "already decided" rather than as a general error.
 */
const isDecided = (error: Error) => error instanceof ApiError && [404, 409].includes(error.statusCode);

/** One thing to decide, with all that is known about it. */
export function DecisionScreen({ kind, id }: { kind: DecisionKind; id: string }) {
  const { t } = useI18n();
  const decisions = useDecisions();
  const [note, setNote] = useState('');
  const [lacksNote, setLacksNote] = useState(false);
  // Once decided on, the entry leaves the queue; this page and the note on it stay until the person goes.
  const [decided, setDecided] = useState<PendingDecision>();
  // The held entry comes first, so a refreshed queue that has dropped it does not blank the page.
  const entry = decided ?? decisions.items.find(item => item.kind === kind && item.id === id);
  const decide = useChange(
    ({ approve, text }: { approve: boolean; text: string }) => KINDS[kind].decide(id, approve, text),
    {
      lookUp: async ({ approve }) => KINDS[kind].isDecided(id, approve),
      // Only now: an address may name a kind that there isn't.
      touches: () => [['approvals'], ['me', 'worklist'], ...KINDS[kind].areas.map(area => [area])],
      // The queue that the person returns to holds it no more.
      waits: true,
      // A page opened directly from an address may have nothing to go back to, and then the inbox
      // takes its place.
      leave: () => (router.canGoBack() ? router.back() : router.replace('/inbox')),
    },
  );

  // Guards a note that would be lost on leaving. The hold ends once a decision is under way, so
  // that the page can close by itself, and returns if the decision fails.
  useHeldPage(isMuch(note) && (!decided || !!decide.failure));

  if (!entry) {
    // The order below matters: loading, then failure, then "already decided". An entry counts as
    // decided only when the queue has loaded and its kind reports no failure.
    const failure = decisions.failureOf(kind);
    return (
      <Screen title="">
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

  // Read after the check for an entry, because a kind that came from an address may have no record
  // in KINDS, and reading label from it would throw.
  const { label, noteOnApprove } = KINDS[kind];
  const press = async (approve: boolean) => {
    const trimmed = note.trim();
    // With a minimum of ten, refusing with "too late" (eight characters) stops here. Approving
    // with the same note passes unless the kind demands one.
    if ((!approve || noteOnApprove) && trimmed.length < SHORTEST_NOTE) {
      setLacksNote(true);
      return;
    }
    // Cleared before the question is asked, so the complaint is gone even if the person then
    // cancels.
    setLacksNote(false);
    const [question, yes] = approve
      ? (['approvals.confirmApprove', 'approvals.approve'] as const)
      : (['approvals.confirmRefuse', 'approvals.refuse'] as const);
    // Cancelling leaves the note and the entry as they were, and nothing is sent.
    if (await confirm(t(question), t(yes), t('common.cancel'), entry.title)) {
      // Must be set before the change runs, since the queue may lose the entry as a result. It is
      // not reset on failure, so the facts and the note remain for another try.
      setDecided(entry);
      decide.run({ approve, text: trimmed });
    }
  };
  // Until the page has gone, so that nobody decides twice.
  const busy = decide.busy || decide.isDone;
  // Shown under the note field, where a missing note takes precedence over it.
  const failure =
    decide.error && (isDecided(decide.error) ? t('approvals.alreadyDecided') : errorText(decide.error, t));

  return (
    <Screen title={t(label)}>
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
      <Fields closed={busy}>
        <Field
          required={noteOnApprove}
          atLeast={noteOnApprove ? SHORTEST_NOTE : undefined}
          label={t('approvals.note')}
          placeholder={t('approvals.notePlaceholder')}
          value={note}
          onChangeText={setNote}
          problem={lacksNote ? t('approvals.noteRequired') : (failure ?? undefined)}
          multiline
          maxLength={1000}
        />
      </Fields>
      <ButtonPair>
        <Button variant="tinted" label={t('approvals.refuse')} disabled={busy} onPress={() => press(false)} />
        <Button label={t('approvals.approve')} busy={busy} onPress={() => press(true)} />
      </ButtonPair>
    </Screen>
  );
}

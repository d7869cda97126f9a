/*
 * Shows staff two lists on one page: the decisions that wait for them, then their other open work
 * sorted by urgency. The halves load apart, so approvals draw their own error, empty and loading
 * states while the work list goes through Reading. Pressing a decision opens its page with the
 * kind and the id as parameters.
 */
import { router } from 'expo-router';
import { errorText } from '@/client/errorText';
import { WorkRows } from '@/features/home/WorkRows';
import { byUrgency, useWorkList } from '@/features/home/workList';
import { useI18n } from '@/i18n/app';
import { LongList } from '@/ui/LongList';
import { PageHeader } from '@/ui/PageHeader';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { dotted } from '@/ui/words';
import { KINDS, type DecisionKind } from './decisions';
import { useApprovalsRefresh, useDecisions } from './useDecisions';

/** Everything that waits for the signed-in member of staff. */
export function Inbox() {
  const { t } = useI18n();
  const work = useWorkList();
  // The approval queries live in ApprovalsSection, so the screen gets an object with just a
  // refetch, which invalidates them by key.
  const refreshApprovals = useApprovalsRefresh();
  return (
    <Screen
      shows={[work, { refetch: refreshApprovals }]}
      header={<PageHeader title={t('tabs.inbox')} subtitle={t('inbox.subtitle')} />}
    >
      <ApprovalsSection />
      <Reading of={work} tellsFailure>
        {({ items }) => (
          <Section title={t('staff.needsYou')}>
            <WorkRows items={byUrgency(items)} />
          </Section>
        )}
      </Reading>
    </Screen>
  );
}

function ApprovalsSection() {
  const { t } = useI18n();
  const { items, isPending, error, failureOf, refetch } = useDecisions();
  // A kind is named here when its queue has an error and no data. One that loaded once and failed
  // on a later read is left out, though its error still brings up the retry action.
  const unread = (Object.keys(KINDS) as DecisionKind[]).filter(failureOf);
  // The error row, the items and the loading state can stand together, so one failing queue does
  // not hide what the others returned. The row for an empty inbox needs no error, nothing loading
  // and no items.
  return (
    <Section
      title={t('approvals.title')}
      action={error ? { label: t('common.retry'), onPress: () => void refetch() } : undefined}
    >
      {error ? (
        <Row title={errorText(error, t)} detail={dotted(...unread.map(kind => t(KINDS[kind].label)))} />
      ) : (
        !isPending && !items.length && <Row icon="check" iconTint="#248A3D" title={t('approvals.none')} />
      )}
      <LongList items={items} keyOf={({ kind, id }) => `${kind} ${id}`}>
        {({ kind, id, title, detail }) => (
          <Row
            icon={KINDS[kind].icon}
            iconTint={KINDS[kind].tint}
            title={title}
            detail={`${t(KINDS[kind].label)} · ${detail}`}
            onPress={() => router.push({ pathname: '/inbox/decision', params: { kind, id } })}
          />
        )}
      </LongList>
      {isPending && <StateView loading />}
    </Section>
  );
}

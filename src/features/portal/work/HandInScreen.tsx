/*
 * Finds one piece of work by its id in the pupil's fetched list and opens the hand-in form on it;
 * no single item is requested. Where the item isn't found, Pending takes over, with a closed
 * notice and a retry that fetches the list again.
 */
import { useQuery } from '@tanstack/react-query';
import { useI18n } from '@/i18n/app';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { HandInForm } from './HandInForm';
import { Pending } from '../Pending';
import { workQuery } from './workQuery';

interface HandInScreenProps {
  studentId: string;
  assignmentId: string;
}

/** Where a pupil hands in a piece of work. */
export function HandInScreen({ studentId, assignmentId }: HandInScreenProps) {
  const { t } = useI18n();
  const list = useQuery(workQuery(studentId));
  const work = list.data?.items.find(({ id }) => id === assignmentId);
  // Tested before the query's own state, so a failed refetch doesn't take the form away while the
  // item is still in the data.
  if (work) return <HandInForm studentId={studentId} work={work} />;
  return (
    <Screen title={t('handIn.title')}>
      <Pending query={list}>
        {() => (
          <StateView
            icon="wifiOff"
            title={t('handIn.closed')}
            action={{ label: t('common.retry'), onPress: () => void list.refetch() }}
          />
        )}
      </Pending>
    </Screen>
  );
}

import { useQuery } from '@tanstack/react-query';
import { portal } from '@/client/endpoints/app';
import { useI18n } from '@/i18n/app';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { HandInForm } from './HandInForm';
import { Pending } from '../Pending';

interface HandInScreenProps {
  studentId: string;
  assignmentId: string;
}

/** Where a pupil hands in a piece of work. */
export function HandInScreen({ studentId, assignmentId }: HandInScreenProps) {
  const { t } = useI18n();
  const list = useQuery({
    queryKey: ['portal', 'work', studentId],
    queryFn: () => portal.work(studentId),
  });
  const work = list.data?.items.find(({ id }) => id === assignmentId);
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

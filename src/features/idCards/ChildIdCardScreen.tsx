/*
 * Serves a pupil looking at their own card and a family looking at a child's with the same screen.
 * The context decides which query is read; `holdsCard` then decides between the card and a notice
 * that there is none.
 */
import { useQuery } from '@tanstack/react-query';
import { useChildTitle, type ChildContext } from '@/features/portal/child';
import { Siblings } from '@/features/portal/Siblings';
import { useWebT } from '@/i18n/web';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { childCardQuery, holdsCard, ownCardQuery } from './holderCard';
import { IdCardBlock } from './IdCardBlock';

type ChildIdCardScreenProps = { studentId: string; context: ChildContext };

/** A pupil's card, as they or their family see it. */
export function ChildIdCardScreen({ studentId, context }: ChildIdCardScreenProps) {
  const t = useWebT('idCard');
  const title = useChildTitle(context, 'idCard');
  const { isStudent, child } = context;
  const name = child?.firstName ?? '';
  // A pupil reads their own card without `studentId`. `IdCardBlock` below follows the same split
  // and gets no child in that case, so both must change together.
  const card = useQuery(isStudent ? ownCardQuery : childCardQuery(studentId));
  return (
    <Screen title={title} shows={[card]}>
      <Siblings studentId={studentId} />
      <Reading of={card} loading={3}>
        {data =>
          holdsCard(data) ? (
            <IdCardBlock data={data} child={isStudent ? undefined : { id: studentId, name }} />
          ) : (
            <StateView icon="idCard" title={t('noChildCard', { name })} />
          )
        }
      </Reading>
    </Screen>
  );
}

/*
 * Reads one status and builds the page from its flags. If the exams are not installed, a single
 * message takes the place of everything else. Otherwise each block has its own condition and
 * several can show together: somebody who manages exams and is also a parent gets both the office
 * panel and the parent's view once exams are on.
 */
import { useQuery } from '@tanstack/react-query';
import { onlineExams } from '@/client/endpoints/onlineExams';
import { useWebT } from '@/i18n/web';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { ExamsAhead } from './ExamsAhead';
import { OfficePanel } from './OfficePanel';
import { OpenExamSite } from './OpenExamSite';
import { ParentView } from './ParentView';
import { ProctorPanel } from './ProctorPanel';

/** The one page about exams on the exam site. The school says what it is for each person. */
export function OnlineExamsScreen() {
  const t = useWebT('onlineExams');
  // The key begins with the word that OfficePanel touches, so switching on or off there gets this
  // status read again and the blocks chosen anew.
  const status = useQuery({ queryKey: ['online-exams', 'status'], queryFn: onlineExams.status });
  return (
    <Screen title={t('title')} shows={[status]} gap="xl">
      <Text variant="subhead" tone="secondary">
        {t('lede')}
      </Text>
      <Reading of={status}>
        {({ installed, enabled, canManage, canOpen, isParent, examRole, lastRosterSync }) =>
          installed ? (
            <>
              {!enabled && !canManage && <StateView icon="shield" title={t('notOn')} />}
              {canOpen && <OpenExamSite />}
              {canManage && <OfficePanel isOn={enabled} lastSent={lastRosterSync} />}
              {enabled && isParent && <ParentView />}
              {enabled && examRole === 'student' && <ExamsAhead />}
              {enabled && examRole && examRole !== 'student' && <ProctorPanel />}
            </>
          ) : (
            <StateView icon="shield" title="Online exams are not installed on this server." />
          )
        }
      </Reading>
    </Screen>
  );
}

/*
 * Gives a head of department one page for the departments they lead, with tabs for writers,
 * teachers and notices. The workspace query supplies all the departments at once, one of them is
 * chosen, and the open tab receives that one. Notice drafts live here and not in their tab,
 * because a closed tab is unmounted and would lose its own state.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { departments } from '@/client/endpoints/departments';
import { ChipPick } from '@/ui/Chip';
import { optionsOf } from '@/ui/lists';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { useChosen } from '@/ui/useChosen';
import { useHeldPage } from '@/ui/useHeldPage';
import { counted } from './counted';
import { Notices } from './Notices';
import { Teachers } from './Teachers';
import { useNoticeDrafts } from './useNoticeDrafts';
import { Writers } from './Writers';

const TABS = [
  { value: 'writers', label: 'Writers' },
  { value: 'teachers', label: 'Teachers' },
  { value: 'notices', label: 'Notices' },
] as const;

/** What a head of department leads: who writes each syllabus, who teaches, and what they are told. */
export function DepartmentScreen() {
  // WriterSheet names this same key among those its appointment touches, so the two must stay
  // equal for a new writer to show here.
  const workspace = useQuery({ queryKey: ['departments', 'workspace'], queryFn: departments.workspace });
  const [tab, setTab] = useState<(typeof TABS)[number]['value']>('writers');
  const notices = useNoticeDrafts();
  // True as soon as the draft for any department has text that is not blank, even if another
  // department or tab is showing.
  useHeldPage(notices.isWritten);

  // Empty until the workspace has loaded. The department chips appear only from two departments
  // up, as one leaves nothing to choose.
  const led = workspace.data?.departments ?? [];
  const [department, choose] = useChosen(led);
  return (
    <Screen title={department?.name ?? 'My department'} shows={[workspace]} gap="xl">
      <Reading
        of={workspace}
        isEmpty={() => !department}
        empty={{
          icon: 'teacher',
          title: 'You do not lead a department yet',
          detail:
            'The principal sets departments up and chooses their heads. Once you are appointed, your department’s syllabuses, teachers and notices appear here.',
        }}
      >
        {({ academicYear }) =>
          department && (
            <>
              <Text variant="footnote" tone="secondary">
                {`${academicYear?.label ?? 'No academic year open'} · ${counted(department.syllabuses.length, 'subject')} across the grades · ${counted(department.teachers.length, 'teacher')}`}
              </Text>
              {led.length > 1 && (
                <ChipPick options={optionsOf(led)} value={department.id} onChange={choose} />
              )}
              <Segmented options={TABS} value={tab} onChange={setTab} />
              {tab === 'writers' && <Writers department={department} />}
              {tab === 'teachers' && <Teachers department={department} />}
              {tab === 'notices' && <Notices key={department.id} department={department} drafts={notices} />}
            </>
          )
        }
      </Reading>
    </Screen>
  );
}

/*
 * Gathers what the menu depends on and hands it to `navigationFor`: the roles, the platform flag
 * and the answers of four queries. An answer is undefined until it arrives, so the menu is first
 * built without it and again once it is there.
 */
import { useQuery } from '@tanstack/react-query';
import { ai } from '@/client/endpoints/ai';
import { portal } from '@/client/endpoints/app';
import { onlineExams } from '@/client/endpoints/onlineExams';
import { childrenQuery } from '@/shell/childrenQuery';
import { navigationFor, type NavSection } from '@/shell/menu';
import { useSignedIn } from '@/shell/session';

/**
 * An answer counts as fresh for five minutes, so a screen that mounts within them does not ask
 * again.
 */
const SWITCHES = { staleTime: 300_000 };

/** The menu of the signed-in person. What the school still has to say whether it is on joins when it is known. */
export function useMenu(): NavSection[] {
  const { snapshot, experience } = useSignedIn();
  const { roles } = snapshot.user;

  const { data: streams } = useQuery({
    queryKey: ['portal', 'menu'],
    queryFn: portal.menu,
    enabled: experience === 'student' || experience === 'parent',
    ...SWITCHES,
  });
  const { data: family } = useQuery({
    ...childrenQuery,
    enabled: roles.includes('PARENT'),
  });
  // Asked for every role, unlike the other three; a failure is not retried and leaves the switch
  // undefined.
  const { data: exams } = useQuery({
    queryKey: ['online-exams', 'status'],
    queryFn: onlineExams.status,
    retry: false,
    ...SWITCHES,
  });
  const { data: aiFeatures } = useQuery({
    queryKey: ['ai', 'menu'],
    queryFn: ai.menu,
    enabled: experience === 'staff' || experience === 'platform',
    retry: false,
    ...SWITCHES,
  });

  return navigationFor(roles, snapshot.isPlatformUser, {
    streamChoiceOpen: streams?.streamChoiceOpen,
    children: family?.role === 'GUARDIAN' ? family.children : undefined,
    onlineExams: exams?.menu,
    aiSummaries: aiFeatures?.summaries,
    aiMarksScan: aiFeatures?.marksScan,
    aiSettings: aiFeatures?.settings,
  });
}

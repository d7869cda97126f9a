import { useNavigation } from 'expo-router';
import type { NavigationProp } from 'expo-router/react-navigation';
import { useEffect, useRef } from 'react';
import type { SavedApplication } from '@/client/savedApplication';
import { useSession } from '@/shell/session';

/**
 * Whether somebody who works at the school is signed in. The page stays open after their session, so the application
 * that they have opened by its code goes from its address then.
 */
export function useIsStaffAndClearAddressAfterwards(): boolean {
  const { state } = useSession();
  const navigation = useNavigation<NavigationProp<{ apply: Partial<SavedApplication> }>>();
  const isStaff = state.status === 'signed-in' && state.experience === 'staff';
  const wasStaff = useRef(isStaff);
  useEffect(() => {
    if (wasStaff.current && !isStaff) navigation.setParams({ id: undefined, code: undefined });
    wasStaff.current = isStaff;
  }, [isStaff, navigation]);
  return isStaff;
}

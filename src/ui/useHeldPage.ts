import { useNavigation } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { ask } from '@/device/question';
import { useHeldTab } from '@/device/tab';
import { useI18n } from '@/i18n/app';

export interface Leaving {
  /** What is lost with the page, where that doesn't go without saying. */
  message?: string;
  /** Something is on its way that leaving would break: until it has arrived, nobody leaves. */
  isBusy?: boolean;
  /** What is to be cleared away when the person leaves all the same. */
  onLeave?: () => void;
}

/** Several parts of a page may hold it: the person is asked once. */
let isAsked = false;

/** The question whether somebody gives up what is not saved. */
export function useMayLeave({ message, isBusy = false, onLeave }: Leaving = {}) {
  const { t } = useI18n();
  return async () => {
    if (isBusy || isAsked) return false;
    isAsked = true;
    const leaves = await ask({
      title: t('marks.discardTitle'),
      message,
      yes: t('marks.discard'),
      no: t('common.cancel'),
      destructive: true,
    });
    isAsked = false;
    if (leaves) onLeave?.();
    return leaves;
  };
}

/** Asks before a page is left with something that is not saved. */
export function useHeldPage(isHeld: boolean, leaving?: Leaving) {
  const navigation = useNavigation();
  const mayLeave = useMayLeave(leaving);
  useHeldTab(isHeld, mayLeave);
  usePreventRemove(isHeld, async ({ data }) => {
    if (await mayLeave()) navigation.dispatch(data.action);
  });
  return mayLeave;
}

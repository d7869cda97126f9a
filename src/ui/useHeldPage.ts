import { useNavigation } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { ask } from '@/device/question';
import { useHeldTab } from '@/device/tab';
import { useI18n } from '@/i18n/app';

interface Leaving {
  /** What is lost with the page, where that doesn't go without saying. */
  message?: string;
  /** Something is on its way that leaving would break: until it has arrived, nobody leaves. */
  isBusy?: boolean;
  /** What is to be cleared away when the person leaves all the same. */
  onLeave?: () => void;
}

/** Asks before a page is left with something that is not saved. Gives the question, for other ways out. */
export function useHeldPage(isHeld: boolean, { message, isBusy = false, onLeave }: Leaving = {}) {
  const { t } = useI18n();
  const navigation = useNavigation();
  const mayLeave = async () => {
    if (isBusy) return false;
    const leaves = await ask({
      title: t('marks.discardTitle'),
      message,
      yes: t('marks.discard'),
      no: t('common.cancel'),
      destructive: true,
    });
    if (leaves) onLeave?.();
    return leaves;
  };
  useHeldTab(isHeld, mayLeave);
  usePreventRemove(isHeld, async ({ data }) => {
    if (await mayLeave()) navigation.dispatch(data.action);
  });
  return mayLeave;
}

import { router, Stack, usePathname } from 'expo-router';
import { useI18n } from '@/i18n/app';
import { useHeaderLook } from '@/shell/AreaStack';
import { StateView } from '@/ui/StateView';

/** For a path that this version of the app has no page for. */
export function NotFound() {
  const { t } = useI18n();
  const path = usePathname();
  const header = useHeaderLook();
  return (
    <>
      <Stack.Screen options={{ ...header, headerShown: true, title: '' }} />
      <StateView
        icon="search"
        title={t('common.notFound')}
        detail={path}
        action={{ label: t('common.goHome'), onPress: () => router.dismissTo('/') }}
      />
    </>
  );
}

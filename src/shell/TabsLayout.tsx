import { Tabs } from 'expo-router/js-tabs';
import { useI18n } from '@/i18n/app';
import { useSignedIn } from '@/shell/session';
import { TabBar, type TabSpec } from '@/shell/TabBar';
import { useUnreadMessages } from '@/shell/unreadMessages';
import { usePalette } from '@/ui/tokens';

/** The tabs of the signed-in area, as many as the person's experience has. */
export function TabsLayout() {
  const { experience } = useSignedIn();
  const { t } = useI18n();
  const { canvas } = usePalette();
  const isStaff = experience === 'staff';
  const isFamily = experience === 'student' || experience === 'parent';
  const unread = useUnreadMessages(isStaff || isFamily);

  const tabs: TabSpec[] = [
    { name: 'index', label: t('tabs.today'), icon: 'home' },
    { name: 'explore', label: t('tabs.explore'), icon: 'grid' },
    {
      name: 'messages',
      label: t('tabs.messages'),
      icon: 'chat',
      hidden: !isStaff && !isFamily,
      badge: unread.data?.count ?? 0,
    },
    { name: 'notices', label: t('tabs.notices'), icon: 'megaphone', hidden: !isFamily },
    { name: 'inbox', label: t('tabs.inbox'), icon: 'tray', hidden: !isStaff },
    { name: 'me', label: t('tabs.me'), icon: 'person' },
  ];

  return (
    <Tabs
      // A page may have led to a tab; the way back leads to the page again, not to the first tab.
      backBehavior="history"
      screenOptions={{ headerShown: false, animation: 'fade', sceneStyle: { backgroundColor: canvas } }}
      tabBar={({ state, navigation }) => <TabBar state={state} navigation={navigation} tabs={tabs} />}
    >
      {tabs.map(({ name, label, hidden }) => (
        <Tabs.Screen key={name} name={name} options={{ title: label, ...(hidden && { href: null }) }} />
      ))}
    </Tabs>
  );
}

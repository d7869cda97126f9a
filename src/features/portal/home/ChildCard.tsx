import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { path } from '@/client/adapter';
import type { PortalChild } from '@/client/endpoints/portal';
import { classLabel } from '@/features/portal/child';
import type { Dashboard, Focus } from '@/features/portal/dashboard';
import { useWebT } from '@/i18n/web';
import { Avatar } from '@/ui/Avatar';
import { Card } from '@/ui/Card';
import { Icon } from '@/ui/Icon';
import { money } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { percentOf } from '../results/results';
import { attendanceRate, needsAttention } from './hub';

interface ChildCardProps {
  child: PortalChild;
  dashboard?: Dashboard;
  /** The child's day has not come yet. */
  loading: boolean;
}

/** How one child is doing, and the way to everything else about them. */
export function ChildCard({ child, dashboard, loading }: ChildCardProps) {
  const t = useWebT('portal');
  const palette = usePalette();
  const focus = dashboard?.focus;
  return (
    <Card accessibilityLabel={child.fullName} onPress={() => router.push(path`/portal/${child.id}`)} gap="md">
      <View style={styles.head}>
        <Avatar name={child.fullName} uri={child.photoUrl} size={56} />
        <View style={styles.words}>
          <View style={styles.name}>
            <Text variant="headline">{child.fullName}</Text>
            <Text variant="footnote" tone="secondary">
              {classLabel(child.enrollment) ?? t('hub.notEnrolled')}
            </Text>
          </View>
          {focus && needsAttention(focus) && (
            <Pill tone="caution" icon="warning" label={t('family.needsAttention')} />
          )}
        </View>
      </View>
      <Figures focus={focus} missing={loading ? '…' : '—'} />
      <View style={styles.link}>
        <Text variant="subhead" tone="accent">
          {t('family.openProfile')}
        </Text>
        <Icon name="chevron" size={15} color={palette.accent} />
      </View>
    </Card>
  );
}

function Figures({ focus, missing }: { focus?: Focus | null; missing: string }) {
  const t = useWebT('portal');
  const owed = focus?.fees.outstanding ?? '0';
  const late = focus?.work.missing ?? 0;
  // Those beside a warning keep a line free for it, so that all figures line up.
  const free = late > 0 ? '\u00A0' : undefined;
  return (
    <View style={styles.figures}>
      <Figure
        label={t('words.attendance')}
        value={focus ? percentOf(attendanceRate(focus)) : missing}
        warning={free}
      />
      <Figure
        label={t('family.dueThisWeek')}
        value={focus ? String(focus.work.dueSoon ?? 0) : missing}
        warning={free && t('family.overdueCount', { count: late })}
      />
      <Figure
        label={t('family.feesOwed')}
        value={!focus ? missing : Number(owed) > 0 ? money(owed) : t('family.allPaid')}
        warning={free}
      />
    </View>
  );
}

function Figure({ label, value, warning }: { label: string; value: string; warning?: string }) {
  const palette = usePalette();
  return (
    <View style={[styles.figure, { backgroundColor: palette.surfaceMuted }]}>
      <Text variant="caption" tone="secondary" style={styles.label}>
        {label}
      </Text>
      <Text variant="headline" numberOfLines={1} adjustsFontSizeToFit>
        {value}
      </Text>
      {warning && (
        <Text variant="caption" tone="critical" numberOfLines={1} adjustsFontSizeToFit>
          {warning}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  // On a narrow phone the pill goes below the name instead of squeezing it.
  words: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  name: { flexGrow: 1, flexBasis: 150, gap: 2 },
  figures: { flexDirection: 'row', gap: 6 },
  figure: {
    flex: 1,
    paddingVertical: 10,
    paddingHorizontal: 8,
    gap: 2,
    borderRadius: radius.md,
    borderCurve: 'continuous',
  },
  // A label of two lines must not push its figure below those beside it.
  label: { flexGrow: 1 },
  link: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 4 },
});

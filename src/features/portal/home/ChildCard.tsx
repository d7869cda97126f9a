/*
 * Sums up one child on a card that opens the child's page when pressed. The name, photo and class
 * come from the child itself, the warning pill and the three figures from the focus of the
 * dashboard, so the card can be drawn before that has come. Figures turns the focus into words,
 * and Figure draws each of them in a box.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { path } from '@/client/adapter';
import type { PortalChild } from '@/client/endpoints/portal';
import { classLabel } from '@/features/portal/child';
import type { Dashboard, Focus } from '@/features/portal/dashboard';
import { useWebT } from '@/i18n/web';
import { Avatar } from '@/ui/Avatar';
import { Card } from '@/ui/Card';
import { FittingText } from '@/ui/FittingText';
import { Icon } from '@/ui/Icon';
import { money } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { inOnePiece } from '@/ui/words';
import { percentOf } from '../results/results';
import { attendanceRate, needsAttention } from './hub';

interface ChildCardProps {
  child: PortalChild;
  /**
   * Undefined until the day has been read, and also when reading it failed; loading tells the two
   * apart.
   */
  dashboard?: Dashboard;
  /** The child's day has not come yet. */
  loading: boolean;
}

/** How one child is doing, and the way to everything else about them. */
export function ChildCard({ child, dashboard, loading }: ChildCardProps) {
  const t = useWebT('portal');
  const palette = usePalette();
  // May be undefined or null, and both count as no figures: Figures then shows "…" while the day
  // is loading and "—" once it is not.
  const focus = dashboard?.focus;
  return (
    <Card accessibilityLabel={child.fullName} onPress={() => router.push(path('/portal', child.id))} gap="md">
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

/**
 * Draws the same three boxes with or without a focus, putting missing in place of each value, so
 * the card keeps its layout when the day arrives.
 */
function Figures({ focus, missing }: { focus?: Focus | null; missing: string }) {
  const t = useWebT('portal');
  // The amount is a string, compared as a number but handed to money as it came. An absent amount
  // counts as "0" and reads as all paid.
  const owed = focus?.fees.outstanding ?? '0';
  const late = focus?.work.missing ?? 0;
  // Undefined when nothing is late, which leaves the extra line out of the three boxes alike. With
  // 2 late, all three get the line, but only the one marked isWarned lets it be seen.
  const warning = late > 0 ? t('family.overdueCount', { count: late }) : undefined;
  return (
    <View style={styles.figures}>
      <Figure
        label={t('words.attendance')}
        value={focus ? percentOf(attendanceRate(focus)) : missing}
        warning={warning}
      />
      <Figure
        label={t('family.dueThisWeek')}
        value={focus ? String(focus.work.dueSoon ?? 0) : missing}
        warning={warning}
        isWarned
      />
      <Figure
        label={t('family.feesOwed')}
        value={!focus ? missing : Number(owed) > 0 ? inOnePiece(money(owed)) : t('family.allPaid')}
        warning={warning}
        isWide
      />
    </View>
  );
}

interface FigureProps {
  label: string;
  value: string;
  /** Takes its room beside the one that is warned of, too, so that all figures line up. */
  warning?: string;
  /**
   * Makes the warning visible; without it the text is laid out with an opacity of 0.
   */
  isWarned?: boolean;
  /** An amount takes more room than a count. */
  isWide?: boolean;
}

function Figure({ label, value, warning, isWarned, isWide }: FigureProps) {
  const palette = usePalette();
  // The later style wins, so isWide replaces the flex of 1. The boxes share the width as 1 : 1 :
  // 1.25, which makes 100, 100 and 125 out of 325.
  return (
    <View style={[styles.figure, isWide && { flex: 1.25 }, { backgroundColor: palette.surfaceMuted }]}>
      <FittingText variant="caption" tone="secondary" numberOfLines={3} style={styles.label}>
        {label}
      </FittingText>
      <FittingText variant="headline">{value}</FittingText>
      {warning && (
        <FittingText variant="caption" tone="critical" style={!isWarned && { opacity: 0 }}>
          {warning}
        </FittingText>
      )}
    </View>
  );
}

/**
 * In a figure the label grows and takes up the spare height, so the values stay level at the
 * bottom when one label needs more lines than another.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  // On a narrow phone the pill goes below the name instead of squeezing it.
  words: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  name: { flexGrow: 1, flexBasis: 150, gap: 2 },
  figures: { flexDirection: 'row', gap: 6 },
  figure: {
    flex: 1,
    paddingVertical: 10,
    paddingHorizontal: 6,
    gap: 2,
    borderRadius: radius.md,
    borderCurve: 'continuous',
  },
  // A label of two lines must not push its figure below those beside it.
  label: { flexGrow: 1 },
  link: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 4 },
});

/*
 * Turns one application for a new card into a short note: a headline, a sentence with date, name
 * and reason, and whatever the office has added. The status steers it, choosing the texts, the
 * colour of the edge and whether the wish can still be withdrawn. It keeps no state; withdrawing
 * is handed to the caller, which reports back through `withdrawing`.
 */
import { StyleSheet, View } from 'react-native';
import type { IdCardApplication } from '@/client/endpoints/idCards';
import { useLocale, useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { platformLocale } from '@/ui/calendar';
import { formatDate } from '@/ui/dates';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';

type ApplicationNoteProps = {
  request: IdCardApplication;
  child: string;
  onWithdraw: () => void;
  withdrawing: boolean;
};

/** What has become of somebody's wish for a new card. */
export function ApplicationNote({ request, child, onWithdraw, withdrawing }: ApplicationNoteProps) {
  const palette = usePalette();
  const t = useWebT('idCard');
  const locale = useLocale();
  // The status is built into the translation keys: PENDING reads `application.PENDING` and
  // `application.PENDINGBody`, so a further status needs both texts. A fee of zero, like none at
  // all, leaves out the fee line.
  const { status, reason, createdAt, decisionNote, fee } = request;
  const isPending = status === 'PENDING';
  return (
    <View
      style={[
        styles.note,
        {
          backgroundColor: palette.surfaceMuted,
          borderLeftColor: isPending ? palette.accent : palette.separator,
        },
      ]}
    >
      <Text variant="headline">{t(`application.${status}`)}</Text>
      <Text variant="footnote" tone="secondary">
        {t(`application.${status}Body`, {
          date: formatDate(createdAt, platformLocale(locale)),
          name: child,
          reason: t(`reason.${reason}`).toLowerCase(),
        })}
      </Text>
      {!!decisionNote && <Text variant="footnote">{`${t('application.officeSays')} ${decisionNote}`}</Text>}
      {status === 'APPROVED' && !!fee && (
        <Text variant="footnote">{t('application.fee', { amount: fee })}</Text>
      )}
      {isPending && (
        <Button compact variant="plain" label={t('withdraw')} busy={withdrawing} onPress={onWithdraw} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  note: { gap: space.xs, padding: space.md, borderRadius: radius.sm, borderLeftWidth: 3 },
});

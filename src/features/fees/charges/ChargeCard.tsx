/*
 * Draws one charge as a card that can be pressed: name, kind and due date, status and amount per
 * pupil. What follows depends on the status: a draft has no bills to count and gets a sentence
 * instead, while a charge in another status gets a bar and its counts and sums from progress.
 */
import { StyleSheet, View } from 'react-native';
import { Card } from '@/ui/Card';
import { formatBirr } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { inOnePiece } from '@/ui/words';
import { CHARGE_STATUS, kindAndDue, type FeeCharge } from './charge';

export function ChargeCard({ charge, onPress }: { charge: FeeCharge; onPress: () => void }) {
  const { name, amount, status, progress } = charge;
  // The bar goes by the number of bills, not by money: 30 paid of 40 billed gives 75. With nothing
  // billed it is 0, which avoids a division by zero.
  const { billed, paid, pending, unpaid, collected, expected } = progress;
  return (
    <Card onPress={onPress} accessibilityLabel={name}>
      <View style={styles.head}>
        <View style={styles.title}>
          <Text variant="headline" numberOfLines={1}>
            {name}
          </Text>
          <Text variant="footnote" tone="secondary">
            {kindAndDue(charge)}
          </Text>
        </View>
        <Pill {...CHARGE_STATUS[status]} />
      </View>
      <Text variant="title3">{formatBirr(amount)}</Text>
      {status === 'DRAFT' ? (
        <Text variant="footnote" tone="secondary">
          Not sent yet. Nobody has been billed.
        </Text>
      ) : (
        <>
          <ProgressBar hue="green" value={billed ? (paid * 100) / billed : 0} />
          <Text variant="footnote" tone="secondary">
            {`${paid} paid · ${pending} to check · ${unpaid} not paid · `}
            <Text variant="footnote">{inOnePiece(formatBirr(collected))}</Text>
            {' of '}
            <Text variant="footnote">{inOnePiece(formatBirr(expected))}</Text>
          </Text>
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  title: { flex: 1, gap: 2 },
});

/*
 * Lets a family attach one slip and shows what was read from it. Without a slip there is a row for
 * each source to pick from; with one, its name and a button to remove it. The slip and its reading
 * come from the parent, and once there is a reading it is compared with the cost of the ticked
 * periods.
 */
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { IconButton } from '@/ui/IconButton';
import { money } from '@/ui/money';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import type { SlipReading, SlipSource, useSlip } from './useSlip';

/**
 * In each entry the source that is handed to onPick, the translation key of its label, and the
 * icon.
 */
const SOURCES = [
  ['camera', 'handIn.takePhoto', 'camera'],
  ['library', 'handIn.choosePhotos', 'photo'],
  ['files', 'handIn.chooseFile', 'doc'],
] as const;

type SlipSectionProps = Pick<ReturnType<typeof useSlip>, 'slip' | 'remove'> & {
  isNeeded: boolean;
  /** What the ticked periods cost, in Birr. */
  total: number;
  onPick: (source: SlipSource) => void;
};

export function SlipSection({ slip, isNeeded, total, onPick, remove }: SlipSectionProps) {
  const { t } = useI18n();
  return (
    <>
      <Section title={t('pay.receipt')} footer={t(isNeeded ? 'pay.receiptHint' : 'pay.receiptOptional')}>
        {slip ? (
          <Row
            icon="doc"
            title={slip.file.name}
            accessory={
              <IconButton icon="close" label={`${t('handIn.remove')} ${slip.file.name}`} onPress={remove} />
            }
          />
        ) : (
          SOURCES.map(([source, label, icon]) => (
            <Row key={source} icon={icon} title={t(label)} onPress={() => onPick(source)} />
          ))
        )}
      </Section>
      {slip?.isBeingRead && (
        <Text variant="footnote" tone="secondary">
          {t('insight.slipReading')}
        </Text>
      )}
      {slip?.reading && <SlipSays reading={slip.reading} total={total} />}
    </>
  );
}

/** What the machine made out, beside what the periods cost. */
function SlipSays({ reading, total }: { reading: SlipReading; total: number }) {
  const { t } = useI18n();
  const { amount, reference } = reading;
  // An amount of 0 still counts as read; only null means none.
  if (amount === null && !reference) return null;
  // Less than half a Birr apart counts as equal. Against a total of 1500, a slip of 1500.40 agrees
  // and one of 1500.50 brings the warning, which leaves the reference out.
  if (amount !== null && Math.abs(amount - total) >= 0.5) {
    return (
      <Banner
        tone="caution"
        detail={t('insight.slipDiffers', { amount: money(amount), total: money(total) })}
      />
    );
  }
  // From here the amount either matches or was not read. Without an amount, everything before the
  // first letter is cut, so ', transaction 7' would become 'transaction 7'; the pattern knows
  // letters of any script.
  const transaction = reference ? t('insight.transaction', { reference }) : '';
  return (
    <Banner
      tone="positive"
      detail={t('insight.slipRead', {
        amount: amount === null ? '' : money(amount),
        // The words begin with the comma that follows an amount.
        reference: amount === null ? transaction.replace(/^[^\p{L}]+/u, '') : transaction,
      })}
    />
  );
}

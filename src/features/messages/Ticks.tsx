/*
 * Draws a message's receipt as one or two strokes, with a translated label because the shape alone
 * tells a screen reader nothing.
 */
import { View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { useI18n } from '@/i18n/app';
import { usePalette } from '@/ui/tokens';
import type { Receipt } from './thread';

/** One tick for a message that was sent, two for one that was read. */
export function Ticks({ receipt }: { receipt: Receipt }) {
  const palette = usePalette();
  const { t } = useI18n();
  const isRead = receipt === 'READ';
  // The first tick ends at x = 10.5 and fits a box 12 units wide; the second reaches x = 14, hence
  // the wider box for read messages.
  const width = isRead ? 17 : 12;
  return (
    <View role="img" aria-label={isRead ? t('messages.read') : t('messages.sent')}>
      <Svg
        width={width}
        height={12}
        viewBox={isRead ? '0 0 18 12' : '0 0 12 12'}
        fill="none"
        stroke={isRead ? palette.accent : palette.tertiaryLabel}
        strokeWidth={1.7}
        strokeLinecap="round"
        strokeLinejoin="round"
      >
        <Path d="M1.5 6.5l3 3 6-7" />
        {isRead && <Path d="M7.5 9.5l.5.5 6-7.5" />}
      </Svg>
    </View>
  );
}

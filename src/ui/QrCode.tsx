import { create } from 'qrcode';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { radius } from '@/ui/tokens';

/** The empty edge that a camera needs around the code, in its own squares. */
const MARGIN = 1;

/** One line of squares after the other: those that follow each other are drawn at once. */
function drawing(text: string) {
  const { size, data } = create(text, { errorCorrectionLevel: 'M' }).modules;
  const rows = Array.from({ length: size }, (_, y) =>
    Array.from(data.slice(y * size, (y + 1) * size), Number).join(''),
  );
  const d = rows
    .flatMap((row, y) =>
      Array.from(
        row.matchAll(/1+/g),
        ({ 0: dark, index }) => `M${index} ${y}h${dark.length}v1h-${dark.length}z`,
      ),
    )
    .join('');
  return { d, viewBox: `${-MARGIN} ${-MARGIN} ${size + 2 * MARGIN} ${size + 2 * MARGIN}` };
}

export type QrCodeProps = {
  text: string;
  size?: number;
  /** What it leads to, for those who hear the screen. */
  label: string;
};

/** A text for another phone's camera: dark on white in either theme, as cameras expect it. */
export function QrCode({ text, size = 200, label }: QrCodeProps) {
  const { d, viewBox } = drawing(text);
  return (
    <View accessible role="img" aria-label={label} style={styles.ground}>
      <Svg width={size} height={size} viewBox={viewBox}>
        <Path d={d} fill="#000000" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  ground: { alignSelf: 'center', backgroundColor: '#FFFFFF', borderRadius: radius.md, overflow: 'hidden' },
});

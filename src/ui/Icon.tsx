/*
 * Draws line icons from the shapes in `GLYPHS`, either bare or on a coloured ground. A glyph is a
 * list of pairs, the kind of a shape and its attributes; the kind picks the SVG element, while the
 * colour and width of the stroke are set once on the `Svg` around them. The badge and the halo
 * take the icon's size as a share of their own, so one number scales the whole.
 */
import { View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import { GLYPHS, type IconName, type ShapeKind } from '@/ui/glyphs';
import { HUES, type HueName } from '@/ui/tokens';

export type { IconName };

const ELEMENTS: Record<ShapeKind, React.ElementType> = {
  path: Path,
  circle: Circle,
  rect: Rect,
};

export type IconProps = { name: IconName; size?: number; color: string; strokeWidth?: number };

/** Decoration only: the control around it carries the label. */
export function Icon({ name, size = 22, color, strokeWidth }: IconProps) {
  // The shapes lie on a grid of 24 whatever the size, so strokes shrink with the icon: 1.9 at size
  // 22 is about 1.7 on the screen. Small icons get 2.2, which at 16 still leaves about 1.5.
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={strokeWidth ?? (size <= 16 ? 2.2 : 1.9)}
      strokeLinecap="round"
      strokeLinejoin="round"
      pointerEvents="none"
      aria-hidden
      // A browser would squeeze it beside a long text.
      style={{ flexShrink: 0 }}
    >
      {GLYPHS[name]?.map(([kind, attributes], index) => {
        const Element = ELEMENTS[kind];
        return <Element key={index} {...attributes} />;
      })}
    </Svg>
  );
}

export type IconBadgeProps = { icon: IconName; hue?: HueName; size?: number };

/** A white icon on a square of its category's colour. */
export function IconBadge({ icon, hue = 'blue', size = 40 }: IconBadgeProps) {
  return (
    <View
      style={{
        width: size,
        height: size,
        borderRadius: size * 0.26,
        borderCurve: 'continuous',
        backgroundColor: HUES[hue][0],
        alignItems: 'center',
        justifyContent: 'center',
      }}
    >
      <Icon name={icon} size={size * 0.56} color="#FFFFFF" strokeWidth={2.1} />
    </View>
  );
}

export type IconHaloProps = { icon: IconName; /** Six hex digits after "#". */ color: string; size?: number };

/**
 * The ground is the icon's colour with "1A" appended as its opacity, about a tenth: "#3366CC"
 * becomes "#3366CC1A". A short form such as "#36C" would turn into a colour that doesn't exist.
 */
export function IconHalo({ icon, color, size = 64 }: IconHaloProps) {
  return (
    <View
      style={{
        width: size,
        height: size,
        borderRadius: size / 2,
        backgroundColor: `${color}1A`,
        alignItems: 'center',
        justifyContent: 'center',
      }}
    >
      <Icon name={icon} size={size * 0.46} color={color} strokeWidth={1.8} />
    </View>
  );
}

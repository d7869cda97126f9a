/*
 * Draws the basic visual building blocks as one run of sections: text variants and tones, palette
 * colours, hues and icons. Variants, palette roles, hues and icon names come from the keys of the
 * token and glyph objects, so an entry added there appears here without an edit; the tones are
 * listed by hand. The palette is read through a hook at render, and swatches and icons take their
 * colours from it.
 */
import { View } from 'react-native';
import { GLYPHS } from '@/ui/glyphs';
import { FittingText } from '@/ui/FittingText';
import { Icon, IconBadge, IconHalo, type IconName } from '@/ui/Icon';
import { Section } from '@/ui/Section';
import { Text, type TextTone } from '@/ui/Text';
import { HUES, type, usePalette, type HueName, type Palette, type TypeVariant } from '@/ui/tokens';

/**
 * TextTone is only a type, so there is nothing to iterate at run time. The annotation rejects a
 * string that is no tone but does not notice one left out: onAccent, for example, is not here and
 * appears on the gradient in Blocks.
 */
const TONES: TextTone[] = ['label', 'secondary', 'tertiary', 'accent', 'positive', 'caution', 'critical'];
/**
 * Without as const, 'row' and 'wrap' would widen to string and no longer fit the style type. The
 * icon grid spreads this object and then sets gap to 10, which wins because it comes later.
 */
const wrap = { flexDirection: 'row', flexWrap: 'wrap', gap: 12 } as const;

export function Basics() {
  const palette = usePalette();
  // The brand role holds a list of colours, so its swatch takes the first entry, while the other
  // roles go into backgroundColor as they are.
  return (
    <>
      <Section title="Text" plain>
        {(Object.keys(type) as TypeVariant[]).map(variant => (
          <Text key={variant} variant={variant}>
            {variant} 1,234 ሰላም
          </Text>
        ))}
        {TONES.map(tone => (
          <Text key={tone} tone={tone}>
            {tone}: School opens on Monday
          </Text>
        ))}
        <View style={{ width: 90 }}>
          <FittingText variant="headline">Unit memberships</FittingText>
        </View>
      </Section>
      <Section title="Colours" plain>
        <View style={wrap}>
          {(Object.keys(palette) as (keyof Palette)[]).map(role => (
            <View key={role} style={{ width: 84 }}>
              <View
                style={{
                  height: 36,
                  borderRadius: 8,
                  borderWidth: 1,
                  borderColor: palette.separator,
                  backgroundColor: role === 'brand' ? palette.brand[0] : palette[role],
                }}
              />
              <Text variant="caption" tone="secondary" numberOfLines={1}>
                {role}
              </Text>
            </View>
          ))}
        </View>
      </Section>
      <Section title="Hues" plain>
        <View style={wrap}>
          {(Object.keys(HUES) as HueName[]).map(hue => (
            <IconBadge key={hue} icon="book" hue={hue} />
          ))}
        </View>
        <View style={wrap}>
          {(Object.keys(HUES) as HueName[]).slice(0, 4).map(hue => (
            <IconHalo key={hue} icon="bell" color={HUES[hue][0]} />
          ))}
        </View>
      </Section>
      <Section title="Icons" plain>
        <View style={{ ...wrap, gap: 10 }}>
          {(Object.keys(GLYPHS) as IconName[]).map(name => (
            <View key={name} style={{ width: 54, alignItems: 'center', gap: 2 }}>
              <Icon name={name} size={28} color={palette.label} />
              <Icon name={name} size={14} color={palette.label} />
              <Text variant="caption" tone="secondary" numberOfLines={1} style={{ fontSize: 9 }}>
                {name}
              </Text>
            </View>
          ))}
        </View>
      </Section>
    </>
  );
}

import { StyleSheet, View } from 'react-native';
import { Field, type FieldProps } from '@/ui/Field';
import { space, usePalette } from '@/ui/tokens';

/** "#0B5FFF", in letters of either size. */
export const isColour = (text: string) => /^#[0-9a-f]{6}$/i.test(text);

type ColourFieldProps = FieldProps & {
  /** The colour that holds until another one has been typed to its end. */
  held?: string;
};

/** A colour as its six digits, and beside them how it looks. */
export function ColourField({ value = '', held, ...field }: ColourFieldProps) {
  const { separator } = usePalette();
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <Field
          verbatim
          problem={isColour(value) ? undefined : 'Six hex digits after a #, e.g. #0B5FFF.'}
          value={value}
          {...field}
        />
      </View>
      <View
        aria-hidden
        style={[styles.swatch, { borderColor: separator, backgroundColor: isColour(value) ? value : held }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md },
  field: { flex: 1 },
  // In the middle of the box, which stands below the label.
  swatch: { width: 36, height: 36, marginTop: 32, borderRadius: 18, borderWidth: 1 },
});

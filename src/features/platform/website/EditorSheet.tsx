import { StyleSheet, View } from 'react-native';
import { Sheet, type SheetProps } from '@/ui/Sheet';
import { space } from '@/ui/tokens';

type EditorSheetProps = Omit<SheetProps, 'open' | 'onClose'> & {
  /** What `useEditor` gives. */
  editor: { busy: boolean; close: () => void };
};

/** The sheet in which a record of the website is written. */
export const EditorSheet = ({ editor: { busy, close }, children, ...sheet }: EditorSheetProps) => (
  <Sheet {...sheet} onClose={close}>
    <View
      pointerEvents={busy ? 'none' : 'auto'}
      aria-busy={busy}
      style={[styles.fields, busy && styles.locked]}
    >
      {children}
    </View>
  </Sheet>
);

const styles = StyleSheet.create({
  fields: { gap: space.lg },
  locked: { opacity: 0.55 },
});

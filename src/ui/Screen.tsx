import { useRef, type ReactNode } from 'react';
import { RefreshControl, View, type StyleProp, type ViewStyle } from 'react-native';
import { tap } from '@/device/haptics';
import { useKeyboardOverlap } from '@/device/keyboard';
import { ScrollArea } from '@/ui/ScrollArea';
import { gutter, space, usePalette } from '@/ui/tokens';

export type ScreenProps = {
  children?: ReactNode;
  refreshing?: boolean;
  onRefresh?: () => void;
  /** Drawn at the top of the scrolling content, across the full width: a `Hero` or a `PageHeader`. */
  header?: ReactNode;
  /** Stays put below the scrolling content. */
  footer?: ReactNode;
  contentStyle?: StyleProp<ViewStyle>;
};

export function Screen({
  children,
  refreshing = false,
  onRefresh,
  header,
  footer,
  contentStyle,
}: ScreenProps) {
  const palette = usePalette();
  const page = useRef<View>(null);
  const keyboard = useKeyboardOverlap(page);
  return (
    <View
      ref={page}
      collapsable={false}
      style={{ flex: 1, backgroundColor: palette.canvas, paddingBottom: keyboard }}
    >
      <ScrollArea
        style={{ flex: 1 }}
        refreshControl={
          onRefresh && (
            <RefreshControl
              refreshing={refreshing}
              onRefresh={() => {
                tap();
                onRefresh();
              }}
              colors={[palette.accent]}
              progressBackgroundColor={palette.canvas}
              tintColor={palette.tertiaryLabel}
            />
          )
        }
      >
        {header}
        <View
          style={[
            {
              paddingHorizontal: gutter,
              paddingTop: header ? space.lg : space.md,
              paddingBottom: 100,
              gap: 32,
            },
            contentStyle,
          ]}
        >
          {children}
        </View>
      </ScrollArea>
      {footer}
    </View>
  );
}

import { useRef, useState, type ReactNode } from 'react';
import { RefreshControl, View, type StyleProp, type ViewStyle } from 'react-native';
import { tap } from '@/device/haptics';
import { useKeyboardOverlap } from '@/device/keyboard';
import { PageTitle } from '@/ui/PageTitle';
import { ScrollArea } from '@/ui/ScrollArea';
import { gutter, space, usePalette } from '@/ui/tokens';

export type ScreenProps = {
  children?: ReactNode;
  /** What the header bar calls the page. */
  title?: string;
  /** The readings that the page shows: pulling it down reads them again. */
  shows?: readonly Shown[];
  /** Drawn at the top of the scrolling content, across the full width: a `Hero` or a `PageHeader`. */
  header?: ReactNode;
  /** Names what the page shows of something longer, such as a question: each part begins at its top. */
  part?: string;
  /** Stays put below the scrolling content. */
  footer?: ReactNode;
  /** How far its parts stand from each other, where that is less than between sections. */
  gap?: keyof typeof space;
  contentStyle?: StyleProp<ViewStyle>;
};

/** What `useQuery` gives of a reading. */
interface Shown {
  /** One that waits for an earlier answer has nothing to ask for yet. */
  isEnabled?: boolean;
  refetch: () => Promise<unknown>;
}

export function Screen({ children, title, shows, header, part, footer, gap, contentStyle }: ScreenProps) {
  const palette = usePalette();
  const page = useRef<View>(null);
  const keyboard = useKeyboardOverlap(page);
  const [isPulled, setPulled] = useState(false);
  const readAgain = async (readings: readonly Shown[]) => {
    tap();
    setPulled(true);
    await Promise.allSettled(
      readings.filter(({ isEnabled }) => isEnabled !== false).map(({ refetch }) => refetch()),
    );
    setPulled(false);
  };
  return (
    <View
      ref={page}
      collapsable={false}
      style={{ flex: 1, backgroundColor: palette.canvas, paddingBottom: keyboard }}
    >
      {title !== undefined && <PageTitle title={title} />}
      <ScrollArea
        key={part}
        style={{ flex: 1 }}
        refreshControl={
          shows && (
            <RefreshControl
              refreshing={isPulled}
              onRefresh={() => void readAgain(shows)}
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
              gap: gap ? space[gap] : 32,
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

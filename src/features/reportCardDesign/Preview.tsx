/*
 * Draws a sample report card by sending the design to the school's server and showing the HTML
 * that comes back. The design is debounced first, and the debounced value serves as query key, as
 * request and as the test whether to ask. The sheet of paper takes its size from the measured
 * width, and a veil with a spinner lies over it while an answer is awaited.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { reportCardDesign } from '@/client/endpoints/reportCardDesign';
import { HtmlFrame } from '@/device/HtmlFrame';
import type { ReportCardDesign } from '@/schemas/reportCardDesign';
import { isColour } from '@/ui/ColourField';
import { Spinner } from '@/ui/Spinner';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useLatest } from '@/ui/useLatest';

/**
 * Height by width of an A4 sheet: a width of 350 gives a height of 495.
 */
const A4_RATIO = 297 / 210;

type PreviewProps = { design: ReportCardDesign; schoolId?: string };

/** A sample pupil's card in the design as it stands once nothing has been changed for a moment. */
export function Preview({ design, schoolId }: PreviewProps) {
  const palette = usePalette();
  // Without the 600 ms pause, each letter of the motto would ask for another card.
  const settled = useDebounced(design, 600);
  // Zero until the first layout; the frame is mounted only once there is a real width.
  const [width, setWidth] = useState(0);
  // The design is part of the key, so each settled design has its own cached card, and going back
  // to an earlier one can show it from the cache.
  const preview = useQuery({
    queryKey: ['report-card-design', 'preview', schoolId ?? 'mine', settled],
    queryFn: () => reportCardDesign.preview(settled, schoolId),
    enabled: isColour(settled.primary) && isColour(settled.accent),
  });
  // The query's own data is undefined while a design without a cached card loads, hence the detour
  // through `useLatest`.
  const html = useLatest(preview.data)?.html;

  return (
    <View style={{ gap: space.sm }} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <Text variant="footnote" tone="secondary">
        {"Preview: a sample pupil, on the school's own crest and seal"}
      </Text>
      <View
        // The fingers belong to the sheet, which scrolls.
        pointerEvents="none"
        style={[
          styles.paper,
          { width, height: Math.round(width * A4_RATIO), borderColor: palette.separator },
        ]}
      >
        {!!html && !!width && (
          <HtmlFrame
            html={html}
            title="Sample report card"
            width={width}
            height={Math.round(width * A4_RATIO)}
          />
        )}
        {(preview.isFetching || !html) && (
          <View style={styles.veil}>
            <Spinner size="large" />
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  paper: {
    overflow: 'hidden',
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
    backgroundColor: '#FFFFFF',
  },
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.6)',
  },
});

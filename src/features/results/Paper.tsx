/*
 * Provides the sheet of paper that a document's page is drawn on, and the print and save buttons
 * beneath it. The buttons hold no state: the caller runs usePaper and passes its result in, so
 * both share one view of what is running.
 */
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Text } from '@/ui/Text';
import { gutter, radius, usePalette } from '@/ui/tokens';
import type { usePaper } from './usePaper';

/** How wide a sheet of paper is on this screen. */
export const usePaperWidth = () => useWindowDimensions().width - 2 * gutter;

export function Paper({ children }: { children: ReactNode }) {
  const palette = usePalette();
  // On a window 390 wide with a gutter of 16 this gives 358; the maxWidth in the styles shrinks it
  // further inside a narrower parent.
  const width = usePaperWidth();
  return <View style={[styles.paper, { width, borderColor: palette.separator }]}>{children}</View>;
}

interface PaperActionsProps {
  paper: ReturnType<typeof usePaper>;
  note: string;
  printLabel: string;
  saveLabel: string;
}

/** What kind of paper this is, and the ways to take it along. */
export function PaperActions({ paper, note, printLabel, saveLabel }: PaperActionsProps) {
  // One value tells which job is running. Only that button shows as busy, but both are disabled,
  // so printing and saving cannot be started over each other.
  const { running, print, save } = paper;
  return (
    <>
      <Text variant="footnote" tone="secondary" style={{ textAlign: 'center' }}>
        {note}
      </Text>
      <ButtonPair>
        <Button
          variant="tinted"
          icon="print"
          label={printLabel}
          busy={running === 'print'}
          disabled={!!running}
          onPress={print}
        />
        <Button
          variant="tinted"
          icon="share"
          label={saveLabel}
          busy={running === 'pdf'}
          disabled={!!running}
          onPress={save}
        />
      </ButtonPair>
    </>
  );
}

/**
 * The background is a fixed white and not a palette colour, so paper stays white in a dark theme.
 * Hiding the overflow clips a page's picture to the rounded corners.
 */
const styles = StyleSheet.create({
  paper: {
    alignSelf: 'center',
    // A sheet leaves a little less room than a screen.
    maxWidth: '100%',
    overflow: 'hidden',
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
    backgroundColor: '#FFFFFF',
  },
});

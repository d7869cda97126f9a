/*
 * Draws both faces of a card into one HTML page and shows it in a frame of the card's proportions,
 * with a spinner on top until the page has loaded. The turning is done in CSS: the label around
 * the card toggles a hidden checkbox, and `:checked + label` rotates the card by 180 degrees. The
 * checkbox must therefore stay directly before the label. The back is already turned by 180
 * degrees and hidden backfaces keep the two sides from showing through each other.
 */
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { DrawnIdCard, IdCardFaces } from '@/client/endpoints/idCards';
import { Html, html } from '@/client/html';
import { HtmlFrame } from '@/device/HtmlFrame';
import { idCardSize } from '@/schemas';
import { Spinner } from '@/ui/Spinner';
import { Text } from '@/ui/Text';
import { gutter, space, usePalette } from '@/ui/tokens';
import { named } from './cardPaper';

/** Around the card, for its shadow. */
const MARGIN = 14;

/** A tick that nobody sees turns the card over, so that no script has to run beside what the school has drawn. */
const pageOf = ({ front, back }: IdCardFaces) =>
  html`<!DOCTYPE html>
    <html>
      <head>
        <meta charset="utf-8" />
        <meta
          name="viewport"
          content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no"
        />
        <style>
          html,
          body {
            height: 100%;
            margin: 0;
            overflow: hidden;
            background: transparent;
            -webkit-tap-highlight-color: transparent;
          }
          input {
            position: absolute;
            opacity: 0;
          }
          label {
            position: absolute;
            inset: ${MARGIN}px;
            perspective: 1400px;
            cursor: pointer;
          }
          .card {
            position: absolute;
            inset: 0;
            transform-style: preserve-3d;
            transition: transform 0.7s cubic-bezier(0.2, 0.7, 0.2, 1);
          }
          :checked + label .card {
            transform: rotateY(180deg);
          }
          .face {
            position: absolute;
            inset: 0;
            overflow: hidden;
            border-radius: 12px;
            background: #fff;
            backface-visibility: hidden;
            -webkit-backface-visibility: hidden;
            box-shadow:
              0 1px 3px rgba(0, 0, 0, 0.2),
              0 6px 12px rgba(0, 0, 0, 0.14);
          }
          .back {
            transform: rotateY(180deg);
          }
          .face > svg {
            display: block;
            width: 100%;
            height: 100%;
          }
          :focus-visible + label .face {
            outline: 2px solid #3b82f6;
          }
          @media (prefers-reduced-motion: reduce) {
            .card {
              transition: none;
            }
          }
        </style>
      </head>
      <body>
        <input type="checkbox" id="turned" /><label for="turned"
          ><span class="card"
            ><span class="face">${new Html(named(front, 'front'))}</span
            ><span class="face back">${new Html(named(back, 'back'))}</span></span
          ></label
        >
      </body>
    </html>`.toString();

type CardPreviewProps = IdCardFaces &
  Pick<DrawnIdCard, 'orientation'> & {
    /**
     * Also the title of the frame, so a small card still carries it there although the line of
     * text below is left out.
     */
    hint?: string;
    /** So that there is room for what changes it. */
    small?: boolean;
  };

/** A card as it will lie in the hand. A tap turns it over. */
export function CardPreview({
  front,
  back,
  orientation,
  hint = 'Tap the card to turn it over',
  small = false,
}: CardPreviewProps) {
  const palette = usePalette();
  // Set once and not taken back: when the faces change later, the new page replaces the old one
  // without the spinner returning.
  const [isLoaded, setLoaded] = useState(false);
  // The width between the gutters. It follows the window, so the card is measured anew when the
  // device is rotated or the window resized.
  const room = useWindowDimensions().width - 2 * gutter;
  const { w, h } = idCardSize(orientation);
  // Portrait is asked first, so `small` makes no difference to the width of an upright card. With
  // a room of 358, a portrait card is 260 wide, a small landscape one 230 and a full landscape one
  // 358; with a room of 200 all three are 200.
  const width = orientation === 'PORTRAIT' ? Math.min(room, 260) : small ? Math.min(room, 230) : room;
  // The height follows from the ratio of `w` and `h`, so their unit does not matter. The margin is
  // added on both sides because the page insets the card by the same amount. If `w` to `h` were 8
  // to 5, a width of 240 would give a card 150 high in a frame of 268 by 178.
  const frame = { width: width + 2 * MARGIN, height: (width * h) / w + 2 * MARGIN };
  return (
    <View style={styles.preview}>
      <View style={frame}>
        <HtmlFrame
          isInset
          html={pageOf({ front, back })}
          title={hint}
          {...frame}
          onLoad={() => setLoaded(true)}
        />
        {!isLoaded && <Spinner color={palette.secondaryLabel} style={StyleSheet.absoluteFill} />}
      </View>
      {!small && (
        <Text variant="footnote" tone="secondary">
          {hint}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  preview: { alignItems: 'center', gap: space.xs },
});

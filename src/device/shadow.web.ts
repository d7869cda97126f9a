/*
 * Draws a shadow in two layers: a wide one that grows with the height, and a fixed thin edge.
 */
import type { ViewStyle } from 'react-native';

/**
 * `colour` has to be a six-digit hex colour, because two digits of opacity are appended. A height
 * of 4 gives an offset of 2 and a blur of 8.
 */
export const shadow = (height: number, colour: string): ViewStyle => ({
  boxShadow: [
    { offsetX: 0, offsetY: height / 2, blurRadius: height * 2, color: `${colour}29` },
    { offsetX: 0, offsetY: 1, blurRadius: 2, color: `${colour}1F` },
  ],
});

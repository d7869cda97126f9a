import type { ViewStyle } from 'react-native';

/** The shadow of a surface that floats `height` points above the page. */
export const shadow = (height: number, _colour: string): ViewStyle => ({ elevation: height });

import { ScrollView } from 'react-native';
import type { ZoomAreaProps } from './ZoomArea';

/** A browser enlarges the whole page by itself. */
export const ZoomArea = ({ children }: ZoomAreaProps) => (
  <ScrollView style={{ flexShrink: 1 }}>{children}</ScrollView>
);

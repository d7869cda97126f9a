import { ScrollView } from 'react-native';
import type { ZoomAreaProps } from './ZoomArea';

/** A browser enlarges the whole page by itself. */
export const ZoomArea = ({ width, children }: ZoomAreaProps) => (
  <ScrollView horizontal={!!width} style={{ flexGrow: 0, flexShrink: 1 }}>
    {width ? <ScrollView style={{ width, flexGrow: 0 }}>{children}</ScrollView> : children}
  </ScrollView>
);

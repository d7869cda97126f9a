import type { ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { useClosed } from '@/device/closed';

export type FieldsProps = {
  /** While this is so, nobody changes anything: what is being saved stays what is to be seen. */
  closed: boolean;
  /** Dimmed while they are closed, unless it says otherwise. */
  dimmed?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** The fields of a form. A `Sheet` has them around its content; a form on a page puts them around its own. */
export function Fields({ closed, dimmed = closed, style, children }: FieldsProps) {
  return (
    <View
      {...useClosed(closed)}
      collapsable={false}
      pointerEvents={closed ? 'none' : 'auto'}
      style={[style, dimmed && { opacity: 0.6 }]}
    >
      {children}
    </View>
  );
}

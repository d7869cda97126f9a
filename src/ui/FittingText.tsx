import { Text, type TextProps } from '@/ui/Text';

/** A few words in little room: they go on on a second line, and a word that is too long for it becomes smaller. */
export const FittingText = ({ children, numberOfLines = 2, ...text }: TextProps & { children: string }) => (
  <Text {...text} numberOfLines={children.includes(' ') ? numberOfLines : 1} adjustsFontSizeToFit>
    {children}
  </Text>
);
